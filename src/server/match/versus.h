#pragma once
// One match of tower-defence versus. Plans name the pawns as their boards do: everybody is "player1" there. A restart
// of the server ends it; who loses the connection plays on when he is back.

#include "content/tower_defence/td_versus.h"
#include "core/planning/action_server.h"
#include "core/rules/action_validator.h"
#include "server/match/duel.h"

namespace net {
struct Letter;
struct OfTimer;
}// namespace net

namespace server {

class Connections;
struct Waits;

class Versus {
 public:
  struct Surroundings {
    Clock& clock;
    Connections& connections;
    const Waits& waits;
    std::function<void(const UserId&, int turns, double score)> reward;  // 1 for a win, a half for a draw
    std::function<void(const std::string& gameId)> ended;
  };
  struct Terms {
    int turnSeconds = 45;  // 0: no limit
    std::uint64_t seed = 0;
  };
  Versus(std::vector<Seat> seats, const Terms& terms, const Surroundings& surroundings);

  const std::string& Id() const { return _id; }
  Seat* SeatOf(const UserId& userId);  // none for who is out
  void Begin();
  void Resume(Seat& seat);

  void Watched(Seat& seat, int turn);
  core::ActionResponse Plan(Seat& seat, const core::GameAction& action, int turn);
  core::ActionResponse CancelPlan(Seat& seat, base::Name pawnId);
  core::ActionResponse CancelSend(Seat& seat, base::Name enemyId);
  void Submit(Seat& seat, core::PlayerActions plan);
  void GetReady(Seat& seat, int turn);
  void TakeReadyBack(Seat& seat) { seat.isReady = false; }
  void TellTimer(const Seat& seat) const;
  void ShowBoard(const Seat& seat, base::Name playerId) const;
  void Forfeit(const Seat& seat);
  void Lost(Seat& seat);  // his connection: nobody waits for him for long

  void TellOthers(const Seat& seat, const net::Letter& letter, const UserId& only = {}) const;

 private:
  bool IsIn(const Seat& seat) const;
  bool HaveAll(bool Seat::*done) const;
  const core::GameState& BoardOf(const Seat& seat) const { return *_state.Boards.Find(seat.userId); }
  core::ActionResponse CheckPurse(const Seat& seat, const core::Plan& plan) const;
  static core::PlayerActions PlanKnownTo(const Seat& seat);
  core::ActionResponse Accept(Seat& seat, core::PlayerActions plan);
  void TellBoards(const Seat& seat) const;
  void StartClock();
  void GoOnWhenAllHave();
  void Resolve();
  void SeeOff(const UserId& forfeiterId = {});
  net::OfTimer Timer() const;
  void Tell(const Seat& seat, const net::Letter& letter) const;

  Surroundings _surroundings;
  std::vector<Seat> _seats;  // a player leaves it when he is told of his end
  core::MultiboardGameState _state;
  std::string _id;
  content::TDVersusTurns _turns;
  Clock::Timer _playback, _othersPlayback, _turnEnd;
};

}  // namespace server
