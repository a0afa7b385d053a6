/*
 * Empties what a match left for the menu, draft and lobby alike.
 */
#include "match/orchestration/hand_offs.h"

namespace match {

void HandOffs::ForgetPlayer() {
  PendingDraft.reset();
  PendingReturnLobby.clear();
}

}  // namespace match
