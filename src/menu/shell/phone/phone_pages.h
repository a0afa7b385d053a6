#pragma once
// Makes pages give way to the larger bars and to the notches.

#include "menu/shell/phone/phone_bars.h"

namespace menu {

class PhonePages {
 public:
  PhonePages(const PhoneCanvas& canvas, const PhoneBars& bars);

  void Fit();  // from where they were authored, once the canvas has its size

 private:
  struct Authored {
    Ref<Object> page;
    Vec2 offsetMin, offsetMax;
    base::Vec3 scale;
  };
  void PushBelowTopbar(Object& page) const;
  void FitBetweenBars() const;
  void LiftAboveBottomBar(Object& page, float barTop) const;
  void ShrinkIntoSafeWidth(Object& page) const;
  void ShiftIntoSafeWidth(Object& page) const;
  Rect SafeWidth() const;
  Rect PlaceOf(Object& element) const;                  // closed pages count, too
  std::optional<Rect> ChildrenSpan(Object& page) const;  // only across

  const PhoneCanvas& _canvas;
  const PhoneBars& _bars;
  std::vector<Authored> _authored;
};

}  // namespace menu
