/*
 * Copies sprites, texts and skeletons from the world onto a canvas at 100 canvas units per world
 * unit. BakeWorld lets a callback fill a temporary holder, sorts the visible graphics found in it
 * and passes them to the copy method for their kind. Positions and bounds are in world units until
 * Add converts them. The bounds grow with copied sprites and skeletons, while texts do not affect
 * them.
 */
#include "features/community/board/miniature_pieces.h"

#include <algorithm>
#include <cmath>

#include "base/text.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/objects/world.h"
#include "engine/skeleton/rig/skeleton_data.h"
#include "engine/skeleton/skeleton_graphic.h"

namespace features {
namespace {

using engine::SkeletonGraphic, engine::SpriteRenderer;

constexpr float faintest = 0.01f, worldTextScale = 0.1f;

Vec2 Unsigned(Vec2 size) { return {std::abs(size.x), std::abs(size.y)}; }

// The source's own animation is kept if the skeleton has it or has no data yet. Otherwise the
// first name containing "idle" in any case is taken, then the first animation, then an empty name.
std::string IdleName(const SkeletonGraphic& source) {
  const auto& data = source.skeleton->Data();
  if (!data || data->FindAnimation(source.animation)) return source.animation;
  for (const auto& animation : data->animations)
    if (base::Lower(animation.name).find("idle") != std::string::npos) return animation.name;
  return data->animations.empty() ? "" : data->animations.front().name;
}

// It is gone before anything is drawn, so it may stand at the origin.
struct BakingHolder {
  Object& object = engine::World::Current().Create("PreviewBake");
  // The destructor also removes the holder when the callback throws.
  ~BakingHolder() { engine::Destroy(object); }
};

}  // namespace

template <class Piece>
Piece& MiniaturePieces::Add(std::string_view name, Vec2 center, Vec2 size) {
  Object& object = _parent.AddChild(name);
  // A centre at 1.5 in the world lands at 150 on the canvas.
  SetPosition(object, center * CanvasUnits);
  SetSize(object, size * CanvasUnits);
  Piece& piece = object.Add<Piece>();
  // Pieces are only looked at, so they must not catch the pointer.
  piece.isPointerTarget = false;
  return piece;
}

Picture& MiniaturePieces::AddImage(std::string_view name, Ref<Sprite> sprite, Color color, Vec2 center, Vec2 size) {
  Picture& picture = Add<Picture>(name, center, size);
  picture.sprite = sprite;
  picture.color = color;
  return picture;
}

void MiniaturePieces::Grow(Vec2 center, Vec2 size) {
  // The size must not be negative, or low and high would swap. A square of side 1 at x = 0 and
  // another at x = 1 together span -0.5 to 1.5.
  Vec2 low = center - size / 2, high = center + size / 2;
  if (_bounds) {
    low = {std::min(low.x, _bounds->x), std::min(low.y, _bounds->y)};
    high = {std::max(high.x, _bounds->Right()), std::max(high.y, _bounds->Top())};
  }
  _bounds = Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

std::vector<Ref<Picture>> MiniaturePieces::BakeWorld(const Baking& how, const std::function<void(Object&)>& setUp) {
  BakingHolder holder;
  SetScale(holder.object, how.scale);
  setUp(holder.object);
  std::vector<Graphic*> graphics = holder.object.AllInChildren<Graphic>();
  std::erase_if(graphics, [](const Graphic* graphic) { return !graphic->IsEnabled() || !graphic->isVisible; });
  // Within one sorting order texts follow the other graphics, and the stable sort keeps the found
  // order among equals.
  std::ranges::stable_sort(graphics, {}, [](Graphic* graphic) {
    return std::pair(graphic->sortingOrder, dynamic_cast<Text*>(graphic) != nullptr);
  });

  std::vector<Ref<Picture>> pictures;
  for (Graphic* graphic : graphics) {
    if (auto* figure = dynamic_cast<SkeletonGraphic*>(graphic); figure && figure->skeleton) CopySkeleton(*figure, how);
    // A named bake stops here for each graphic, so it returns no pictures.
    if (!how.skeletonName.empty()) continue;
    if (auto* text = dynamic_cast<Text*>(graphic); text && !text->text.empty()) CopyText(*text, how);
    if (auto* image = dynamic_cast<SpriteRenderer*>(graphic); image && image->sprite && image->color.a > faintest)
      pictures.push_back(CopySprite(*image, how));
  }
  return pictures;
}

Picture& MiniaturePieces::CopySprite(SpriteRenderer& source, const Baking& how) {
  Rect local = source.sprite->WorldRect();
  Vec2 flip{source.flipX ? -1.0f : 1, source.flipY ? -1.0f : 1}, scale = source.transform().Scale().Flat();
  // A flip mirrors around the pivot, so a centre off the pivot must be flipped before it is taken
  // to the world.
  Vec2 center = how.root + source.transform().ToWorld(local.Center() * flip).Flat();
  Vec2 size = local.Size() * Unsigned(scale);
  Picture& picture = AddImage(source.object().Name(), source.sprite, source.color * how.tint, center, size);
  // The size already holds the magnitude, so only signs remain: a scale of -2 together with flipX
  // cancels out to 1.
  picture.transform().SetLocalScale({std::copysign(1.0f, scale.x) * flip.x, std::copysign(1.0f, scale.y) * flip.y, 1});
  Grow(center, size);
  return picture;
}

void MiniaturePieces::CopyText(Text& source, const Baking& how) {
  const engine::Transform& place = source.transform();
  Rect local = place.IsRectangle() ? place.Rect() : Rect{};
  Vec2 scale = Unsigned(place.Scale().Flat());
  Text& text = Add<Text>(source.object().Name(), how.root + place.ToWorld(local.Center()).Flat(), local.Size() * scale);
  static_cast<engine::TextFormat&>(text) = source;
  text.text = source.text;
  text.color = source.color;
  // A source size of 4 at a scale of 0.5 becomes 4 * 0.1 * 0.5 * 100 = 20.
  text.size = source.size * worldTextScale * scale.y * CanvasUnits;
  // The copied box can be empty, so the text must not be wrapped, cut or fitted to it.
  text.wrap = text.ellipsis = text.autoSize = false;
}

void MiniaturePieces::CopySkeleton(SkeletonGraphic& source, const Baking& how) {
  Vec2 origin = how.root + source.transform().Position().Flat(), scale = source.transform().Scale().Flat();
  auto& copy = Add<SkeletonGraphic>(how.skeletonName.empty() ? source.object().Name() : how.skeletonName, origin, {});
  copy.transform().SetLocalScale({scale.x, scale.y, 1});
  copy.skeleton = source.skeleton;
  copy.skin = source.skin;
  copy.flipX = source.flipX;
  copy.flipY = source.flipY;
  copy.animation = IdleName(source);
  // The tint replaces the source's colour here, while sprites multiply the two.
  copy.color = how.tint;
  copy.Restart();
  Rect pose = copy.PoseBounds();
  // An empty or infinite pose would spoil the bounds. The pose is in canvas units: a width of 200
  // at a scale of 0.5 counts as 1 in the world.
  if (pose.width > 0 && pose.height > 0 && std::isfinite(pose.width))
    Grow(origin + pose.Center() * scale / CanvasUnits, pose.Size() * Unsigned(scale) / CanvasUnits);
}

}  // namespace features
