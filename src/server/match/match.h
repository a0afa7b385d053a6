#pragma once
// One duel from its first message to its last: players plan, the rules resolve, everybody is told what he may see.

#include "core/planning/action_server.h"
#include "core/rules/turn_resolver.h"
#include "server/match/audience.h"
#include "server/match/draft.h"
#include "server/match/duel_summary.h"

namespace net {
struct Letter;
}

namespace server {

class Connections;
struct Waits;

class Match {
 public:
  struct Surroundings {
    Clock& clock;
    Connections& connections;
    Bots& bots;
    Users& users;
    const Data& data;
    const Waits& waits;
    std::function<void(const Duel&)> save;
    std::function<void(Match&, const Outcome&)> ended;
  };
  Match(Duel duel, const Surroundings& surroundings);

  const Duel& State() const { return _duel; }
  const std::string& Id() const { return _duel.id; }
  const DuelCourse& Course() const { return _course; }
  Audience& audience() { return _audience; }
  Draft& draft() { return _draft; }
  bool IsOver() const { return _isOver; }
  Seat* SeatOf(const UserId& userId);
  const Seat& OpponentOf(const Seat& seat) const { return _duel.seats[&seat == &_duel.seats[0] ? 1 : 0]; }

  void Begin();
  void GoOn();  // after a restart of the server: everybody is away at first

  // What players do.
  void WatchedIntro(Seat& seat);
  void Watched(Seat& seat, int turn);  // what came before this turn
  core::ActionResponse Plan(Seat& seat, const core::GameAction& action, int turn);
  core::ActionResponse CancelPlan(Seat& seat, base::Name pawnId);
  void Submit(Seat& seat, core::PlayerActions plan);
  void GetReady(Seat& seat, int turn);
  void TakeReadyBack(Seat& seat);
  void TellTimer(const Seat& seat);
  void ChooseSpeed(Seat& seat, int speed);
  void Resume(const Seat& seat);
  void TellBeginning(const Seat& seat);
  void Forfeit(const Seat& seat);

  // What happens to them.
  void Heard(Seat& seat);
  void Lost(Seat& seat);
  void CameBack(Seat& seat);  // to the match, not just to the server
  void TakeThought(int turn, const core::PlayerActions& plan);

  void End(const Outcome& outcome);
  void Decide(const Seat& seat, std::string_view outcome);  // "win", "loss" or "draw", as a developer wants it

  void Tell(const Seat& seat, const net::Letter& letter) const;
  void TellOthers(const Seat& seat, const net::Letter& letter) const;

 private:
  void Open();       // the draft, or else a turn
  void LeaveDraft();
  net::Letter RunningClock() const;
  void TellAll(const net::Letter& letter) const;
  void OpenTurn();   // plans are taken; the clock waits until everybody has watched what came before
  void StartClock();
  void StartClockWhenWatched();
  void ShowBot(Seat& seat);
  void ResolveWhenReady();
  void Resolve();
  std::vector<core::PlayerActions> FinalPlans() const;
  int PlaybackSpeed() const;
  void TellPlan(const Seat& seat) const;
  core::ActionResponse Told(const Seat& seat, core::ActionResponse change) const;  // if the plan has changed

  Surroundings _surroundings;
  Duel _duel;
  DuelCourse _course;
  Audience _audience{_duel, _surroundings.connections, _surroundings.clock};
  Draft _draft;
  core::TurnResolver _resolver;
  Clock::Timer _playback, _othersPlayback, _turnEnd;
  bool _isOver = false;
};

}  // namespace server
