#pragma once
// The bar along the top of the menu: short on the map, as wide as the screen on pages.

#include "menu/common.h"

namespace menu {

class TopbarController : public Component {
 public:
  Ref<Button> exitButton, logOutButton, optionButton, socialButton;
  Ref<Graphic> background;
  float backgroundVisibleAlpha = 0.6f;
  Ref<Object> pageBar, homeBar;
  float homeBarBannerGap = 10;
  Ref<Object> pageTitle;          // ends before that banner
  Ref<Object> squeezeNearBanner;  // shrinks when the banner of a search comes near
  float squeezeMinScale = 0.75f, squeezeBevel = 56;
  Ref<Object> currencies, divider, nowPlaying;
  float onboardingMusicRight = -150;
  FIELDS(TopbarController, exitButton, (logOutButton, MayMiss), optionButton, socialButton, background,
         backgroundVisibleAlpha, pageBar, homeBar, homeBarBannerGap, (pageTitle, MayMiss), squeezeNearBanner,
         squeezeMinScale, squeezeBevel, currencies, divider, nowPlaying, onboardingMusicRight)

  static Object* SocialAnchor() { return _socialAnchor.Get(); }
  static void LogOut();
  static void QuitGame();

  void SetPageMode(bool onPage);
  void SetBackgroundVisible(bool visible) { SetAlpha(background, visible ? backgroundVisibleAlpha : 0); }
  void SetVisible(bool visible);
  void SetOnboardingMode(bool on);

  void Created() override;
  void Late() override;

 private:
  void RaiseAboveOnboarding(bool isRaised);
  void FitHomeBar(Object* banner);
  void FitTitle(Object* banner) const;
  void Squeeze(Object* banner);

  static inline Ref<Object> _socialAnchor;
  float _homeBarWidth = -1, _nowPlayingX = 0;  // as authored
  bool _onboarding = false;
};

}  // namespace menu
