#pragma once
// The looks of a category's tab. While it is selected its border pulses, an arrow nudges the label and a shine passes.

#include "features/common.h"
#include "ui/style/rgb.h"

namespace features {

class ShopCategoryTabSkin : public Component {
 public:
  Ref<Graphic> background, border, arrow;
  Ref<Text> label;
  Ref<Object> shineClip, shine;
  Color fill = ui::Rgb(0x0F1640), fillSelected = ui::Rgb(0x1E2A70);
  Color borderColor{0.83f, 0.65f, 0.31f, 0.3f}, borderSelected = ui::Rgb(0xF0CF7A);
  Color labelColor = ui::Rgb(0xC9D0EE), labelSelected = ui::Rgb(0xF0CF7A);
  float pulsePeriod = 2.4f, arrowPeriod = 1.2f, shinePeriod = 3.2f;
  float arrowTravel = 7, labelShift = 28;
  bool showArrow = true;
  FIELDS(ShopCategoryTabSkin, background, border, label, arrow, shineClip, shine, fill, fillSelected, borderColor,
         borderSelected, labelColor, labelSelected, pulsePeriod, arrowPeriod, arrowTravel, shinePeriod, labelShift,
         showArrow)

  bool Selected() const { return _selected; }
  void SetSelected(bool on);

  void Frame() override;

 private:
  void ShiftLabel(bool shifted);

  bool _selected = false;
  std::optional<float> _labelLeft;  // as authored
};

}  // namespace features
