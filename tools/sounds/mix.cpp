/*
 * Sums up a sound and lets its room ring, either behind the end or round a loop.
 */
#include "mix.h"

#include "room.h"

namespace sounds {

Mix::Mix(std::size_t loopFrames) : _loopFrames(loopFrames) { Grow(loopFrames); }

void Mix::Grow(std::size_t frames) {
  _dry.Resize(frames);
  _toRoom.Resize(frames);
}

Stereo Mix::Finish(float roomSeconds) && {
  // Without a room the shares sent to it are dropped.
  if (roomSeconds <= 0) return std::move(_dry);
  Room room(roomSeconds);
  std::size_t length = _loopFrames;
  if (_loopFrames) {  // the room already rings when a loop begins again
    for (std::size_t i = 0; i < length; ++i) room.Step(_toRoom.left[i], _toRoom.right[i]);
  } else {
    // Makes space for the ringing: 2 s with a room of 0.3 s become 110400 frames.
    length = _dry.Size() + static_cast<std::size_t>(roomSeconds * Rate);
    Grow(length);
  }
  for (std::size_t i = 0; i < length; ++i) {
    auto [left, right] = room.Step(_toRoom.left[i], _toRoom.right[i]);
    _dry.left[i] += left;
    _dry.right[i] += right;
  }
  return std::move(_dry);
}

}  // namespace sounds
