/*
 * Measures by way of world space: corners are taken there and brought back into the root's units,
 * so scales in between drop out. Moving goes the other way, from a distance in root units to the
 * units of the element's parent. Missing or inactive elements yield no rectangle instead of an
 * empty one.
 */
#include "ui/phone/root_space.h"

#include <algorithm>

namespace ui {

using base::Rect, base::Vec2, base::Vec3, engine::Object;

std::optional<Rect> RootSpace::RectOf(engine::Part element) const {
  return IsActive(element) && element->transform().IsRectangle() ? std::optional(PlaceOf(*element.Get()))
                                                                 : std::nullopt;
}

Rect RootSpace::PlaceOf(const Object& element) const {
  // Corners 0 and 2 span the diagonal; minimum and absolute value keep the size positive for a
  // mirrored element too.
  auto corners = element.transform().Corners();
  Vec2 a = _root.FromWorld(corners[0]).Flat(), b = _root.FromWorld(corners[2]).Flat();
  return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

std::optional<Rect> RootSpace::ChildrenRect(engine::Part element) const {
  std::optional<Rect> all;
  if (!element) return all;
  for (Object* child : element->Children()) {
    std::optional<Rect> own = RectOf(child);
    if (!own) continue;
    // The first active child starts the union itself, so no empty rectangle at the origin widens
    // it.
    Rect before = all.value_or(*own);
    float left = std::min(before.x, own->x), bottom = std::min(before.y, own->y);
    all = {left, bottom, std::max(before.Right(), own->Right()) - left, std::max(before.Top(), own->Top()) - bottom};
  }
  return all;
}

Vec2 RootSpace::ToParent(const Object& element) const {
  const Object* parent = element.Parent();
  if (!parent || !parent->transform().IsRectangle()) return {1, 1};
  // With a root scale of 2 and a parent scale of 0.5, one root unit is 4 parent units; a parent
  // scaled to almost 0 counts as 1 to 1.
  auto ratio = [](float own, float other) { return std::abs(other) > 1e-5f ? own / other : 1; };
  Vec3 own = _root.Scale(), other = parent->transform().Scale();
  return {ratio(own.x, other.x), ratio(own.y, other.y)};
}

void RootSpace::Shift(Object& element, Vec2 way) const {
  constexpr float rounding = 0.01f;
  if (way.Length() < rounding) return;
  element.transform().SetAnchoredPosition(element.transform().AnchoredPosition() + way * ToParent(element));
}

void SetX(engine::Part element, float x) {
  constexpr float unnoticed = 0.5f;
  if (!element) return;
  Vec2 place = element->transform().AnchoredPosition();
  if (std::abs(place.x - x) >= unnoticed) element->transform().SetAnchoredPosition({x, place.y});
}

}  // namespace ui
