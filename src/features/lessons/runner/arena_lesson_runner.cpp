/*
 * Runs a lesson from launch to the return to the menu. A launch replaces the runner before it and
 * loads the scene of the game; the load starts Boot, which finds the services and plays either the
 * quiet script or the chapters in turn. What ends a chapter, be it its script, a button or the
 * exit of the game, only writes _chapterEnd. PlayChapter waits for that value, stops the script
 * and cleans up, and PlayLesson decides from it what comes next.
 */
#include "features/lessons/runner/arena_lesson_runner.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "features/lessons/hud/lesson_hud.h"
#include "features/tutorials/spotlight/tutorial_overlay.h"
#include "features/tutorials/tutorial_telemetry.h"
#include "match/board/ground/camera_controller.h"
#include "match/hud/game_hud.h"
#include "match/hud/resolution/spell_phase_order_panel.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"
#include "ui/widgets/scene_transition.h"

namespace features {

using match::GameManager, ui::SoundManager, ui::Sounds;

// --- coming and going -------------------------------------------------------------------------------------------

void ArenaLessonRunner::Launch(std::string_view lessonId) {
  const ArenaLessonDef* lesson = ArenaLessonCatalog::Get(lessonId);
  // The lookup comes before Replace, so an unknown id leaves a running lesson alone.
  if (!lesson) return base::LogError("[ArenaLesson] Leçon inconnue : " + std::string(lessonId));
  ArenaLessonRunner& runner = Replace("~ArenaLesson");
  runner._def = lesson;
  runner.lessonId = lesson->Id;
  SoundManager::Instance().PlayGameMusic();
  ui::SceneTransition::Load(GameSceneName);
}

void ArenaLessonRunner::LaunchQuiet(LessonScript script) {
  ArenaLessonRunner& runner = Replace("~ArenaLessonQuiet");
  // Must be set before the scene loads: SceneLoaded and Boot choose their way by it.
  runner.Quiet = true;
  runner._quietScript = std::move(script);
  _isQuietDone = false;
  engine::LoadScene(GameSceneName);
}

ArenaLessonRunner& ArenaLessonRunner::Replace(std::string_view name) {
  // The turn of the old lesson is broken off while its runner still exists. The new object has to
  // survive scenes, since the load of the game scene comes right after.
  if (_instance && _instance->Gm) _instance->Gm->BreakOffTurn();
  engine::Destroy(_instance);
  GameManager::Instance().Choose(match::GameMode::Lesson);
  Object& object = engine::World::Current().Create(name);
  object.SurviveScenes();
  return object.Add<ArenaLessonRunner>();
}

void ArenaLessonRunner::Created() {
  _instance = *this;
  WhileAlive(world().scenes().loaded, [this](const std::string& scene, engine::Scenes::Mode) { SceneLoaded(scene); });
}

// A match of the server may load the same scene in the middle of a lesson.
void ArenaLessonRunner::SceneLoaded(const std::string& scene) {
  // The name is tested first, so only a load of the game scene uses up _booted. The first one
  // starts the lesson; any other load ends a lesson with a learner, while a quiet runner ignores
  // it.
  if (scene == GameSceneName && !std::exchange(_booted, true)) {
    Start(Boot());
  } else if (!Quiet) {
    TutorialTelemetry::Abandon(TelemetryId());  // unless it has ended already
    engine::Destroy(object());
  }
}

void ArenaLessonRunner::Destroyed() {
  ReleaseTurn();
  Hush();
  if (Overlay) Overlay->SetSmartBubble(false);
  engine::Destroy(lessonHud);
  // The exit handler holds a pointer to this runner and must not outlive it.
  if (Gm) Gm->ownExit = nullptr;
}

Sequence ArenaLessonRunner::Boot() {
  // The services are looked up two frames after the load, not from within its callback.
  co_await engine::NextFrame();
  co_await engine::NextFrame();
  FindServices();
  co_await (Quiet ? PlayQuietly() : PlayLesson());
}

void ArenaLessonRunner::ShowHud() {
  lessonHud = LessonHud::Create(config.Get());
  ui::KeepTranslated(*this, [this] { WriteHud(); });
  // A text on show keeps its old language and its old place, so the step is shown again when
  // either the language or the screen changes.
  auto repeat = [this] { _repeating.Restart(*this, Repeat()); };
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, repeat);
  WhileAlive(engine::ScreenChanged(), repeat);
  lessonHud->SetQuitVisible(true);
  // The buttons do no work themselves: PlayChapter is waiting for this value and cleans up before
  // anything else starts.
  WhileAlive(lessonHud->OnBackClicked, [this] { _chapterEnd = ChapterEnd::Restart; });
  WhileAlive(lessonHud->OnQuitClicked, [this] { _chapterEnd = ChapterEnd::Quit; });
  if (Gm) Gm->ownExit = [this] { _chapterEnd = ChapterEnd::Quit; };
  if (!Overlay) return;
  WhileAlive(Overlay->OnContinueClicked, [this] { Next(); });
  Overlay->SetSmartBubble(true);
}

void ArenaLessonRunner::WriteHud() {
  if (!lessonHud) return;
  lessonHud->SetTitle(base::Upper(ui::Loc::TOr("lesson.ui.plate", "Leçon {0} · {1}", _def->Roman, _def->Title())));
  std::vector<std::string> titles;
  for (const LessonChapter& chapter : _lesson->Chapters) titles.push_back(chapter.Title());
  lessonHud->SetChapters(titles);
  // The new titles come first, then the mark of the current chapter, so that a change of language
  // in mid-lesson keeps it.
  lessonHud->SetChapter(_chapterIndex);
}

void ArenaLessonRunner::Frame() {
  // Set again in each frame, so that the input stays blocked even if something else releases it
  // during a turn.
  if (Input) Input->InputBlocked = true;
  if (!lessonHud) return;
  bool isTurnPlaying = Gm && Gm->IsResolving;
  // Paused means that a turn is playing and the script waits for the learner; a wait between turns
  // does not count.
  lessonHud->SetPaused(isTurnPlaying && IsWaiting());
  if (Hud) lessonHud->StandBeside(Hud->PastillePanelRect(true));
  lessonHud->MakeRoom((isTurnPlaying && engine::IsPhone()) || (PhaseOrderPanel && PhaseOrderPanel->IsOpen()));
}

void ArenaLessonRunner::LeaveToMenu() {
  if (auto* controller = world().Find<match::CameraController>()) controller->SetLessonFraming(false);
  if (Input) Input->InputBlocked = false;
  // The runner does not destroy itself here. The load of the next scene does that through
  // SceneLoaded.
  OpenHallOnNextMenu = true;
  if (Gm) Gm->ReturnToMainMenu();
  else ui::SceneTransition::Load(MenuSceneName);
}

// --- chapters ---------------------------------------------------------------------------------------------------

Sequence ArenaLessonRunner::PlayQuietly() {
  co_await _quietScript(*this);
  ReleaseTurn();
  HideCursor();
  _isQuietDone = true;
}

Sequence ArenaLessonRunner::PlayLesson() {
  // Comes before ShowHud, which reads the titles of the chapters.
  _lesson = _def->Create();
  ShowHud();
  BeginTelemetry();
  int count = static_cast<int>(_lesson->Chapters.size());
  // The exchange uses up the start chapter, so the next lesson begins at 0 again. A lesson needs
  // at least one chapter, or the upper bound falls below the lower.
  _chapterIndex = std::clamp(std::exchange(DebugStartChapter, 0), 0, count - 1);
  for (co_await PlayChapter(); _chapterEnd != ChapterEnd::Quit; co_await PlayChapter()) {
    _continues = _chapterEnd == ChapterEnd::Done;
    // Only a finished chapter moves the index; a restart plays the same one with _continues off,
    // so that its script builds the board anew. With three chapters the third Done makes the index
    // 3, and the loop ends with Done still set, which leads to Complete.
    if (_continues && ++_chapterIndex == count) break;
    TutorialTelemetry::EnterStep(TelemetryId(), _lesson->Chapters[_chapterIndex].Id, _chapterIndex);
  }
  if (_chapterEnd == ChapterEnd::Quit) TutorialTelemetry::Abandon(TelemetryId());
  else Complete();
  LeaveToMenu();
}

Sequence ArenaLessonRunner::PlayChapter() {
  lessonHud->SetChapter(_chapterIndex);
  SoundManager::Sfx(&Sounds::lessonChapter);
  // Has to be cleared before the script starts, as the script may end at once and write Done.
  _chapterEnd = ChapterEnd::None;
  // The script runs as a sequence of its own, so that a restart or quit can stop it in the middle
  // of a wait.
  engine::SequenceHandle chapter = Start(RunScript(_lesson->Chapters[_chapterIndex].Run));
  co_await engine::Until([this] { return _chapterEnd != ChapterEnd::None; });
  chapter.Stop();
  CleanUpChapter();
}

Sequence ArenaLessonRunner::RunScript(LessonScript script) {
  co_await script(*this);
  // A restart or quit chosen while the script was ending keeps its place.
  if (_chapterEnd == ChapterEnd::None) _chapterEnd = ChapterEnd::Done;
}

// The board stays: the next chapter may go on with it.
void ArenaLessonRunner::CleanUpChapter() {
  // A turn that is submitted or playing would run on into the next chapter.
  if (Gm && (Gm->TurnSubmitted || Gm->IsResolving)) Gm->BreakOffTurn();
  ReleaseTurn();
  Hush();
  ShowPastilles({});
  if (Hud) Hud->SetForcedPastilleHover({});
  ShowPhaseOrder(false);
  Deselect();
  Instant = false;
  HideCursor();
}

void ArenaLessonRunner::BeginTelemetry() const {
  std::vector<std::string> ids, fingerprints;
  for (const LessonChapter& chapter : _lesson->Chapters) {
    ids.push_back(chapter.Id);
    // Takes the French title and not the translated one, so the print does not depend on the
    // language but changes when the chapter is renamed. The separator keeps "a" + "bc" apart from
    // "ab" + "c".
    fingerprints.push_back(chapter.Id + '\x01' + chapter.TitleFr);
  }
  TutorialTelemetry::Begin(TelemetryId(), ids, fingerprints, 0);
}

void ArenaLessonRunner::Complete() {
  // Progress is kept under the puzzle id, while the hall is told the id of the lesson itself.
  match::PuzzleProgress().MarkLessonCompleted(_def->PuzzleId());
  SoundManager::Sfx(&Sounds::lessonDone);
  TutorialTelemetry::Complete(TelemetryId());
  JustCompletedLessonId = _def->Id;
}

}  // namespace features
