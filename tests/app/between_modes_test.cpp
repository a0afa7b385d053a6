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
