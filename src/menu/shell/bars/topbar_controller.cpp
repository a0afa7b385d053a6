/*
 * Wires the top bar's buttons, switches between the home and page bars, and makes room for
 * banners. SetOnboardingMode hides some parts, lifts the bar and moves the music display. Late
 * then looks up the uppermost banner once and fits the home bar, the squeezed block and the title
 * to it.
 */
#include "menu/shell/bars/topbar_controller.h"

#include "engine/app/device.h"
#include "engine/ui/canvas.h"
#include "engine/ui/kept_clear.h"
#include "menu/shell/bars/exit_menu.h"
#include "menu/shell/destinations.h"
#include "menu/shell/navigation/menu_onboarding_chrome.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/notice/free_room.h"
#include "ui/phone/root_space.h"
#include "ui/settings/settings_panel.h"

namespace menu {

void TopbarController::Created() {
  _socialAnchor = Part(socialButton).Get();
  // Each button passes itself as the anchor, so the menu opens under the one pressed.
  for (Ref<Button> button : {exitButton, logOutButton})
    WhenClicked(button, *this, [button] { ExitMenu::Toggle(button, &LogOut, &QuitGame); });
  WhenClicked(socialButton, *this, [] { Destinations::Open(Destination::Friends); });
  WhenClicked(optionButton, *this, [] {
    if (ui::SettingsPanel* settings = ui::SettingsPanel::OfScene()) settings->Open();
  });
}

void TopbarController::LogOut() { ui::SignOutAndLeave(); }
void TopbarController::QuitGame() { engine::Quit(); }

void TopbarController::SetPageMode(bool onPage) {
  SetActive(pageBar, onPage);
  SetActive(homeBar, !onPage);
}

void TopbarController::SetVisible(bool visible) { ui::SetShown(GroupOf(object()), visible); }

void TopbarController::SetOnboardingMode(bool on) {
  // A repeated call must stop here, or the shifted position would be saved as the one to return
  // to.
  if (std::exchange(_onboarding, on) == on) return;
  for (Part part : {Part(currencies), Part(divider), Part(socialButton)}) SetActive(part, !on);
  RaiseAboveOnboarding(on);
  if (!nowPlaying) return;
  engine::Transform& music = nowPlaying->transform();
  Vec2 at = music.AnchoredPosition();
  if (on) _nowPlayingX = at.x;
  // Sets the right edge, whatever the pivot: for a width of 200, a pivot of 0.5 and an edge at
  // -20, x is -120.
  music.SetAnchoredPosition({on ? onboardingMusicRight + music.Size().x * (music.Pivot().x - 1) : _nowPlayingX, at.y});
}

void TopbarController::RaiseAboveOnboarding(bool isRaised) {
  auto& canvas = object().GetOrAdd<engine::Canvas>();
  canvas.ownOrder = isRaised;
  canvas.order = MenuOnboardingChrome::TopbarOrder;
  if (homeBar) homeBar->GetOrAdd<engine::KeptClear>().SetEnabled(isRaised);  // it hides the guide
}

void TopbarController::Late() {
  if (_onboarding) RaiseAboveOnboarding(true);
  Object* banner = ui::FreeRoom::Uppermost();
  if (IsActive(homeBar)) FitHomeBar(banner);
  if (squeezeNearBanner) Squeeze(banner);
  if (IsActive(pageTitle)) FitTitle(banner);
}

void TopbarController::FitHomeBar(Object* banner) {
  constexpr float unitsASecond = 2400;
  Vec2 size = homeBar->transform().SizeDelta();
  // A negative width means not yet measured. The first size is kept as the full one, before any
  // shrinking.
  if (_homeBarWidth < 0) _homeBarWidth = size.x;
  Object* parent = homeBar->Parent();
  float room = _homeBarWidth;
  // What lies between the banner and the parent's right edge: 900 - 500 - 20 leaves 380.
  if (banner) room = parent->transform().Rect().Right() - ui::RootSpace(*parent).RightOf(*banner) - homeBarBannerGap;
  else if (_onboarding && nowPlaying) room += _nowPlayingX - nowPlaying->transform().AnchoredPosition().x;
  size.x = base::MoveTowards(size.x, base::Clamp(room, 0.0f, _homeBarWidth), unitsASecond * ui::RealDelta());
  homeBar->transform().SetSizeDelta(size);
}

void TopbarController::FitTitle(Object* banner) const {
  const Object& space = *pageTitle->Parent();
  float right = space.transform().Rect().Right();
  // Measured from the banner's left side: an edge at 800, a banner at 600 and a gap of 20 cover
  // 220. No banner gives 0, which returns the full width.
  float covered = banner ? std::max(0.0f, right - ui::RootSpace(space).PlaceOf(*banner).x + homeBarBannerGap) : 0;
  engine::Transform& title = pageTitle->transform();
  title.SetOffsets(title.OffsetMin(), {-covered, title.OffsetMax().y});
}

void TopbarController::Squeeze(Object* banner) {
  constexpr float scaleASecond = 3;
  engine::Transform& block = squeezeNearBanner->transform();
  float wanted = 1;
  if (banner) {
    float limit = ui::RootSpace(*squeezeNearBanner->Parent()).RightOf(*banner) + homeBarBannerGap + squeezeBevel;
    // Divides the room left of the pivot by the block's own extent there: 150 / 200 gives 0.75.
    // The lower bound avoids dividing by zero when the pivot is at the left edge.
    float fitting = (block.LocalPosition().x - limit) / std::max(block.Size().x * block.Pivot().x, 0.01f);
    wanted = base::Clamp(fitting, squeezeMinScale, 1.0f);
  }
  // Moves by at most 3 a second, so the block doesn't snap when a banner comes or goes.
  block.SetLocalScale(base::MoveTowards(block.LocalScale().x, wanted, scaleASecond * ui::RealDelta()));
}

}  // namespace menu
