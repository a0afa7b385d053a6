#pragma once
// The loose parts of the map: the card, the logo, the banner of a search, the news and the music.

#include "menu/shell/phone/phone_bars.h"
#include "menu/shell/phone/phone_canvas.h"

namespace menu {

// The banner of a search and the news grow; the music gives way to that banner and to a page's title.
class PhoneWidgets {
 public:
  explicit PhoneWidgets(const PhoneCanvas& canvas);

  void Place(Ref<Object> news);
  void RestoreBanner();

 private:
  void Enlarge(Object& banner);
  void KeepClearOfBalances(Object& banner) const;
  std::optional<float> BalancesLeft() const;
  float RoomFor(const Object& banner) const;
  bool MusicCoversTitle() const;

  const MobileMenuChromeSO& _cfg;
  Ref<Object> _nowPlaying, _banner;
  base::Vec3 _bannerScale{1, 1, 1};
  float _bannerX = 0;
};

// The player card below the larger top bar, and the logo clear of both.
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
  Vec2 _profilePos, _logoAuthored;
  base::Vec3 _logoBaseScale;
};

}  // namespace menu
