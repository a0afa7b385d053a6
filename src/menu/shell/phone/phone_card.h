#pragma once
// The player card below the larger top bar, and the logo clear of both.

#include "menu/shell/phone/phone_bars.h"

namespace menu {

class PhoneCard {
 public:
  PhoneCard(const PhoneCanvas& canvas, const PhoneBars& bars);

  void Place();
  void KeepLogoClear();

 private:
  float CardZoom() const;
  std::optional<Rect> LogoRect() const;

  const PhoneCanvas& _canvas;
  const PhoneBars& _bars;
  Ref<Object> _profile, _logo, _lobbyPlay;
  Vec2 _profilePos, _logoBase;
  base::Vec3 _logoBaseScale;
};

}  // namespace menu
