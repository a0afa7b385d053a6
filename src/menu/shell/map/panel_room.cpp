/*
 * Scores how well a panel's rectangle fits on the screen and between zones to avoid, and computes
 * the shift that brings it back inside. `Reset` must come before `Avoid`, as it clears the zones
 * and sets the screen against which their size is judged.
 */
#include "menu/shell/map/panel_room.h"

namespace menu {

using base::Rect, base::Vec2;

void PanelRoom::Reset(std::optional<Rect> screen) {
  _screen = screen;
  _zones.clear();
}

void PanelRoom::Avoid(Rect zone, float maxCoverage) {
  if (zone.width < 0.001f || zone.height < 0.001f) return;
  float coverage = _screen ? zone.width * zone.height / std::max(_screen->width * _screen->height, 1.0f) : 0;
  if (maxCoverage >= 1 || coverage <= maxCoverage) _zones.push_back(zone);
}

float PanelRoom::Penalty(Rect panel) const {
  constexpr float ofCoveredArea = 0.01f;
  auto positive = [](float length) { return std::max(length, 0.0f); };
  float penalty = 0;
  if (_screen)
    penalty = positive(_screen->x - panel.x) + positive(panel.Right() - _screen->Right()) +
              positive(_screen->y - panel.y) + positive(panel.Top() - _screen->Top());
  for (const Rect& zone : _zones)
    penalty += ofCoveredArea * positive(std::min(panel.Right(), zone.Right()) - std::max(panel.x, zone.x)) *
               positive(std::min(panel.Top(), zone.Top()) - std::max(panel.y, zone.y));
  return penalty;
}

Vec2 PanelRoom::WayInside(Rect panel) const {
  if (!_screen) return {};
  // A positive `up` means the low edge sticks out, and it wins if both do. On a screen from 0 to
  // 100, a panel from -10 to 50 moves by 10, and one from 60 to 120 by -20.
  auto way = [](float up, float down) { return up > 0 ? up : std::min(down, 0.0f); };
  return {way(_screen->x - panel.x, _screen->Right() - panel.Right()),
          way(_screen->y - panel.y, _screen->Top() - panel.Top())};
}

}  // namespace menu
