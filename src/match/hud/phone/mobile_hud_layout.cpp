/*
 * Lays out the top and the edges of the match's HUD anew each frame on phones, starting from the
 * authored places. The first Late finds the parts by path and stores those places; later frames
 * measure against them, so that shifts do not add up. The players' bar is placed first, because
 * the banners, the list's button and the puzzle panel read its lower edge afterwards. Rectangles
 * are compared in the root's space, and ToParent turns distances into the units of a part's
 * parent.
 */
#include "match/hud/phone/mobile_hud_layout.h"

#include "base/maths.h"
#include "content/device/device_platform.h"
#include "engine/objects/world.h"
#include "engine/ui/layout_group.h"
#include "match/hud/frame/turn_info_bar.h"
#include "match/hud/game_hud.h"
#include "match/hud/phone/side_card.h"
#include "ui/notice/free_room.h"

namespace match {
namespace {

constexpr std::string_view TopButtons[] = {"ButtonSpeedResolution", "ButtonShowOrder", "ButtonHistorique",
                                           "ButtonShowTileNumber", "AudioSettingsPanel/BtnOpenSettings"};
constexpr std::string_view TopFollowers[] = {"Timer", "GoalOfTowers", "ErrorMessage", "TDScoreboardPanel"};
constexpr std::string_view Banners[] = {"TurnAnnoucement", "ResolutionPhaseBar"};
// Moves shorter than this are skipped, so small rounding differences do not set a position again
// each frame.
constexpr float unnoticed = 0.5f;

// An empty least takes the value as it is.
void KeepLeast(std::optional<float>& least, float value) { least = std::min(least.value_or(value), value); }

void MoveTo(engine::Part part, Vec2 place) {
  if (part && (part->transform().AnchoredPosition() - place).Length() >= unnoticed) SetPosition(part, place);
}

}  // namespace

void MobileHudLayout::Install(GameHUD& hud) {
  if (!content::DevicePlatform::IsMobile()) return;
  hud.object().GetOrAdd<MobileHudLayout>();
  if (hud.turnInfoBar) hud.turnInfoBar->isPlacedByLayout = true;  // before it makes way for a banner itself
}

// A path that leads nowhere gives a null object and a zero position, which the callers have to
// expect.
MobileHudLayout::Authored MobileHudLayout::FindAuthored(std::string_view path) const {
  Object* found = object().Find(path);
  return {found, found ? found->transform().AnchoredPosition() : Vec2()};
}

void MobileHudLayout::Setup() {
  _info = FindAuthored("Panel Info Tour");
  // Taken before GrowInfo changes the scale, since its limits are multiples of the authored one.
  if (_info.object) _infoBaseScale = _info.object->transform().LocalScale().x;
  _blueBar = object().Find("Panel Info Tour/Info Blue");
  _redBar = object().Find("Panel Info Tour/Info Red");
  _chip = FindAuthored("ButtonPuzzleList");
  _column = object().Find("PanelPastillePersonnageBlue");
  _redColumn = object().Find("PanelPastillePersonnageRed");
  _endTurn = FindAuthored("Fin Tour");
  for (std::string_view path : TopFollowers) _followers.push_back(FindAuthored(path));
  for (std::string_view path : Banners) _banners.push_back(FindAuthored(path));
  if (const Object* puzzles = world().FindObject("PuzzleUI")) _puzzlePanel = puzzles->Find("PuzzlePanel");
  SetScale(_puzzlePanel, puzzlePanelScale);
}

void MobileHudLayout::Late() {
  // The exchange returns the old value, so Setup runs in the first Late only, before anything is
  // moved here.
  if (!std::exchange(_ready, true)) Setup();
  if (space().Bounds().width < ui::RootSpace::narrowest) return;
  LayoutTop();
  BeginColumnsBelowBar();
  LayoutChip();
  LayoutPuzzlePanel();
  LayoutEndTurn();
  EndColumnAboveSendButton();
}

// Empty when none of the buttons has a rectangle; LayoutTop then leaves the bar where it is.
std::optional<float> MobileHudLayout::ButtonsLeft() const {
  std::optional<float> left;
  for (std::string_view path : TopButtons)
    if (auto button = space().RectOf(object().Find(path))) KeepLeast(left, button->x);
  return left;
}

// Behind the buttons that a kind of match puts into the corner, with room for the mark of a ready player.
float MobileHudLayout::BarsLeft() const {
  constexpr float readyMark = 64;
  const float corner = space().Bounds().x + gap;
  float left = corner;
  // Only what begins left of the corner and reaches close to the top pushes the bars. With bounds
  // from 0 and a gap of 16, a rectangle from 10 to 90 moves their left edge from 16 to 90 + 64 =
  // 154.
  for (const base::Rect& kept : ui::FreeRoom::KeptClear(object(), &object()))
    if (kept.x < corner && kept.Top() > space().Bounds().Top() - gap * 2)
      left = std::max(left, kept.Right() + readyMark);
  return left;
}

// The lower edge of whichever half hangs lower, as y grows upwards. Empty when neither half has a
// rectangle.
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
  float right = *buttonsLeft - gap, room = right - BarsLeft();
  GrowInfo(room);
  // Centres the bar in its room and has to measure after GrowInfo, which changes the width. With
  // the right limit at 1000, a room of 800 and a bar of 700, its right edge goes to 950 and 50
  // stay free on each side.
  float offset = OffsetOfInfo(right - std::max(0.0f, room - space().ChildrenRect(_info.object)->width) / 2);
  Vec2 way{offset, -TurnInfoBar::Lowered()};
  MoveTo(_info.object, _info.position + way);
  // The followers go the same way as the bar and so keep their authored distance to it.
  for (const Authored& follower : _followers) MoveTo(follower.object, follower.position + way);
  for (const Authored& banner : _banners)
    if (banner.object) PlaceBanner(banner, offset);
}

void MobileHudLayout::GrowInfo(float room) {
  float scale = std::max(_info.object->transform().LocalScale().x, 0.01f);
  // The width at the authored scale, whatever the present one is: 960 wide at 1.2 with a base of 1
  // is 800. A room of 900 then asks for 1.125, within the limits of 1 and 1.2. Too small a room
  // never shrinks the bar below its base.
  float natural = std::max(_infoBaseScale * space().ChildrenRect(_info.object)->width / scale, 1.0f);
  float target = base::Clamp(_infoBaseScale * room / natural, _infoBaseScale, _infoBaseScale * topScale);
  if (!base::Approximately(target, scale)) _info.object->transform().SetLocalScale({target, target, 1});
}

// The offset is counted from the authored place: what the bar has already moved plus what is still
// to go. A bar that stands right gets the same offset again.
float MobileHudLayout::OffsetOfInfo(float right) const {
  Object& info = *_info.object;
  float way = (right - space().ChildrenRect(info)->Right()) * space().ToParent(info).x;
  return info.transform().AnchoredPosition().x - _info.position.x + way;
}

// Under the middle of the bar; beside a card, in the room that it and the list's button leave. Also while it is hidden,
// so that it never appears in the wrong place.
void MobileHudLayout::PlaceBanner(const Authored& authored, float offset) const {
  constexpr float drawnWidth = 720, smallest = 0.5f, distance = 6;
  Object& banner = *authored.object;
  Vec2 place = authored.position + Vec2{offset, 0};
  float scale = 1;
  if (auto card = space().RectOf(SideCard::Shown())) {
    auto chip = space().RectOf(_chip.object);
    float middle = space().Bounds().Center().x;
    // Both sides are measured from the root's middle. With the middle at 1000, a card ending at
    // 700 and the list's button at 1600, the room runs from -284 to 584; the banner keeps scale 1
    // and its x is at least -284 + 360 = 76.
    float left = card->Right() + gap - middle, right = (chip ? chip->x : space().Bounds().Right()) - gap - middle;
    scale = base::Clamp((right - left) / drawnWidth, smallest, 1.0f);
    place.x = std::max(place.x, left + scale * drawnWidth / 2);
  }
  // The scale is set before the top is measured, because it moves the corners.
  if (!base::Approximately(scale, banner.transform().LocalScale().x)) SetScale(banner, scale);
  if (std::optional<float> bottom = BarsBottom()) {
    float ratio = space().ToParent(banner).y, top = transform().FromWorld(banner.transform().Corners()[1]).y;
    // Where the top would be at the new place, not where it is now. Only a banner that reaches too
    // high is lowered: with the bar's bottom at 900 and a top at 910 it goes down by 16.
    float authoredTop = top + (place.y - banner.transform().AnchoredPosition().y) / ratio;
    place.y += std::min(0.0f, *bottom - distance - authoredTop) * ratio;
  }
  MoveTo(banner, place);
}

// --- what has to keep out of the way ----------------------------------------------------------------------------

void MobileHudLayout::LayoutChip() {
  auto chip = space().RectOf(_chip.object), redBar = space().RectOf(_redBar);
  if (!chip || !redBar || chip->x > redBar->Right()) return;
  Object& list = *_chip.object;
  float ratio = space().ToParent(list).y;
  // Worked out from the authored place, so the button rises again once the bar no longer presses
  // on it. The bottom surely exists here, as the red half has a rectangle.
  float authoredTop = chip->Top() + (_chip.position.y - list.transform().AnchoredPosition().y) / ratio;
  space().Shift(list, {0, std::min(authoredTop, *BarsBottom() - gap / 2) - chip->Top()});
}

void MobileHudLayout::LayoutPuzzlePanel() {
  constexpr float chipHeight = 64;
  auto panel = space().RectOf(_puzzlePanel), column = space().ChildrenRect(_column);
  std::optional<float> bottom = BarsBottom();
  if (!panel || !bottom) return;
  float top = *bottom - gap - chipHeight * _puzzlePanel->transform().LocalScale().y;
  // Leaves the list's button its height between bar and panel: a bottom of 900 gives a top of 900
  // - 16 - 57.6 = 826.4 at scale 0.9. Without a column the panel keeps its x.
  Vec2 way{column ? column->Right() + gap - panel->x : 0, top - panel->Top()};
  if (std::abs(way.x) >= unnoticed || std::abs(way.y) >= unnoticed) space().Shift(*_puzzlePanel, way);
}

void MobileHudLayout::LayoutEndTurn() {
  auto button = space().RectOf(_endTurn.object), column = space().ChildrenRect(_redColumn);
  if (!button) return;
  Object& endTurn = *_endTurn.object;
  float ratio = space().ToParent(endTurn).x;
  float authoredRight = button->Right() + (_endTurn.position.x - endTurn.transform().AnchoredPosition().x) / ratio;
  // Tested with the authored right edge. With the present one the button would step aside, overlap
  // no longer, return and overlap again, frame after frame.
  bool overlaps = column && button->Top() > column->y && column->x < authoredRight;
  ui::SetX(endTurn, _endTurn.position.x + (overlaps ? (column->x - gap - authoredRight) * ratio : 0));
}

void MobileHudLayout::BeginColumnsBelowBar() {
  for (const auto& column : {_column, _redColumn})
    if (auto* slots = column ? column->Get<engine::Column>() : nullptr)
      slots->padding.top = std::round(TurnInfoBar::Lowered());
}

void MobileHudLayout::EndColumnAboveSendButton() {
  auto button = space().RectOf(object().Find("buttonSendUnits")), column = space().RectOf(_redColumn);
  // Keeps the slots above the button: a column that starts at 20 and a button whose top is at 110
  // give a padding of 90. When the button goes, the padding returns to 0.
  if (auto* slots = column ? _redColumn->Get<engine::Column>() : nullptr)
    slots->padding.bottom = button ? std::round(std::max(0.0f, button->Top() - column->y)) : 0;
}

}  // namespace match
