#include "app/between_modes.h"

TEST_CASE("a duel begins the same, whatever it interrupts in the middle of a turn") {
  BetweenModes game;
  game.Duel();
  std::set<std::string> clean = game.Setting();
  REQUIRE(clean.contains("input"));
  for (const BetweenModes::Mode& mode : BetweenModes::Modes()) {
    CAPTURE(mode.name);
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
