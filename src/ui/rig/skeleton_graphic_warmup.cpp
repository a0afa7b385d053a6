/*
 * Runs a skeleton's animation ahead in small steps, once after an enabling that asks for it. Late
 * takes up the request that Enabled left and calls Warmup, which can also be called directly.
 */
#include "ui/rig/skeleton_graphic_warmup.h"

#include "engine/objects/object.h"
#include "engine/skeleton/skeleton_graphic.h"

namespace ui {

void SkeletonGraphicWarmup::Late() {
  if (!std::exchange(_isPending, false)) return;
  _wasDone = true;
  Warmup();
}

void SkeletonGraphicWarmup::Warmup() {
  auto* graphic = object().Get<engine::SkeletonGraphic>();
  engine::AnimationState* state = graphic ? graphic->State() : nullptr;
  if (!state) return;
  if (!animation.empty()) state->Set(animation, loop);
  else if (!state->Current() && (graphic->animation.empty() || !state->Set(graphic->animation, loop))) return;

  // Together with the smallest step of 0.001 this bounds the loop: at that step it covers about
  // 100 seconds.
  constexpr int mostSteps = 100'000;
  float step = std::max(simulationStep, 0.001f), left = warmupSeconds;
  for (int i = 0; i < mostSteps && left > 0; ++i, left -= step) state->Advance(std::min(step, left));
  graphic->CurrentMesh();
}

}  // namespace ui
