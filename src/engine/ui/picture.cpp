/*
 * Turns a sprite or a texture into a mesh for an object's rectangle. A sprite is stretched, cut
 * into nine or partly cut away; it also gives the layout a wished size and clipping a shape.
 * Changes are noticed by comparing with the values last drawn, so fields can be set directly,
 * without marking anything.
 */
#include "engine/ui/picture.h"

#include <algorithm>

#include "base/maths.h"
#include "engine/graphics/shapes.h"
#include "engine/objects/object.h"
#include "engine/ui/cut.h"

namespace engine {
namespace {

constexpr float canvasPixelsPerUnit = 100;

template <class T>
std::uint64_t IdOf(Ref<T> reference) {
  return reference ? reference.Id() : 0;
}

}  // namespace

Room Picture::Wants(Axis axis) {
  // A flexible size of -1 is no opinion, so another source on the object may decide it.
  if (!sprite) return {0, 0, -1};
  Vec2 size = sprite->WorldSize() * canvasPixelsPerUnit;
  if (kind == PictureKind::Sliced) size = Vec2{sprite->border.Width(), sprite->border.Height()} * SliceScale();
  return {0, axis == Horizontal ? size.x : size.y, -1};
}

// Needs a sprite, which the callers make sure of. At 100 pixels per unit a density of 2 gives 0.5;
// the floor of 0.01 keeps a density of zero from dividing by zero.
float Picture::SliceScale() const { return canvasPixelsPerUnit / (sprite->pixelsPerUnit * std::max(density, 0.01f)); }

// The largest rectangle of the sprite's form inside its own, held by the pivot.
Rect Picture::Place() const {
  Rect rect = transform().Rect();
  if (!keepsAspect || !sprite || sprite->size.x <= 0 || sprite->size.y <= 0) return rect;
  // The tighter side decides: a 50 x 50 sprite in 200 x 100 grows by 2, not 4, and a pivot of 0.5
  // puts 50 of the 100 left over before it.
  Vec2 size = sprite->size * std::min(rect.width / sprite->size.x, rect.height / sprite->size.y);
  Vec2 at = rect.Min() + (rect.Size() - size) * transform().Pivot();
  return {at.x, at.y, size.x, size.y};
}

bool Picture::HasChanged() {
  Shown now{IdOf(sprite), kind, fillWay, density, filled, hasMiddle, keepsAspect, transform().Rect()};
  return !(std::exchange(_shown, now) == now);
}

void Picture::Fill(Mesh& mesh) {
  Rect place = kind == PictureKind::Sliced ? transform().Rect() : Place();
  mesh.Use(sprite ? sprite->texture : nullptr, material);
  if (!sprite) mesh.AddQuad(place, {0, 0, 1, 1}, {});
  else if (kind == PictureKind::Sliced && sprite->HasBorder())
    AddSliced(mesh, *sprite, place, SliceScale(), {}, hasMiddle);
  else AddSprite(mesh, *sprite, place, {}, MarginOf(material));
  if (kind != PictureKind::Filled) return;
  // The whole mesh is built first and then cut, so the picture isn't squeezed: 0.25 of a place 200
  // wide cuts at 50.
  float shown = base::Clamp01(filled);
  if (fillWay == FillWay::Clockwise) CutTurn(mesh, place.Center(), shown);
  else if (shown <= 0) mesh.Clear();
  else if (shown < 1)
    CutMesh(mesh, place.Min() + place.Size() * shown, fillWay == FillWay::Right ? Vec2{-1, 0} : Vec2{0, -1});
}

void Picture::Shape(ClipArea& area) const {
  if (!sprite) return;
  area.rect = Place();
  area.shape = sprite;
  area.sliceScale = SliceScale();
}

void SetSprite(Ref<Picture> picture, Ref<Sprite> sprite) {
  if (picture) picture->sprite = sprite;
}
void SetFill(Ref<Picture> picture, float fill) {
  if (picture) picture->filled = fill;
}

bool RawPicture::HasChanged() {
  Shown now{IdOf(texture), uv, transform().Rect()};
  return !(std::exchange(_shown, now) == now);
}

void RawPicture::Fill(Mesh& mesh) {
  mesh.Use(texture, material);
  mesh.AddQuad(transform().Rect(), uv, {});
}

void SetTexture(Ref<RawPicture> picture, Ref<Texture> texture) {
  if (picture) picture->texture = texture;
}

}  // namespace engine
