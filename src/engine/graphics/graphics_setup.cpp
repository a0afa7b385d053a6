/*
 * Tells the asset store which reader makes each kind of asset from which file endings, and
 * registers the component types that go with them. Textures are set up to be read again later at
 * the size then wanted.
 */
#include "engine/graphics/graphics_setup.h"

#include "engine/graphics/box_collider.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/line_renderer.h"
#include "engine/graphics/material_file.h"
#include "engine/graphics/sorting_group.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/graphics/streamed_texture.h"
#include "engine/graphics/texture_levels.h"
#include "engine/graphics/video_player.h"
#include "engine/objects/component_type.h"
#include "engine/text/text.h"

namespace engine {
namespace {

// A picture of its own: one that repeats or scrolls can't lie in an atlas.
std::unique_ptr<Texture> ReadTexture(const std::string& file) {
  // Decoded in full just for its width and height; the pixels are dropped on return. The reader
  // keeps its own copy of the file name, because it outlives this call. A picture that can't be
  // read gives null, already logged by `ReadImage`.
  auto image = ReadImage(file);
  if (!image) return nullptr;
  return std::make_unique<StreamedTexture>(
      file, image->width, image->height, [file](int halvings) { return ReadShrunk(file, halvings); }, allLevels,
      TextureOptions{.wrapX = Wrap::Repeat, .wrapY = Wrap::Repeat});
}

}  // namespace

void RegisterGraphics() {
  RegisterAssets<Texture>({"texture", {".png", ".jpg"}, &ReadTexture});
  RegisterAssets<VideoClip>(
      {"video", {".ivf"}, [](const std::string& file) { return std::make_unique<VideoClip>(file); }});
  RegisterAssets<Material>({"material", {".material"}, &ReadMaterial});
  RegisterAssets<Font>({"font", {".font"}, &Font::Read});
  Register<BoxCollider, Camera, LineRenderer, SortingGroup, SpriteRenderer, Text, VideoPlayer>();
}

}  // namespace engine
