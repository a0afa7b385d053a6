/*
 * Turns a pointer position into a fraction of the rectangle's width, held between 0 and 1 past the
 * edges.
 */
#include "match/orchestration/history/replay_timeline_click.h"

#include "base/maths.h"
#include "engine/ui/canvas.h"

namespace match {

void ReplayTimelineClick::Pick(Vec2 pixel) {
  std::optional<Vec2> point = engine::ScreenToLocal(object(), pixel);
  if (!point) return;
  base::Rect rect = transform().Rect();
  Picked.Raise(rect.width > 0 ? base::Clamp01((point->x - rect.x) / rect.width) : 0);
}

}  // namespace match
