/*
 * Keeps a texture and the framebuffers that draw into it, made when first needed and again after
 * the context changes. Bind directs drawing into the picture, and Resolve has to follow before the
 * texture is used, because with several samples the drawing lands in a separate buffer first.
 */
#include "engine/graphics/render_texture.h"

#include <GLES3/gl3.h>

#include "engine/graphics/context.h"

namespace engine {
namespace {

Image Read(int width, int height) {
  Image image(width, height);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
  return image;
}

}  // namespace

Image ReadWindow(int width, int height) {
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  Image image = Read(width, height);
  // The window's alpha is of no use in a picture, so each fourth byte is made opaque.
  for (std::size_t i = 3; i < image.pixels.size(); i += 4) image.pixels[i] = 255;
  return image;
}

RenderTexture::RenderTexture(std::string name, int width, int height, int samples)
    : Texture(std::move(name), width, height), _samples(samples) {}

RenderTexture::~RenderTexture() { Free(); }

void RenderTexture::Free() const {
  // Names from a lost context went with it, and the same numbers may belong to other objects by
  // now.
  if (_context == 0 || _context != ContextNumber()) return;
  glDeleteTextures(1, &_texture);
  glDeleteFramebuffers(1, &_frame);
  glDeleteRenderbuffers(1, &_sampled);
  glDeleteFramebuffers(1, &_samplesFrame);
}

void RenderTexture::Make() const {
  if (_context == ContextNumber()) return;
  GLint target = 0;  // somebody may be drawing
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &target);
  _context = ContextNumber();
  // Made only for several samples. Old names left here would mislead Bind and Resolve.
  _sampled = _samplesFrame = 0;
  glGenTextures(1, &_texture);
  glBindTexture(GL_TEXTURE_2D, _texture);
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, Width(), Height());
  for (GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
  glGenFramebuffers(1, &_frame);
  glBindFramebuffer(GL_FRAMEBUFFER, _frame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _texture, 0);
  // New storage has undefined content. MakeSamples clears with the same colour.
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  if (_samples > 1) MakeSamples();
  glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(target));
}

void RenderTexture::MakeSamples() const {
  GLint most = 1;
  glGetIntegerv(GL_MAX_SAMPLES, &most);
  glGenRenderbuffers(1, &_sampled);
  glBindRenderbuffer(GL_RENDERBUFFER, _sampled);
  // Asking for more than the driver offers is an error: 8 becomes 4 where 4 is the most.
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, std::min(_samples, most), GL_RGBA8, Width(), Height());
  glGenFramebuffers(1, &_samplesFrame);
  glBindFramebuffer(GL_FRAMEBUFFER, _samplesFrame);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, _sampled);
  glClear(GL_COLOR_BUFFER_BIT);
}

void RenderTexture::Bind() {
  Make();
  glBindFramebuffer(GL_FRAMEBUFFER, _samplesFrame ? _samplesFrame : _frame);
}

void RenderTexture::Resolve() {
  // With one sample, drawing went straight into the texture.
  if (!_samplesFrame) return;
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _samplesFrame);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _frame);
  // Both rectangles are equal, as merging samples can't scale.
  glBlitFramebuffer(0, 0, Width(), Height(), 0, 0, Width(), Height(), GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

unsigned RenderTexture::Handle() const {
  if (ContextNumber() == 0) return 0;
  Make();
  return _texture;
}

std::optional<Image> RenderTexture::Pixels() const {
  if (!Handle()) return std::nullopt;
  // Reads the merged picture, so drawing with several samples shows up only after Resolve. This
  // framebuffer stays bound afterwards.
  glBindFramebuffer(GL_FRAMEBUFFER, _frame);
  Image image = Read(Width(), Height());
  Unpremultiply(image);
  return image;
}

}  // namespace engine
