/*
 * Plays lists of puzzles and checks the panel beside the board: objective, turn, medals, and the
 * buttons to the next and previous puzzle. A list is started directly or through the stored id
 * that the menu leaves for the game scene. Several tests build their own puzzles by copying one
 * from the content and changing its goals or medals, so the shared content stays as it is. The
 * phone tests measure where things stand on the screen, and the last test checks the hints without
 * a match.
 */
#include "app/puzzles/at_puzzles.h"
#include "base/storage.h"
#include "content/device/art.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "features/puzzles/play/objective_text.h"
#include "features/puzzles/play/puzzle_lists.h"
#include "features/puzzles/play/puzzle_ui.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/hud/resolution/history_row.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "ui/phone/root_space.h"

using namespace features;

namespace {

// The hook is shared by the whole process, so the destructor puts back what the initializer took
// out; otherwise later tests would run without the window, too.
struct WithoutTrainingWindow {
  PuzzleListWindows::TryShow window = std::exchange(PuzzleListWindows::training, nullptr);
  ~WithoutTrainingWindow() { PuzzleListWindows::training = window; }
};

}  // namespace

TEST_CASE("a list is played from the menu to its medals, and on to the next list") {
  AtPuzzles game;
  WithoutTrainingWindow plain;
  // Indices start at 0, so 6 is the seventh and last puzzle. That is why no button leads to a next
  // one, even after the win.
  PlayPuzzleList(*content::Get().FindPuzzleList("tuto_sakor"), 6);
  game.WaitForBoard();
  PuzzleUI& panel = game.The<PuzzleUI>();
  CHECK(game.Shows("Puzzle 7 / 7"));

  game.Solve();
  game.RunUntil([&] { return game.Shows("RÉUSSI"); });
  game.Run(3);
  CHECK(game.Shows("Les 3 étoiles d'un coup"));
  CHECK(game.Shows("Tour 3 / 5"));  // the one that solved it
  CHECK(!game.Shows("en cours"));
  game.Do("click ButtonHistorique; wait 0.3");
  // Gives one row of the history a name of its own, so that the script can point at it.
  game.The<match::HistoryRow>().object().Rename("Line");
  game.Do("move Line; wait 0.2");
  CHECK(match::GameManager::Instance().IsReplayingHistory());
  // Replaying an earlier turn must not move the panel on to a turn that wasn't played.
  CHECK(!game.Shows("Tour 4"));
  game.Do("click CloseHistory");
  for (const auto& star : panel.endPanels->resultStarsRoot->resultStarFills) CHECK(IsActive(star));
  CHECK(!IsActive(panel.navNextButton));
  CHECK(game.network().progress.CachedCompletedPuzzles().at("tutoSakor8") == 3);

  game.Do("click MedalToList; wait 0.4; click tutos; wait 0.4");
  CHECK(!IsActive(panel.listPuzzleModal));
  CHECK(game.Shows("Puzzle 1 / 6"));
  // The way onward is closed until this puzzle is solved. Losing the second one below doesn't open
  // it either, while going back to the solved first one does.
  CHECK(!IsActive(panel.navNextButton));
  std::string first = game.PuzzleId();
  game.Solve();
  game.RunUntil([&] { return IsActive(panel.navNextButton); });
  game.Do("click navNextButton");
  CHECK(game.Shows("Puzzle 2 / 6"));
  CHECK(!game.Shows("RÉUSSI"));

  game.DoNothingUntil([&] { return game.Shows("RATÉ"); });
  CHECK(!IsActive(panel.navNextButton));
  game.Do("click medalRestartButton");
  CHECK(game.Shows("Tour 1/"));
  game.Do("click navPreviousButton");
  CHECK(game.PuzzleId() == first);
  CHECK(IsActive(panel.navNextButton));
}

TEST_CASE("the tile that has to be reached carries a flag, and the objective says who goes there") {
  // Both are copies, and other is taken before the goal is changed, so it keeps its own and needs
  // no flag.
  PuzzleSO errand = *content::Get().FindPuzzle("tutoRoi5"), other = errand;
  core::Position there = errand.playerPawns[0].position;
  errand.winConditions = {{.Condition = content::PuzzleWinCondition::ReachTileWithPawn,
                           .TargetPawnRef = "player:king:0",
                           .TargetTile = there}};
  // The same goal twice: one flag is drawn for each condition, even on the same tile, hence the
  // count of 2 below.
  PuzzleSO withTwo = errand;
  withTwo.winConditions.push_back(errand.winConditions[0]);
  PuzzleSO withChampion = errand;
  withChampion.winConditions[0].TargetPawnRef = "player:tioo:0";
  AtPuzzles game;
  // Counts the sprites in the world that use the goal's picture, so a flag left over from the
  // puzzle before would be counted, too.
  auto flags = [&] {
    auto flag = content::Load(content::Get().indicators.goalHighlight.sprite);
    return std::ranges::count_if(game.world().All<engine::SpriteRenderer>(),
                                 [&](auto* mark) { return mark->sprite == flag; });
  };
  PuzzleListSO list{.puzzles = {&errand, &withTwo, &other}};
  PlayPuzzleList(list, 0);
  game.WaitForBoard();
  CHECK(flags() == 1);
  CHECK(game.Shows("Amener le roi au drapeau"));
  // A restart has to remove the old flag before it sets the new one, or there would be two.
  game.Do("click inGameRestartButton; wait 0.2");
  CHECK(flags() == 1);
  game.Puzzles().LoadNextPuzzle();
  game.Run(0.2);
  CHECK(flags() == 2);
  game.Puzzles().LoadNextPuzzle();
  game.Run(0.2);
  CHECK(flags() == 0);
  CHECK(ObjectiveParts(withChampion) == "Amener Tioo au drapeau");
}

TEST_CASE("the stored list goes on at its first unsolved puzzle; an unknown one stays stored") {
  AtPuzzles game;
  // The medals have to be stored before the list is loaded, as they decide where it starts. These
  // are the list's first two puzzles, so it goes on at index 2.
  for (const char* id : {"tutoRoi5", "tutoRoi1"})
    match::PuzzleProgress().SyncPuzzleProgress(id, content::PuzzleMedal::Gold);
  // Each subcase runs the test from its beginning, with a game of its own. A list that was found
  // takes its id out of the settings, so the next start doesn't repeat it.
  SUBCASE("in any letter case") {
    game.hub().LoadPuzzleWithList("TUTOS");
    game.WaitForBoard();
    CHECK(game.Puzzles().CurrentPuzzleIndex() == 2);
    CHECK(!base::StoredSettings().Has("quenvale.puzzle_list_id"));
  }
  SUBCASE("unknown") {
    game.hub().LoadPuzzleWithList("nothing");
    game.WaitForBoard();
    CHECK(game.logged.Has("'nothing' is not among the named lists"));
    CHECK(base::StoredSettings().Text("quenvale.puzzle_list_id") == "nothing");
  }
}

TEST_CASE("a puzzle without medals ends with a retry when lost, and with the next one when won") {
  PuzzleSO plain = *content::Get().FindPuzzle("tutoRoi5");
  // No turns for gold means no medals, and so the plain end panel without stars.
  plain.goldNbTurns = 0;
  // The same puzzle stands in the list twice so that there is a next one. The list points to it,
  // and both are declared before the game and outlive it.
  PuzzleListSO list{.puzzles = {&plain, &plain}};
  AtPuzzles game;
  PlayPuzzleList(list, 0);
  game.WaitForBoard();
  PuzzleEndPanels& end = game.The<PuzzleEndPanels>();
  game.DoNothingUntil([&] { return IsActive(end.infoPuzzleNormalEnd); });
  CHECK(!IsActive(end.normalNextPuzzleButton));
  game.Do("click normalRestartButton");
  game.Solve();
  game.RunUntil([&] { return game.Shows("RÉUSSI"); });
  CHECK(!IsActive(end.normalRestartButton));
  CHECK(!IsActive(end.resultStarsRoot));
  game.Do("click normalNextPuzzleButton");
  CHECK(game.Shows("Puzzle 2 / 2"));
}

TEST_CASE("on a phone the panel opens folded, and its tab unfolds it") {
  // The wish is static and is read when the panel opens, so it is set before the game starts. Two
  // clicks on the tab bring it back to true at the end.
  PuzzlePanelCollapse::IsWanted = true;
  AtPuzzles game({.isPhone = true});
  game.hub().LoadPuzzleWithList("tutos");
  game.WaitForBoard();
  PuzzleUI& panel = game.The<PuzzleUI>();
  float folded = panel.puzzlePanel->transform().Size().y;
  CHECK(game.Shows("DÉTAILS"));
  CHECK(game.Shows("Objectif"));
  CHECK(!IsActive(panel.lines->descriptionText));
  game.Do("click BackgroundTitle; wait 0.2");
  CHECK(game.Shows("RÉDUIRE"));
  CHECK(IsActive(panel.lines->descriptionText));
  CHECK(panel.puzzlePanel->transform().Size().y > folded);
  game.Do("click BackgroundTitle");
  CHECK(PuzzlePanelCollapse::IsWanted);
}

TEST_CASE("on a phone the sides are named in the player's language, and no card covers the phases") {
  AtPuzzles game({.isPhone = true});
  game.hub().LoadPuzzleWithList("tutos");
  game.WaitForBoard();
  CHECK(game.Shows("Joueur"));
  CHECK_FALSE(game.Shows("Player"));

  engine::Object& hud = game.Hud().object();
  engine::Object* phases = hud.Find("ResolutionPhaseBar");
  // Shown by hand, so that its place can be measured without waiting for a turn to resolve.
  phases->SetActive(true);
  // The three have different parents; their rectangles can be compared only in one common space.
  ui::RootSpace space(hud);
  CHECK(space.RectOf(phases)->x > space.RectOf(game.The<PuzzleUI>().puzzlePanel)->Right());
  CHECK(space.RectOf(phases)->Right() < space.RectOf(hud.Find("ButtonPuzzleList"))->x);
}

TEST_CASE("on a phone no champion stands behind the list's button") {
  AtPuzzles game({.isPhone = true});
  for (int puzzle : {0, 5}) {  // in both somebody stands on the farthest tiles
    PlayPuzzleList(*content::Get().FindPuzzleList("tutos"), puzzle);
    game.WaitForBoard();
    game.Run(2);
    auto button = game.Hud().object().Find("ButtonPuzzleList")->transform().Corners();
    for (const core::Pawn& pawn : game.Match().CurrentState()->Pawns) {
      auto* figure = game.Match().board->pawns().GetPawnObject(pawn.Id)->InChildren<engine::SkeletonGraphic>();
      base::Rect place = figure->WorldBounds();
      // The top middle of the figure stands for its head.
      base::Vec2 head = engine::Camera::Main(game.world())->WorldToScreen({place.Center().x, place.Top()});
      // Hidden means above the button's lower edge and between its sides. There is no upper limit,
      // so a head higher up in the same column counts as well.
      bool isHidden = head.y > button[0].y && head.x > button[0].x && head.x < button[2].x;
      CHECK_MESSAGE(!isHidden, puzzle, " ", pawn.Id.String());
    }
  }
}

TEST_CASE("the hint below the stars says what is left to win") {
  RunningGame game;
  PuzzleSO puzzle{.goldNbTurns = 3, .silverNbTurns = 6, .bronzeNbTurns = 9};
  struct Case {
    bool success;
    int stars, bestBefore, turns;
    std::string hint;
  };
  // Gold takes 3 turns, silver 6, bronze 9. With 9 turns silver is 3 away, with 4 turns gold is 1
  // away, and with 11 bronze is 2 away. A result below the old record is given no such advice,
  // just the record that stays.
  for (const Case& one : std::vector<Case>{{true, 3, 3, 3, "Toujours les 3 étoiles !"},
                                           {true, 3, 1, 3, "Nouveau record : les 3 étoiles !"},
                                           {true, 1, 0, 9, "3 tours de moins pour l'étoile suivante."},
                                           {true, 2, 1, 4, "Nouveau record ! 1 tour de moins pour l'étoile suivante."},
                                           {true, 0, 0, 11, "Record égalé. 2 tours de moins pour l'étoile suivante."},
                                           {true, 1, 2, 9, "Ton record reste 2 étoiles."},
                                           {false, 0, 1, 2, "Ton record reste 1 étoile."},
                                           {false, 0, 0, 2, "Gagne en 9 tours pour ta première étoile."}})
    CHECK(PlainSpaces(PuzzleResult{puzzle, one.success, one.stars, one.bestBefore, one.turns}.StarHint()) == one.hint);
}
