#pragma once
// Notices when the connection has died without a word, and has it brought back.

#include <string>

namespace net {

class Connection;
class CurrentGame;
class Reconnection;
class Recycling;
class SignIn;

class Liveness {
 public:
  Liveness(Connection& server, const SignIn& signIn, CurrentGame& game, Reconnection& reconnection,
           Recycling& recycling, double pingIntervalSeconds)
      : _server(server),
        _signIn(signIn),
        _game(game),
        _reconnection(reconnection),
        _recycling(recycling),
        _pingIntervalSeconds(pingIntervalSeconds) {}

  // Outside of matches: whether anybody is still there, or whether the connection has to be brought back.
  void CheckConnectionAlive(const std::string& reason);
  // No connection, or one that has been silent for longer than a server takes. Players are told.
  bool IsInTrouble() const;
  void Update();  // once a frame
  void Pause();   // the app goes to the background
  void Resume();

 private:
  void KeepAlive();
  void WatchMatch();
  void FinishCheck();
  void MissAnswer();
  void Ping();

  Connection& _server;
  const SignIn& _signIn;
  CurrentGame& _game;
  Reconnection& _reconnection;
  Recycling& _recycling;
  const double _pingIntervalSeconds;

  // All in seconds of uptime, which no change of the clock disturbs and which runs on while the device sleeps.
  static constexpr double none = -1;
  double _idleSince = 0;
  double _connectedAt = 0;  // when there last was a connection
  double _matchPingAt = none;
  double _checkedAt = none;
  double _pausedAt = none;
};

}  // namespace net
