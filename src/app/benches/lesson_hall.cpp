// The hall of the lessons after so many of them ("3"), with another one chosen ("7 duel"), with drawn previews only
// ("7 duel drawn"), or just back from the last that was seen ("3 back"). And the filming of its previews.

#include "app/benches/pages.h"

#include <sstream>

#include "app/stand_in/stand_in.h"
#include "base/files.h"
#include "base/log.h"
#include "engine/app/device.h"
#include "engine/objects/world.h"
#include "features/lessons/hall/arena_lessons_panel.h"
#include "features/lessons/previews/lesson_preview_capture.h"
#include "features/lessons/runner/arena_lesson_runner.h"
#include "match/orchestration/progress/puzzle_progress.h"

namespace app {
namespace {

using Catalog = features::ArenaLessonCatalog;
using Capture = features::LessonPreviewCapture;
using Hall = features::ArenaLessonsPanel;

// Keeps what the recorder hands out: LESSON.ivf and LESSON.png.
struct PreviewFiles : engine::Component {
  // Goes before each file name with a slash. RecordLessonPreviews starts it at "." so that it is
  // never empty.
  std::string folder;
  // Empty until a clip starts. Frames and the end of a clip use it unchecked, so the start has to
  // come first.
  std::optional<engine::VideoEncoder> film;

  void Created() override {
    // A new encoder for each clip, so that no picture of the last lesson gets into the next film.
    WhileAlive(Capture::ClipStarted,
               [this](const std::string&) { film.emplace(Capture::Width, Capture::Height, Capture::Fps); });
    WhileAlive(Capture::FrameTaken, [this](const engine::Image& picture) {
      if (!film->Add(picture)) base::LogError("A picture is missing from the film");
    });
    WhileAlive(Capture::ClipEnded, [this](const std::string& lessonId) {
      base::WriteFile(folder + "/" + lessonId + ".ivf", film->Result().File());
    });
    WhileAlive(Capture::Poster, [this](const std::string& lessonId, const engine::Image& picture) {
      WritePng(Halved(picture), folder + "/" + lessonId + ".png");
    });
    WhileAlive(Capture::AllDone, &engine::Quit);
  }
};

}  // namespace

// The number comes first: it is read as one, and if that fails, no further word is read either. An
// empty state gives the hall with no lesson completed.
void ShowLessonHall(engine::World& world, const std::string& state) {
  std::istringstream words(state);
  std::size_t seen = 0;
  words >> seen;
  StandIn& standIn = StandIn::SignedIn(world);
  // Capped, since first() may not go past the end: "99" completes the whole catalogue.
  auto lessons = Catalog::All().first(std::min(seen, Catalog::All().size()));
  for (const features::ArenaLessonDef& lesson : lessons) match::PuzzleProgress().MarkLessonCompleted(lesson.PuzzleId());
  standIn.Settle();

  int chosen = -1;
  for (std::string word; words >> word;) {
    if (word == "drawn") features::ArenaLessonsConfigSO::Load()->previews.clear();
    // With "3 back", this is the third lesson of the catalogue.
    if (word == "back" && !lessons.empty()) features::ArenaLessonRunner::JustCompletedLessonId = lessons.back().Id;
    // "drawn" and "back" are looked up like the other words, so the highest index is kept and a
    // lower one can't undo the choice.
    chosen = std::max(chosen, Catalog::IndexOf(word));
  }
  // The instance is used only once the hall has really been shown.
  if (Hall::TryShowFromMenu() && chosen >= 0) Hall::Instance()->Select(chosen);
}

void RecordLessonPreviews(engine::World& world, const std::string& folderAndLessons) {
  engine::Object& keeper = world.Create("PreviewFiles");
  keeper.SurviveScenes();
  std::istringstream words(folderAndLessons);
  // A reference into the component: reading a word below sets the folder there. Without any word,
  // "." stays.
  std::string& folder = keeper.Add<PreviewFiles>().folder = ".";
  words >> folder;
  // "films duel" writes the lesson "duel" to the folder "films"; with a folder alone, all lessons
  // are filmed.
  std::vector<std::string> lessonIds(std::istream_iterator<std::string>(words), {});
  if (lessonIds.empty())
    for (const features::ArenaLessonDef& lesson : Catalog::All()) lessonIds.push_back(lesson.Id);
  // Comes last, as the keeper has to be listening when the first clip starts.
  Capture::RunAll(std::move(lessonIds));
}

}  // namespace app
