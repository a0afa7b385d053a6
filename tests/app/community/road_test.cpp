#include "app/puzzle_editor/in_editor.h"
#include "features/community/catalogue/community_catalog_panel.h"
#include "features/community/mine/my_puzzles_panel.h"
#include "features/puzzle_editor/play/test_play.h"
#include "net/puzzles/puzzle_channel.h"

using namespace features;

TEST_CASE("from the menu a player finds a puzzle, solves it, reads what others say and sees his own puzzles") {
  InEditor game;
  game.Do("wait 1; move Observatory; wait 1; click PanelInfoZoneBottom/Choices/LoadPuzzleEditor; wait 2");
  game.Do("click ExpressTab; click searchField; type pistache; key Enter; wait 0.5");
  CHECK(game.Shows("Soyez indulgents"));
  game.Do("click playButton; wait 3");
  REQUIRE_FALSE(CommunityCatalogPanel::IsOpen());

  base::Name sakor = game.Pawn("sakor").Id;
  game.Enter({.Type = core::ActionType::Move, .PawnId = sakor, .TargetPosition = {0, 5}});
  game.Enter({.Type = core::ActionType::CastSpell, .PawnId = sakor, .TargetPosition = {1, 4}, .SpellId = "slash"});
  game.ClickButton("submitTurnButton");
  std::string puzzleId;
  base::Connection listening = game.network().puzzles.OnPuzzleCompletionRecorded.Connect(
      [&](const net::PuzzleCompletionEvent& win) { puzzleId = win.PuzzleId.value(); });
  game.RunUntil([&] { return !puzzleId.empty(); }, 60);
  listening.Disconnect();
  game.Editor().testPlay->OnTestReturnClicked();
  game.Run(1);
  CHECK(game.Shows("À NOTER"));

  game.network().puzzles.SendPuzzleRating(puzzleId, 20, 80, "Bon début");
  game.Do("wait 0.2; click commentsButton; wait 0.5; click WorstTab; wait 0.2");
  CHECK(game.Shows("Bon début"));
  game.Do("move Comment; wait 0.1; click Comment/ReportButton; wait 0.2");
  game.Do("click Spam; click submitButton; wait 0.5");
  CHECK(game.standIn.Command("reports").find("(comment, spam)") != std::string::npos);
  game.Do("key Escape; wait 0.2; click hideSolvedSwitch; wait 0.5");
  CHECK(game.Shows("Aucun puzzle ne correspond"));

  game.standIn.Command("puzzles Ann 2");
  game.Do("click myPuzzlesButton; wait 0.5; click Row1/Actions/sideButton; wait 0.5");
  CHECK(game.Shows("Masqué par toi"));
  game.Do("key Escape; wait 2");
  CHECK(engine::ActiveScene() == "MainMenu");
}
