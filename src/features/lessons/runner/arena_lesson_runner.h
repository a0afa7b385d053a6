#pragma once
// Plays a lesson in the scene "Game", chapter by chapter, and returns to the menu. The learner only reads and goes on.
//
//   ArenaLessonRunner::Launch("duel");

#include "features/lessons/model/arena_lesson.h"
#include "features/lessons/runner/lesson_board.h"

namespace features {

class ArenaLessonRunner : public LessonBoard {
 public:
  static constexpr std::string_view GameSceneName = "Game", MenuSceneName = "MainMenu";

  static void Launch(std::string_view lessonId);
  static void LaunchQuiet(LessonScript script);  // it stays until the next launch
  static ArenaLessonRunner* Instance() { return _instance.Get(); }
  static bool QuietDone() { return _isQuietDone; }
  static bool IsMobile() { return engine::IsPhone(); }

  // For the hall, which takes them in the next menu.
  static inline bool OpenHallOnNextMenu = false;
  static inline std::string JustCompletedLessonId;
  static inline int DebugStartChapter = 0;  // of the next lesson only

  bool Continues() const { return _continues; }  // the board is as the chapter before left it

  void Created() override;
  void Frame() override;
  void Destroyed() override;

 private:
  enum class ChapterEnd { None, Done, Restart, Quit };

  static ArenaLessonRunner& Replace(std::string_view name);
  void SceneLoaded(const std::string& scene);
  Sequence Boot();
  void ShowHud();
  void WriteHud();

  Sequence PlayQuietly();
  Sequence PlayLesson();
  Sequence PlayChapter();
  Sequence RunScript(LessonScript script);
  void CleanUpChapter();
  void BeginTelemetry() const;
  std::string TelemetryId() const { return "puzzle:" + _def->PuzzleId(); }
  void Complete();
  void LeaveToMenu();

  static inline Ref<ArenaLessonRunner> _instance;
  static inline bool _isQuietDone = false;
  const ArenaLessonDef* _def = nullptr;
  std::unique_ptr<ArenaLesson> _lesson;
  LessonScript _quietScript;
  int _chapterIndex = 0;
  ChapterEnd _chapterEnd = ChapterEnd::None;
  bool _continues = false, _booted = false;
  engine::SequenceHandle _repeating;
};

}  // namespace features
