#include "engine/graphics/video_player.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/clock.h"

namespace engine {

void VideoPlayer::Play() {
  _playing = clip;
  _decoder = clip ? std::make_unique<VideoDecoder>() : nullptr;
  _seconds = 0;
  _frame = -1;
}

void VideoPlayer::Frame() {
  constexpr double longestStep = 0.25;  // no frame can be left out: catching up after a hitch would make another
  if (!_decoder || !_playing) return;
  _seconds = std::fmod(_seconds + std::min(Time().realDelta, longestStep), _playing->Length());
  int last = static_cast<int>(_playing->frames.size()) - 1;
  int due = std::min(static_cast<int>(_seconds * _playing->framesPerSecond), last);
  if (due == _frame) return;
  if (due < _frame) _frame = -1;
  while (_frame < due) _decoder->Take(_playing->frames[++_frame]);
  if (std::optional<Image> picture = target ? _decoder->Picture() : std::nullopt) target->Replace(std::move(*picture));
}

}  // namespace engine
