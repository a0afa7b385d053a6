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
  if (banner) KeepClearOfBalances(*banner);
  ui::SetShown(GroupOf(*_nowPlaying), !banner && !(_cfg.hideMusicOverPageTitle && MusicCoversTitle()));
  if (news && !IsZeroScaled(*news)) Zoom(news, std::max(1.0f, _cfg.newsScale));
}

void PhoneWidgets::Enlarge(Object& banner) {
  RestoreBanner();
  _banner = banner;
  _bannerScale = banner.transform().LocalScale();
  _bannerX = banner.transform().AnchoredPosition().x;
  ZoomBy(banner, std::max(1.0f, std::min(_cfg.searchBannerScale, RoomFor(banner))));
}

// Where they begin once they have shrunk for the banner as far as they may.
std::optional<float> PhoneWidgets::BalancesLeft() const {
  constexpr float gap = 8;
  auto* topbar = _nowPlaying->InParents<TopbarController>();
  if (!topbar || !IsActive(topbar->squeezeNearBanner)) return std::nullopt;
  const engine::Transform& balances = topbar->squeezeNearBanner->transform();
  Rect seen = WorldBoundsOf(*topbar->squeezeNearBanner);
  return seen.Right() - seen.width * topbar->squeezeMinScale / balances.LocalScale().x - gap;
}

// Short phones have less room than the banner needs in the middle.
void PhoneWidgets::KeepClearOfBalances(Object& banner) const {
  std::optional<float> left = BalancesLeft();
  if (!left || !banner.Parent()) return;
  float covered = (WorldBoundsOf(banner).Right() - *left) / std::max(banner.Parent()->transform().Scale().x, 0.01f);
  ui::SetX(banner, std::min(_bannerX, banner.transform().AnchoredPosition().x - covered));
}

// How much larger it can be before it reaches the balances.
float PhoneWidgets::RoomFor(const Object& banner) const {
  Rect plain = WorldBoundsOf(banner);
  return BalancesLeft() ? 2 * (*BalancesLeft() - plain.Center().x) / plain.width : _cfg.searchBannerScale;
}

void PhoneWidgets::RestoreBanner() {
  Ref<Object> banner = std::exchange(_banner, nullptr);
  if (!banner) return;
  banner->transform().SetLocalScale(_bannerScale);
  ui::SetX(*banner, _bannerX);
}

bool PhoneWidgets::MusicCoversTitle() const {
  Ref<Text> title = MenuNavigator::Instance() ? MenuNavigator::Instance()->pageNameText : nullptr;
  if (!IsActive(title) || title->text.empty()) return false;
  return _nowPlaying->transform().Corners()[0].x < title->WorldBounds().Right() + 1;
}

}  // namespace menu
