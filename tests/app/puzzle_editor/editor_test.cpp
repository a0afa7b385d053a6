/*
 * Plays the puzzle editor inside the whole running game, from clicks and keys to what the server
 * has kept. Do runs a script of input and waits, Puzzle() reaches past the panels into the puzzle
 * being edited, and OnServer() asks for the author's list over the game's own connection, so it
 * needs one. Commands to standIn fill that list, start a duel or make named messages fail.
 * RunUntil lets the game go on until a condition holds, because saving, publishing and
 * reconnecting take time.
 */
#include "app/benches/puzzle_editor.h"
#include "app/puzzle_editor/author.h"
#include "features/community/catalogue/community_catalog_panel.h"
#include "features/community/comments/puzzle_comments_window.h"
#include "features/community/mine/my_puzzles_panel.h"
#include "features/puzzle_editor/panels/editing_face.h"
#include "features/puzzle_editor/play/test_play.h"
#include "features/puzzle_editor/puzzle_list_faces.h"
#include "features/puzzle_editor/puzzle_post.h"
#include "features/puzzle_editor/puzzle_saving.h"
#include "match/board/pawns/board_pawns.h"
#include "match/orchestration/hand_offs.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "net/connection/connection.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/notice/error_toast.h"

namespace {

using namespace features;
using core::Position, core::PuzzleData, core::TileType;
using enum core::StatusEffectType;

// Saves are counted by this text in the log, so a new wording in the editor has to be followed
// here.
constexpr std::string_view autosave = "[PuzzleEditorUI] Autosave";

}  // namespace

TEST_CASE("an author with too many puzzles is told why his copy was refused") {
  Author game;
  // Has to come before the editor is opened: with 100 puzzles kept for Ann, the copy is one too
  // many.
  REQUIRE(game.standIn.Command("puzzles Ann 100") == "ok");
  game.Open();
  game.Editor().lists->ShowBrowser();
  game.Do("wait 1; click DUPLIQUER; wait 0.3");
  CHECK(game.Shows("Tu as trop de puzzles"));
}

TEST_CASE("what is drawn by somebody who has too many puzzles is kept until there is room") {
  Author game;
  REQUIRE(game.standIn.Command("puzzles Ann 100") == "ok");
  game.Edit(MateInOne());
  game.Puzzle().DisplayName = "Un de trop";
  game.Do("click quitButton; wait 1");
  // The author hears of the refusal, and the puzzle isn't shown as if it had been kept.
  CHECK(game.Shows("Tu as trop de puzzles"));
  CHECK_FALSE(game.Shows("Un de trop"));
  // Nothing is clicked after this. One puzzle less makes room, and the waiting draft has to go out
  // by itself.
  game.network().puzzles.SendDeletePuzzle(game.OnServer().back().PuzzleId);
  game.RunUntil([&] { return game.Shows("Un de trop"); }, 10);
}

TEST_CASE("from the menu an author makes a puzzle, wins it and publishes it") {
  Author game;
  game.Do("wait 1; move Observatory; wait 1; click PanelInfoZoneBottom/Choices/LoadPuzzleEditor; wait 2");
  game.Do("click createButton; wait 2");
  game.Do("click nameInput; key LeftControl+A; type Coup de banane");
  // The missing king is named in the panel, and as long as something is missing a test can't be
  // started.
  CHECK(game.Shows("Il faut un roi ennemi"));
  CHECK_FALSE(game.CanClick("testButton"));

  // The stroke covers x = 2 to 6 in one row, which makes the five Normal tiles counted below; the
  // new puzzle had none.
  game.Do("drag " + game.At({2, 3}) + " " + game.At({6, 3}));
  CHECK(std::ranges::count(game.Puzzle().Tiles, TileType::Normal) == 5);
  game.Do("click Tab_Unites; drag Card_king " + game.At({2, 3}) + "; drag Card_narkuss " + game.At({4, 3}));
  // The pawn dropped last is the selected one, so the effect goes to narkuss.
  game.Do("wait 0.1; click addEffectButton; click Pick_WinAllDuels; click addButton");
  game.Do("click teamEnemyToggle; drag Card_king " + game.At({6, 3}) + "; wait 1");
  // Moves the king that already stands on the board, from {6, 3} to {5, 3}, right beside narkuss
  // on {4, 3}. Win later steps onto that tile.
  game.Do("drag " + game.At({6, 3}) + " " + game.At({5, 3}));
  game.Do("click Tab_Etats; click Brush_Stun; click infiniteButton; click " + game.At({5, 3}));
  game.Do("click Tab_Plateau; click playerEnergyRow/row/stepper/plus");
  // Ready to be played isn't ready to be published: for that the author must have won it.
  CHECK(game.Shows("prêt à être joué"));
  CHECK_FALSE(game.CanClick("publishButton"));

  // Nobody has clicked save. The editor does it by itself within 31 seconds, and as a draft.
  game.RunUntil([&] { return game.TimesLogged("[PuzzleEditorUI] Saved") == 1; }, 31);
  REQUIRE(game.OnServer().size() == 1);
  CHECK(game.OnServer()[0].Status == core::PuzzleStatus::Draft);
  REQUIRE(PuzzleEditorUI::IsEditing());

  game.Do("click testButton");
  // A test suspends editing, though the editor itself lives on.
  CHECK_FALSE(PuzzleEditorUI::IsEditing());
  game.Win({5, 3});
  game.RunUntil([&] { return game.Shows("SOLUTION TROUVÉE"); }, 30);
  CHECK(game.Shows("1 TOUR"));
  game.Do("click publishButton");
  game.RunUntil([&] { return game.TimesLogged("[PuzzleEditorUI] Published") == 1; }, 5);

  CHECK(MyPuzzlesPanel::IsOpen());

  // Read back from the server, so these values have gone the whole way: the click on plus, the
  // endless Stun as -1, and the winning move as the solution.
  PuzzleData published = game.OnServer().at(0);
  CHECK(published.Status == core::PuzzleStatus::Published);
  CHECK(published.DisplayName == "Coup de banane");
  CHECK(published.PlayerStartEnergy == 1);
  CHECK(published.EnemyPawns.at(0).StatusEffects.at(0).RemainingTurns == -1);
  CHECK(published.BestSolution.at(0).Actions.at(0).TargetPosition == Position{5, 3});

  // There may be no toast at all yet, and one that exists may have faded, so both are asked.
  auto isNoticeShown = [] { return ui::ErrorToast::Instance() && ui::ErrorToast::Instance()->canvasGroup->alpha > 0; };
  // Opening the published puzzle from the list is no offence; only the attempt to change it brings
  // the notice.
  game.Do("click primaryButton; wait 1");
  CHECK_FALSE(isNoticeShown());
  game.Do("click nameInput; type !; wait 0.1");
  CHECK(isNoticeShown());  // a new name isn't kept either
}

TEST_CASE_FIXTURE(Author, "only what has changed is saved by itself, and never a published puzzle") {
  step = 0.5;
  Edit(MateInOne());
  // Long enough for an autosave, but nothing has changed since the puzzle was opened.
  Run(31);
  CHECK(TimesLogged(autosave) == 0);
  // 65 seconds leave time for two autosaves. One change must still give one.
  Do("click nameInput; type !; wait 65");
  CHECK(TimesLogged(autosave) == 1);

  // No frame runs between the two rounds, so the second save starts before the first can be
  // answered. The later name has to be the one that is kept.
  for (int twice = 0; twice < 2; ++twice) {
    Puzzle().DisplayName += "?";
    PuzzleEditorUI::AutoSaveNow();
  }
  CHECK(OnServer().at(0).DisplayName.ends_with("!??"));
  CHECK(PuzzleEditorUI::IsEditing());

  // Set behind the editor's back, so the puzzle differs from what was saved. The count stays at 3,
  // one from typing and two from the loop, because a published puzzle isn't saved.
  Puzzle().Status = core::PuzzleStatus::Published;
  Do("click Tab_Unites; wait 31");
  CHECK(TimesLogged(autosave) == 3);
  CHECK(Shows("Ce puzzle est publié"));
  CHECK(Shows("ID: <b>"));
  CHECK_FALSE(CanClick("saveButton"));
}

TEST_CASE_FIXTURE(Author, "the lists lead into the editor, to each other and back to the menu") {
  Edit(MateInOne());
  // With a connection, saving closes the editor's work and leads to the author's own list.
  Do("click saveButton; wait 1");
  REQUIRE(MyPuzzlesPanel::IsOpen());
  Do("click duplicateButton; wait 1");
  CHECK(OnServer().size() == 2);
  Do("click primaryButton");
  CHECK(PuzzleEditorUI::IsEditing());
  CHECK_FALSE(MyPuzzlesPanel::IsOpen());
  // The first Escape asks whether to leave, the second takes the question back. Only then can the
  // arrow be clicked.
  Do("key Escape; wait 0.3");
  CHECK(Shows("Quitter l'éditeur"));
  Do("key Escape; wait 0.3; click quitButton; wait 1; click backButton; wait 1");
  CHECK(CommunityCatalogPanel::IsOpen());
  Do("click createButton; wait 1; click quitButton; wait 1; click backButton; wait 1");
  CHECK(OnServer().size() == 2);  // an empty puzzle is nothing to keep
  Do("click closeButton; wait 1");
  CHECK(engine::ActiveScene() == "MainMenu");
  // Leaving has to undo the match's state as well as the scene: neither the game mode nor the edit
  // mode may stay behind.
  CHECK(match::GameManager::Instance().gameMode == match::GameMode::Solo);
  CHECK_FALSE(Match().IsPuzzleEditMode());
}

TEST_CASE_FIXTURE(Author, "a puzzle of the community is played from the catalogue, and its win is reported") {
  Open();
  Do("wait 1; click playButton; wait 1; click commentsButton; wait 1");
  CHECK(Shows("RECORD"));
  CHECK(PuzzleCommentsWindow::IsOpen());
  Do("key Escape; click quitButton; wait 1");
  REQUIRE(CommunityCatalogPanel::IsOpen());

  PuzzleData puzzle = MateInOne();
  Editor().PlayPublicPuzzle(puzzle);
  Win({5, 3});
  // The sending itself is looked for, in the log of messages, and not an answer to it.
  RunUntil([&] { return logged.Text().find("submitPuzzleCompletion") != std::string::npos; }, 30);

  // A board without width can't be played. The first play is ended before it is tried, so the open
  // catalogue shows that the second one never began.
  puzzle.GridWidth = 0;
  Editor().testPlay->OnTestReturnClicked();
  Editor().PlayPublicPuzzle(puzzle);
  CHECK(CommunityCatalogPanel::IsOpen());
}

TEST_CASE_FIXTURE(Author, "a refused autosave is told, and doesn't keep the puzzle from being published") {
  Edit(MateInOne());
  TestAndWin();
  Do("click editButton");
  CHECK(Shows("Solution validée"));

  // The width is 0 just while the save is sent, so the server refuses that one save. Writing to
  // the puzzle directly leaves its solution standing, which publishing needs.
  Puzzle().GridWidth = 0;
  PuzzleEditorUI::AutoSaveNow();
  Puzzle().GridWidth = 10;
  RunUntil([&] { return Shows("Erreur ("); }, 5);
  Do("click publishButton; wait 1");
  CHECK(OnServer().at(0).Status == core::PuzzleStatus::Published);
}

TEST_CASE_FIXTURE(Author, "a won test counts as no solved puzzle, and the next one can be sped up again") {
  Edit(MateInOne());
  // Without an id the question below would be about no puzzle and would prove nothing.
  REQUIRE_FALSE(Puzzle().PuzzleId.empty());
  TestAndWin();
  CHECK_FALSE(match::PuzzleProgress().IsPuzzleCompleted(Puzzle().PuzzleId));

  // Starts the test again after a win. The button that speeds up a turn must not stay hidden from
  // the time before.
  Do("click FAIRE MIEUX; wait 1");
  CHECK(IsActive(world().FindObject("Canvas/SafeArea/InGame/ButtonSpeedResolution")));
}

TEST_CASE_FIXTURE(Author, "after a won test the author can change the language") {
  Edit(MateInOne());
  TestAndWin();
  // The panels have been filled in French by now, so they have to be written again in the new
  // language.
  Do("click editButton; language en");
  CHECK(Shows("The puzzle is ready"));
}

TEST_CASE_FIXTURE(Author, "a slow publication can be given up after twelve seconds") {
  step = 0.5;
  Edit(MateInOne());
  bool isGivenUp = false;
  // Shown by hand, with no publication under way, so no answer can close it.
  PuzzlePublishOverlay::GetOrFind()->Show([&] { isGivenUp = true; });
  // Eleven seconds are too few for the way out to be offered. Two more make 13, past the twelve.
  Run(11);
  CHECK_FALSE(Shows("met du temps"));
  Do("wait 2; click FERMER");
  CHECK(isGivenUp);
  CHECK_FALSE(Shows("Publication en cours"));
}

TEST_CASE_FIXTURE(Author, "a publication that is confirmed during a test leaves the test alone") {
  Edit(MateInOne());
  Do("click testButton; wait 1");
  // Raised here as if the server had answered late, while the author is already playing.
  network().puzzles.OnPuzzlePublished.Raise(Puzzle().PuzzleId, "");
  Run(0.5);
  CHECK_FALSE(MyPuzzlesPanel::IsOpen());
  // The news isn't lost: back in the editor, the puzzle counts as published.
  Do("click editButton");
  CHECK(Shows("Ce puzzle est publié"));
}

TEST_CASE_FIXTURE(Author, "a test that is left in the middle of a turn leaves the board as it was edited") {
  Edit(app::ExampleDraft());
  Do("click testButton; wait 3");
  // Leaves the test with a pawn selected. That selection belongs to the test's board and mustn't
  // reach into the editor.
  Select(Pawn("narkuss").Id);
  Do("click editButton; wait 0.5");
  CHECK_FALSE(world().Find<match::PlayerInputController>()->selectedPawnId);

  Do("click testButton; wait 3");
  ClickButton("submitTurnButton");
  RunUntil([&] { return Match().IsResolving; });
  Run(0.5);
  // Still turn 1, so the test really is left while the turn is being resolved.
  CHECK((Shows("TOUR 1") && !Shows("TOUR 2")));
  // The long wait gives the rest of the broken-off turn time to do harm. After it the board must
  // still have the five pawns of the draft.
  Do("click editButton; wait 5");
  CHECK(Match().IsPuzzleEditMode());
  CHECK(Match().board->pawns().All().size() == 5);
  CHECK_FALSE(Shows("MODE TEST"));

  Do("click eraserCard; click " + At({7, 2}));
  // The erased tile is a passing effect; the hole takes its place within half a second.
  CHECK(world().FindObject("Erased_7_2"));
  Run(0.5);
  CHECK_FALSE(world().FindObject("Erased_7_2"));
  CHECK(world().FindObject("Hole_7_2"));
}

TEST_CASE_FIXTURE(Author, "a duel that begins during a test takes the editor's place") {
  Edit(MateInOne());
  Do("click testButton; wait 1");
  standIn.Command("duel Ann bot");
  RunUntil([] { return Match().IsOnlineMode() && !PuzzleEditorUI::Instance(); }, 20);
  // Runs on after the duel has begun, so that something the editor still had to do would show
  // itself.
  Run(2);
  CHECK(Match().IsOnlineMode());
  CHECK_FALSE(PuzzleEditorUI::Instance());
}

TEST_CASE("on a phone tiles begin as wide as a fingertip, and a tapped pawn brings its panel") {
  InEditor game(true);
  game.Edit(app::ExampleDraft());
  Ref<Object> details = game.world().Find<PuzzleEditorSidebarLayout>()->rightSidebar;
  CHECK(!IsActive(details));
  // Twice the sideways step to the next tile has to exceed a tenth of the screen's height. On a
  // screen 1080 pixels high that is a step of more than 54.
  base::Vec2 corner = game.PixelOf({0, 0}), step = game.PixelOf({1, 0}) - corner;
  CHECK(2 * std::abs(step.x) > 0.1f * engine::CurrentScreen().size.y);

  game.Editor().session().SelectPawn({true, 0});  // as one that was just placed: the next one may follow
  game.Run(1);
  CHECK(!IsActive(details));
  // Unlike the selection made in code above, a tap on the pawn opens the panel at the side.
  game.Do("click " + game.At(game.Puzzle().PlayerPawns.at(0).Position) + "; wait 1");
  CHECK(IsActive(details));
  CHECK((game.PixelOf({0, 0}) - corner).Length() < 1);  // the view keeps still
  // Folding the panel away is left to the author.
  game.Do("click FoldRight; wait 0.2");
  CHECK(!IsActive(details));
}

TEST_CASE("a finger paints and drags without moving the view") {
  Author game(true);
  game.Edit(MateInOne());
  // The place on the screen of one tile, as text. The same text at the end means that the view
  // neither moved nor zoomed.
  std::string before = game.At({0, 0});
  game.Do("press " + before + "; move " + game.At({0, 4}) + "; release " + game.At({0, 4}));  // a quick stroke
  game.Do("click Tab_Unites; drag Card_wakz " + game.At({0, 2}));
  // The finger stays down between the moves, so that the pawn can be caught in mid-drag. Without
  // the release in the next script it would never land.
  game.Do("wait 1; press " + game.At({0, 2}) + "; move " + game.At({0, 3}) + "; move " + game.At({0, 4}));
  CHECK(game.world().FindObject("PawnDragRig"));
  game.Do("release " + game.At({0, 4}) + "; wait 1");
  // The third of the player's pawns: the king and narkuss were there before wakz.
  CHECK(game.Puzzle().PlayerPawns.at(2).Position == Position{0, 4});
  CHECK(game.At({0, 0}) == before);
  CHECK_FALSE(game.world().FindObject("PawnDragRig"));
}

TEST_CASE("a pinch that begins on a tile changes nothing there, and a tap does, with every tool") {
  // What is read out on failure, the script that takes up the tool, and the tile it is tried on.
  // {0} becomes the place of narkuss on {4, 3}. A state needs a pawn to go to, so that row uses
  // his tile.
  const std::tuple<std::string_view, std::string_view, Position> tools[] = {
      {"tile", "click energyCard", {6, 5}},
      {"eraser", "click eraserCard", {6, 5}},
      {"new pawn", "click Tab_Unites; click Card_wakz", {5, 5}},
      {"pawn that moves", "click Tab_Unites; click {0}; click pawnDetailRepositionButton; click FoldRight", {5, 5}},
      {"state", "click Tab_Etats; click Brush_Stun", {4, 3}},
  };
  for (const auto& [tool, script, tile] : tools) {
    CAPTURE(tool);
    Author game(true);
    game.Edit(MateInOne());
    game.Do(base::Format(script, game.At({4, 3})) + "; wait 0.5");
    // Runs a short frame after each event, so that the game sees the fingers one after the other,
    // as on a real screen.
    auto finger = [&](engine::DeviceEvent::Kind kind, int number, base::Vec2 place) {
      engine::Input().Add({.kind = kind, .pointer = number, .position = place});
      game.Run(0.02);
    };
    PuzzleData before = game.Puzzle();
    // Compares with a copy of the whole puzzle, so a change anywhere in it is noticed, not just on
    // the tile.
    auto isAsBefore = [&] { return base::Same(before, game.Puzzle()); };
    base::Vec2 place = game.PixelOf(tile), step = game.PixelOf({1, 0}) - game.PixelOf({0, 0});
    finger(engine::DeviceEvent::Down, 0, place);
    // The first finger rests on the tile before the second comes. A tool that acts as soon as it
    // is touched would change the puzzle here.
    game.Run(0.3);
    finger(engine::DeviceEvent::Down, 1, place + step);
    // The fingers start one step apart and end five apart: 2.5 to either side of the tile.
    for (float apart : {1.5f, 2.0f, 2.5f}) {
      finger(engine::DeviceEvent::Move, 0, place - step * apart);
      finger(engine::DeviceEvent::Move, 1, place + step * apart);
    }
    // The second finger goes first. The one left over must not be taken for a tap either.
    for (int number : {1, 0}) finger(engine::DeviceEvent::Up, number, place - step);
    game.Run(0.5);
    // The tiles have grown by more than a twentieth, so the gesture was understood as a pinch and
    // not merely ignored.
    CHECK((game.PixelOf({1, 0}) - game.PixelOf({0, 0})).Length() > 1.05f * step.Length());
    CHECK(isAsBefore());
    // The place is worked out anew, as the zoom has moved the tile on the screen.
    for (auto kind : {engine::DeviceEvent::Down, engine::DeviceEvent::Up})  // both in one frame
      engine::Input().Add({.kind = kind, .pointer = 0, .position = game.PixelOf(tile)});
    game.Run(0.1);
    CHECK_FALSE(isAsBefore());
  }
}

TEST_CASE_FIXTURE(Author, "a state's card remembers how long it lasted before it was endless") {
  Edit(app::ExampleDraft());
  Do("click Tab_Unites; click " + At({5, 6}));
  auto turns = [] { return Puzzle().EnemyPawns[1].StatusEffects[0].RemainingTurns; };
  // Two clicks raise the length from 1 to 3, then the state becomes endless. The last plus must do
  // nothing while it is.
  Do("click durationStepper/plus; click durationStepper/plus; click infiniteButton; click durationStepper/plus");
  CHECK(turns() == -1);
  // Another pawn is selected in between, so the 3 has to be remembered for the state and not just
  // by the panel on show.
  Do("click " + At({3, 5}) + "; click " + At({5, 6}) + "; click infiniteButton");
  CHECK(turns() == 3);

  // Escape closes the choice of states, not the editor.
  Do("click addEffectButton; click Pick_Freeze; key Escape");
  CHECK_FALSE(Shows("AJOUTER UN ÉTAT"));
  Do("click pawnDetailRepositionButton; click " + At({6, 6}));
  CHECK(Shows("@ (6,6)"));
  // With the pawn gone nothing is selected, and the side shows the puzzle's rules again.
  Do("click pawnDetailRemoveButton");
  CHECK(Puzzle().EnemyPawns.size() == 1);
  CHECK(Shows("RÈGLES DU PUZZLE"));
}

TEST_CASE_FIXTURE(Author, "without its newer panels and without a board in the world the editor still edits") {
  // Has to be in place before the editor opens, and to live as long as the test.
  app::OlderEditorPanels older;
  Open();
  // With no board in the world the editor falls back on cells of its own, which the scripts name
  // as Cell_x_y.
  Destroy(world().Find<match::BoardRenderer>());
  Editor().ShowEditor(MateInOne());
  Do("click brushEnergyToggle; drag Cell_0_0 Cell_2_0");
  // The stroke paints three; the fourth was in the draft already.
  CHECK(std::ranges::count(Puzzle().Tiles, TileType::Energy) == 4);

  Do("click Tab_General; click actionsPerTurnInput; key LeftControl+A; type 0; click actionsPerTurnBotInput; type 7");
  // Typed numbers are brought into the range of 1 to 3: 0 becomes 1, and 7 becomes 3.
  CHECK(Puzzle().ActionsPerTurn == 1);
  CHECK(Puzzle().ActionsPerTurnBot == 3);

  Do("click Tab_Unites; drag Card_wakz Cell_1_0; wait 0.1; click addEffectButton");
  // The 2 is put behind the 1 that is there, which gives 12. A letter is not taken.
  Do("click valueInput; type 2; type x");
  CHECK(Puzzle().PlayerPawns.at(2).StatusEffects.at(0).Value == 12);
}

TEST_CASE_FIXTURE(Author, "nothing that was painted is lost with the connection, and publishing goes on by itself") {
  Edit(MateInOne());
  TestAndWin();
  Do("click editButton; wait 1");

  // The line breaks when the server's answer to a save is due, so the editor can't know whether
  // "Un" was kept.
  standIn.Command("fault Ann puzzleSubmitted Reset");
  Puzzle().DisplayName = "Un";
  RunUntil([&] { return !network().IsConnected(); }, 40);
  // Changed while there is no connection. It has to be the one that arrives, not the older name
  // sent before the break.
  Puzzle().DisplayName = "Deux";
  RunUntil([&] { return network().IsConnected(); }, 20);
  RunUntil([&] { return OnServer().at(0).DisplayName == "Deux"; }, 40);

  // Publishing saves first, so the line breaks twice: at the answer to the save and at the answer
  // to the publishing. The button is clicked once; what follows has to go on by itself.
  for (std::string_view lost : {"puzzleSubmitted", "puzzlePublished"}) {
    CAPTURE(lost);
    standIn.Command("fault Ann " + std::string(lost) + " Reset");
    if (lost == "puzzleSubmitted") Do("click publishButton");
  }
  RunUntil([&] { return TimesLogged("[PuzzleEditorUI] Published") == 1; }, 30);
  CHECK(OnServer().at(0).Status == core::PuzzleStatus::Published);
  CHECK_FALSE(Shows("Publication en cours"));
  CHECK(MyPuzzlesPanel::IsOpen());
}

TEST_CASE_FIXTURE(Author, "who doesn't hear that his puzzle is published, and publishes it again, is told so") {
  Edit(MateInOne());
  TestAndWin();
  Do("click editButton; wait 1");
  // The server publishes, but the author never gets the answer. The second fault keeps him from
  // reconnecting and finding out.
  standIn.Command("fault Ann publishPuzzle Unheard");
  standIn.Command("fault Ann * RefuseOpen 999");
  // 13 seconds, because the overlay can be closed only after twelve.
  Do("click publishButton; wait 13; click closeButton");
  standIn.Command("nofaults");
  RunUntil([&] { return network().IsConnected(); }, 20);
  // The puzzle is public by now, so this second attempt has to end like a success and not as an
  // error.
  Do("click publishButton; wait 1");
  CHECK(MyPuzzlesPanel::IsOpen());
  CHECK(Shows("publié à l'instant"));
}

TEST_CASE_FIXTURE(Author, "whoever leaves a puzzle finds it as it was, whichever way he took") {
  // Each subcase is a run of its own from the top, with a new game. It only chooses the way out;
  // the steps after the last one are shared.
  std::function<void()> leave;
  bool isOffline = false;
  SUBCASE("by the arrow") {
    leave = [&] { Do("click quitButton; wait 1"); };
  }
  SUBCASE("out of the match") {
    leave = [&] { match::GameManager::Instance().ReturnToMainMenu(); };
  }
  // The new name is given while the test is running, when the editor isn't editing.
  SUBCASE("from a test into a match") {
    leave = [&] {
      Do("click testButton; wait 1");
      Puzzle().DisplayName = "Dernier mot";
      PuzzleEditorUI::AutoSaveNow();
    };
  }
  SUBCASE("to the list, without a connection") {
    isOffline = true;
    leave = [&] {
      Do("click quitButton; wait 1");
      CHECK(Shows("Pas connecté au serveur"));
      RunUntil([&] { return Shows("Dernier mot"); }, 40);
    };
  }
  SUBCASE("to the menu, without a connection") {
    isOffline = true;
    leave = [&] { match::GameManager::Instance().ReturnToMainMenu(); };
  }
  Edit(MateInOne());
  if (isOffline) {
    // Set before the break, or the game could be connected again before the author has left.
    standIn.Command("fault Ann * RefuseOpen");
    network().connection.Break();
  }
  // Comes after the break, so in the cases without a connection this name can't have gone out yet.
  Puzzle().DisplayName = "Dernier mot";
  leave();
  Run(2);
  RunUntil([&] { return network().IsConnected(); }, 40);
  // One puzzle and not two: sending it again mustn't make a copy.
  REQUIRE(OnServer().size() == 1);
  CHECK(OnServer().at(0).DisplayName == "Dernier mot");
}

TEST_CASE_FIXTURE(Author, "without a connection a puzzle is saved on the device, and the author hears of it") {
  Edit(MateInOne());
  standIn.Command("fault Ann * RefuseOpen 999");
  network().connection.Break();
  Puzzle().DisplayName = "Hors ligne";
  Do("click saveButton; wait 0.3");
  // He is told that it will go out later, and stays in the editor rather than being led to the
  // list.
  CHECK(Shows("Ton puzzle partira"));
  CHECK(PuzzleEditorUI::IsEditing());
  standIn.Command("nofaults");
  RunUntil([&] { return network().IsConnected(); }, 40);
  Run(1);
  CHECK(OnServer().at(0).DisplayName == "Hors ligne");
}

TEST_CASE_FIXTURE(Author, "a draft waits for the server until that has kept or refused it, whatever else it refuses") {
  // The answer to the save is lost, so the draft goes on waiting.
  standIn.Command("fault Ann puzzleSubmitted Swallow");
  Edit(MateInOne());
  Puzzle().DisplayName = "Un";
  PuzzleEditorUI::AutoSaveNow();
  Run(0.5);
  auto waits = [&] { return PuzzlePost::Instance().FindDraft(Puzzle().PuzzleId) != nullptr; };
  auto hear = [&](const net::PuzzleError& error) { network().puzzles.OnPuzzleError.Raise(error); };
  // An error about something else says nothing of the draft, and one that allows another try isn't
  // a refusal.
  hear({.code = "not_found", .action = "submitPuzzleRating"});
  CHECK(waits());
  hear({.action = "submitPuzzle", .mayTryAgain = true});
  CHECK(waits());
  // After the new connection the draft is sent again. This time the answer comes, and the post
  // lets go of it.
  network().connection.Break();
  RunUntil([&] { return !waits(); }, 20);
}

TEST_CASE_FIXTURE(Author,
                  "an author sees what he has just made or copied, in whatever tab, and never again what he deletes") {
  standIn.Command("puzzles Ann 6");
  Open();
  Editor().lists->ShowBrowser();
  // The copy is a draft and doesn't belong in the chosen tab, yet it has to be the one in the
  // preview.
  Do("wait 1; click RemovedTab; click DUPLIQUER; wait 0.5");
  auto& view = *world().Find<MyPuzzlesView>();
  CHECK(view.previewStatusText->text == "BROUILLON");

  // Neither this tab nor this search fits the new puzzle, and the server's answer is swallowed
  // below. The list has to show it all the same.
  Do("click ValidatedTab; click searchField; type Patinoire; wait 1; click NOUVEAU PUZZLE; wait 1");
  Puzzle().DisplayName = "Tout neuf";
  standIn.Command("fault Ann puzzleSubmitted Swallow");
  Do("click quitButton; wait 0.5");
  CHECK(view.previewTitleText->text == "Tout neuf");

  network().puzzles.OnPuzzleError.Raise({.action = "submitPuzzle", .mayTryAgain = true});
  // Deleting takes two clicks on the same button.
  std::string remove = "click Row0/Actions/sideButton; wait 0.6; click Row0/Actions/sideButton; wait 1";
  Do(remove);
  // Six at first, the copy and the new one make eight, less one deleted. A draft still waiting to
  // be sent mustn't bring it back.
  CHECK(OnServer().size() == 7);
  // The request is lost with the line, so it has to be repeated after reconnecting for the count
  // to reach six.
  standIn.Command("fault Ann deletePuzzle Unread");
  Do(remove);
  RunUntil([&] { return network().IsConnected(); }, 40);
  Run(1);
  CHECK(OnServer().size() == 6);
}

TEST_CASE_FIXTURE(Author, "all that an author deletes on a broken line goes, but not what he works on again") {
  standIn.Command("puzzles Ann 6");
  Open();
  Editor().lists->ShowBrowser();
  Run(1);
  std::vector<PuzzleData> own = OnServer();
  // The first request breaks the line, so the deletions have to outlast the connection.
  standIn.Command("fault Ann deletePuzzle Unread");
  for (std::size_t i : {0, 1, 2}) Editor().lists->DeletePuzzle(own[i]);
  // Working on a puzzle again takes back its deletion. Of six, only the other two go, which leaves
  // four.
  Editor().lists->EditPuzzle(own[0]);
  Puzzle().DisplayName = "Finalement non";
  PuzzleEditorUI::AutoSaveNow();
  RunUntil([&] { return !network().IsConnected(); });
  RunUntil([&] { return network().IsConnected(); }, 40);
  Run(1);
  own = OnServer();
  CHECK(own.size() == 4);
  CHECK(own[0].DisplayName == "Finalement non");
}

TEST_CASE("what an author made before he signed in is his") {
  Author game(false, "");
  game.Edit(MateInOne());
  game.Puzzle().DisplayName = "Sans compte";
  match::GameManager::Instance().ReturnToMainMenu();
  game.RunUntil([] { return engine::ActiveScene() == "MainMenu"; });
  // Signs in after the puzzle has been left, so it has waited on the device without an owner until
  // now.
  game.standIn.SignIn("Ann");
  game.RunUntil([&] { return game.network().IsConnected(); });
  game.Run(0.5);
  REQUIRE(game.OnServer().size() == 1);
  CHECK(game.OnServer()[0].DisplayName == "Sans compte");
}

TEST_CASE_FIXTURE(Author, "a win in a puzzle of the community reaches the server when the connection is back") {
  PuzzleData puzzle = MateInOne();
  app::OtherPlayer& bob = standIn.AddPlayer("Bob");
  // A puzzle needs a solution to be published; one empty turn will do.
  puzzle.BestSolution = {{}};
  puzzle.BestSolutionTurns = 1;
  bob.network.puzzles.SendSubmitPuzzle(puzzle);
  bob.network.puzzles.SendPublishPuzzle(puzzle.PuzzleId);
  // Lets Bob's messages reach the server before Ann plays his puzzle.
  standIn.Settle();
  Open();
  Editor().PlayPublicPuzzle(puzzle);
  // The line is gone before the win, so the report has to wait until there is a connection again.
  standIn.Command("fault Ann * RefuseOpen");
  network().connection.Break();
  std::string recorded;
  network().puzzles.OnPuzzleCompletionRecorded.Connect([&](const auto& win) { recorded = net::OrEmpty(win.PuzzleId); });
  Win({5, 3});
  RunUntil([&] { return !recorded.empty(); }, 60);
  CHECK(recorded == puzzle.PuzzleId);
}
