/*
 * Keeps the seats of a draft in one list, PlayerStates, and serves the Player1 and Player2 fields
 * from its first two entries. Reading them goes through Seat, which leaves the list as it is;
 * writing goes through MakeSeat, which lengthens it.
 */
#include "core/model/draft_state.h"

namespace core {

FIELDS_OF(DraftState, CurrentPhase, TotalBanPhases, TotalPickPhases, PhaseDurationSeconds, PhaseDeadlineUtc,
          AvailablePawns, BannedPawns, PlayerStates, IsComplete,
          (Player1Picks, base::SetBy<&DraftState::SetPlayer1Picks>),
          (Player2Picks, base::SetBy<&DraftState::SetPlayer2Picks>),
          (Player1Locked, base::SetBy<&DraftState::SetPlayer1Locked>),
          (Player2Locked, base::SetBy<&DraftState::SetPlayer2Locked>),
          (Player1Selection, base::SetBy<&DraftState::SetPlayer1Selection>),
          (Player2Selection, base::SetBy<&DraftState::SetPlayer2Selection>), IsBanPhase, IsPickPhase, PickPhaseNumber,
          BanPhaseNumber, AllLocked)

const PlayerDraftState& DraftState::Seat(std::size_t index) const {
  // One shared default seat stands in for a missing one, so Player2Picks of a draft without seats
  // is an empty list.
  static const PlayerDraftState nobody;
  return index < PlayerStates.size() ? PlayerStates[index] : nobody;
}

PlayerDraftState& DraftState::MakeSeat(std::size_t index) {
  // Index 1 on an empty list makes two seats, the first with defaults. Growing may move the seats,
  // so references taken earlier no longer hold.
  if (PlayerStates.size() <= index) PlayerStates.resize(index + 1);
  return PlayerStates[index];
}

bool DraftState::AllLocked() const {
  // all_of is true for an empty list; without the first test a draft with no players would count
  // as locked.
  return !PlayerStates.empty() && std::ranges::all_of(PlayerStates, &PlayerDraftState::Locked);
}

const PlayerDraftState* DraftState::GetPlayerState(base::Name playerId) const {
  for (const PlayerDraftState& player : PlayerStates)
    if (player.PlayerId == playerId) return &player;
  return nullptr;
}

DraftState DraftState::CloneForBroadcast() const {
  DraftState shown = *this;
  for (PlayerDraftState& player : shown.PlayerStates) player.Selection = player.SoftSelection = std::nullopt;
  return shown;
}

}  // namespace core
