#pragma once
// Pictures of posed figures: contact sheets, portraits, cards.

#include <string_view>

#include "engine/skeleton/rig/skeleton.h"
#include "figure.h"

namespace art {

struct Pose {
  std::string_view animation;
  float time = 0;
  std::string_view skin = "default";
  bool flip = false;
};

engine::Skeleton Posed(const Figure& figure, const Pose& pose);

// Feet at the point, `scale` pixels for one of the drawings'.
void DrawFigure(cairo_t* to, const Figure& figure, const Pose& pose, base::Vec2 feet, float scale);

}  // namespace art
