/*
 * Moves its object's alpha towards 0 while its rectangle overlaps that of the visible banner, and
 * towards 1 while it doesn't.
 */
#include "menu/shell/map/gives_way_to_banner.h"

#include "menu/shell/map/panel_info_zone_controller.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/sound/now_playing_widget.h"

namespace menu {

void GivesWayToBanner::Late() {
  constexpr float alphaASecond = 5;
  const Object* banner = ui::NowPlayingWidget::VisibleBanner ? ui::NowPlayingWidget::VisibleBanner() : nullptr;
  Rect own = WorldBoundsOf(object()), other = banner ? WorldBoundsOf(*banner) : Rect();
  bool isCovered = own.x < other.Right() && other.x < own.Right() && own.y < other.Top() && other.y < own.Top();
  Group& group = GroupOf(object());
  // A full fade takes 1 / 5 = 0.2 seconds and can turn round half-way without a jump.
  group.alpha = base::MoveTowards(group.alpha, isCovered ? 0.0f : 1.0f, alphaASecond * ui::RealDelta());
}

}  // namespace menu
