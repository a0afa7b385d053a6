/*
 * Checks the moving pictures that go with the lessons: the scenes drawn on a diorama, the recorded
 * films, and the recorder that makes them. The drawn scenes are asked for at chosen moments, and
 * their parts are then looked up by key. The films are only measured against their captions. The
 * recorder is followed through its signals, from the first clip to the end of all.
 */
#include "app/running_game.h"
#include "engine/graphics/camera.h"
#include "engine/ui/canvas.h"
#include "features/lessons/model/arena_lesson.h"
#include "features/lessons/previews/lesson_diorama.h"
#include "features/lessons/previews/lesson_preview_capture.h"
#include "features/lessons/previews/lesson_preview_clips.h"
#include "features/lessons/previews/lesson_preview_scenes.h"

using features::LessonPreviewScenes;

namespace {

// The diorama member is built after the RunningGame base, whose world it needs, and before the
// constructor body, which gives it a size and then the config. The measures expected below rest on
// the 1000 by 400 rectangle.
struct WithDiorama : RunningGame {
  WithDiorama() {
    engine::SetSize(diorama, {1000, 400});
    diorama.Init(features::ArenaLessonsConfigSO::Load());
  }
  engine::Object* Prop(std::string_view key) { return diorama.object().Find(key); }

  features::LessonDiorama& diorama =
      world().Create("Canvas").Add<engine::Canvas>().object().AddChild("Diorama").Add<features::LessonDiorama>();
};

}  // namespace

TEST_CASE("a diorama's board lies in the middle of its rectangle") {
  // The temporary program lives until the end of this statement; the board is a value of its own
  // and can be read afterwards.
  features::LessonDiorama::Board board = WithDiorama().diorama.MakeBoard(6, 4);
  CHECK(board.Tw == doctest::Approx(124.30).epsilon(0.001));
  // Half a tile left of the centre: 500 - 124.30 / 2 = 437.85.
  CHECK(board.Ox == doctest::Approx(437.85).epsilon(0.001));
  CHECK(board.Oy == doctest::Approx(90.12).epsilon(0.001));
}

TEST_CASE("a figure is unseen until it is measured, and then stands as tall as four fifths of a tile") {
  WithDiorama game;
  // Draws the same moment again and again, then gives the figure's height as shown: its measured
  // pose times its scale. The draws add up over the calls, since the diorama stays the same.
  auto heightAfter = [&](int draws) {
    while (draws-- > 0) LessonPreviewScenes::Draw("select", game.diorama, 0, true);
    auto& figure = *game.Prop("sakor")->Get<engine::SkeletonGraphic>();
    return figure.PoseBounds().height * figure.transform().LocalScale().y;
  };
  CHECK(heightAfter(3) < 1);
  // This is the fourth draw in all, after three that left the figure below 1. Its height is now
  // 0.8 * 124.3, about 99.4.
  CHECK(heightAfter(1) == doctest::Approx(0.8 * 124.3).epsilon(0.01));
  CHECK(game.Prop("sakor")->Get<engine::SkeletonGraphic>()->Animation() == "pawn_east_IDLE");
  CHECK(game.Prop("wakz")->Get<engine::SkeletonGraphic>()->Animation() == "pawn_west_IDLE");
}

TEST_CASE("drawn previews show what belongs to their moment") {
  // An empty text asks only that the part be visible; any other text must also match what the part
  // says.
  const struct {
    const char* lesson;
    float t;
    const char *key, *shows;  // none: hidden
    bool mini = false;
  } moments[] = {
      {"select", 0, "cursor", ""},
      {"select", 0, "cursor", nullptr, true},
      {"select", 4, "arrow", ""},
      {"select", 5, "arrow", nullptr},
      {"select", 5, "target", nullptr},
      {"select", 6, "target", ""},
      {"select", 7, "esc:t", "ÉCHAP"},
      {"duel", 3, "b1:t", "<size=55%>DUEL</size> 2"},
      {"duel", 3, "b2:t", "1", true},
      {"duel", 4.5f, "sh1:8", ""},
      {"duel", 5.2f, "sh1:8", nullptr},
      {"duel", 7, "tie", "ÉGALITÉ"},
      {"duel", 7.6f, "narkuss", nullptr},
      {"orbs", 1, "cnt", "4 énergie"},
      {"orbs", 4, "orb:t", "3"},
      {"orbs", 5, "orb:t", "6"},
      {"orbs", 7, "cnt", "14 énergie"},
      {"order", 4.4f, "rwakz", ""},
      {"order", 4.5f, "rwakz", nullptr},
      {"order", 5.5f, "bolt", ""},
      {"order", 5.8f, "bolt", nullptr},
      {"order", 8.5f, "pht5", "6  AURAS"},
      {"states", 1, "icon", "I"},
      {"states", 3, "slash2", ""},
      {"states", 3, "panel", nullptr, true},
      {"unknown", 5, "stname", "GELÉ"},
  };
  // One diorama serves all moments, so a draw must also hide what earlier ones left, and time may
  // jump back: "duel" ends at 7.6 and "orbs" begins at 1.
  WithDiorama game;
  for (const auto& moment : moments) {
    INFO(std::string(moment.lesson), " at ", moment.t, ": ", std::string(moment.key));
    LessonPreviewScenes::Draw(moment.lesson, game.diorama, moment.t, moment.mini);
    // Stops the test on a mismatch, before the text of the part is read.
    REQUIRE(IsActive(game.Prop(moment.key)) == (moment.shows != nullptr));
    if (moment.shows && *moment.shows) CHECK(game.Prop(moment.key)->Get<engine::Text>()->text == moment.shows);
  }
  LessonPreviewScenes::Draw("select", game.diorama, 4, false);
  // The target must come before the figure among its siblings, whatever was drawn earlier.
  CHECK(game.Prop("target")->SiblingIndex() < game.Prop("sakor")->SiblingIndex());
}

TEST_CASE("every lesson has a film that lasts until its last caption can be read") {
  RunningGame game;
  for (const features::ArenaLessonDef& lesson : features::ArenaLessonCatalog::All()) {
    INFO(lesson.Id);
    auto* preview = features::ArenaLessonsConfigSO::Load()->PreviewFor(lesson.Id);
    // The inner parentheses are needed because doctest cannot take apart an expression with &&.
    REQUIRE((preview && preview->clip));
    // A last caption at 7 seconds, for example, needs a film longer than 7.8.
    CHECK(preview->clip->Open()->Length() > features::LessonPreviewClips::Captions(lesson.Id).back().At + 0.8);
  }
}

TEST_CASE("the recorder films a clip at its own rate, and nothing of a lesson without one") {
  using Capture = features::LessonPreviewCapture;
  RunningGame game;
  std::string told;
  int frames = 0;
  engine::Component& listener = game.world().Create("Listener").Add<engine::Group>();
  // Without this the listener, and with it the subscriptions bound to its life, could end when the
  // scene changes.
  listener.object().SurviveScenes();
  listener.WhileAlive(Capture::ClipStarted, [&](const std::string& id) { told += "start " + id + ", "; });
  listener.WhileAlive(Capture::FrameTaken, [&](const engine::Image& picture) {
    CHECK(picture.width == 1280);
    // The first two pictures only count. At the third the clock is checked and the camera removed,
    // which cuts the clip short; the final count of 3 shows that no picture came after.
    if (++frames < 3) return;
    CHECK(engine::Time().delta == doctest::Approx(1.0 / 30));
    Remove(engine::Camera::Main(game.world()));  // the rest would take long to draw
  });
  listener.WhileAlive(Capture::ClipEnded, [&](const std::string& id) { told += "end " + id + ", "; });
  listener.WhileAlive(Capture::AllDone, [&] { told += "done"; });
  Capture::RunAll({"unknown", "select"});
  // Asked for while the first run is still going, so it must be ignored: "duel" never shows up in
  // what was told.
  Capture::RunAll({"duel"});
  game.RunUntil([&] { return !Capture::Running(); });
  CHECK(told == "start select, end select, done");
  CHECK(frames == 3);
  // The recorder had set the clock to 1/30 of a second per frame and must give the game's own step
  // back.
  CHECK(engine::Time().delta == doctest::Approx(game.step));
}
