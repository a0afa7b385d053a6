#include "engine/graphics/graphics_assets.h"

#include "engine/text/font.h"

namespace engine {
namespace {

// A picture of its own: one that repeats or scrolls can't lie in an atlas.
std::unique_ptr<Texture> ReadTexture(const std::string& file) {
  auto image = ReadImage(file);
  if (!image) return nullptr;
  return std::make_unique<Texture>(file, image->width, image->height, [file] { return ReadImage(file); },
                                   TextureOptions{.wrapX = Wrap::Repeat, .wrapY = Wrap::Repeat});
}

}  // namespace

void RegisterGraphicsAssets() {
  RegisterAssets<Texture>({"texture", {".png", ".jpg"}, &ReadTexture});
  RegisterAssets<Font>({"font", {".font"}, &Font::Read});
}

}  // namespace engine
