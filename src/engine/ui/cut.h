#pragma once
// Takes parts of meshes away.

#include "engine/graphics/mesh.h"

namespace engine {

// Keeps what lies on one side of a line: the side that `inwards` points to.
void CutMesh(Mesh& mesh, Vec2 on, Vec2 inwards);
// Keeps the part of a turn around the centre, clockwise from the top.
void CutTurn(Mesh& mesh, Vec2 center, float part);

}  // namespace engine
