#pragma once
// The banner of a search and the news grow; the music gives way to that banner and to a page's title.

#include "menu/shell/phone/phone_canvas.h"

namespace menu {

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

}  // namespace menu
