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

  FIELDS(DraftState, CurrentPhase, TotalBanPhases, TotalPickPhases, PhaseDurationSeconds, PhaseDeadlineUtc,
         AvailablePawns, BannedPawns, PlayerStates, IsComplete, IsBanPhase, IsPickPhase, PickPhaseNumber,
         BanPhaseNumber, AllLocked)
};

}  // namespace core
