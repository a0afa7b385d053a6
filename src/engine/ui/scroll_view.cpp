/*
 * Moves a content behind a viewport by drag, glide, wheel, scrollbars and code. Look measures both
 * in the viewport's space, and MoveBy shifts the content: it takes a way in that space, cuts it by
 * Excess and brings the bars up to date. Drag notes where the pointer is, Late makes a speed of
 * that, and the speed moves the content on after EndDrag. Late also raises moved, so several moves
 * before it are told as one.
 */
#include "engine/ui/scroll_view.h"

#include <cmath>

#include "base/maths.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/devices.h"

namespace engine {
namespace {

constexpr float nearEnough = 0.01f;
constexpr float slowing = 0.135f;  // the part of its speed that is left after a second

// A content smaller than its view counts as large as that, growing away from its pivot.
void Grow(float& from, float& length, float least, float pivot) {
  // A list 60 high in a view of 100, with its pivot at the top (1), starts 40 lower and counts as
  // 100 high, so its top is held at the view's top.
  if (length >= least) return;
  from -= (least - length) * pivot;
  length = least;
}

// Positive for a gap before the content, negative for one after it. Content from -50 to 70 in a
// view from 0 to 100 gives -30. Only one end can gape, as Grow has made the content at least as
// long as the view.
float Beyond(float from, float length, float seenFrom, float seenLength) {
  if (from > seenFrom) return from - seenFrom;
  return std::min(0.0f, from + length - seenFrom - seenLength);
}

bool IsNear(Vec2 a, Vec2 b) { return (a - b).Length() < 1e-5f; }

}  // namespace

Object& ScrollView::Viewport() const { return viewport ? *viewport : object(); }

std::optional<ScrollView::View> ScrollView::Look() const {
  if (!content) return std::nullopt;
  const Transform &place = content->transform(), &frame = Viewport().transform();
  View view{.seen = frame.Rect(), .all = BoundsOf(place.Rect(), frame.FromWorld().Flat() * place.ToWorld().Flat())};
  Grow(view.all.x, view.all.width, view.seen.width, place.Pivot().x);
  Grow(view.all.y, view.all.height, view.seen.height, place.Pivot().y);
  return view;
}

Vec2 ScrollView::Excess(const View& view) const {
  return {isHorizontal ? Beyond(view.all.x, view.all.width, view.seen.x, view.seen.width) : 0,
          isVertical ? Beyond(view.all.y, view.all.height, view.seen.y, view.seen.height) : 0};
}

Vec2 ScrollView::Position() const {
  auto view = Look();
  if (!view) return {0, 1};
  // With nothing hidden there is nothing to divide by; the view then counts as being at the left
  // and at the top.
  auto part = [](float seen, float all, float hidden, float otherwise) {
    return hidden > nearEnough ? base::Clamp01((seen - all) / hidden) : otherwise;
  };
  return {part(view->seen.x, view->all.x, view->Hidden().x, 0), part(view->seen.y, view->all.y, view->Hidden().y, 1)};
}

void ScrollView::SetPosition(Vec2 position) {
  auto view = Look();
  if (!view) return;
  // With 300 in a view of 100, 200 are hidden; position 0.25 puts the content's start 50 before
  // the view's.
  Vec2 wanted = view->seen.Min() - view->Hidden() * Vec2{base::Clamp01(position.x), base::Clamp01(position.y)};
  Vec2 way = wanted - view->all.Min();
  Stop();
  MoveBy({isHorizontal ? way.x : 0, isVertical ? way.y : 0});
}

void ScrollView::Stop() { _velocity = {}; }

void ScrollView::ScrollTo(Part part) {
  auto view = Look();
  if (!view || !part) return;
  const Transform& place = part->transform();
  Rect wanted = BoundsOf(place.Rect(), Viewport().transform().FromWorld().Flat() * place.ToWorld().Flat());
  auto way = [](float from, float to, float seenFrom, float seenTo) {
    if (to > seenTo) return std::min(seenTo - to, seenFrom - from);
    return from < seenFrom ? seenFrom - from : 0;
  };
  Stop();
  MoveBy({isHorizontal ? way(wanted.x, wanted.Right(), view->seen.x, view->seen.Right()) : 0,
          isVertical ? way(wanted.y, wanted.Top(), view->seen.y, view->seen.Top()) : 0});
}

// The way is in the viewport's space; the content stops at its ends.
void ScrollView::MoveBy(Vec2 way) {
  auto view = Look();
  if (!view) return;
  // The move is tried on the measured rectangle first, so that Excess tells how much of it goes
  // too far. An axis that is switched off has no excess and isn't pulled back.
  view->all = {view->all.x + way.x, view->all.y + way.y, view->all.width, view->all.height};
  way -= Excess(*view);
  if (way == Vec2{}) return;
  Object* around = content->Parent();
  // The difference of two converted points is the way in the parent's space: scale counts, the
  // offset between the spaces drops out.
  Vec2 from = LocalToLocal(Viewport(), {}, around), to = LocalToLocal(Viewport(), way, around);
  content->transform().SetAnchoredPosition(content->transform().AnchoredPosition() + to - from);
  ShowBars();
}

// --- pointers ---

// A finger that stops a list in passing didn't choose what lies there. Views around this one may glide, too.
void ScrollView::PrepareDrag(PointerEvent& event) {
  constexpr float seenToGlide = 50;  // a second
  // The speed must be read before Stop clears it.
  if (event.IsTouch() && _velocity.Length() > seenToGlide) event.mayClick = false;
  Stop();
  const Object* parent = object().Parent();
  if (auto* around = parent ? parent->InParents<ScrollView>() : nullptr) around->PrepareDrag(event);
}

void ScrollView::BeginDrag(PointerEvent& event) {
  Vec2 way = event.position - event.pressPosition;
  // The longer side of the way decides, and a tie counts as vertical. If this view doesn't move
  // that way, the nearest one around it gets the whole drag; without one, this view keeps it.
  bool isOurs = std::abs(way.x) > std::abs(way.y) ? isHorizontal : isVertical;
  const Object* parent = object().Parent();
  _dragsInstead = isOurs || !parent ? nullptr : parent->InParents<ScrollView>();
  if (_dragsInstead) return _dragsInstead->BeginDrag(event);
  _isDragging = true;
  _last = _dragged = ScreenToLocal(Viewport(), event.pressPosition).value_or(Vec2{});
}

void ScrollView::Drag(PointerEvent& event) {
  if (_dragsInstead) return _dragsInstead->Drag(event);
  auto at = ScreenToLocal(Viewport(), event.position);
  if (!_isDragging || !at) return;
  Vec2 way = *at - std::exchange(_dragged, *at);
  MoveBy({isHorizontal ? way.x : 0, isVertical ? way.y : 0});
}

void ScrollView::EndDrag(PointerEvent& event) {
  if (Ref<ScrollView> other = std::exchange(_dragsInstead, nullptr)) return other->EndDrag(event);
  _isDragging = false;
}

// The wheel turns a view sideways where that is the only way to go, and with Shift.
void ScrollView::Scroll(PointerEvent& event) {
  constexpr float notch = 120;
  auto view = Look();
  if (!view) return;
  Vec2 turn = event.wheel / notch;
  bool fits = view->Hidden().y <= 1;
  if (isHorizontal && std::abs(turn.x) < std::abs(turn.y) && (!isVertical || fits || Input().HasShift()))
    turn = {-turn.y, 0};
  Stop();
  MoveBy({isHorizontal ? -turn.x * sensitivity : 0, isVertical ? -turn.y * sensitivity : 0});
}

// --- every frame ---

void ScrollView::Enabled() {
  LayoutController::Enabled();
  if (horizontalBar)
    WhileEnabled(
        horizontalBar->changed,
        [this](float value) {
          // ShowBars writes the bar's value without raising changed, so this doesn't call itself
          // in a circle.
          SetPosition({value, Position().y});
        },
        "horizontal");
  if (verticalBar)
    WhileEnabled(
        verticalBar->changed,
        [this](float value) {
          SetPosition({Position().x, value});
        },
        "vertical");
  _velocity = {};
  _isDragging = false;
}

void ScrollView::Late() {
  auto seconds = static_cast<float>(Time().realDelta);
  if (!content || seconds <= 0) return;
  if (_isDragging) {
    // The pointer's speed, not the content's: code may shift that under the finger, as when rows are added above.
    Vec2 way = _dragged - std::exchange(_last, _dragged);
    Vec2 speed = Vec2{isHorizontal ? way.x : 0, isVertical ? way.y : 0} / seconds;
    // At 0.02 seconds a frame, a fifth of the new speed is mixed in. A finger that rests before it
    // leaves thus lets the speed die down.
    _velocity = hasInertia ? base::Lerp(_velocity, speed, seconds * 10) : Vec2{};
  } else if (_velocity.Length() > 1) {
    Vec2 before = content->transform().AnchoredPosition();
    MoveBy(_velocity * seconds);
    // The power makes the slowing independent of the frame rate: 1000 a second falls to 135 after
    // one second, in however many steps. An axis that hardly moved, as at an end, loses its speed
    // while the other glides on.
    Vec2 way = content->transform().AnchoredPosition() - before, slowed = _velocity * std::pow(slowing, seconds);
    _velocity = {std::abs(way.x) < nearEnough ? 0 : slowed.x, std::abs(way.y) < nearEnough ? 0 : slowed.y};
  }
  Note();
}

void ScrollView::Note() {
  Vec2 now = Position();
  // The noted position starts at -1, outside the range, so the first call raises the event.
  if (IsNear(now, _noted)) return;
  _noted = now;
  moved.Raise(now);
}

// --- layout ---

bool ScrollView::IsSettled() {
  auto view = Look();
  if (!view) return true;
  auto fits = [&](Ref<Scrollbar> bar, float seen, float all, float value) {
    // The part can be compared exactly because ShowBars computes it by the same expression; change
    // both together.
    return !bar || (bar->part == seen / std::max(all, 1.0f) && std::abs(bar->value - value) < 1e-4f);
  };
  Vec2 position = Position();
  return Excess(*view).Length() < nearEnough && fits(horizontalBar, view->seen.width, view->all.width, position.x) &&
         fits(verticalBar, view->seen.height, view->all.height, position.y);
}

// A move by nothing still pulls the content back into its bounds. MoveBy leaves out the bars when
// the content stays put, so they are shown here.
void ScrollView::Arrange(Axis) { MoveBy({}), ShowBars(); }

void ScrollView::ShowBars() {
  auto view = Look();
  if (!view) return;
  auto show = [](Ref<Scrollbar> bar, float seen, float all, float value) {
    if (!bar) return;
    bar->part = seen / std::max(all, 1.0f);
    bar->value = value;
    SetActive(bar, all > seen + nearEnough);
  };
  Vec2 position = Position();
  show(horizontalBar, view->seen.width, view->all.width, position.x);
  show(verticalBar, view->seen.height, view->all.height, position.y);
}

}  // namespace engine
