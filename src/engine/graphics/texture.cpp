#include "engine/graphics/texture.h"

#include <GLES3/gl3.h>

#include "engine/graphics/context.h"

namespace engine {
namespace {

unsigned currentContext = 0, lastContext = 0;

constexpr int smallCopies = 2;  // half and quarter size; in smaller ones the pictures of an atlas would mix

GLint Wrapping(Wrap wrap) { return wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE; }

void Put(const Image& image, int level) {
  bool single = image.channels == 1;
  glTexImage2D(GL_TEXTURE_2D, level, single ? GL_R8 : GL_RGBA8, image.width, image.height, 0, single ? GL_RED : GL_RGBA,
               GL_UNSIGNED_BYTE, image.pixels.data());
}

void SetSampling(const TextureOptions& options) {
  GLint fine = options.filter == Filter::Nearest ? GL_NEAREST : GL_LINEAR;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, fine);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, options.smallCopies ? GL_LINEAR_MIPMAP_LINEAR : fine);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, options.smallCopies ? smallCopies : 0);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, Wrapping(options.wrapX));
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, Wrapping(options.wrapY));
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

void Texture::Replace(Image pixels) {
  _width = pixels.width;
  _height = pixels.height;
  _source = [kept = std::move(pixels)] { return kept; };
  Forget();
}

std::optional<Image> Texture::Pixels() const { return _source ? _source() : std::nullopt; }

unsigned Texture::Handle() const {
  if (ContextNumber() == 0) return 0;
  if (_context != ContextNumber()) Upload();
  return _handle;
}

void Texture::Upload() const {
  _context = ContextNumber();
  std::optional<Image> image = Pixels();
  if (!image) image.emplace(1, 1);  // whoever should have given it has told why
  Premultiply(*image);
  glGenTextures(1, &_handle);
  glBindTexture(GL_TEXTURE_2D, _handle);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  Put(*image, 0);
  SetSampling(_options);
  for (int level = 1; _options.smallCopies && level <= smallCopies; ++level) {
    *image = Halved(*image);
    Put(*image, level);
  }
}

void Texture::Forget() const {
  if (_context != 0 && _context == ContextNumber()) glDeleteTextures(1, &_handle);
  _context = _handle = 0;
}

}  // namespace engine
