#pragma once
// Films the previews of lessons, one after the other, and hands out their pictures: `tools/record_lessons` keeps them.

#include "engine/graphics/render_texture.h"
#include "features/lessons/runner/lesson_board.h"

namespace features {

class LessonPreviewCapture : public Component {
 public:
  static constexpr int Fps = 30;
  static constexpr int Width = LessonBoard::PreviewSize.x, Height = LessonBoard::PreviewSize.y;

  // All pictures are one and the same object: a listener copies what it needs.
  static inline base::Event<const std::string& /*lessonId*/> ClipStarted, ClipEnded;
  static inline base::Event<const engine::Image&> FrameTaken;
  static inline base::Event<const std::string& /*lessonId*/, const engine::Image&> Poster;
  static inline base::Event<> AllDone;

  static void RunAll(std::vector<std::string> lessonIds);
  static bool Running() { return _isRunning; }

  void Destroyed() override;

 private:
  Sequence RecordAll(std::vector<std::string> lessonIds);
  Sequence Record(std::string lessonId);
  void SetRecording(bool on);
  Sequence GrabFrames();
  bool Grab();

  static inline bool _isRunning = false;
  engine::RenderTexture _rt{"lesson preview", Width, Height, 4};
  engine::Image _tex;
  std::string _current;
  bool _recording = false, _posterPending = false;
};

}  // namespace features
