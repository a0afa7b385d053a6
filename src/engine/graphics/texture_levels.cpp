/*
 * Turns a picture into a chain of ever smaller ones and copies that into a texture. `MakeRoom`
 * fixes format, size and number of levels for good, so `Fill` has to get the same levels, in the
 * same order.
 */
#include "engine/graphics/texture_levels.h"

#include <GLES3/gl3.h>

namespace engine {
namespace {

bool IsSingle(const std::vector<Image>& levels) { return levels[0].channels == 1; }
GLint Wrapping(Wrap wrap) { return wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE; }

void SetSampling(const TextureOptions& options) {
  GLint fine = options.filter == Filter::Nearest ? GL_NEAREST : GL_LINEAR;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, fine);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, options.smallCopies ? GL_LINEAR_MIPMAP_LINEAR : fine);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, Wrapping(options.wrapX));
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, Wrapping(options.wrapY));
}

}  // namespace

std::vector<Image> MakeLevels(Image image, int first, int last) {
  // Comes before halving, so that the unseen colour of transparent pixels doesn't bleed into the
  // smaller levels.
  Premultiply(image);
  std::vector<Image> levels;
  for (int level = 0;; ++level) {
    bool isLast = level == last || (image.width <= 1 && image.height <= 1);
    Image next = isLast ? Image() : Halved(image);
    // The last one is kept even if `first` lies beyond it, so the result is never empty and
    // `levels[0]` may be read. An 8x8 picture with `allLevels` gives 8, 4, 2 and 1.
    if (level >= first || isLast) levels.push_back(std::move(image));
    if (isLast) return levels;
    image = std::move(next);
  }
}

// Told how many levels come, drivers take the memory once.
unsigned MakeRoom(const std::vector<Image>& levels, const TextureOptions& options) {
  GLenum format = IsSingle(levels) ? GL_R8 : GL_RGBA8;
  GLuint name = 0;
  glGenTextures(1, &name);
  glBindTexture(GL_TEXTURE_2D, name);
  glTexStorage2D(GL_TEXTURE_2D, static_cast<GLsizei>(levels.size()), format, levels[0].width, levels[0].height);
  SetSampling(options);
  return name;
}

void Fill(unsigned room, const std::vector<Image>& levels) {
  glBindTexture(GL_TEXTURE_2D, room);
  // Rows follow each other without gaps. By default the library expects each to start at a
  // multiple of 4 bytes: a single-channel row of 5 would be read as 8.
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  GLenum format = IsSingle(levels) ? GL_RED : GL_RGBA;
  GLint number = 0;
  for (const Image& level : levels)
    glTexSubImage2D(GL_TEXTURE_2D, number++, 0, 0, level.width, level.height, format, GL_UNSIGNED_BYTE,
                    level.pixels.data());
}

}  // namespace engine
