#pragma once
// Brings a lost connection back: tries again and again, with growing pauses. In a match the match is then resumed.

#include <memory>

#include "base/event.h"
#include "net/hooks.h"

namespace net {

class Connection;
class CurrentGame;
class MatchChannel;
class TournamentRejoin;

class Reconnection {
 public:
  Reconnection(Connection& server, const Hooks& hooks, CurrentGame& game, MatchChannel& match, TournamentRejoin& rejoin)
      : _server(server), _hooks(hooks), _game(game), _match(match), _rejoin(rejoin) {}

  void Start();   // for the match that is played, or for the menu; nothing while it runs
  void Stop();    // the player signs out
  void Update();  // once a frame

  bool IsRunning() const { return _stage != Stage::None; }
  bool IsAutoReconnecting() const { return IsRunning() && _isInMatch; }
  double AutoReconnectStartedAt() const { return _startedAt; }  // in seconds of uptime

  base::Event<bool /*reconnecting*/> OnAutoReconnectChanged;  // of a match only

 private:
  enum class Stage { None, Pausing, Refreshing, Connecting, Resuming };

  void Enter(Stage stage, double seconds);
  void Pause();
  void BeginAttempt();
  void FinishRefresh(const Text& error);
  void FinishConnect();
  void Resume();
  void Warn(const std::string& what) const;
  void End();
  void FinishMatch(bool isResumed);

  Connection& _server;
  const Hooks _hooks;
  CurrentGame& _game;
  MatchChannel& _match;
  TournamentRejoin& _rejoin;

  Stage _stage = Stage::None;
  double _stageEnd = 0;
  bool _isInMatch = false;
  int _attempts = 0;
  double _startedAt = 0;
  std::shared_ptr<int> _refresh;  // lives while an answer to it counts
  base::Connection _resumeListener;
  std::optional<bool> _isResumed;
};

}  // namespace net
