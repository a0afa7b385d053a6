/*
 * Unpacks a texture's levels once, on whichever thread asks first: the exchange on `_isTaken`
 * picks it, and the release store to `_isDone` makes the levels visible to those who read it with
 * acquire.
 */
#include "engine/graphics/texture_job.h"

#include <GLES3/gl3.h>

#include "engine/graphics/context.h"

namespace engine {

void TextureJob::Begin() {
  if (_isTaken.exchange(true)) return;
  Unpack();
  _room = TakeRoomAside(_levels, _options);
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
  _levels = MakeLevels(image ? std::move(*image) : Image(1, 1), 0,
                       _last - _first);  // whoever should have given it has told why
  for (const Image& level : _levels) _bytes += level.pixels.size();
}

bool TextureJob::HasRoom() const { return _room.handle != 0 && _room.context == ContextNumber(); }

unsigned TextureJob::Take() {
  // Room made aside counts only while its context is the current one. Otherwise, as after
  // `Finish()` did the unpacking, it is made here.
  unsigned texture = HasRoom() ? _room.handle : MakeRoom(_levels, _options);
  Fill(texture, _levels);
  return texture;
}

void TextureJob::Discard() {
  if (HasRoom()) glDeleteTextures(1, &_room.handle);
}

}  // namespace engine
