/*
 * Measures and places the children of rows, columns and grids. For each axis Measure gathers the
 * children and adds up their wants, then Arrange places them. Horizontal has to come first:
 * heights may depend on the settled width, and only the vertical Arrange closes the round by
 * storing children, settings and size. IsSettled compares the present state to that record, so
 * that an unchanged group can be left alone.
 */
#include "engine/ui/layout_group.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/world.h"

namespace engine {

void LayoutGroup::Gather(std::vector<Child>& children, Axis from, Axis to) {
  std::size_t count = 0;
  bool countsScale = CountsScale();
  for (Object* object : object().Children()) {
    if (!object->IsActive() || !object->transform().IsRectangle()) continue;
    const LayoutElement* element = object->Get<LayoutElement>();
    if (element && element->IsEnabled() && element->isIgnored) continue;  // also while its parent is still waking
    // Entries are reused, so gathering one axis leaves the wants of the other in place; the record
    // needs both.
    if (count == children.size()) children.emplace_back();
    Child& child = children[count++];
    child.object = object;
    child.id = object->TrackedId();
    child.scale = countsScale ? object->transform().LocalScale().Flat() : Vec2{1, 1};
    for (int axis = from; axis <= to; ++axis) {
      float size = Along(object->transform().Size(), Axis(axis));
      // On an axis that the group doesn't control, a child 80 wide counts as {80, 80, 0}: it
      // neither shrinks nor grows.
      child.wants[axis] = Controls(Axis(axis)) ? WantsOf(*object, Axis(axis)) : Room{size, size, 0};
    }
  }
  children.resize(count);
}

bool LayoutGroup::IsSettled() {
  if (_isMarked || !(transform().Size() == _arrangedSize)) return false;
  Gather(_children, Horizontal, Vertical);
  // TakeSettings stores what it compares and reports a change only once, so after a false answer
  // the group must be arranged before it is asked again.
  return _children == _arranged && !TakeSettings();
}

void LayoutGroup::Measure(Axis axis) {
  Gather(_children, axis, axis);
  _wants[axis] = MeasureAll(axis);
}

void LayoutGroup::Arrange(Axis axis) {
  ArrangeAll(axis);
  if (axis == Horizontal) return;
  TakeSettings();
  _arranged = _children;
  _arrangedSize = transform().Size();
  _isMarked = false;
}

float LayoutGroup::Size(Axis axis) const { return Along(transform().Size(), axis); }

float LayoutGroup::PartBefore(Align align, Axis axis) {
  int place = static_cast<int>(align);
  // Alignments count in rows of three: 5 gives 5 % 3 = 2, so 1 across, and 5 / 3 = 1, so 0.5 down.
  // That is the part of the spare room that goes in front.
  return static_cast<float>(axis == Horizontal ? place % 3 : place / 3) / 2;
}

void LayoutGroup::Place(const Child& child, Axis axis, float from, float size) {
  Transform& transform = child.object->transform();
  Vec2 sizes = transform.Size(), at = transform.AnchoredPosition(), pivot = transform.Pivot();
  (axis == Horizontal ? sizes.x : sizes.y) = size;
  // The distance from the left or top edge becomes the pivot's position. From 10 with size 40 and
  // pivot 0.5, x is 30 and y is -30, as y grows upwards from the top anchor.
  if (axis == Horizontal) at.x = from + size * pivot.x * child.scale.x;
  else at.y = -from - size * (1 - pivot.y) * child.scale.y;
  transform.SetAnchors({0, 1}, {0, 1});
  // With both anchors in one point the size delta is the size itself, so the other axis keeps the
  // size read above.
  transform.SetSizeDelta(sizes);
  transform.SetAnchoredPosition(at);
}

// --- rows and columns ---

bool LineGroup::TakeSettings() {
  const LineSettings& now = *this;
  if (now == _taken) return false;
  _taken = now;
  return true;
}

Room LineGroup::WantsOf(const Child& child, Axis axis) const {
  Room wants = child.wants[axis];
  if (axis == Horizontal ? expandWidth : expandHeight) wants.flexible = std::max(wants.flexible, 1.0f);
  float scale = Along(child.scale, axis);
  // Wants are turned into the group's units: at scale 0.5 a child that wants 100 takes up 50.
  return {wants.min * scale, wants.preferred * scale, wants.flexible * scale};
}

Room LineGroup::MeasureAll(Axis axis) const {
  Room all;
  for (const Child& child : Children()) {
    Room wants = WantsOf(child, axis);
    if (axis == _along) {
      all = {all.min + wants.min + spacing, all.preferred + wants.preferred + spacing, all.flexible + wants.flexible};
    } else {
      all = {std::max(all.min, wants.min), std::max(all.preferred, wants.preferred),
             std::max(all.flexible, wants.flexible)};
    }
  }
  // The sum has one spacing for each child, one too many: three children of 50 with spacing 10 add
  // up to 180, and 170 is right.
  float around = Along(padding, axis) - (axis == _along && !Children().empty() ? spacing : 0);
  all.min += around;
  all.preferred = std::max(all.preferred + around, all.min);
  return all;
}

void LineGroup::ArrangeAll(Axis axis) { axis == _along ? ArrangeAlong() : ArrangeAcross(); }

void LineGroup::ArrangeAlong() {
  Room all = Wants(_along);
  float size = Size(_along), spare = size - all.preferred;
  float at = _along == Horizontal ? padding.left : padding.top;
  // Between minimum and preferred, all children grow by the same share: with 100 and 200, a size
  // of 150 gives 0.5. Below the minimum the share stays 0 and they overflow.
  float share = all.preferred > all.min ? std::clamp((size - all.min) / (all.preferred - all.min), 0.0f, 1.0f) : 0;
  // Room beyond the preferred sizes goes to flexible children: 60 spare over a total of 2 adds 30
  // for each unit. If none is flexible, the alignment places the whole line instead.
  float stretch = spare > 0 && all.flexible > 0 ? spare / all.flexible : 0;
  if (spare > 0 && all.flexible <= 0) at += spare * PartBefore(align, _along);
  auto children = Children();
  for (std::size_t i = 0; i < children.size(); ++i) {
    const Child& child = children[isReversed ? children.size() - 1 - i : i];
    Room wants = WantsOf(child, _along);
    float given = std::lerp(wants.min, wants.preferred, share) + wants.flexible * stretch;
    float scale = Along(child.scale, _along);
    if (Controls(_along)) {
      // Back to the child's own units: 50 at scale 0.5 needs size 100. Scale 0 must not divide.
      Place(child, _along, at, scale ? given / scale : 0);
    } else {
      float own = child.wants[_along].preferred;
      Place(child, _along, at + (given - own * scale) * PartBefore(align, _along), own);
    }
    at += given + spacing;
  }
}

void LineGroup::ArrangeAcross() {
  Axis across = _along == Horizontal ? Vertical : Horizontal;
  float room = Size(across) - Along(padding, across), start = across == Horizontal ? padding.left : padding.top;
  for (const Child& child : Children()) {
    Room wants = WantsOf(child, across);
    float scale = Along(child.scale, across), own = child.wants[across].preferred;
    // Flexible children fill the room, others take their preferred size up to it, but the minimum
    // wins: in a room of 100, a minimum of 120 gives 120.
    float size = Controls(across) ? std::max(wants.min, wants.flexible > 0 ? room : std::min(room, wants.preferred))
                                  : own * scale;
    Place(child, across, start + (room - size) * PartBefore(align, across), scale ? size / scale : 0);
  }
}

// --- grids ---

bool Grid::TakeSettings() {
  const GridSettings& now = *this;
  if (now == _taken) return false;
  _taken = now;
  return true;
}

int Grid::Columns() const {
  if (columns > 0) return columns;
  // The last column needs no spacing after it, so one is added to the room: 320 wide, cells of 100
  // and spacing 10 give 330 / 110 = 3. The small addend below keeps 2.9999 from becoming 2.
  float step = cell.x + spacing.x, room = Size(Horizontal) - padding.Width() + spacing.x;
  return step > 0 ? std::max(1, static_cast<int>(room / step + 0.001f)) : 1;
}

Room Grid::MeasureAll(Axis axis) const {
  int count = static_cast<int>(Children().size());
  auto room = [&](int cells) {
    return Along(padding, axis) + static_cast<float>(cells) * (Along(cell, axis) + Along(spacing, axis)) -
           Along(spacing, axis);
  };
  if (axis == Vertical) {
    // Rounded up to whole rows: 7 children in 3 columns need (7 + 2) / 3 = 3. Columns() reads the
    // width, which must be settled by now.
    float height = room((count + Columns() - 1) / Columns());
    return {height, height, 0};
  }
  if (columns > 0) return {room(columns), room(columns), 0};
  // With free columns one is enough, and a nearly square grid is preferred: 7 children ask for 3
  // columns.
  return {room(1), room(static_cast<int>(std::ceil(std::sqrt(static_cast<float>(count))))), 0};
}

void Grid::ArrangeAll(Axis axis) {
  int count = static_cast<int>(Children().size()), inRow = Columns();
  if (count == 0) return;
  // Only columns in use count for the alignment: 2 children in a grid of 5 columns are centred as
  // a block of 2.
  int cells = axis == Horizontal ? std::min(inRow, count) : (count + inRow - 1) / inRow;
  float step = Along(cell, axis) + Along(spacing, axis);
  float used = static_cast<float>(cells) * step - Along(spacing, axis);
  float start = (axis == Horizontal ? padding.left : padding.top) +
                (Size(axis) - Along(padding, axis) - used) * PartBefore(align, axis);
  bool fromRight = corner == Corner::TopRight || corner == Corner::BottomRight;
  bool fromBottom = corner == Corner::BottomLeft || corner == Corner::BottomRight;
  for (int i = 0; i < count; ++i) {
    int at = axis == Horizontal ? i % inRow : i / inRow;
    // Counted from the opposite edge: of 3 cells, place 0 becomes 2.
    if (axis == Horizontal ? fromRight : fromBottom) at = cells - 1 - at;
    Place(Children()[i], axis, start + static_cast<float>(at) * step, Along(cell, axis));
  }
}

}  // namespace engine
