#pragma once
// The blind draft before a ranked match: a ban phase, then pick phases.

#include <cstdint>
#include <optional>
#include <vector>

#include "base/name.h"

namespace core {

struct PlayerDraftState {
  base::Name PlayerId;
  std::vector<base::Name> Picks;
  std::vector<base::Name> PickSkins;  // at the index of the pick; may be shorter
  std::vector<base::Name> Bans;
  bool Locked = false;
  std::optional<base::Name> Selection;
  std::optional<base::Name> SoftSelection;
  bool ForfeitOnTimeout = false;
  bool Ready = false;
  FIELDS(PlayerDraftState, PlayerId, Picks, PickSkins, Bans, Locked, Selection, SoftSelection, ForfeitOnTimeout, Ready)
};

struct DraftState {
  int CurrentPhase = 0;
  int TotalBanPhases = 1;
  int TotalPickPhases = 5;
  int PhaseDurationSeconds = 20;
  std::int64_t PhaseDeadlineUtc = 0;  // milliseconds; none below 1
  std::vector<base::Name> AvailablePawns;
  std::vector<base::Name> BannedPawns;
  std::vector<PlayerDraftState> PlayerStates;
  bool IsComplete = false;

  bool IsBanPhase() const { return CurrentPhase < TotalBanPhases; }
  bool IsPickPhase() const { return !IsBanPhase() && CurrentPhase < TotalBanPhases + TotalPickPhases; }
  int PickPhaseNumber() const { return CurrentPhase - TotalBanPhases + 1; }
  int BanPhaseNumber() const { return CurrentPhase + 1; }
  bool AllLocked() const;

  const PlayerDraftState* GetPlayerState(base::Name playerId) const;
  // What all players may see: nobody's unconfirmed choice.
  DraftState CloneForBroadcast() const;

  // Older peers know drafts of two players only, by these keys. Writing makes the missing player states.
  std::vector<base::Name> Player1Picks() const { return Seat(0).Picks; }
  std::vector<base::Name> Player2Picks() const { return Seat(1).Picks; }
  bool Player1Locked() const { return Seat(0).Locked; }
  bool Player2Locked() const { return Seat(1).Locked; }
  std::optional<base::Name> Player1Selection() const { return Seat(0).Selection; }
  std::optional<base::Name> Player2Selection() const { return Seat(1).Selection; }
  void SetPlayer1Picks(std::vector<base::Name> picks) { MakeSeat(0).Picks = std::move(picks); }
  void SetPlayer2Picks(std::vector<base::Name> picks) { MakeSeat(1).Picks = std::move(picks); }
  void SetPlayer1Locked(bool locked) { MakeSeat(0).Locked = locked; }
  void SetPlayer2Locked(bool locked) { MakeSeat(1).Locked = locked; }
  void SetPlayer1Selection(std::optional<base::Name> selection) { MakeSeat(0).Selection = selection; }
  void SetPlayer2Selection(std::optional<base::Name> selection) { MakeSeat(1).Selection = selection; }

  static std::span<const base::Field> DescribedFields();

 private:
  const PlayerDraftState& Seat(std::size_t index) const;
  PlayerDraftState& MakeSeat(std::size_t index);
};

}  // namespace core
