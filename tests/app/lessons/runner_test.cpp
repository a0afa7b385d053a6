/*
 * Tests the runner that plays lessons on a real match: how lines are passed, how chapters are
 * repeated or left, and what remains afterwards. Most cases open a lesson through InLesson, read
 * up to a named line and then act by click, key or call. An empty line from AwaitLine means that
 * the runner is gone, after which the menu and the hall can be checked. The last case runs a
 * script of its own without a narrator.
 */
#include "app/lessons/in_lesson.h"
#include "engine/objects/world.h"
#include "engine/ui/devices.h"
#include "features/lessons/hall/arena_lessons_panel.h"
#include "features/lessons/hud/lesson_hud.h"
#include "features/tutorials/tutorial_telemetry.h"
#include "match/hud/resolution/spell_phase_order_panel.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "ui/notice/on_screen.h"

namespace {

using features::ArenaLessonCatalog, engine::Ref, engine::Sequence;
using Runner = features::ArenaLessonRunner;

// A script for the quiet run: sakor walks from 1,1 onto the red king at 3,1, and the turn ends the
// match. The units are placed before Begin. The spoken line must not hold the script up, as nobody
// goes on from it.
Sequence KillTheRedKing(Ref<Runner> tutor) {
  tutor->NewBoard(5, 3);
  tutor->Unit(0, "king", 0, 0);
  base::Name sakor = tutor->Unit(0, "sakor", 1, 1);
  tutor->Unit(1, "king", 3, 1);
  co_await tutor->Begin();
  co_await tutor->Say("nobody.reads", "Personne ne lit ceci.");
  co_await tutor->BlueMove(sakor, 3, 1);
  co_await tutor->Resolve();
}

}  // namespace

TEST_CASE("a lesson is open after the one before it, and stays so once it is done") {
  InLesson game;
  match::PuzzleProgress().SavePuzzleCompleted("lesson-duel");
  std::string open;
  for (int index = -1; index <= 7; ++index) open += ArenaLessonCatalog::IsUnlocked(index) ? 'o' : '-';
  // The string runs from index -1 to 7. With only "duel" done, at index 2, "oo-oo----" reads: -1
  // and 0 open, 1 locked, 2 open because it is done, 3 open because 2 is done, the rest locked.
  CHECK(open == "oo-oo----");
  CHECK(ArenaLessonCatalog::IndexOf("mirror") == 6);
  CHECK(ArenaLessonCatalog::IndexOf("unknown") == -1);
  for (const features::ArenaLessonDef& lesson : ArenaLessonCatalog::All()) CHECK(lesson.Create()->Id() == lesson.Id);
}

TEST_CASE("the learner goes on by button or key, and cannot touch the match") {
  InLesson game;
  game.Open("revive");
  // A key pressed this early must not pass the first line.
  game.Do("wait 0.3; key Space");
  CHECK(game.AwaitLine() == "who.intro");
  CHECK(game.Shows("LEÇON II · RESSUSCITER"));
  game.Do("wait 0.5; click CONTINUER");
  CHECK(game.AwaitLine() == "who.king");
  game.Do("key Enter");
  game.ReadUpTo("who.cost");
  CHECK(game.Shows("3 pour Sakor, 4 pour Narkuss"));

  game.ReadUpTo("revive.submit");
  features::Vec2 button = Runner::UIScreen(*game.tutor().Hud->SubmitTurnRect());
  // The press goes through the input device, as a finger or mouse would, with time for the match
  // to react to each event. The turn must stay unsubmitted.
  for (auto kind : {engine::DeviceEvent::Move, engine::DeviceEvent::Down, engine::DeviceEvent::Up}) {
    engine::Input().Add({.kind = kind, .position = button});
    game.Run(0.1);
  }
  CHECK_FALSE(game.tutor().Gm->TurnSubmitted);

  game.ReadUpTo("revive.end");
  game.Do("key Right");
  CHECK(game.AwaitLine() == "");
  // The hall opens by itself once the lesson has ended.
  game.RunUntil(&features::ArenaLessonsPanel::IsOpen, 10);
  CHECK(features::ArenaLessonsPanel::IsOpen());
  CHECK(ArenaLessonCatalog::Get("revive")->Completed());
}

TEST_CASE("a double click on the narrator's button skips no line") {
  InLesson game;
  game.Open("order");
  game.ReadUpTo("why.panel");
  // Steps this fine put several frames between the two clicks, so they arrive as separate presses
  // 0.2 seconds apart. Only the first may count: from "why.panel" to "why.rule" and no further.
  game.step = 0.025;
  game.Do("wait 0.5; click CONTINUER; wait 0.2; click CONTINUER; wait 0.2");
  CHECK(game.AwaitLine() == "why.rule");
}

TEST_CASE("a chapter can be seen again or left in the middle of its turn") {
  InLesson game;
  game.Open("order", 2);
  game.ReadUpTo("turn.p_evo_row");
  game.Run(0.2);
  CHECK(game.Shows("PAUSE"));
  CHECK(game.tutor().PhaseOrderPanel->CloseLocked());

  // Starting the chapter again in the middle of a paused turn must undo all of it: the pause, the
  // locked order panel and the moves, with tioo back on 3,1.
  game.Do("click backButton");
  CHECK(game.AwaitLine() == "turn.intro");
  CHECK_FALSE(game.Shows("PAUSE"));
  CHECK_FALSE(game.tutor().PhaseOrderPanel->IsOpen());
  CHECK(game.tutor().Live("player1_tioo")->Position == core::Position{3, 1});

  game.ReadUpTo("turn.p_moves");
  game.Do("click quitButton");
  CHECK(game.AwaitLine() == "");
  CHECK(engine::ActiveScene() == "MainMenu");
  game.RunUntil(&features::ArenaLessonsPanel::IsOpen, 10);
  CHECK(features::ArenaLessonsPanel::IsOpen());
  // Quitting leads to the hall as finishing does, but nothing may be counted as completed.
  CHECK(Runner::JustCompletedLessonId.empty());
  CHECK(ArenaLessonCatalog::CompletedCount() == 0);
  // The match must get its AI back, or later matches would be played without it.
  CHECK_FALSE(match::GameManager::Instance().DisableAI);
}

TEST_CASE("whose device sleeps in the middle of a turn misses nothing of it") {
  InLesson game;
  game.Open("duel", 3);
  game.ReadUpTo("tie.intro");
  game.GoOn();
  // The sleep has to fall while the turn is being resolved, so the test waits for that first.
  game.RunUntil([&] { return game.tutor().Gm->IsResolving; });
  // One frame of 300 seconds stands for the sleep. The step is then set back, and the pause for
  // the tie must still be waiting.
  game.step = 300;
  game.Run(game.step);
  game.step = 0.1;
  CHECK(game.AwaitLine() == "tie.pause");
}

TEST_CASE("a lesson that is left by another way counts as given up") {
  InLesson game;
  game.Open("orbs");
  game.AwaitLine();
  CHECK(features::TutorialTelemetry::ActiveTutorialId() == "puzzle:lesson-orbs");
  // Leaves through the match instead of the lesson's quit button; the runner must notice, and the
  // telemetry must close the lesson it had open.
  match::GameManager::Instance().ReturnToMainMenu();
  game.RunUntil([] { return !Runner::Instance(); });
  CHECK(features::TutorialTelemetry::ActiveTutorialId().empty());
}

TEST_CASE("on phones a search leaves the learner's energy in sight, and the bar goes back up when it ends") {
  InLesson game({.scene = "MainMenu", .isPhone = true});
  game.Do("wait 1; click Play; wait 0.5; click LobbyPlay; wait 0.6");
  game.Open("orbs");
  game.AwaitLine();
  game.Run(1);
  auto top = [&](const char* name) { return ui::OnScreen(*game.world().FindObject(name)).Top(); };
  // During a search the plate must lie wholly below the learner's energy.
  CHECK(top("TitlePlate") < ui::OnScreen(*game.tutor().Hud->EnergyRect()).y);
  game.Do("click CancelSearch; wait 1");
  float bar = top("Panel Info Tour");
  // A lesson opened with no search running gives the height to compare with, so the bar must have
  // returned exactly there after the search was cancelled.
  game.Open("orbs");
  game.AwaitLine();
  game.Run(1);
  CHECK(bar == doctest::Approx(top("Panel Info Tour")));
}

TEST_CASE("phones are not told of keys") {
  InLesson game({.isPhone = true});
  game.Open("select", 2);
  // The line "deselect.esc", which the full reading meets before this one, speaks of a key and is
  // left out.
  CHECK(game.AwaitLine() == "deselect.button");
}

TEST_CASE("a quiet run says nothing, and ends also after a turn that ends its match") {
  InLesson game;
  Runner::LaunchQuiet(&KillTheRedKing);
  // Waits until the run has set up its cursor before asking whether it is done.
  game.RunUntil([&] { return game.world().FindObject("~LessonCursor") != nullptr; });
  game.RunUntil(&Runner::QuietDone, 30);
  // The runner and its board are still there after the quiet run is done, so the result can be
  // read.
  CHECK_FALSE(game.tutor().Live("player2_king")->IsAlive);
  CHECK_FALSE(game.world().Find<features::LessonHud>());

  Runner& tutor = game.tutor();
  tutor.NewBoard(3, 2, {{0, 0}, {5, 5}, {2, 1}});
  using enum core::TileType;
  // Tiles are stored row by row, index = y * 3 + x: 0,0 gives 0 and 2,1 gives 5. The energy tile
  // at 5,5 lies outside the 3 by 2 board and is dropped.
  CHECK(std::ranges::equal(tutor.LessonMap()->tiles, std::array{Energy, Normal, Normal, Normal, Normal, Energy}));
  // The 5 must come out as level Gold. The suffix "b" ends up in the id, "player1_sakor_b", so a
  // side can hold the same champion twice.
  CHECK(tutor.Placed(tutor.Unit(0, "sakor", 1, 1, 5, "b"))->Level == core::EvolutionLevel::Gold);
  CHECK(tutor.Placed("player1_sakor_b"));
}
