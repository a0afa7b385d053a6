/*
 * Breaks off one mode with another and checks that the next begins as it should. The first case
 * compares facts with those of an untouched duel; the others throw a player out by a ban, or let
 * an online match take over.
 */
#include "app/between_modes.h"

namespace {

// The ban brings up a logout button; it is awaited, as it doesn't come at once.
void LogOutBanned(BetweenModes& game) {
  game.standIn.Command("ban Ann permanent Insults");
  game.RunUntil([&] { return game.world().FindObject("logoutButton") != nullptr; });
  game.Do("click logoutButton");
  game.RunUntil([] { return engine::ActiveScene() == "SceneConnection"; });
}

}  // namespace

TEST_CASE("a duel begins the same, whatever it interrupts in the middle of a turn") {
  BetweenModes game;
  game.Duel();
  std::set<std::string> clean = game.Setting();
  REQUIRE(clean.contains("input"));
  for (const BetweenModes::Mode& mode : BetweenModes::Modes()) {
    CAPTURE(mode.name);
    // Leaves the duel of the round before. The mode entered next is not left: the new duel has to
    // cut into its turn.
    game.Leave();
    (game.*mode.enter)();
    game.BeginTurn();
    game.Duel();
    CHECK(game.ChangesSince(clean) == "");
  }
}

TEST_CASE("online tower defence takes the board from the studio") {
  BetweenModes game;
  game.Studio();
  game.standIn.Command("versus Ann Bob bot bot");
  game.RunUntil([&] { return game.Match().IsOnServer() && game.IsPlanning(); });
  CHECK_FALSE(game.Setting().contains("studio"));
}

TEST_CASE("one who is banned in a duel can play against the computer afterwards") {
  BetweenModes game;
  game.Duel();
  LogOutBanned(game);
  game.Do("wait 1; click offlineButton; wait 5");
  CHECK(game.Match().gameMode == match::GameMode::Solo);
}

TEST_CASE("one who is banned in versus can read a lesson afterwards") {
  BetweenModes game;
  game.standIn.Command("versus Ann Bob bot bot");
  game.Reach("Game");
  LogOutBanned(game);
  game.standIn.SignIn("Cleo");
  engine::LoadScene("MainMenu");
  game.Run(2);
  game.Lesson();
  auto* tutor = features::ArenaLessonRunner::Instance();
  for (int line = 0; line < 8; ++line) {
    game.RunUntil([&] { return tutor->IsWaiting(); });
    tutor->Next();
    game.Run(0.1);
  }
}

TEST_CASE("one who is banned in the turn of a test play gets to the connection screen") {
  BetweenModes game;
  game.TestPlay();
  game.BeginTurn();
  LogOutBanned(game);
  // Runs on, so that anything the broken turn still had pending gets its chance to happen.
  game.Run(12);
}
