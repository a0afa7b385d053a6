#pragma once
// What the prototype shows without art of its own: white shapes, each a unit high, and borrowed effects.

#include "engine/assets/template.h"
#include "engine/graphics/sprite_renderer.h"
#include "features/common.h"

namespace features {

struct SmallGameShapes {
  static Ref<Sprite> MarkerArrow();
  static Ref<Sprite> MarkerRing();
  static Ref<Sprite> WaveRing();
  static Ref<Sprite> Arrow();  // points up
  static Ref<Sprite> Disc();
  static Ref<Sprite> Border();

  static Object& CreateAt(std::string_view name, Vec2 place);
  static engine::SpriteRenderer& Show(Object& object, Ref<Sprite> shape, Color color, int sortingOrder);

  // Plays its first animation unless it plays one already. A lifetime of 0 keeps it.
  static Object* SpawnEffect(Ref<engine::Template> effect, Vec2 place, float lifetime, Part parent = nullptr);
};

}  // namespace features
