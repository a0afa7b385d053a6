/*
 * Works out the area that a clip leaves visible, and whether a pixel lies within it.
 */
#include "engine/ui/clip.h"

#include "engine/objects/object.h"
#include "engine/ui/canvas.h"

namespace engine {

ClipArea Clip::Area() const {
  ClipArea area{
      .place = transform().ToWorld().Flat(), .rect = padding.Inside(transform().Rect()), .softness = softness};
  if (clip == ClipBy::Shape)
    if (const ClipShape* shape = object().Get<ClipShape>()) shape->Shape(area);
  return area;
}

// Tests the padded rectangle even when a shape does the cutting; softness doesn't count.
bool Clip::Contains(Vec2 pixel) const {
  auto point = ScreenToLocal(object(), pixel);
  return point && padding.Inside(transform().Rect()).Contains(*point);
}

}  // namespace engine
