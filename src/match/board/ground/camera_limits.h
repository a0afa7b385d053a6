#pragma once
// How far a board's camera may go.

#include "match/common.h"

namespace match {

struct CameraView {
  Vec2 center;
  float size = 0;  // half its height
};

struct CameraLimits {
  std::optional<base::Rect> map;   // all that is shown of the board
  std::optional<base::Rect> room;  // walls around it

  CameraView Clamp(CameraView view, float aspect) const;
};

}  // namespace match
