#pragma once
// In tower-defence versus every board calls its owner "player1". The client gives its own board the player's real id.

#include "core/model/turn_result.h"

namespace match {

void RemapBoardPlayerIds(core::GameState& state, base::Name from, base::Name to);
void RemapTurnResultPlayerIds(core::TurnResult& result, base::Name from, base::Name to);

// "u17_wakz" of "player1_wakz" and the player's id itself; other ids stay.
base::Name RemapId(base::Name id, base::Name from, base::Name to);
inline base::Name RemapIdToServer(base::Name id, base::Name realUserId) { return RemapId(id, realUserId, "player1"); }

}  // namespace match
