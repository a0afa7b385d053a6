#pragma once
// Measures the elements of a screen in the space of its root, and moves them by such measures, whatever lies between.

#include <optional>

#include "engine/objects/object.h"

namespace ui {

class RootSpace {
 public:
  static constexpr float narrowest = 10;  // below that the root has no size yet
  explicit RootSpace(const engine::Object& root) : _root(root.transform()) {}

  base::Rect Bounds() const { return _root.Rect(); }
  std::optional<base::Rect> RectOf(engine::Part element) const;        // none for one that is missing or inactive
  base::Rect PlaceOf(const engine::Object& element) const;             // also of one that is inactive
  float RightOf(const engine::Object& element) const { return PlaceOf(element).Right(); }
  std::optional<base::Rect> ChildrenRect(engine::Part element) const;  // around its active ones
  base::Vec2 ToParent(const engine::Object& element) const;            // its parent's units for one of the root
  void Shift(engine::Object& element, base::Vec2 way) const;

 private:
  const engine::Transform& _root;
};

void SetX(engine::Part element, float x);  // unless nobody would see the difference

}  // namespace ui
