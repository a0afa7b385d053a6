/*
 * Keeps floating elements off what must stay visible, and moves panels out from under banners.
 * WayOut gathers the kept rectangles in the canvas's own units and looks for the shortest free way
 * up or down. Floats shifts its object by that way, or takes the place of an element that gives
 * way to it. BelowBanner lowers its object beneath a banner and shrinks it where there is too
 * little room below. Both remember how far they have moved, so that each Late measures from the
 * resting place instead of from the last shift.
 */
#include "ui/notice/free_room.h"

#include <algorithm>
#include <cmath>

#include "base/maths.h"
#include "engine/objects/clock.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/group.h"
#include "engine/ui/kept_clear.h"
#include "ui/notice/on_screen.h"
#include "ui/phone/root_space.h"

namespace ui {

using base::Rect, base::Vec2, engine::Object;

namespace {

constexpr float gap = 6;

// The way up to where nothing kept meets the place any more; a direction of -1 leads down.
float FirstFree(Rect place, std::span<const Rect> kept, float direction) {
  float start = place.y;
  // Goes round again after any move, as leaving one rectangle may lead into another that was
  // already passed. It moves in one direction only, so it comes to an end.
  for (bool isFree = false; !isFree;) {
    isFree = true;
    for (const Rect& other : kept) {
      if (!Meet(place, other)) continue;
      // A place from 0 to 20 that meets one from 10 to 30 goes up to 36, or down to 10 - 6 - 20 =
      // -16.
      place.y = direction > 0 ? other.Top() + gap : other.y - gap - place.height;
      isFree = false;
    }
  }
  return place.y - start;
}

}  // namespace

float FreeRoom::TakenBy(const Object* shown, const Object& space) {
  if (!shown || !shown->IsActive()) return 0;
  // Measured in the units of space, so the result can be used there directly, whatever the
  // banner's own scale.
  float bottom = space.transform().FromWorld(shown->transform().Corners()[0]).y;
  return std::max(0.0f, space.transform().Rect().Top() - bottom + gap);
}

float FreeRoom::TakenByBanners(const Object& space) {
  return std::max(TakenBy(banner.Get(), space), TakenBy(call.Get(), space));
}

float FreeRoom::Towards(float lowered, float wanted) {
  constexpr float unitsPerSecond = 400;
  return base::MoveTowards(lowered, wanted, unitsPerSecond * static_cast<float>(engine::Time().realDelta));
}

std::vector<Rect> FreeRoom::KeptClear(const Object& space, const Object* asking) {
  base::Affine toSpace = space.transform().FromWorld().Flat();
  std::vector<Rect> kept;
  for (const engine::KeptClear* one : engine::KeptClear::All()) {
    Object& object = one->object();
    auto* text = object.Get<engine::Text>();
    Rect pixels = text ? text->WorldBounds() : OnScreen(object);
    // What belongs to the asking object is left out, or it would try to get away from itself.
    if ((asking && object.IsInside(*asking)) || !IsSeen(object, pixels)) continue;
    Vec2 min = toSpace.Apply(pixels.Min()), max = toSpace.Apply(pixels.Min() + pixels.Size());
    kept.push_back({min.x, min.y, max.x - min.x, max.y - min.y});
  }
  return kept;
}

std::optional<float> FreeRoom::WayOut(Object& floating, float moved, Ways ways, float below) {
  const Object& screen = engine::CanvasOf(floating)->Root().object();
  Rect place = RootSpace(screen).PlaceOf(floating), room = screen.transform().Rect();
  // Takes back the earlier shift, so the way is counted from rest and shrinks to 0 once that place
  // is free. The room wanted below is added at the lower edge, and the top stays.
  place.y -= moved + below;
  place.height += below;
  std::vector<Rect> kept = KeptClear(screen, &floating);
  float up = FirstFree(place, kept, 1), down = FirstFree(place, kept, -1);
  bool isRoomAbove = ways == Ways::Both && place.Top() + up <= room.Top(), isRoomBelow = place.y + down >= room.y;
  // down is 0 or negative. With both ways open the shorter wins, and down wins a tie: 36 up
  // against -16 gives -16. If neither fits, there is no way out.
  if (isRoomBelow && (!isRoomAbove || -down <= up)) return down;
  return isRoomAbove ? std::optional(up) : std::nullopt;
}

void GivesWay::Frame() { SetAlpha(&engine::GroupOf(object()), IsActive(_instead) ? 0 : 1); }

void Floats::StandInsteadOf(GivesWay& other) {
  // Kept only the first time, since this runs in each Late and later offsets are already the
  // borrowed ones.
  if (!_own) _own = {transform().OffsetMin(), transform().OffsetMax()};
  RootSpace screen(engine::CanvasOf(*this)->Root().object());
  Rect place = screen.PlaceOf(other.object());
  SetSize(object(), place.Size());
  // After the size is set, because a new size can move the centre.
  screen.Shift(object(), place.Center() - screen.PlaceOf(object()).Center());
  other.To(object());
}

void Floats::Late() {
  constexpr float unnoticed = 0.5f;
  if (GivesWay* other = mustBeRead ? GivesWay::Shown() : nullptr) return StandInsteadOf(*other);
  // These offsets were taken with the shift of _way in them, so _way still matches after they
  // return.
  if (_own) transform().SetOffsets(_own->min, _own->max);
  _own.reset();
  float way = FreeRoom::WayOut(object(), _way, upwards ? FreeRoom::Ways::Both : FreeRoom::Ways::Down).value_or(0);
  if (std::abs(way - _way) < unnoticed) return;
  // Shifts by the difference only: from 36 back to 0 it moves by -36.
  RootSpace(engine::CanvasOf(*this)->Root().object()).Shift(object(), {0, way - std::exchange(_way, way)});
}

float BelowBanner::Covered() const {
  float covered = 0, unit = std::max(object().Parent()->transform().Scale().y, 0.01f);
  for (const Object* banner : {FreeRoom::banner.Get(), FreeRoom::call.Get()}) {
    if (!banner || !banner->IsActive()) continue;
    Rect own = OnScreen(object()), other = OnScreen(*banner);
    bool isBeside = own.x >= other.Right() || other.x >= own.Right();
    // The top has already been lowered, so _lowered is added back. With a banner down to 950, a
    // unit of 1 and no padding, a top at 1000 gives 56; once lowered to 944 it gives -6 + 56 + 6,
    // again 56. Without this it would swing up and down.
    if (!isBeside) covered = std::max(covered, (own.Top() - other.y) / unit + _lowered + gap - padding);
  }
  return covered;
}

BelowBanner::Place BelowBanner::Now() const {
  return {transform().OffsetMin(), transform().OffsetMax(), transform().LocalScale()};
}

void BelowBanner::Late() {
  // Anything other than what the last Late left means that other code has placed it, and that
  // becomes the new rest.
  bool isPlacedAnew = Now() != _lowest;
  if (isPlacedAnew) {
    _own = Now();
    _lowered = 0;
  }
  // Goes there at once after being placed anew, else gradually.
  float wanted = Covered(), way = isPlacedAnew ? wanted : FreeRoom::Towards(_lowered, wanted);
  if (way != _lowered) Lower(way);
  // Read back after lowering, so that its own change isn't taken for a new placing.
  _lowest = Now();
}

void BelowBanner::Lower(float way) {
  engine::Transform& place = transform();
  // Starts from the resting state, so that shifts and scales don't pile up.
  place.SetOffsets(_own->min, _own->max);
  place.SetLocalScale(_own->scale);
  _lowered = way;
  // Stretched between anchors of different height, it only gives up room at its top.
  if (place.AnchorMin().y != place.AnchorMax().y) return place.SetOffsets(_own->min, _own->max - Vec2{0, way});
  Rect own = RootSpace(*object().Parent()).PlaceOf(object());
  // Slides down by at most half the room below it and shrinks for the rest. For a way of 56 with
  // 40 below and a height of 180, it slides 20 and shrinks by 36, to a scale of 0.8.
  float down = base::Clamp((own.y - object().Parent()->transform().Rect().y) / 2, 0.0f, way);
  float smaller = std::max(0.1f, 1 - (way - down) / std::max(own.height, 1.0f));
  // Shrinking towards the pivot lifts the lower edge, here by 180 * 0.2 * 0.5 = 18 for a pivot in
  // the middle, and this is taken back.
  float up = own.height * (1 - smaller) * place.Pivot().y;  // its lower edge stays
  place.SetLocalScale({_own->scale.x * smaller, _own->scale.y * smaller, _own->scale.z});
  place.SetAnchoredPosition(place.AnchoredPosition() - Vec2{0, down + up});
}

}  // namespace ui
