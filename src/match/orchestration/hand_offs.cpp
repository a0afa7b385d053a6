#include "match/orchestration/hand_offs.h"

#include "core/model/multiboard_state.h"

namespace match {

bool HandOffs::TryConsumePendingDraftHandoff(std::string& gameId, base::Shared<GameState>& state) {
  gameId = std::exchange(PendingDraftGameId, {});
  state = std::exchange(PendingDraftState, {});
  return static_cast<bool>(state);
}

void HandOffs::ClearPendingMatches() {
  PendingOnlineGameId.clear();
  PendingOnlinePlayerIds.clear();
  PendingOnlineGameState.reset();
  PendingMultiboardState.reset();
  PendingOnlineEnd.reset();
  PendingSpectateGameId.clear();
  PendingSpectateSlot0PlayerId.clear();
  PendingSpectatePlayerIds.clear();
  PendingSpectateState.reset();
}

void HandOffs::ForgetPlayer() {
  ClearPendingMatches();
  PendingBootMode.reset();
  PendingReplayGameId.clear();
  PendingReplayViewerId.clear();
  PendingReplayState.reset();
  PendingDraftGameId.clear();
  PendingDraftState.reset();
  PendingDraftIsResume = false;
  PendingReturnLobby.clear();
}

}  // namespace match
