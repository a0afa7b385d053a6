#include "match/hud/phone/mobile_hud_layout.h"

#include "base/maths.h"
#include "content/device/device_platform.h"
#include "engine/objects/world.h"
#include "engine/ui/layout_group.h"
#include "match/hud/game_hud.h"
#include "match/hud/phone/side_card.h"

namespace match {
namespace {

constexpr std::string_view TopButtons[] = {"ButtonSpeedResolution", "ButtonShowOrder", "ButtonHistorique",
                                           "ButtonShowTileNumber", "AudioSettingsPanel/BtnOpenSettings"};
constexpr std::string_view TopFollowers[] = {"Timer", "ErrorMessage", "TDScoreboardPanel"};
constexpr std::string_view Banners[] = {"TurnAnnoucement", "ResolutionPhaseBar"};
constexpr float unnoticed = 0.5f;

void KeepLeast(std::optional<float>& least, float value) { least = std::min(least.value_or(value), value); }

}  // namespace

void MobileHudLayout::Install(GameHUD& hud) {
  if (content::DevicePlatform::IsMobile()) hud.object().GetOrAdd<MobileHudLayout>();
}

MobileHudLayout::Authored MobileHudLayout::FindAuthored(std::string_view path) const {
  Object* found = object().Find(path);
  return {found, found ? found->transform().AnchoredPosition() : Vec2()};
}

void MobileHudLayout::Setup() {
  _info = FindAuthored("Panel Info Tour");
  if (_info.object) _infoBaseScale = _info.object->transform().LocalScale().x;
  _blueBar = object().Find("Panel Info Tour/Info Blue");
  _redBar = object().Find("Panel Info Tour/Info Red");
  _chip = object().Find("ButtonPuzzleList");
  _column = object().Find("PanelPastillePersonnageBlue");
  _redColumn = object().Find("PanelPastillePersonnageRed");
  _endTurn = FindAuthored("Fin Tour");
  for (std::string_view path : TopFollowers) _followers.push_back(FindAuthored(path));
  for (std::string_view path : Banners) _banners.push_back(FindAuthored(path));
  if (const Object* puzzles = world().FindObject("PuzzleUI")) _puzzlePanel = puzzles->Find("PuzzlePanel");
  SetScale(_puzzlePanel, puzzlePanelScale);
}

void MobileHudLayout::Late() {
  if (!std::exchange(_ready, true)) Setup();
  if (space().Bounds().width < ui::RootSpace::narrowest) return;
  LayoutTop();
  LayoutChip();
  LayoutPuzzlePanel();
  LayoutEndTurn();
  EndColumnAboveSendButton();
}

std::optional<float> MobileHudLayout::ButtonsLeft() const {
  std::optional<float> left;
  for (std::string_view path : TopButtons)
    if (auto button = space().RectOf(object().Find(path))) KeepLeast(left, button->x);
  return left;
}

std::optional<float> MobileHudLayout::BarsBottom() const {
  std::optional<float> bottom;
  for (const auto& half : {_blueBar, _redBar})
    if (auto bar = space().RectOf(half)) KeepLeast(bottom, bar->y);
  return bottom;
}

// --- the players' bar -------------------------------------------------------------------------------------------

void MobileHudLayout::LayoutTop() {
  std::optional<float> buttonsLeft = ButtonsLeft();
  if (!buttonsLeft || !space().ChildrenRect(_info.object)) return;
  float right = *buttonsLeft - gap, room = right - (space().Bounds().x + gap);
  GrowInfo(room);
  CentreInfo(right - std::max(0.0f, room - space().ChildrenRect(_info.object)->width) / 2);
  for (const Authored& banner : _banners) HangBelowBars(banner.object.Get());
}

void MobileHudLayout::GrowInfo(float room) {
  float scale = std::max(_info.object->transform().LocalScale().x, 0.01f);
  float natural = std::max(_infoBaseScale * space().ChildrenRect(_info.object)->width / scale, 1.0f);
  float target = base::Clamp(_infoBaseScale * room / natural, _infoBaseScale, _infoBaseScale * topScale);
  if (!base::Approximately(target, scale)) _info.object->transform().SetLocalScale({target, target, 1});
}

void MobileHudLayout::CentreInfo(float right) {
  Object& info = *_info.object;
  float way = (right - space().ChildrenRect(info)->Right()) * space().ToParent(info).x;
  float offset = info.transform().AnchoredPosition().x - _info.position.x + way;
  ui::SetX(info, _info.position.x + offset);
  for (const Authored& follower : _followers)
    if (follower.object) ui::SetX(*follower.object, follower.position.x + offset);
  for (const Authored& banner : _banners)
    if (banner.object) PlaceBanner(*banner.object, banner.position.x + offset);
}

// Under the middle of the bar; beside a card, in the room that it and the list's button leave.
void MobileHudLayout::PlaceBanner(Object& banner, float x) {
  constexpr float drawnWidth = 720, smallest = 0.5f;
  float scale = 1;
  if (auto card = space().RectOf(SideCard::Shown())) {
    auto chip = space().RectOf(_chip);
    float middle = space().Bounds().Center().x;
    float left = card->Right() + gap - middle, right = (chip ? chip->x : space().Bounds().Right()) - gap - middle;
    scale = base::Clamp((right - left) / drawnWidth, smallest, 1.0f);
    x = std::max(x, left + scale * drawnWidth / 2);
  }
  ui::SetX(banner, x);
  if (!base::Approximately(scale, banner.transform().LocalScale().x)) SetScale(banner, scale);
}

// Also while it is hidden, so that it never appears in the wrong place.
void MobileHudLayout::HangBelowBars(Object* banner) {
  constexpr float distance = 6;
  std::optional<float> bottom = BarsBottom();
  if (!banner || !bottom) return;
  float way = *bottom - distance - transform().FromWorld(banner->transform().Corners()[1]).y;
  if (way < -unnoticed) space().Shift(*banner, {0, way});
}

// --- what has to keep out of the way ----------------------------------------------------------------------------

void MobileHudLayout::LayoutChip() {
  auto chip = space().RectOf(_chip), redBar = space().RectOf(_redBar);
  if (!chip || !redBar || chip->x > redBar->Right()) return;
  float limit = *BarsBottom() - gap / 2;
  if (chip->Top() > limit) space().Shift(*_chip, {0, limit - chip->Top()});
}

void MobileHudLayout::LayoutPuzzlePanel() {
  constexpr float chipHeight = 64;
  auto panel = space().RectOf(_puzzlePanel), column = space().ChildrenRect(_column);
  std::optional<float> bottom = BarsBottom();
  if (!panel || !bottom) return;
  float top = *bottom - gap - chipHeight * _puzzlePanel->transform().LocalScale().y;
  Vec2 way{column ? column->Right() + gap - panel->x : 0, top - panel->Top()};
  if (std::abs(way.x) >= unnoticed || std::abs(way.y) >= unnoticed) space().Shift(*_puzzlePanel, way);
}

void MobileHudLayout::LayoutEndTurn() {
  auto button = space().RectOf(_endTurn.object), column = space().ChildrenRect(_redColumn);
  if (!button) return;
  Object& endTurn = *_endTurn.object;
  float ratio = space().ToParent(endTurn).x;
  float authoredRight = button->Right() + (_endTurn.position.x - endTurn.transform().AnchoredPosition().x) / ratio;
  bool overlaps = column && button->Top() > column->y && column->x < authoredRight;
  ui::SetX(endTurn, _endTurn.position.x + (overlaps ? (column->x - gap - authoredRight) * ratio : 0));
}

void MobileHudLayout::EndColumnAboveSendButton() {
  auto button = space().RectOf(object().Find("buttonSendUnits")), column = space().RectOf(_redColumn);
  if (auto* slots = column ? _redColumn->Get<engine::Column>() : nullptr)
    slots->padding.bottom = button ? std::round(std::max(0.0f, button->Top() - column->y)) : 0;
}

}  // namespace match
