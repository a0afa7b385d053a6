/*
 * Animates the ring that marks a pawn: a dashed outline steps through its frames while the glow
 * breathes in brightness. Setup picks dashed or solid and shows the first frame; a solid ring
 * keeps it, as Frame advances just the dashed ones.
 */
#include "match/board/parts/pawn_indicator_view.h"

#include <numbers>

#include "base/maths.h"
#include "base/random.h"
#include "engine/objects/world.h"

namespace match {

void PawnIndicatorView::Created() {
  // A phase of its own, so that several pawns don't breathe in step.
  _phase = base::SharedRandom().Between(0, 10);
  if (inner) inner->SetEnabled(false);
}

void PawnIndicatorView::Setup(Color team, bool isDashed) {
  _team = team;
  _isDashed = isDashed;
  ShowFrame(0);
  ClearHighlight();
}

void PawnIndicatorView::SetSortingOrder(int order) {
  if (sortingGroup) sortingGroup->sortingOrder = order;
}

void PawnIndicatorView::Frame() {
  double time = world().clock().time;
  if (_isDashed && !dashedRingFrames.empty()) {
    // At 10 frames a second and with 8 pictures, 1.3 s gives 13 % 8 = 5.
    int frame = static_cast<int>(time * dashFramesPerSecond) % static_cast<int>(dashedRingFrames.size());
    if (frame != _frame) ShowFrame(frame);
  }
  if (!glow) return;
  // The 0.1 keeps a period of 0 from dividing by zero.
  double breath = 2 * std::numbers::pi * (time + _phase) / std::max(0.1f, breathePeriod);
  glow->own.Set("_Intensity", base::Lerp(glowMin, glowMax, 0.5f + 0.5f * static_cast<float>(std::sin(breath))));
}

void PawnIndicatorView::ShowFrame(int frame) {
  // The core may have fewer frames than the ring, so the index wraps by the length of the list it
  // is used on.
  auto pick = [&](const Sprites& frames, Ref<engine::Sprite> solid) {
    return _isDashed && !dashedRingFrames.empty() && !frames.empty()
               ? frames[static_cast<std::size_t>(frame) % frames.size()]
               : solid;
  };
  Ref<engine::Sprite> shape = pick(dashedRingFrames, solidRing);
  engine::SetSprite(ring, shape);
  engine::SetSprite(glow, shape);
  engine::SetSprite(core, pick(dashedCoreFrames, solidCore));
  _frame = frame;
}

void PawnIndicatorView::Paint(Color color, bool isHighlighted) {
  engine::SetTint(ring, color);
  engine::SetTint(glow, color);
  engine::SetTint(core, base::Lerp(Color{}, color, coreTint));
  engine::SetTint(inner, _team);
  if (inner) inner->SetEnabled(isHighlighted && showTeamUnderHighlight);
}

}  // namespace match
