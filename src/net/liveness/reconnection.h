#pragma once
// Brings a lost connection back: tries again and again, with growing pauses. In a match the match is then resumed.

#include <limits>
#include <memory>

#include "base/event.h"
#include "net/hooks.h"

namespace net {

class Connection;
class CurrentGame;
class MatchChannel;

// Each one is a pause, a fresh session and a new connection.
class ConnectionAttempts {
 public:
  ConnectionAttempts(Connection& server, SignIn& signIn) : _server(server), _signIn(signIn) {}

  void Begin(std::string_view name, double firstPause);
  void Repeat();
  void Stop() { _refresh.reset(); }
  bool IsNextDue() const;  // now, with the call of `GoOn`
  bool GoOn();             // once a frame; true as soon as there is a connection
  int Count() const { return _count; }
  bool HasNoSession() const { return _hasNoSession; }  // so the last one failed

 private:
  enum class Stage { Pausing, Refreshing, Connecting };
  void Enter(Stage stage, double seconds);
  void Refresh();
  void FinishRefresh(const Text& error);
  void Fail(const std::string& why);

  Connection& _server;
  SignIn& _signIn;
  std::string_view _name;
  Stage _stage = Stage::Pausing;
  double _stageEnd = 0;
  int _count = 0;
  bool _hasNoSession = false;
  std::shared_ptr<int> _refresh;  // lives while an answer to it counts
};

class Reconnection {
 public:
  Reconnection(Connection& server, const Hooks& hooks, CurrentGame& game, MatchChannel& match)
      : _server(server), _hooks(hooks), _game(game), _match(match) {}

  void Start();   // for the match that is played, or for the menu; nothing while it runs
  void Stop();    // the player signs out
  void Update();  // once a frame

  bool IsRunning() const { return _flow != Flow::None; }
  bool IsAutoReconnecting() const { return _flow == Flow::Match || _flow == Flow::Resuming; }
  double AutoReconnectStartedAt() const { return _startedAt; }  // in seconds of uptime

  base::Event<bool /*reconnecting*/> OnAutoReconnectChanged;  // of a match only

 private:
  enum class Flow { None, Match, Resuming, Menu };  // a match is resumed as soon as there is a connection

  void BringMatchBack();
  void Resume();
  void AwaitResume();
  void FinishMatch(bool isResumed);
  void BringMenuBack();
  void End();

  static constexpr double never = std::numeric_limits<double>::infinity();
  Connection& _server;
  const Hooks _hooks;
  CurrentGame& _game;
  MatchChannel& _match;

  ConnectionAttempts _attempts{_server, _hooks.signIn};
  Flow _flow = Flow::None;
  double _startedAt = 0;
  double _resumeEnd = 0;
  double _startsAgainAt = never;
  base::Connection _resumeListener;
  std::optional<bool> _isResumed;
};

}  // namespace net
