/*
 * Holds a picture's pixels, or the source that gives them, and keeps one copy on the graphics
 * processor. `Handle()` compares the number of the context the copy was made in with the current
 * one and uploads anew when they differ, so a lost context is made good at the next drawing. New
 * options drop the copy; new pixels overwrite it where they fit.
 */
#include "engine/graphics/texture.h"

#include <GLES3/gl3.h>

#include "engine/graphics/context.h"
#include "engine/graphics/texture_levels.h"

namespace engine {
namespace {

// 0 means that there is no context. Each new one gets a higher number, which tells copies of an
// earlier one apart.
unsigned currentContext = 0, lastContext = 0;

bool IsOpaque(const Image& image) {
  for (std::size_t i = 3; i < image.pixels.size(); i += 4)
    if (image.pixels[i] != 255) return false;
  return image.channels == 4;
}

}  // namespace

unsigned ContextNumber() { return currentContext; }
void ContextMade() { currentContext = ++lastContext; }
void ContextGone() { currentContext = 0; }

Texture::Texture(std::string name, Image pixels, TextureOptions options) : Texture(std::move(name), 0, 0) {
  _options = options;
  Replace(std::move(pixels));
}

Texture::Texture(std::string name, int width, int height, Source source, TextureOptions options)
    : _name(std::move(name)), _width(width), _height(height), _source(std::move(source)), _options(options) {}

Texture::~Texture() { Forget(); }

void Texture::SetOptions(TextureOptions options) {
  _options = options;
  Forget();
}

// Films bring thirty pictures a second, all of the same size: those are written over each other.
Image Texture::Replace(Image pixels) {
  bool isThere = _context != 0 && _context == ContextNumber();
  // The pixels go in without being multiplied by their alpha, which changes nothing only when that
  // is 255 throughout. Smaller copies would still show the old picture.
  if (isThere && !_options.smallCopies && pixels.width == _width && pixels.height == _height && IsOpaque(pixels)) {
    glBindTexture(GL_TEXTURE_2D, _handle);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, _width, _height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.pixels.data());
  } else {
    Forget();
  }
  _width = pixels.width;
  _height = pixels.height;
  _source = nullptr;
  return std::exchange(_given, std::move(pixels)).value_or(Image());
}

std::optional<Image> Texture::Pixels() const { return _source ? _source() : _given; }

unsigned Texture::Handle() const {
  if (ContextNumber() == 0) return 0;
  if (_context != ContextNumber()) Upload();
  return _handle;
}

void Texture::Upload() const {
  _context = ContextNumber();
  std::optional<Image> image = Pixels();
  if (!image) image.emplace(1, 1);  // whoever should have given it has told why
  std::vector<Image> levels = MakeLevels(std::move(*image), 0, _options.smallCopies ? allLevels : 0);
  Fill(_handle = MakeRoom(levels, _options), levels);
}

void Texture::Forget() const {
  // A name from an older context went with it and may now stand for another texture, so it isn't
  // deleted.
  if (_context != 0 && _context == ContextNumber()) glDeleteTextures(1, &_handle);
  _context = _handle = 0;
}

}  // namespace engine
