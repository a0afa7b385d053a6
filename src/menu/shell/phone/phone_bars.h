#pragma once
// The top bar across the safe width, and what is pinned to the lower corners: all larger than authored.

#include "menu/shell/phone/phone_canvas.h"

namespace menu {

class PhoneBars {
 public:
  static constexpr Vec2 BottomLeft{0, 0}, BottomRight{1, 0};

  explicit PhoneBars(const PhoneCanvas& canvas);

  void Pin(Object* element, Vec2 corner, float zoom);
  void Measure();          // how much larger the top bar is on this screen
  void MeasureIconLift();  // once the bar's row can be laid out
  void Place();
  void Bleed();  // the backgrounds reach the screen's edges

  float TopHeight() const { return _topbarHeight * _topScale; }
  float ExtraTop() const { return TopHeight() - _topbarHeight; }
  float ExtraBottom() const;
  std::optional<float> BottomBarTop() const;  // in the canvas, whether the bar is shown or not

 private:
  struct Corner {
    Ref<Object> element;
    Vec2 corner, distance;  // inwards, as authored
    float scale;
  };
  struct Background {
    Ref<Object> object;
    Vec2 offsetMin, offsetMax;  // as authored
    void Grow(Vec2 lower, Vec2 upper) const;
  };
  static Background Authored(Object* bar, std::string_view name);
  void PlaceTopbar();
  void PlaceCorner(const Corner& pinned);

  const PhoneCanvas& _canvas;
  Ref<Object> _topbar, _bottomBar;
  float _topScale = 1, _topbarHeight = 0, _barIconLift = 0;
  std::vector<Corner> _corners;
  Background _pageBackground, _homePlate, _bottomBackground;
};

}  // namespace menu
