/*
 * Gives controls that are drawn smaller than a fingertip an unseen child that takes taps around
 * them. Twice a second Frame gathers the controls that are new or have another size; ApplyTo takes
 * those under one root at once. Both go through MakeAreas, which first measures everything that
 * can be tapped, then has margins worked out for each control, trimmed where neighbours are close
 * and written to the child. Margins are in the control's own units, while the fingertip and the
 * test for nearness are in pixels.
 */
#include "ui/phone/mobile_hit_targets.h"

#include <algorithm>

#include "content/device/device_platform.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/picture.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "ui/phone/root_space.h"
#include "ui/phone/screen_edges.h"

namespace ui {
namespace {

using base::Rect, base::Vec2, content::DevicePlatform, engine::Edges, engine::Object, engine::Selectable;

// In the control's units: less than this isn't worth an area.
constexpr float tooLittle = 0.5f;

bool IsTapped(Selectable& control) {
  // Scrollbars get no area and don't count as neighbours either, since both lists are filtered by
  // this.
  return control.IsOn() && control.transform().IsRectangle() && !engine::As<engine::Scrollbar>(&control);
}

bool HasSize(const Selectable& control) { return control.transform().Size().x > 1 && control.transform().Size().y > 1; }

Rect PixelsOf(const Selectable& control) {
  auto corners = control.transform().Corners();
  // Corners 0 and 2 are opposite ones. Taking the smaller value and the distance keeps the size
  // positive for a mirrored control too.
  return {std::min(corners[0].x, corners[2].x), std::min(corners[0].y, corners[2].y),
          std::abs(corners[2].x - corners[0].x), std::abs(corners[2].y - corners[0].y)};
}

Vec2 PixelSize(const Selectable& control) { return PixelsOf(control).Size(); }

struct Tapped {
  Selectable* control;
  Rect pixels;
  // Else neither area can get to the other.
  bool IsNear(const Rect& other) const {
    // An area reaches at most half a fingertip beyond its control, so two of them can meet only
    // across a gap of less than a whole one.
    float reach = MobileHitTargets::TargetPixels();
    return pixels.x - other.Right() < reach && other.x - pixels.Right() < reach && pixels.y - other.Top() < reach &&
           other.y - pixels.Top() < reach;
  }
};

// A neighbour that grows too gets half of the gap.
void CutBack(Edges& reach, const Rect& own, const Rect& other, Vec2 pixels) {
  // 2 where the neighbour is itself too small and will grow towards this control, 1 where the
  // whole gap is free.
  float fx = pixels.x < MobileHitTargets::TargetPixels() ? 2 : 1,
        fy = pixels.y < MobileHitTargets::TargetPixels() ? 2 : 1;
  Edges gap{own.x - other.Right(), own.y - other.Top(), other.x - own.Right(), other.y - own.Top()};
  // A gap is negative where the two overlap along that axis. One gap that is wide enough keeps the
  // areas apart, whatever the others are: with a reach of 10 and a growing neighbour that takes
  // 20.
  if (gap.left >= fx * reach.left || gap.right >= fx * reach.right || gap.bottom >= fy * reach.bottom ||
      gap.top >= fy * reach.top)
    return;
  // Half a unit stays free between the areas, and no margin gets below 0, which would make the
  // area smaller than its control.
  auto cut = [](float& side, float room) { side = std::min(side, std::max(0.0f, room - 0.5f)); };
  // Cutting one side is enough to part them: a gap of 12 shared by two leaves 6, so a reach of 10
  // becomes 5.5. If all gaps are negative, the controls overlap already and nothing is cut.
  if (gap.right >= 0) cut(reach.right, gap.right / fx);
  else if (gap.left >= 0) cut(reach.left, gap.left / fx);
  else if (gap.top >= 0) cut(reach.top, gap.top / fy);
  else if (gap.bottom >= 0) cut(reach.bottom, gap.bottom / fy);
}

// Where a thumb aims at a control that carries another one.
Rect MiddleOf(const Rect& place) { return {place.x, place.y + 0.3f * place.height, place.width, 0.45f * place.height}; }

// In a list only the list counts: everything else passes by as it scrolls.
void KeepClearOfNeighbours(Edges& reach, const Selectable& control, engine::Canvas& canvas,
                           const std::vector<Tapped>& all) {
  const Object& own = control.object();
  auto* scroll = own.InParents<engine::ScrollView>();
  const Object& around = scroll && scroll->content ? *scroll->content : canvas.Root().object();
  Rect pixels = PixelsOf(control);
  for (const Tapped& one : all) {
    const Object& other = one.control->object();
    if (!one.IsNear(pixels) || !other.IsInside(around) || other.IsInside(own)) continue;
    bool carriesIt = own.IsInside(other);
    // An area one fingertip wide leaves such a carrier at least as much again for its own taps.
    if (carriesIt && one.pixels.width >= 2 * MobileHitTargets::TargetPixels()) continue;
    Rect place = *RootSpace(own).RectOf(*one.control);
    // Of a carrier 100 high only the band from 30 to 75 is kept free. A control that begins at 80
    // has a gap of 5 below it, and if the carrier is tall enough itself, its lower margin is cut
    // to 4.5.
    CutBack(reach, control.transform().Rect(), carriesIt ? MiddleOf(place) : place, one.pixels.Size());
    // What lies above both may be the board.
    if (carriesIt) reach.top = std::min(reach.top, 0.4f * control.transform().Size().y);
  }
}

void SetArea(Object& control, const Edges& reach) {
  Object* area = control.Find(MobileHitTargets::ChildName);
  // An area from before is only switched off, not removed.
  if (reach.Width() <= tooLittle && reach.Height() <= tooLittle) return SetActive(area, false);
  if (!area) {
    area = &control.AddChild(MobileHitTargets::ChildName);
    // Otherwise a layout on the control would make room for the area as for its other children.
    area->Add<engine::LayoutElement>().isIgnored = true;
    area->Add<engine::Picture>().color = {0, 0, 0, 0};
  }
  bool holdsControls = std::ranges::any_of(
      control.Children(), [](Object* child) { return child->InChildren<Selectable>(engine::Inactive::Include); });
  // Controls inside this one must keep their own taps, so the area goes behind them. With none
  // inside it lies on top.
  holdsControls ? area->MoveFirst() : area->MoveLast();
  area->SetActive(true);
  area->transform().SetAnchors({0, 0}, {1, 1});
  // The anchors span the control, so these offsets are pure margins and still fit when it is
  // resized.
  area->transform().SetOffsets({-reach.left, -reach.bottom}, {reach.right, reach.top});
}

void MakeArea(Selectable& control, const std::vector<Tapped>& all) {
  engine::Canvas* canvas = engine::CanvasOf(control);
  Vec2 size = control.transform().Size(), pixels = PixelSize(control);
  // The pixels are divisors below.
  if (!canvas || pixels.x < 1 || pixels.y < 1) return;
  float target = MobileHitTargets::TargetPixels();
  // A control 60 units wide that is drawn 22 pixels wide, with a target of 44, lacks 60 * 22 / 22
  // = 60 units, 30 on each side.
  Vec2 extra{size.x * std::max(0.0f, target - pixels.x) / pixels.x,
             size.y * std::max(0.0f, target - pixels.y) / pixels.y};
  Edges reach{extra.x / 2, extra.y / 2, extra.x / 2, extra.y / 2};
  if (extra.x > tooLittle || extra.y > tooLittle) KeepClearOfNeighbours(reach, control, *canvas, all);
  SetArea(control.object(), reach);
}

void MakeAreas(const std::vector<Selectable*>& controls) {
  // Neighbours come from all roots, not only from the controls that get an area now.
  std::vector<Tapped> all;
  for (const Object* root : engine::World::Current().Roots())
    for (Selectable* control : root->AllInChildren<Selectable>())
      if (IsTapped(*control)) all.push_back({control, PixelsOf(*control)});
  for (Selectable* control : controls) MakeArea(*control, all);
}

}  // namespace

void MobileHitTargets::Boot() {
  if (!DevicePlatform::IsMobile() || _instance) return;
  Object& made = engine::World::Current().Create("MobileHitTargets");
  made.SurviveScenes();
  _instance = made.Add<MobileHitTargets>();
}

float MobileHitTargets::TargetPixels() {
  constexpr float pointsAnInch = 160, usualHeight = 390, leastBelievable = 50;
  // At 320 dots an inch this gives 320 * 44 / 160 = 88 pixels. A density of 50 or less isn't
  // believed, and the screen's height decides: 780 pixels also give 88.
  if (DevicePlatform::Dpi() > leastBelievable) return DevicePlatform::Dpi() * TargetPt / pointsAnInch;
  return std::max(1.0f, ScreenSize().y) * TargetPt / usualHeight;
}

void MobileHitTargets::ApplyTo(Object& root) {
  // Makes the next scan treat every control as new, also those outside this root.
  if (_instance) _instance->_done.clear();
  std::vector<Selectable*> controls = root.AllInChildren<Selectable>();
  std::erase_if(controls, [](Selectable* control) { return !IsTapped(*control) || !HasSize(*control); });
  MakeAreas(controls);
}

// A fingertip is as large as before, and what it taps isn't.
void MobileHitTargets::Created() {
  WhileAlive(engine::ScreenChanged(), [this] {
    _done.clear();
    _next = engine::Time().realTime + every;  // when all is laid out
  });
}

void MobileHitTargets::Frame() {
  if (engine::Time().realTime < _next) return;
  _next = engine::Time().realTime + every;
  // Without this the map would keep an entry for each control that is gone.
  std::erase_if(_done, [](const auto& one) { return !engine::Ref<Selectable>::FromId(one.first); });
  _controls.clear();
  for (const Object* root : world().Roots()) root->CollectInChildren(_controls);
  // The tests stand in this order so that a control without a size isn't noted yet and is looked
  // at again next time. The exchange notes the new size and hands back the old one, which is empty
  // for a new control. One that moves but keeps its size isn't noticed here.
  std::erase_if(_controls, [this](Selectable* control) {
    Vec2 size = control->transform().Size();
    return !IsTapped(*control) || !HasSize(*control) ||
           !HasMoved(std::exchange(_done[control->TrackedId()], size), size);
  });
  if (!_controls.empty()) MakeAreas(_controls);
}

}  // namespace ui
