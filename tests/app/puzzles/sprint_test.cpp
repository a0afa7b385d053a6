#include "app/puzzles/at_puzzles.h"
#include "engine/graphics/camera.h"
#include "features/puzzles/play/puzzle_ui.h"
#include "features/puzzles/sprint/sprint_ascension_panel.h"
#include "features/puzzles/sprint/sprint_lobby_controller.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/hud/phone/side_card.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "match/orchestration/puzzles/sprint_post.h"
#include "net/connection/connection.h"
#include "net/puzzles/sprint_channel.h"
#include "ui/notice/error_toast.h"

using namespace features;

namespace {

struct AtSprint : AtPuzzles {
  using AtPuzzles::AtPuzzles;
  static match::PuzzleSprint& Sprint() { return Match().sprint(); }
  // The account has to exist before a score can be entered for it.
  void AddRival(const std::string& name, int score) {
    standIn.AccountOf(name);
    standIn.Command(base::Format("sprint {0} {1}", name, score));
  }
  // The floor is the score expected after this puzzle, so floors are solved in order from 1. The
  // id is kept first, because the next puzzle is on the board by the time the score is checked.
  void SolveFloor(int floor) {
    std::string puzzle = PuzzleId();
    Solve();
    RunUntil([&] { return Sprint().SprintScore() == floor && IsPlanning(); });
    CHECK_FALSE(match::PuzzleProgress().IsPuzzleCompleted(puzzle));  // it counts for the sprint only
  }
  // Shortens the sprint to end one second from now instead of waiting five minutes. The duration
  // outlasts the sprint, so it is set back for the next one; the last second lets the result
  // appear.
  void RunOutOfTime() {
    Sprint().duration = Sprint().SprintElapsedSeconds() + 1;
    RunUntil([] { return !Sprint().IsSprintMode(); });
    Sprint().duration = 300;
    Run(1);
  }
};

// The asset outlives a test.
struct WithoutTower {
  // Members are initialized in the order of their declaration, so the screen has to stay first:
  // the other two take their values out of it. The destructor puts both templates back.
  Ref<SprintAscensionScreenSO> screen = SprintAscensionScreenSO::Load();
  Ref<engine::Template> window = std::exchange(screen->panelPrefab, nullptr),
                        card = std::exchange(screen->hudPrefab, nullptr);
  ~WithoutTower() {
    screen->panelPrefab = window;
    screen->hudPrefab = card;
  }
};

// The name serves as the user id as well, so a row named me belongs to the player whose id is me.
SprintEntry Ranked(int rank, std::string name, int best) {
  return {.UserId = name, .Username = name, .BestScore = best, .Rank = rank};
}

}  // namespace

TEST_CASE("a sprint leads from the tower through the server's puzzles onto the leaderboard") {
  AtSprint game;
  game.AddRival("Bob", 1);
  game.AddRival("Cleo", 9);
  game.hub().OpenSprintLeaderboard();
  game.Run(0.3);
  CHECK(game.Shows("Bob · étage 1"));
  game.Do("click goButton");
  game.WaitForBoard();
  CHECK(!SprintAscensionPanel::IsOpen());
  CHECK(game.Shows("Score : 0"));
  CHECK(!IsActive(game.The<PuzzleUI>().puzzlePanel));

  // A lost puzzle doesn't end the sprint: the same one is tried again, and the tower later tells
  // that floor 1 took two attempts.
  game.DoNothingUntil([&] { return game.Shows("Raté. Même puzzle"); });
  game.Do("click RetrySprintPuzzle");
  CHECK(game.Shows("essai\u00A02"));
  CHECK(!game.Shows("Raté. Même puzzle"));
  game.SolveFloor(1);
  game.SolveFloor(2);
  game.RunOutOfTime();

  // Two floors put the player above Bob with 1 and below Cleo with 9, so second.
  REQUIRE(SprintAscensionPanel::IsOpen());
  for (const char* words :
       {"NOUVEAU RECORD", "2 PUZZLES RÉSOLUS", "TOI · 2e", "TU AS DOUBLÉ", "1 / 2", "Cleo · étage 9"})
    CHECK_MESSAGE(game.Shows(words), words);
  game.Do("click Floor1/hitArea");
  CHECK(game.Shows("Réussi au 2e essai"));

  game.Do("click goButton; wait 0.5");
  CHECK(game.Sprint().IsSprintMode());
  // This sprint solves nothing, so the record stays at 2 and isn't announced again.
  game.RunOutOfTime();
  CHECK(game.Shows("avant : 2"));
  CHECK(!game.Shows("NOUVEAU RECORD"));
  game.Do("click menuButton");
  game.Reach("MainMenu");
}

TEST_CASE("a sprint that ends with the connection stands on the leaderboard as soon as that is back") {
  AtSprint game;
  game.hub().OpenSprintLeaderboard();
  game.Do("wait 0.3; click goButton");
  game.WaitForBoard();
  game.SolveFloor(1);
  // Set before the connection goes, so that the attempt to come back is refused and the result
  // stays unconfirmed for a while.
  game.standIn.Command("fault Ann * RefuseOpen");
  SUBCASE("the result can't leave") { game.network().connection.Break(); }
  SUBCASE("the answer gets lost") { game.standIn.Command("fault Ann sprintResultSaved Reset"); }
  game.RunOutOfTime();
  CHECK_FALSE(game.Shows("TOI · 1er"));
  game.RunUntil([&] { return game.Shows("TOI · 1er"); }, 30);
  CHECK(game.Shows("NOUVEAU RECORD"));
  // The stored result is removed once the server has it; left there, it would be sent again.
  CHECK_FALSE(base::StoredSettings().Has(match::SprintPost::StoredKey));
}

TEST_CASE("a record that the server has not heard of yet stands in the tower, and is not that of the next sprint") {
  AtSprint game;
  game.standIn.Command("sprint Ann 1");
  game.hub().OpenSprintLeaderboard();
  game.Do("wait 0.3; click goButton");
  game.WaitForBoard();
  game.SolveFloor(1);
  game.SolveFloor(2);
  // Several refusals keep the connection away while the whole next sprint is played.
  for (int tries = 0; tries < 4; ++tries) game.standIn.Command("fault Ann * RefuseOpen");
  game.network().connection.Break();
  game.RunOutOfTime();
  CHECK(game.Shows("NOUVEAU RECORD"));

  game.Do("click goButton; wait 0.5");
  game.SolveFloor(1);
  game.RunOutOfTime();
  // The server still has 1 as the record, but the tower goes by the 2 solved on this device.
  CHECK(game.Shows("avant : 2"));
  // By now the server has accepted the first sprint as a record. That must not turn the second
  // one, with its single floor, into a record on the screen.
  game.RunUntil([] { return !base::StoredSettings().Has(match::SprintPost::StoredKey); });
  CHECK_FALSE(game.Shows("NOUVEAU RECORD"));
}

TEST_CASE("an answer that comes while the next sprint is played says nothing of that one") {
  AtSprint game;
  game.hub().OpenSprintLeaderboard();
  game.Do("wait 0.3; click goButton");
  game.WaitForBoard();
  game.SolveFloor(1);
  // Holds back the answer to the first sprint until the second is under way.
  game.standIn.Command("fault Ann sprintResultSaved Hold 1 2500");
  game.RunOutOfTime();
  game.Do("click goButton; wait 0.5");
  game.SolveFloor(1);
  // With the connection gone, the second result can't be answered, so a record shown now could
  // come only from the first one's answer. Its one floor equals the record and doesn't beat it.
  game.network().connection.Break();
  game.Sprint().EndSprint();
  CHECK(game.Shows("avant : 1"));
  CHECK_FALSE(game.Shows("NOUVEAU RECORD"));
}

TEST_CASE("a sprint that begins while nobody answers is ranked, too, once the connection is back") {
  AtSprint game;
  game.hub().OpenSprintLeaderboard();
  game.Do("wait 0.3; click goButton");
  game.WaitForBoard();
  game.RunOutOfTime();
  game.standIn.Command("fault Ann * Silence");
  // Something has to be asked for the silence to be noticed. The connection still counts as open
  // then, which is the state in which this sprint begins.
  game.network().sprint.SendGetSprintLeaderboard();
  game.RunUntil([&] { return game.network().IsInTrouble(); });
  CHECK(game.network().IsConnected());
  game.Do("click goButton");
  // One attempt means that the first puzzle has been handed out; the score alone would be 0 before
  // and after.
  game.RunUntil([&] { return game.Sprint().SprintAttempts().size() == 1 && game.IsPlanning(); });
  game.SolveFloor(1);
  game.RunOutOfTime();
  CHECK(game.Shows("TOI · 1er"));
  CHECK_FALSE(game.Shows("hors ligne"));
}

TEST_CASE("a sprint that was waiting for its next puzzle gets it as soon as the connection is back, and says no more") {
  AtSprint game;
  game.hub().OpenSprintLeaderboard();
  game.Do("wait 0.3; click goButton");
  game.WaitForBoard();
  // The answer with the next puzzle gets lost, so the sprint stands at a score of 1 without a
  // second attempt.
  game.standIn.Command("fault Ann sprintPuzzle Swallow");
  game.Solve();
  game.RunUntil([&] { return game.Sprint().SprintScore() == 1; });
  // The same player joining elsewhere takes over the session, and playHereButton takes it back.
  // The missing puzzle has to follow soon after that.
  game.standIn.AddPlayer("Ann");  // on another device
  game.Do("wait 4; click playHereButton");
  game.RunUntil([&] { return game.Sprint().SprintAttempts().size() == 2; }, 2);
  CHECK(game.Shows("Le prochain puzzle arrive"));
  // The toast keeps its words after it has faded, so Shows still finds them; the alpha tells
  // whether they can be seen.
  CHECK(ui::ErrorToast::Instance()->canvasGroup->alpha == 0);
}

TEST_CASE("who plans on as a sprint's time runs out sees the result, and begins no other") {
  AtSprint game({.player = ""});
  game.hub().OpenSprintLeaderboard();
  game.Do("wait 1; click goButton");
  game.WaitForBoard();
  game.Sprint().duration = game.Sprint().SprintElapsedSeconds() + 1;
  game.RunUntil([] { return SprintAscensionPanel::IsOpen(); });
  game.Sprint().duration = 300;
  // A click meant for the board may still land on the tower as it opens, so the button does
  // nothing at first. Half a second later the same click begins a sprint.
  game.Do("click goButton; wait 0.2");
  CHECK(SprintAscensionPanel::IsOpen());
  game.Do("wait 0.5; click goButton; wait 0.2");
  CHECK(game.Sprint().IsSprintMode());
}

TEST_CASE("without a server the sprint takes its puzzles from this device") {
  AtSprint game({.player = ""});
  game.hub().OpenSprintLeaderboard();
  game.Run(0.3);
  CHECK(game.Shows("le classement n'est pas disponible"));
  game.Do("click goButton");
  game.WaitForBoard();
  game.SolveFloor(1);
  game.RunOutOfTime();
  CHECK(game.Shows("hors ligne"));
  CHECK(game.Shows("NOUVEAU RECORD"));
}

TEST_CASE("the tower says when the connection is gone, for a sprint that begins then isn't ranked") {
  AtSprint game;
  game.hub().OpenSprintLeaderboard();
  game.Run(0.5);
  SUBCASE("before a sprint") {}
  SUBCASE("after it") {
    game.Do("click goButton");
    game.WaitForBoard();
    game.RunOutOfTime();
  }
  // Looks the notice up anew at each call, as it is asked before the break, after it and once the
  // connection has come back by itself.
  auto isTold = [&] { return IsActive(SprintAscensionPanel::OpenView()->notice); };
  CHECK_FALSE(isTold());
  game.network().connection.Break();
  game.Run(0.1);
  CHECK(isTold());
  game.RunUntil([&] { return !isTold(); });
}

TEST_CASE("the card of the sprint names all that a puzzle asks for") {
  AtSprint game({.player = ""});
  game.hub().OpenSprintLeaderboard();
  game.Do("wait 0.3; click goButton");
  game.WaitForBoard();
  PuzzleListSO list{.puzzles = {content::Get().FindPuzzle("gob-1")}};
  // Starts over with a list of one puzzle, so that the card has to show this puzzle's two
  // conditions joined by a plus.
  game.Sprint().StartPuzzleSprint(std::array<const PuzzleListSO*, 1>{&list});
  game.Run(0.3);
  CHECK(game.Shows("Survis + Ne perds aucun pion"));
}

TEST_CASE("who leaves a sprint is asked first, and what was solved counts") {
  AtSprint game({.player = ""});
  game.hub().OpenSprintLeaderboard();
  game.Do("wait 0.3; click goButton");
  game.WaitForBoard();
  game.SolveFloor(1);
  // The first click on the button just asks and the sprint goes on; the second one leaves.
  game.Do("click BtnOpenSettings; wait 0.5; click leaveButton; wait 0.6");
  CHECK(game.Sprint().IsSprintMode());
  game.Do("click leaveButton; wait 1");
  CHECK(!game.Sprint().IsSprintMode());
  CHECK(game.Shows("NOUVEAU RECORD"));

  game.Do("click goButton; wait 0.5");
  // Counts two puzzles as solved without playing them. Leaving through the match asks nothing, yet
  // the 2 must replace the record of 1 from the sprint before.
  game.Sprint().Take(true);
  game.Sprint().Take(true);
  game.Match().ReturnToMainMenu();  // a match was found
  CHECK(game.Sprint().GetSprintBestScore() == 2);
}

TEST_CASE("what was solved counts also if the game is closed in the middle of a sprint") {
  AtSprint game;
  game.hub().OpenSprintLeaderboard();
  game.Do("wait 0.3; click goButton");
  game.WaitForBoard();
  game.SolveFloor(1);
  // The sprint is cut off without an end, so what ranks the player after the restart has to have
  // been stored while it was played.
  game.Kill();
  game.Launch({.scene = "MainMenu"});
  game.Run(1);
  game.hub().OpenSprintLeaderboard();
  game.RunUntil([&] { return game.Shows("TOI · 1er"); }, 5);
}

TEST_CASE("on a phone the board stands beside the card of the sprint") {
  AtSprint game({.player = "", .isPhone = true});
  game.hub().OpenSprintLeaderboard();
  game.Do("wait 0.3; click goButton");
  game.WaitForBoard();
  game.Run(2);
  const core::GameState& state = *game.Match().CurrentState();
  // Corner 2 lies on the card's right edge; the tiles have to be to the right of it.
  float card = match::SideCard::Shown()->transform().Corners()[2].x;
  for (int x = 0; x < state.Width(); ++x)
    for (int y = 0; y < state.Height(); ++y) {
      // The grid is a rectangle, but not all of its positions belong to the board.
      if (!state.IsValidPosition({x, y})) continue;
      base::Vec2 tile = game.Match().board->grid().GridToWorld({x, y}).Flat();
      CHECK(engine::Camera::Main(game.world())->WorldToScreen(tile).x > card);
    }
}

TEST_CASE("without the tower a sprint has the plain list and the puzzle's panel") {
  AtSprint game;
  WithoutTower plain;
  game.AddRival("Cleo", 9);
  game.hub().OpenSprintLeaderboard();
  game.Run(0.3);
  CHECK(game.Shows("Cleo"));
  game.Do("click startSprintButton");
  game.Reach("Game");
  // The first click led to the game scene, the second begins the sprint there. Its 300 seconds
  // have just started to run, hence 4:59.
  game.Do("click startSprintButton; wait 0.3");
  CHECK(game.Shows("4:59"));
  game.SolveFloor(1);
  // One entry for the solved puzzle and one for the puzzle being played.
  CHECK(game.The<PuzzleSprintDisplay>().sprintInGameSequenceContainer->ChildCount() == 2);
  game.RunOutOfTime();
  CHECK(game.Shows("Résultat final : 1\nClassement : 2e\nNouveau record !"));
  game.Do("click sprintShowLeaderboardButton; wait 0.3");
  CHECK(game.Shows("Tu es 2e sur 2"));
  game.Do("click CloseLeaderboard");
  game.Reach("MainMenu");
}

TEST_CASE("who stands where on the tower") {
  RunningGame game;
  std::vector before{Ranked(1, "Top", 30), Ranked(10, "Ten", 20), Ranked(11, "Twin", 20), Ranked(12, "me", 18)};
  Ascent ascent{.standing = {before, 12, 40, true}, .myUserId = "me", .storedBest = 3};
  CHECK(ascent.MyBest() == 18);
  // Two climbers stand at 20; the next one above is the lower in rank. To pass them takes 21
  // floors, 3 more than 18.
  CHECK(ascent.NextAbove(18)->Username == "Twin");
  CHECK(AscRecordColumn::GoalsOf(ascent)[0].value == "+3");

  // The run passes Ten and Twin at 20 but not Top at 30. The old record stays visible as a ghost
  // at 18 while the player stands at 22.
  ascent.run = {.score = 22, .prevBest = 18, .prevRank = 12, .prevSlice = before, .online = true};
  CHECK(ascent.IsNewRecord());
  CHECK(ascent.Passed().size() == 2);  // though both the old rows and the new have them
  CHECK(AscRecordColumn::RankText(ascent) == "...");
  std::vector<Climber> climbers = ascent.BuildClimbers();
  CHECK(std::ranges::find_if(climbers, &Climber::IsLive)->floor == 22);
  CHECK(std::ranges::find_if(climbers, &Climber::ghost)->floor == 18);
  CHECK(std::ranges::count_if(climbers, &Climber::top) == 1);

  // Once the server has answered, its word counts: no record, though 22 is more than 18. Rank 9
  // after rank 12 is a gain of 3; before the answer the rank was just dots.
  ascent.result = {.Score = 22, .NewBest = false, .Rank = 9};
  CHECK(!ascent.IsNewRecord());
  CHECK(AscRecordColumn::RankText(ascent) == "9e <color=#6fcf7c><size=70%>+3</size></color>");
}

TEST_CASE("the sky turns over the last floors of a biome, and difficulties fall into bands") {
  SprintAscensionScreenSO screen;
  screen.biomes.resize(2);
  screen.biomes[1].fromFloor = 10;
  screen.biomes[1].starAlpha = 1;
  // The second biome begins at floor 10 and the sky starts to turn at 5, so 7.5 is halfway. Below
  // the first floor and beyond the last biome the sky stays as it is at the ends.
  for (auto [floor, stars] : {std::pair{-1.0f, 0.0f}, {5, 0}, {7.5f, 0.5f}, {10, 1}, {50, 1}})
    CHECK(screen.SkyAt(floor).starAlpha == doctest::Approx(stars));
  // The number at a border already belongs to the higher band, as 15 and 45 show.
  for (auto [difficulty, band] : {std::pair{14, 0}, {15, 1}, {44, 2}, {45, 3}})
    CHECK(screen.BandOf(difficulty) == band);
}
