#include "menu/shell/phone/phone_widgets.h"

#include "engine/ui/canvas.h"
#include "menu/shell/bars/topbar_controller.h"
#include "menu/shell/map/panel_info_zone_controller.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/sound/now_playing_widget.h"

namespace menu {

PhoneWidgets::PhoneWidgets(const PhoneCanvas& canvas)
    : _cfg(canvas.cfg), _nowPlaying(canvas.Find("TopbarParentSafeScreen/Topbar/NowPlaying")) {}

void PhoneWidgets::Place(Ref<Object> news) {
  if (!_cfg.hideMusicWhileSearching || !_nowPlaying) return;
  Object* banner = ui::NowPlayingWidget::VisibleBanner ? ui::NowPlayingWidget::VisibleBanner() : nullptr;
  if (banner && _banner != banner) Enlarge(*banner);
  ui::SetShown(GroupOf(*_nowPlaying), !banner && !(_cfg.hideMusicOverPageTitle && MusicCoversTitle()));
  if (news && !IsZeroScaled(*news)) Zoom(news, std::max(1.0f, _cfg.newsScale));
}

void PhoneWidgets::Enlarge(Object& banner) {
  RestoreBanner();
  _banner = banner;
  _bannerScale = banner.transform().LocalScale();
  constexpr float smallest = 0.75f;  // short phones have less room than the banner was made for
  ZoomBy(banner, std::max(smallest, std::min(_cfg.searchBannerScale, RoomFor(banner))));
}

// How much larger it can be before it reaches the balances, which shrink for it as far as they may.
float PhoneWidgets::RoomFor(const Object& banner) const {
  constexpr float gap = 8;
  auto* topbar = _nowPlaying->InParents<TopbarController>();
  if (!topbar || !IsActive(topbar->squeezeNearBanner)) return _cfg.searchBannerScale;
  const engine::Transform& balances = topbar->squeezeNearBanner->transform();
  Rect seen = WorldBoundsOf(*topbar->squeezeNearBanner), plain = WorldBoundsOf(banner);
  float left = seen.Right() - seen.width * topbar->squeezeMinScale / balances.LocalScale().x - gap;
  return 2 * (left - plain.Center().x) / plain.width;
}

void PhoneWidgets::RestoreBanner() {
  if (Ref<Object> banner = std::exchange(_banner, nullptr)) banner->transform().SetLocalScale(_bannerScale);
}

bool PhoneWidgets::MusicCoversTitle() const {
  Ref<Text> title = MenuNavigator::Instance() ? MenuNavigator::Instance()->pageNameText : nullptr;
  if (!IsActive(title) || title->text.empty()) return false;
  return _nowPlaying->transform().Corners()[0].x < title->WorldBounds().Right() + 1;
}

}  // namespace menu
