#include "engine/graphics/texture_job.h"

#include <GLES3/gl3.h>

#include "engine/graphics/context.h"

namespace engine {

void TextureJob::Begin() {
  if (_isTaken.exchange(true)) return;
  Unpack();
  _uploaded = UploadAside(_levels, _options);
  if (_uploaded.handle) _levels.clear();
  _isDone.store(true, std::memory_order_release);
  _isDone.notify_all();
}

void TextureJob::Finish() {
  if (_isTaken.exchange(true)) return _isDone.wait(false, std::memory_order_acquire);
  Unpack();
  _isDone.store(true, std::memory_order_release);
}

void TextureJob::Unpack() {
  std::optional<Image> image = _source(_first);
  _levels = MakeLevels(image ? std::move(*image) : Image(1, 1), 0, _last - _first);  // whoever should have given it has told why
  for (const Image& level : _levels) _bytes += level.pixels.size();
}

unsigned TextureJob::Take() {
  if (!_levels.empty()) return PutOnProcessor(_levels, _options);
  return _uploaded.context == ContextNumber() ? _uploaded.handle : 0;
}

void TextureJob::Discard() {
  if (_uploaded.handle && _uploaded.context == ContextNumber()) glDeleteTextures(1, &_uploaded.handle);
}

std::size_t TextureJob::BytesToHand() const { return IsDone() && !_levels.empty() ? _bytes : 0; }

}  // namespace engine
