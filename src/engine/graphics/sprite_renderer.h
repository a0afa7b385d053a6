#pragma once
// A sprite in the world, around the object's place.

#include "engine/graphics/graphic.h"
#include "engine/graphics/sprite.h"

namespace engine {

struct SpriteRenderer : Graphic {
  Ref<Sprite> sprite;
  bool flipX = false, flipY = false;
  FIELDS_AFTER(Graphic, SpriteRenderer, sprite, flipX, flipY)

 protected:
  bool HasChanged() override;
  void Fill(Mesh& mesh) override;

 private:
  struct Shown {
    std::uint64_t sprite = 0;  // its id while it lives
    bool flipX = false, flipY = false;
    bool operator==(const Shown&) const = default;
  };
  Shown _shown;
};

void SetSprite(Ref<SpriteRenderer> renderer, Ref<Sprite> sprite);

}  // namespace engine
