#pragma once
// Plays a film round and round, in real time, into a texture that a `RawPicture` can show.

#include "engine/graphics/texture.h"
#include "engine/graphics/video_clip.h"
#include "engine/objects/component.h"

namespace engine {

class VideoPlayer : public Component {
 public:
  static constexpr std::string_view attribute = "videoPlayer";
  Ref<VideoClip> clip;
  FIELDS(VideoPlayer, clip)

  Ref<Texture> target;  // takes each new picture

  bool Play();  // from the start; false without a film
  void Stop();
  bool IsPlaying() const { return _decoder != nullptr; }
  double Seconds() const { return _seconds; }  // into the film
  int FrameNumber() const { return _frame; }   // of the picture in the target; -1 before the first

  void Frame() override;

 private:
  std::shared_ptr<const Film> _film;
  std::unique_ptr<VideoDecoder> _decoder;
  Image _next;  // takes turns with the target's: fresh memory for each picture would cost more than the film
  double _seconds = 0;
  int _frame = -1;
};

}  // namespace engine
