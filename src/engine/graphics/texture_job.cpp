#include "engine/graphics/texture_job.h"

namespace engine {

void TextureJob::Begin() {
  if (_isTaken.exchange(true)) return;
  std::optional<Image> image = _source(_first);
  _levels = MakeLevels(image ? std::move(*image) : Image(1, 1), 0, _last - _first);  // whoever should have given it has told why
  _isDone.store(true, std::memory_order_release);
  _isDone.notify_all();
}

std::size_t TextureJob::Bytes() const {
  std::size_t bytes = 0;
  if (IsDone())
    for (const Image& level : _levels) bytes += level.pixels.size();
  return bytes;
}

void TextureJob::Finish() {
  Begin();
  _isDone.wait(false, std::memory_order_acquire);
}

}  // namespace engine
