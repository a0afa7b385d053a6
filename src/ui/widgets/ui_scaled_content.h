#pragma once

#include "base/vector.h"
#include "engine/objects/component.h"

namespace ui {

// Covers its parent, but draws what is inside larger: by a fixed scale, or the more the wider the parent is.
class UiScaledContent : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  float scale = 1.3f;
  float designWidth = 0;  // of a parent in which the scale is 1; 0: the fixed scale
  float minScale = 1, maxScale = 1.4f;
  FIELDS(UiScaledContent, scale, designWidth, minScale, maxScale)

  void Apply(bool force);
  void Enabled() override { Apply(true); }
  void Late() override { Apply(false); }

 private:
  base::Vec2 _lastParent{-1, -1};
  float _lastScale = -1;
};

}  // namespace ui
