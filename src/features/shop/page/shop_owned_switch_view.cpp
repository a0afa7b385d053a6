/*
 * Draws a filter as a checkbox or a sliding knob, depending on whether box is set; SetOn stores
 * the target and draws, and Frame carries a knob the rest of the way.
 */
#include "features/shop/page/shop_owned_switch_view.h"

#include "features/parts.h"
#include "ui/motion/canvas_group_fader.h"

namespace features {

void ShopOwnedSwitchView::SetOn(bool on, bool instant) {
  _target = on ? 1 : 0;
  if (instant || IsCheckbox()) _k = _target;
  if (IsCheckbox()) DrawCheckbox();
  else DrawSwitch();
}

void ShopOwnedSwitchView::Frame() {
  if (_k == _target) return;
  // At 6 per second a full slide takes about a sixth of a second.
  _k = base::MoveTowards(_k, _target, 6 * ui::RealDelta());
  DrawSwitch();
}

void ShopOwnedSwitchView::DrawCheckbox() {
  bool on = _k > 0.5f;
  SetColor(box, on ? boxOn : boxOff);
  SetColor(frame, on ? frameOn : frameOff);
  SetColor(check, checkColor);
  SetActive(check, on);
}

void ShopOwnedSwitchView::DrawSwitch() {
  // Later positions are offsets from this first one.
  if (!_knobBase) _knobBase = PositionOf(knob);
  SetPosition(knob, *_knobBase + Vec2{knobTravel * _k, 0});
  SetColor(track, base::Lerp(offTrack, onTrack, _k));
  SetColor(trackBorder, base::Lerp(offBorder, onBorder, _k));
  SetColor(knob, base::Lerp(offKnob, onKnob, _k));
}

}  // namespace features
