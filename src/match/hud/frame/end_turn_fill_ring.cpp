/*
 * Moves the fills of two pictures a step each frame towards the stage last set, the first part
 * leading when filling and the full part when emptying.
 */
#include "match/hud/frame/end_turn_fill_ring.h"

#include "base/maths.h"

namespace match {
namespace {

// A duration of 0 or less gives a step of 1, the whole way in one frame.
float StepOf(float seconds) { return seconds > 0 ? static_cast<float>(engine::Time().realDelta) / seconds : 1; }

}  // namespace

void EndTurnFillRing::SetStage(int stage) { _stage = base::Clamp(stage, 0, 2); }

void EndTurnFillRing::ResetImmediate() {
  _stage = 0;
  engine::SetFill(firstPart, 0);
  engine::SetFill(fullPart, 0);
}

void EndTurnFillRing::Frame() {
  float first = firstPart ? firstPart->filled : 0, full = fullPart ? fullPart->filled : 0;
  float fillStep = StepOf(fillSeconds), emptyStep = StepOf(emptySeconds > 0 ? emptySeconds : fillSeconds);
  if (_stage == 2) {
    first = base::MoveTowards(first, 1, fillStep);
    // With the defaults the first part passes 0.75 after 0.375 seconds, and the other starts then.
    if (first >= handoffFill) full = base::MoveTowards(full, 1, fillStep);
  } else {
    full = base::MoveTowards(full, 0, emptyStep);
    if (full <= handoffEmpty)
      first = _stage == 1 ? base::MoveTowards(first, 1, fillStep) : base::MoveTowards(first, 0, emptyStep);
  }
  engine::SetFill(firstPart, first);
  engine::SetFill(fullPart, full);
}

}  // namespace match
