/*
 * Enlarges the top bar and the elements in the lower corners, and keeps them there. The
 * constructor records authored heights, offsets and distances before it changes anything, and
 * Place and Bleed work from these records, so repeating them never adds up. Measure has to run
 * again when the screen changes, and Bleed belongs after Place, since it reads where the bars have
 * come to lie.
 */
#include "menu/shell/phone/phone_bars.h"

#include <algorithm>

#include "base/maths.h"
#include "content/device/device_platform.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "ui/phone/screen_edges.h"

namespace menu {

PhoneBars::PhoneBars(const PhoneCanvas& canvas)
    : _canvas(canvas),
      _topbar(canvas.Find("TopbarParentSafeScreen/Topbar")),
      _bottomBar(canvas.Find("BottomBar")),
      _pageBackground(Authored(_topbar.Get(), "ChromePageBar")),
      _homePlate(Authored(_topbar.Get(), "ChromeHomeBar/Plate")),
      _bottomBackground(Authored(_bottomBar.Get(), "ChromeBg")) {
  if (_topbar) {
    const engine::Transform& bar = _topbar->transform();
    // Before the first layout the size may still be zero; the authored size delta then stands in
    // for the height.
    _topbarHeight = bar.Size().y > 1 ? bar.Size().y : bar.SizeDelta().y;
  }
  Measure();
  Pin(_bottomBar.Get(), BottomLeft, canvas.cfg.bottomBarScale);
  Pin(canvas.Find("MapPlayCluster"), BottomRight, canvas.cfg.playClusterScale);
  if (Object* choice = canvas.Find("MapPlayCluster/ModeChoice")) {
    Vec2 size = choice->transform().SizeDelta();
    choice->transform().SetSizeDelta({size.x, std::max(size.y, canvas.cfg.playModeChoiceHeight)});
  }
}

PhoneBars::Background PhoneBars::Authored(Object* bar, std::string_view name) {
  Object* found = bar ? bar->Find(name) : nullptr;
  // A missing background gives an empty record, on which Grow does nothing.
  return found ? Background{found, found->transform().OffsetMin(), found->transform().OffsetMax()} : Background{};
}

void PhoneBars::Measure() {
  constexpr float authoredHeight = 1080;
  Vec2 screen{std::max(1.0f, ui::ScreenSize().x), std::max(1.0f, ui::ScreenSize().y)};
  // Pixels become units of a canvas 1080 high: a safe width of 2048 on a screen 1536 high is 1440
  // units. The lower bound of 1 above keeps the division valid.
  float safeWidth = base::Clamp(content::DevicePlatform::SafeArea().width, 0.0f, screen.x) * authoredHeight / screen.y;
  _topScale = base::Clamp(safeWidth / std::max(1.0f, _canvas.cfg.topbarContentWidth), 1.0f, _canvas.cfg.topbarScale);
}

void PhoneBars::Pin(Object* element, Vec2 corner, float zoom) {
  if (!element) return;
  engine::Transform& place = element->transform();
  // This is where the element's own corner lies, counted from its anchor, so it has to be anchored
  // in that corner already. At -200 with a width of 300, a middle pivot and scale 1, the right
  // edge is at -50, which is stored as 50 inwards.
  Vec2 edge = place.AnchoredPosition() + place.LocalScale().Flat() * place.Size() * (corner - place.Pivot());
  Vec2 inwards = Vec2{1, 1} - corner * 2;
  _corners.push_back({element, corner, edge * inwards, std::max(1.0f, zoom) * place.LocalScale().x});
  place.SetAnchors(corner, corner);
  place.SetPivot(corner);
}

void PhoneBars::MeasureIconLift() {
  Object* icon = _bottomBar ? _bottomBar->Find("ButtonCollection/collection") : nullptr;
  if (!icon) return;
  engine::RebuildLayout(_bottomBar);
  float iconBottom = engine::LocalToLocal(icon, icon->transform().Rect().Min(), _bottomBar).y;
  // The empty strip below the icons, in the bar's unscaled units.
  _barIconLift = std::max(0.0f, iconBottom - _bottomBar->transform().Rect().y);
}

float PhoneBars::ExtraBottom() const {
  // Only the growth counts: a bar 100 high at 1.45 adds 45.
  return _bottomBar ? _bottomBar->transform().Size().y * (std::max(1.0f, _canvas.cfg.bottomBarScale) - 1) : 0;
}

std::optional<float> PhoneBars::BottomBarTop() const {
  // A bar scaled to zero counts as absent, so callers get no height for it.
  if (!_bottomBar || IsZeroScaled(*_bottomBar)) return std::nullopt;
  return engine::LocalToLocal(_bottomBar, {0, _bottomBar->transform().Rect().Top()}, _canvas.root).y;
}

// Writing what is there already costs nothing, so every frame puts back what other code has changed.
void PhoneBars::Place() {
  if (!_canvas.HasSize()) return;
  if (_topbar) PlaceTopbar();
  // Elements scaled to zero were hidden that way, and zooming them would bring them back.
  for (const Corner& pinned : _corners)
    if (pinned.element && !IsZeroScaled(*pinned.element)) PlaceCorner(pinned);
}

void PhoneBars::PlaceTopbar() {
  engine::Transform& bar = _topbar->transform();
  float width = _topbar->Parent()->transform().Size().x;
  bar.SetAnchors({0, 1}, {1, 1});
  bar.SetPivot({0.5f, 1});
  bar.SetAnchoredPosition({});
  // The anchors span the parent, so the delta is a difference: for a width of 1800 at scale 1.8 it
  // is -800, which leaves 1000 units drawn 1800 wide.
  bar.SetSizeDelta({width / _topScale - width, _topbarHeight});
  Zoom(_topbar, _topScale);
}

void PhoneBars::PlaceCorner(const Corner& pinned) {
  // The strip below the icons may lie in the unsafe zone, so the bar is raised only by the rest: a
  // lift of 10 at scale 1.45 takes 14.5 off an unsafe 34 and leaves 19.5.
  float ownMargin = pinned.element == _bottomBar ? _barIconLift * pinned.scale : 0;
  engine::Edges inset = _canvas.Insets();
  Vec2 clear{pinned.corner.x < 0.5f ? inset.left : inset.right, std::max(0.0f, _canvas.Unsafe().bottom - ownMargin)};
  // Distances are stored inwards; the factor gives them their sign, which is -1 across and 1 up in
  // the lower right corner.
  SetPosition(pinned.element, (pinned.distance + clear) * (Vec2{1, 1} - pinned.corner * 2));
  Zoom(pinned.element, pinned.scale);
}

void PhoneBars::Background::Grow(Vec2 lower, Vec2 upper) const {
  if (object) object->transform().SetOffsets(offsetMin - lower, offsetMax + upper);
}

void PhoneBars::Bleed() {
  Rect screen = _canvas.Bounds();
  if (std::optional<Rect> bar = _canvas.SeenRect(_topbar)) {
    // The backgrounds are scaled along with the bar, so a gap of 90 at scale 1.8 needs just 50 of
    // their units.
    Vec2 left{(bar->x - screen.x) / _topScale, 0}, right{(screen.Right() - bar->Right()) / _topScale, 0};
    _pageBackground.Grow(left, right);
    _homePlate.Grow({}, right);  // the bar itself says where that begins
  }
  if (std::optional<Rect> bar = _canvas.SeenRect(_bottomBar))
    _bottomBackground.Grow(
        Vec2{std::max(0.0f, bar->x - screen.x), bar->y - screen.y} / _bottomBar->transform().LocalScale().x, {});
}

}  // namespace menu
