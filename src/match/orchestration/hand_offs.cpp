#include "match/orchestration/hand_offs.h"

namespace match {

void HandOffs::ForgetPlayer() {
  PendingBootMode.reset();
  PendingDraft.reset();
  PendingReturnLobby.clear();
}

}  // namespace match
