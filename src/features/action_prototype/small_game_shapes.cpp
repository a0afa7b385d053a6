/*
 * Makes the plain shapes from formulas that give the coverage of each texel, and puts shapes and
 * effects on the ground. Each sprite is a function's static, generated on first use and shared by
 * later calls. Callers usually pair CreateAt with Show for a shape, or use SpawnEffect for a
 * template.
 */
#include "features/action_prototype/small_game_shapes.h"

#include "base/maths.h"
#include "engine/objects/world.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "features/action_prototype/small_game_grid.h"
#include "match/board/parts/generated_sprites.h"

namespace features {
namespace {

using base::Clamp01, match::GenerateSprite;

// Its edges are soft over one texel.
Sprite& Circle(const char* name, float innerRadius, float outerRadius) {
  // Texels run from 0 to 127, hence the centre at 63.5. With an outer radius of 63 coverage is
  // full at distance 62, half at 62.5 and none at 63; an inner radius of 0 leaves no hole.
  return GenerateSprite(name, 128, 128, [=](Vec2 texel) {
    float distance = (texel - Vec2{63.5f, 63.5f}).Length();
    return Clamp01(outerRadius - distance) * Clamp01(distance - innerRadius + 1);
  });
}

}  // namespace

Ref<Sprite> SmallGameShapes::MarkerArrow() {
  // Half the width shrinks from 26.88 at row 0 to nothing at row 63, so the tip is at the high
  // rows.
  static Sprite& sprite = GenerateSprite(
      "marker arrow", 64, 64, [](Vec2 texel) { return std::abs(texel.x - 32) <= 26.88f * (1 - texel.y / 63); });
  return sprite;
}

Ref<Sprite> SmallGameShapes::MarkerRing() {
  static Sprite& sprite = GenerateSprite("marker ring", 96, 96, [](Vec2 texel) {
    // Strongest at distance 42.24 from the centre and gone 3.84 to either side; at 44.16 it is
    // half covered.
    return Clamp01(1 - std::abs((texel - Vec2{47.5f, 47.5f}).Length() - 42.24f) / 3.84f);
  });
  return sprite;
}

Ref<Sprite> SmallGameShapes::Arrow() {
  static Sprite& sprite = GenerateSprite("arrow", 24, 64, [](Vec2 texel) {
    float x = std::abs(texel.x - 11.5f), row = texel.y;
    bool isShaft = x <= 1.6f, isTail = row <= 11 && x <= 4.5f - 0.15f * row;
    // Below row 47 come the shaft and the tapering tail, above it the head, whose half width falls
    // from about 11.4 to 0.67.
    return row < 47 ? isShaft || isTail : x <= 12 * (64 - row) / 17.92f;
  });
  return sprite;
}

Ref<Sprite> SmallGameShapes::WaveRing() {
  static Sprite& sprite = Circle("wave", 56, 63);
  return sprite;
}

Ref<Sprite> SmallGameShapes::Disc() {
  static Sprite& sprite = Circle("disc", 0, 63);
  return sprite;
}

Ref<Sprite> SmallGameShapes::Border() {
  static Sprite& sprite = Circle("border", 59, 63);
  return sprite;
}

Object& SmallGameShapes::CreateAt(std::string_view name, Vec2 place) {
  Object& object = engine::World::Current().Create(name);
  PutOnGround(object, place);
  return object;
}

engine::SpriteRenderer& SmallGameShapes::Show(Object& object, Ref<Sprite> shape, Color color, int sortingOrder) {
  auto& renderer = object.Add<engine::SpriteRenderer>();
  renderer.sprite = shape;
  renderer.color = color;
  renderer.sortingOrder = sortingOrder;
  return renderer;
}

Object* SmallGameShapes::SpawnEffect(Ref<engine::Template> effect, Vec2 place, float lifetime, Part parent) {
  Object* made = effect ? engine::Spawn(effect, parent) : nullptr;
  if (!made) return nullptr;
  PutOnGround(made, place);
  auto* rig = made->InChildren<engine::SkeletonGraphic>();
  // An effect that already has an animation keeps it, and a skeleton without any is left alone.
  if (rig && rig->State() && rig->Animation().empty() && !rig->skeleton->Data()->animations.empty())
    engine::Play(rig, rig->skeleton->Data()->animations.front().name, false);
  if (lifetime > 0) engine::DestroyAfter(made, lifetime);
  return made;
}

}  // namespace features
