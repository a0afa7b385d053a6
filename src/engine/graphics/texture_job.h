#pragma once
// A texture's pixels on their way to the graphics processor: read and unpacked on another thread, or by whoever can't
// wait for that.

#include <atomic>

#include "engine/graphics/shrunk_image.h"
#include "engine/graphics/texture_levels.h"

namespace engine {

class TextureJob {
 public:
  TextureJob(ImageSource source, int first, int last) : _source(std::move(source)), _first(first), _last(last) {}

  int First() const { return _first; }
  const std::vector<Image>& Levels() const { return _levels; }  // once it is done
  bool IsDone() const { return _isDone.load(std::memory_order_acquire); }
  std::size_t Bytes() const;  // that it holds by now

  void Begin();                                // does it, unless somebody has begun
  void Finish();                               // returns when it is done
  void Cancel() { _isTaken.exchange(true); }  // nobody will begin

 private:
  ImageSource _source;
  int _first, _last;
  std::vector<Image> _levels;
  std::atomic<bool> _isTaken = false, _isDone = false;
};

}  // namespace engine
