/*
 * Fits the map's loose parts around the phone's larger bars. PhoneWidgets enlarges the search
 * banner once, keeps it left of the balances on each Place, and hides the music while a banner
 * shows or the music reaches the page title. PhoneCard scales and lowers the player card, then
 * moves the logo away from where the card is, so Place belongs before KeepLogoClear. Both keep
 * original positions and scales and work from those, so that repeated calls don't drift.
 */
#include "menu/shell/phone/phone_widgets.h"

#include <algorithm>

#include "base/maths.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/ui/canvas.h"
#include "menu/shell/bars/topbar_controller.h"
#include "menu/shell/card/profile_plate_clearance.h"
#include "menu/shell/map/panel_info_zone_controller.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/notice/free_room.h"
#include "ui/notice/on_screen.h"

namespace menu {

PhoneWidgets::PhoneWidgets(const PhoneCanvas& canvas)
    : _cfg(canvas.cfg), _nowPlaying(canvas.Find("TopbarParentSafeScreen/Topbar/NowPlaying")) {}

void PhoneWidgets::Place(Ref<Object> news) {
  // The helpers below reach through _nowPlaying without a check, so this has to stay ahead of
  // them.
  if (!_cfg.hideMusicWhileSearching || !_nowPlaying) return;
  Object* banner = ui::FreeRoom::VisibleBanner();
  // Only for a banner not yet remembered: Enlarge multiplies the scale, and would record the
  // enlarged one as the original.
  if (banner && _banner != banner) Enlarge(*banner);
  if (banner) KeepClearOfBalances(*banner);
  ui::SetShown(GroupOf(*_nowPlaying), !banner && !(_cfg.hideMusicOverPageTitle && MusicCoversTitle()));
  // News scaled to zero is hidden that way, and setting a zoom would bring it back.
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
  constexpr float gap = 24;  // with the bar's edge in it
  auto* topbar = _nowPlaying->InParents<TopbarController>();
  if (!topbar || !IsActive(topbar->squeezeNearBanner)) return std::nullopt;
  const engine::Transform& balances = topbar->squeezeNearBanner->transform();
  Rect seen = ui::OnScreen(*topbar->squeezeNearBanner);
  // Takes the right edge as fixed. Right 1900, width 400, scale 1 and a least scale of 0.7 give
  // 1900 - 280 - 24 = 1596. Dividing by the present scale gives the same result when they have
  // already shrunk.
  return seen.Right() - seen.width * topbar->squeezeMinScale / balances.LocalScale().x - gap;
}

// Short phones have less room than the banner needs in the middle.
void PhoneWidgets::KeepClearOfBalances(Object& banner) const {
  std::optional<float> left = BalancesLeft();
  if (!left || !banner.Parent()) return;
  // Screen lengths are turned into the parent's units. A negative value means room to spare and
  // lets the banner move back, but not beyond _bannerX.
  float covered = (ui::OnScreen(banner).Right() - *left) / std::max(banner.Parent()->transform().Scale().x, 0.01f);
  ui::SetX(banner, std::min(_bannerX, banner.transform().AnchoredPosition().x - covered));
}

// How much larger it can be before it reaches the balances.
float PhoneWidgets::RoomFor(const Object& banner) const {
  Rect plain = ui::OnScreen(banner);
  // Growth goes to both sides of the centre, hence the 2: a limit of 1596, centre 960 and width
  // 800 allow 1.59, and Enlarge then takes the configured scale if that is less.
  return BalancesLeft() ? 2 * (*BalancesLeft() - plain.Center().x) / plain.width : _cfg.searchBannerScale;
}

void PhoneWidgets::RestoreBanner() {
  // Forgotten before it is restored, so a second call does nothing.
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

PhoneCard::PhoneCard(const PhoneCanvas& canvas, const PhoneBars& bars)
    : _canvas(canvas),
      _bars(bars),
      _profile(canvas.Find("ProfilePartMap")),
      _logo(canvas.Find("Map/TitleParent")),
      _lobbyPlay(canvas.InLobby("PlayButton")) {
  if (_profile) _profilePos = _profile->transform().AnchoredPosition();
  if (!_logo) return;
  // The configured scale goes into the base scale once; KeepLogoClear returns to that base before
  // it measures.
  ZoomBy(*_logo, canvas.cfg.logoScale);
  _logoBaseScale = _logo->transform().LocalScale();
  _logoAuthored = _logo->transform().AnchoredPosition();
}

float PhoneCard::CardZoom() const {
  const MobileMenuChromeSO& cfg = _canvas.cfg;
  bool isInLobby = IsActive(_lobbyPlay);
  float full = isInLobby ? std::max(0.8f, cfg.lobbyProfileScale) : std::max(1.0f, cfg.profileScale);
  // A canvas 1760 wide is 0.8 of 2200, so a full zoom of 1.3 becomes 1.04. Below 0.72 of the full
  // width the card shrinks no further.
  float width = _canvas.Bounds().width / std::max(1.0f, cfg.profileFullWidth);
  return full * base::Clamp(width, cfg.profileMinWidthFactor, 1.0f);
}

void PhoneCard::Place() {
  constexpr float besideNotch = 10;
  if (!_profile || IsZeroScaled(*_profile)) return;
  engine::Transform& card = _profile->transform();
  float zoom = CardZoom();
  Zoom(_profile, zoom);
  float abovePivot = (1 - card.Pivot().y) * card.Size().y * zoom;
  // The highest the pivot may be, counted down from the top: a bar of 120, a gap of 8 and 130 of
  // card above the pivot give -258. The lower of this and the authored place, dropped by ExtraTop,
  // is used.
  float highest = -(_bars.TopHeight() + _canvas.cfg.profileGapBelowTopbar) - abovePivot;
  Vec2 at{std::max(_profilePos.x, _canvas.Insets().left + besideNotch),
          std::min(_profilePos.y - _bars.ExtraTop(), highest)};
  card.SetAnchoredPosition(at);
  // Asked only after the card has its zoom and position, since the overshoot is to be that of the
  // placed card.
  auto* clearance = _profile->Get<ProfilePlateClearance>();
  if (float overshoot = clearance ? clearance->Overshoot() : 0; overshoot > 0.5f)
    card.SetAnchoredPosition(at - Vec2{0, overshoot});
}

std::optional<Rect> PhoneCard::LogoRect() const {
  for (Object* child : _logo->Children())
    if (child->Get<engine::SkeletonGraphic>()) return _canvas.SeenRect(child);
  return _canvas.SeenRect(_logo);
}

void PhoneCard::KeepLogoClear() {
  constexpr float gap = 12, smallest = 0.6f;
  if (!IsActive(_logo)) return;
  const Vec2 base = _logoAuthored - Vec2{0, _bars.ExtraTop() + _canvas.cfg.logoExtraDrop};
  SetPosition(_logo, base);
  _logo->transform().SetLocalScale(_logoBaseScale);

  std::optional<Rect> logo = LogoRect(), card = _canvas.SeenRect(_profile);
  if (!logo || !card) return;
  // Lowers the logo only as far as its top would come nearer than the gap to the canvas's top;
  // otherwise this is 0.
  Vec2 below{0, std::max(0.0f, logo->Top() + gap - _canvas.Bounds().Top())};  // tablets have lower bars
  SetPosition(_logo, base - below);
  logo->y -= below.y;
  Rect plate = _canvas.SeenRect(_profile->Find("Plate")).value_or(*card);
  float right = std::max(card->Right(), plate.Right()) + gap;
  bool isBelow = logo->Top() < std::min(card->y, plate.y), isAbove = logo->y >= std::max(card->Top(), plate.Top());
  // Already to the right of the card, wholly below it or wholly above it: the logo can keep its
  // size.
  if (logo->x >= right || isBelow || isAbove) return;

  float room = _canvas.Bounds().Right() - _canvas.Insets().right - gap - right;
  // Room of 450 for a logo 600 wide gives 0.75. The left edge is then measured again, because the
  // zoom moved it, and pushed right past the card.
  ZoomBy(*_logo, std::clamp(room / std::max(1.0f, logo->width), smallest, 1.0f));
  SetPosition(_logo, base - below + Vec2{std::max(0.0f, right - LogoRect().value_or(*logo).x), 0});
}

}  // namespace menu
