#pragma once
// The gateway before the server ends every connection after two hours. An old one is therefore replaced while the
// player is in the menu, where nobody notices.

#include <memory>

namespace net {

class Connection;
class CurrentGame;
struct CurrentLobby;
class SignIn;

class Recycling {
 public:
  Recycling(Connection& server, SignIn& signIn, const CurrentGame& game, const CurrentLobby& lobby,
            double reconnectAfterSeconds)
      : _server(server), _signIn(signIn), _game(game), _lobby(lobby), _maxAge(reconnectAfterSeconds) {}

  void RefreshConnectionForMenu();
  bool IsRunning() const;
  bool TakeFailure();  // whether the new connection couldn't be opened
  void Stop() {
    _refresh.reset();
    _isReplacing = false;
  }

 private:
  bool IsAtLeisure() const;
  void Replace();

  Connection& _server;
  SignIn& _signIn;
  const CurrentGame& _game;
  const CurrentLobby& _lobby;
  const double _maxAge;
  std::shared_ptr<int> _refresh;  // lives while an answer to it counts
  bool _isReplacing = false;
};

}  // namespace net
