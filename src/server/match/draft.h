#pragma once
// The blind draft before a duel: in each phase both players choose, and both choices are shown together. All of it
// stands in the duel's state, so it is kept and resumed with it.

#include "base/random.h"
#include "server/match/duel.h"

namespace net {
struct Letter;
}

namespace server {

class Users;
struct Data;

core::DraftState NewDraft(const Data& data, const std::vector<Seat>& seats, bool hasBans);
// As the viewer may see its draft, or anybody else.
void HideChoices(core::GameState& state, const Clock& clock, const UserId& viewer = {});

class Draft {
 public:
  struct Surroundings {
    Clock& clock;
    Users& users;
    const Data& data;
    std::function<void(const net::Letter&)> tellAll;
    std::function<void()> changed;
    std::function<void()> completed;  // the champions stand on the board
  };
  Draft(Duel& duel, Surroundings surroundings) : _duel(duel), _surroundings(std::move(surroundings)) {}

  bool IsRunning() const { return _duel.state.Phase == core::GamePhase::Draft; }
  void Begin();  // also after a restart of the server: the phase gets its time anew, and who has chosen has chosen
  void Stop() { _timer.Stop(); }

  void GetReady(const Seat& seat);
  void SoftSelect(const Seat& seat, base::Name pawnId);
  bool Lock(const Seat& seat, base::Name pawnId);  // whether the player now waits for the other one

 private:
  core::DraftState& State() { return _duel.state.Draft.Edit(); }
  core::PlayerDraftState& Of(const Seat& seat);
  bool IsOpenFor(const Seat& seat);
  std::vector<base::Name> Choices(const Seat& seat);
  base::Name ChoiceOf(const Seat& seat, base::Random& random);

  void OpenPhase();
  void StartPhaseClock();
  void ClosePhase();
  void Complete();
  void TellPhase();

  Duel& _duel;
  Surroundings _surroundings;
  Clock::Timer _timer;
};

}  // namespace server
