#pragma once
// Makes pages give way to the larger bars and to the notches. Each step happens once, or the shifts would add up.

#include "menu/shell/phone/phone_bars.h"

namespace menu {

class PhonePages {
 public:
  PhonePages(const PhoneCanvas& canvas, const PhoneBars& bars);  // pushes them below the top bar

  void FitBetweenBars();  // once the canvas has its size

 private:
  void PushBelowTopbar(Object& page) const;
  void LiftAboveBottomBar(Object& page, float barTop) const;
  void ShrinkIntoSafeWidth(Object& page) const;
  void ShiftIntoSafeWidth(Object& page) const;
  Rect SafeWidth() const;
  Rect PlaceOf(Object& element) const;                  // closed pages count, too
  std::optional<Rect> ChildrenSpan(Object& page) const;  // only across

  const PhoneCanvas& _canvas;
  const PhoneBars& _bars;
};

}  // namespace menu
