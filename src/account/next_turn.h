#pragma once

#include "engine/objects/task.h"

namespace account {

// Gives the main loop back for one frame.
inline engine::Task<> NextTurn() {
  engine::TaskSource<> turn;
  engine::OnMainThread([turn] { turn.Complete(); });
  return turn.GetTask();
}

}  // namespace account
