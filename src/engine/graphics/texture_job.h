#pragma once
// A texture on its way to the graphics processor: read and unpacked on another thread, or by whoever can't wait for
// that.

#include <atomic>

#include "engine/graphics/shrunk_image.h"
#include "engine/graphics/side_context.h"

namespace engine {

class TextureJob {
 public:
  TextureJob(ImageSource source, int first, int last, TextureOptions options)
      : _source(std::move(source)), _first(first), _last(last), _options(options) {}

  int First() const { return _first; }
  bool IsDone() const { return _isDone.load(std::memory_order_acquire); }
  void Begin();   // does it, unless somebody has begun; not on the main thread

  // On the main thread:
  void Finish();                          // returns when it is done
  bool Cancel() { return !_isTaken.exchange(true); }  // false: somebody has begun and will end it
  unsigned Take();                        // hands it over; the graphics library's name
  void Discard();                         // nobody will take what is done
  std::size_t Bytes() const { return IsDone() ? _bytes : 0; }  // of all levels

 private:
  void Unpack();
  bool HasRoom() const;

  ImageSource _source;
  int _first, _last;
  TextureOptions _options;
  std::vector<Image> _levels;
  std::size_t _bytes = 0;
  TextureRoom _room;
  std::atomic<bool> _isTaken = false, _isDone = false;
};

}  // namespace engine
