/*
 * Draws its sprite as a quad around the pivot and notices when sprite or flips change.
 */
#include "engine/graphics/sprite_renderer.h"

#include "engine/graphics/shapes.h"

namespace engine {

bool SpriteRenderer::HasChanged() {
  Shown now{sprite ? sprite.Id() : 0, flipX, flipY};
  // Stores the new state while comparing, so a change is reported once.
  return std::exchange(_shown, now) != now;
}

void SpriteRenderer::Fill(Mesh& mesh) {
  if (!sprite) return;
  mesh.Use(sprite->texture, material);
  AddSprite(mesh, *sprite, sprite->WorldRect(), {}, MarginOf(material));
  // The pivot lies at 0, so changing signs mirrors around it.
  for (Vertex& vertex : mesh.vertices)
    vertex.position = {flipX ? -vertex.position.x : vertex.position.x, flipY ? -vertex.position.y : vertex.position.y};
}

void SetSprite(Ref<SpriteRenderer> renderer, Ref<Sprite> sprite) {
  if (renderer) renderer->sprite = sprite;
}

}  // namespace engine
