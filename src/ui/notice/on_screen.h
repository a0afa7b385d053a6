#pragma once
// Measures what players see of an element, in pixels.

#include "engine/objects/object.h"

namespace engine {
struct Camera;
class Graphic;
}  // namespace engine

namespace ui {

base::Rect Around(const base::Rect& a, const base::Rect& b);
base::Rect Common(const base::Rect& a, const base::Rect& b);  // a negative size: they don't meet
bool Meet(const base::Rect& a, const base::Rect& b);

base::Rect OnScreen(const engine::Object& rectangle);
base::Rect OnScreen(engine::Graphic& inWorld, const engine::Camera& camera);
base::Rect SeenPart(const engine::Object& object,
                    base::Rect pixels);       // what the clips above leave; where they fade it counts as gone
float Opacity(const engine::Object& object);  // of all groups above it

// Most of it lies on the screen, and not only as a hint.
bool IsSeen(const engine::Object& object, const base::Rect& pixels);

}  // namespace ui
