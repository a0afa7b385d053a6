/*
 * Paints a category's tab and animates it while it is selected: SetSelected applies colours,
 * visibility and the label's shift at once, then Frame moves the border, arrow and shine by the
 * real clock.
 */
#include "features/shop/page/shop_category_tab_skin.h"

#include <numbers>

namespace features {
namespace {

float PartOf(float period) {
  return static_cast<float>(base::Repeat(engine::Time().realTime, double{period})) / period;
}
float Swell(float period) { return 0.5f + 0.5f * std::sin(2 * std::numbers::pi_v<float> * PartOf(period)); }

}  // namespace

void ShopCategoryTabSkin::SetSelected(bool on) {
  _selected = on;
  SetColor(background, on ? fillSelected : fill);
  SetColor(border, on ? borderSelected : borderColor);
  SetColor(label, on ? labelSelected : labelColor);
  SetColor(arrow, borderSelected);
  SetActive(arrow, on && showArrow && label);
  SetActive(shineClip, on);
  ShiftLabel(on && showArrow && arrow);
}

void ShopCategoryTabSkin::ShiftLabel(bool shifted) {
  if (!label) return;
  engine::Transform& place = label->transform();
  // Stored once, before the first shift, so repeated calls don't add up: an edge at 10 goes to 38
  // and back to 10.
  if (!_labelLeft) _labelLeft = place.OffsetMin().x;
  place.SetOffsets({*_labelLeft + (shifted ? labelShift : 0), place.OffsetMin().y}, place.OffsetMax());
}

void ShopCategoryTabSkin::Frame() {
  if (!_selected) return;
  SetAlpha(border, 0.55f + 0.45f * Swell(pulsePeriod));
  if (_labelLeft) SetPosition(arrow, {*_labelLeft - 2 + arrowTravel * Swell(arrowPeriod), 0});
  if (!shine || !shineClip) return;
  Vec2 room = shineClip->transform().Size();
  // The sweep fills the first 55% of the period, 1.76 of 3.2 seconds, then waits past the right
  // edge.
  SetPosition(shine, {(room.x + 160) * base::Clamp01(PartOf(shinePeriod) / 0.55f) - 80, 0});
  shine->transform().SetSizeDelta({90, room.y * 0.6f});
}

}  // namespace features
