#pragma once
// What all voices of one sound add up to.

#include <cstddef>
#include <vector>

namespace sounds {

struct Stereo {
  std::vector<float> left, right;

  std::size_t Size() const { return left.size(); }
  void Resize(std::size_t frames) { left.resize(frames), right.resize(frames); }
};

class Mix {
 public:
  // A loop has its length from the start: what would ring on beyond its end is heard at its beginning.
  explicit Mix(std::size_t loopFrames = 0);

  void Add(std::size_t frame, float left, float right, float roomShare) {
    if (_loopFrames) frame %= _loopFrames;
    else if (frame >= _dry.Size()) Grow(frame + 1);
    _dry.left[frame] += left;
    _dry.right[frame] += right;
    _toRoom.left[frame] += left * roomShare;
    _toRoom.right[frame] += right * roomShare;
  }

  Stereo Finish(float roomSeconds) &&;  // with the sound of a room that rings for so long

 private:
  void Grow(std::size_t frames);

  std::size_t _loopFrames;
  Stereo _dry, _toRoom;
};

}  // namespace sounds
