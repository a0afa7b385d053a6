/*
 * Holds the parts and colours of both looks, along with a position from 0 to 1 that SetOn aims and
 * Frame advances.
 */
#pragma once
// A filter of the shop: a checkbox where its template has a box, else a knob that slides.

#include "features/common.h"
#include "ui/style/rgb.h"

namespace features {

class ShopOwnedSwitchView : public Component {
 public:
  Ref<Button> button;
  Ref<Text> label, count;
  Ref<Graphic> track, trackBorder, knob;
  // Setting box is what selects the checkbox look; check and frame don't affect that choice.
  Ref<Graphic> box, check, frame;
  Color boxOff = ui::Rgb(0x0F1640), boxOn = ui::Rgb(0xF0CF7A), checkColor = ui::Rgb(0x0F1640);
  Color frameOff = ui::Rgb(0x2A3870), frameOn = ui::Rgb(0xB8913F);
  float knobTravel = 44;
  Color onTrack = ui::Rgb(0x3A2F12), offTrack = ui::Rgb(0x0E163A);
  Color onBorder = ui::Rgb(0xB8913F), offBorder = ui::Rgb(0x2A3870);
  Color onKnob = ui::Rgb(0xD4A64F), offKnob = ui::Rgb(0x56608C);
  FIELDS(ShopOwnedSwitchView, button, label, count, (track, MayMiss), (trackBorder, MayMiss), (knob, MayMiss),
         (box, MayMiss), (check, MayMiss), (frame, MayMiss), boxOff, boxOn, checkColor, frameOff, frameOn, knobTravel,
         onTrack, offTrack, onBorder, offBorder, onKnob, offKnob)

  bool IsCheckbox() const { return static_cast<bool>(box); }
  // With instant the knob jumps instead of sliding. A checkbox jumps either way.
  void SetOn(bool on, bool instant = false);

  void Frame() override;

 private:
  void DrawCheckbox();
  void DrawSwitch();

  // While the two are equal, Frame does nothing.
  float _k = 0, _target = 0;  // 0 is off, 1 on
  // Empty until the first DrawSwitch, which takes the knob's place then as its off position.
  std::optional<Vec2> _knobBase;
};

}  // namespace features
