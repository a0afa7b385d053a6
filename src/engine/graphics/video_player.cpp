/*
 * Turns real time into the number of the frame that is due, feeds the decoder each packet up to
 * it, and gives the target only the newest picture.
 */
#include "engine/graphics/video_player.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/clock.h"

namespace engine {

bool VideoPlayer::Play() {
  _film = clip ? clip->Open() : nullptr;
  _decoder = _film ? std::make_unique<VideoDecoder>() : nullptr;
  _seconds = 0;
  _frame = -1;
  return _film != nullptr;
}

void VideoPlayer::Stop() {
  _decoder.reset();
  _film.reset();
}

void VideoPlayer::Frame() {
  constexpr double longestStep = 0.25;  // no frame can be left out: catching up after a hitch would make another
  if (!_film) return;
  _seconds = std::fmod(_seconds + std::min(Time().realDelta, longestStep), _film->Length());
  int last = static_cast<int>(_film->frames.size()) - 1;
  int due = std::min(static_cast<int>(_seconds * _film->framesPerSecond), last);
  if (due == _frame) return;
  // The film has begun again. With 60 frames at 30 a second, 1.95 s plus 0.1 wraps to 0.05: frame
  // 1 is due, so 0 and 1 are decoded.
  if (due < _frame) _frame = -1;
  while (_frame < due) _decoder->Take(_film->frames[++_frame]);
  if (target && _decoder->ShowLast(_next)) _next = target->Replace(std::move(_next));
}

}  // namespace engine
