#pragma once
// Leans the graphic beside it back with the wheel of emotes that it lies in.

#include "engine/graphics/graphic.h"
#include "match/common.h"

namespace match {

struct EmoteWheelTiltVertex : Component, engine::MeshModifier {
  std::int32_t subdivisions = 8;  // a plain picture is cut into a grid, or its lines would stay straight; 1 to 32
  FIELDS(EmoteWheelTiltVertex, subdivisions)

  void Modify(engine::Mesh& mesh, const base::Rect& rect) override;
};

}  // namespace match
