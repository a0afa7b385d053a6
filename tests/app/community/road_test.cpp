/*
 * Drives the running editor through one long community session: it searches the catalogue, plays a
 * puzzle, rates it, reports a comment, filters out solved puzzles and hides one of the player's
 * own. Each step starts from the screen that the step before left open, so their order is fixed.
 * Results are read from the screen and, for the report, from the server.
 */
#include "app/puzzle_editor/in_editor.h"
#include "features/community/catalogue/community_catalog_panel.h"
#include "features/community/mine/my_puzzles_panel.h"

using namespace features;

TEST_CASE("from the menu a player finds, solves and rates a puzzle, reads what others say and sees his own puzzles") {
  InEditor game;
  game.Do("wait 1; move Observatory; wait 1; click PanelInfoZoneBottom/Choices/LoadPuzzleEditor; wait 2");
  game.Do("click ExpressTab; click searchField; type pistache; key Enter; wait 0.5");
  CHECK(game.Shows("Soyez indulgents"));
  game.Do("click playButton; wait 3");
  REQUIRE_FALSE(CommunityCatalogPanel::IsOpen());

  base::Name sakor = game.Pawn("sakor").Id;
  game.Enter({.Type = core::ActionType::Move, .PawnId = sakor, .TargetPosition = {0, 5}});
  // Aimed from the tile of the move just entered: {1, 4} touches {0, 5} at a corner.
  game.Enter({.Type = core::ActionType::CastSpell, .PawnId = sakor, .TargetPosition = {1, 4}, .SpellId = "slash"});
  game.ClickButton("submitTurnButton");
  game.RunUntil([&] { return game.Shows("TU AS AIMÉ"); }, 60);
  game.Do("click Star/Full; click Step; click commentInput; type Bon début; click ENVOYER MA NOTE; wait 1");
  REQUIRE(CommunityCatalogPanel::IsOpen());

  game.Do("click commentsButton; wait 0.5; click BestTab; wait 0.2");
  CHECK(game.Shows("Bon début"));
  game.Do("move Comment; wait 0.1; click Comment/ReportButton; wait 0.2");
  game.Do("click Spam; click submitButton; wait 0.5");
  CHECK(game.standIn.Command("reports").find("(comment, spam)") != std::string::npos);
  game.Do("key Escape; wait 0.2; click hideSolvedSwitch; wait 0.5");
  CHECK(game.Shows("Aucun puzzle ne correspond"));

  // Rows count from 0, so Row1 below needs at least two puzzles, made before the panel opens.
  game.standIn.Command("puzzles Ann 2");
  game.Do("click myPuzzlesButton; wait 0.5; click Row1/Actions/sideButton; wait 0.5");
  CHECK(game.Shows("Masqué\u00A0par\u00A0toi"));
  game.Do("key Escape; wait 2");
  CHECK(engine::ActiveScene() == "MainMenu");
}
