#include "core/model/draft_state.h"

namespace core {

bool DraftState::AllLocked() const {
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
