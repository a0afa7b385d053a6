// The puzzle editor in its states, on a stand-in server.

#include "app/benches/puzzle_editor.h"

#include "app/stand_in/stand_in.h"
#include "features/community/community_screens.h"
#include "features/puzzle_editor/editor_assets.h"
#include "features/puzzle_editor/panels/pawn_detail_panel.h"
#include "features/puzzle_editor/play/play_huds.h"
#include "features/puzzle_editor/play/test_play.h"
#include "features/puzzle_editor/puzzle_editor_ui.h"
#include "features/puzzle_editor/puzzle_list_faces.h"
#include "match/board/board_renderer.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/hand_offs.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"

namespace app {
namespace {

using namespace features;
using core::StatusEffectType, core::TileType;

// Gives the loaded record itself rather than a copy, so that the addresses of its template fields
// can be handed to MissingTemplates. The record must exist, as the result is dereferenced at once.
template <class Record>
Record& Loaded() {
  return *engine::Load<Record>(Record::ResourcePath);
}

// Drives the editor into the state asked for. It also owns the emptied templates: they stay empty
// as long as this component lives and return when it is destroyed.
struct PuzzleAuthor : Component {
  StandIn* standIn = nullptr;
  std::optional<OlderEditorPanels> older;
  std::optional<OlderPuzzleLists> olderLists;

  // The branches go from exact names to endings and beginnings, and what is left goes to Edit. An
  // empty name and "lists" leave the editor as it opens. "older" has no hyphen, so it reaches
  // Edit, while "older-public" goes to Browse.
  Sequence Show(std::string of) {
    co_await engine::Until(&PuzzleEditorUI::Instance);
    PuzzleEditorUI& editor = *PuzzleEditorUI::Instance();
    // Only removes the board's renderer; "flat" then falls through to Edit like other names
    // without a branch.
    if (of == "flat") Destroy(world().Find<match::BoardRenderer>());
    if (of == "new") editor.OnNewPuzzleClicked();
    else if (of == "community") editor.PlayPublicPuzzle(OfSomebodyElse());
    else if (of.ends_with("vote")) Rate(editor);
    else if (of.ends_with("notifications") || of.starts_with("older-")) Browse(*editor.lists, of);
    else if (!of.empty() && of != "lists") Edit(editor, of);
  }

  static void Rate(PuzzleEditorUI& editor) {
    core::PuzzleData puzzle = OfSomebodyElse();
    editor.PlayPublicPuzzle(puzzle);
    // The panel is first shown waiting, then the event brings it the result. Both carry the same
    // puzzle, whose id the event repeats, so no real completion has to be recorded.
    editor.testPlay->rating->ShowRatingPanelWaiting(puzzle, 2);
    net::NetworkManager::Instance().puzzles.OnPuzzleCompletionRecorded.Raise({.PuzzleId = puzzle.PuzzleId,
                                                                              .EligibleForRating = true,
                                                                              .BestSolutionTurns = 3,
                                                                              .NewRecord = true,
                                                                              .RecordTurns = 2,
                                                                              .RecordHolder = "Ann"});
  }

  // The puzzles are created and settled before a list opens, and the list is settled again before
  // the notifications open on top of it.
  void Browse(PuzzleListFaces& lists, const std::string& of) {
    standIn->Command("puzzles Ann 8");
    standIn->Settle();
    of == "older-public" ? lists.ShowPublicCatalog() : lists.ShowBrowser();
    standIn->Settle();
    if (of.ends_with("notifications")) lists.OpenNotifications();
  }

  // Starts from ExampleDraft and overwrites what makes it a published puzzle: owner, status, best
  // solution and ratings.
  static core::PuzzleData OfSomebodyElse() {
    core::PuzzleData puzzle = ExampleDraft();
    puzzle.Status = core::PuzzleStatus::Validated;
    puzzle.OwnerUsername = "Bob";
    puzzle.BestSolutionTurns = 3;
    puzzle.CommentsCount = 4;
    puzzle.RatingsCount = 9;
    puzzle.RatingDifficulty = 64;
    return puzzle;
  }

  // Opens the draft, then goes as far as the state needs. "tiles" stops there and the two test
  // states leave for Test, but "states" goes on to select a pawn as well.
  void Edit(PuzzleEditorUI& editor, const std::string& of) {
    editor.ShowEditor(ExampleDraft());
    if (of == "tiles") return;
    if (of == "test" || of == "solved") return Test(editor, of == "solved");
    if (of == "states") {
      editor.tools().stateBrush = {StatusEffectType::Shield};
      editor.session().SetTab(SidebarTab::States);
    }
    editor.session().SelectPawn({true, 1});
    // Needs the pawn selected just above. The search includes inactive objects, so the panel is
    // found even if it isn't showing.
    if (of == "picker") world().Find<PawnDetailPanel>(engine::Inactive::Include)->addEffectButton->Invoke();
  }

  // A won test isn't played out: the solution view is spawned directly over the test that was just
  // started.
  static void Test(PuzzleEditorUI& editor, bool isWon) {
    editor.testPlay->OnTestClicked();
    if (isWon) engine::Spawn<PuzzleSolutionView>("puzzle_editor/play/solution")->Show(ExampleDraft(), 2, 3);
  }
};

}  // namespace

core::PuzzleData ExampleDraft() {
  core::PuzzleData puzzle = PuzzleDraft::NewPuzzle(10);
  puzzle.DisplayName = "Le roi acculé";
  puzzle.Description = "Il se croit à l'abri derrière son requin.";
  // Tiles lie row by row in one list, so (5, 4) is index 5 + 10 * 4 = 45. The 10 must match the
  // size given to NewPuzzle.
  auto tile = [&](std::size_t x, std::size_t y) -> TileType& { return puzzle.Tiles[x + 10 * y]; };
  // Fills columns and rows 2 to 7, a square of 36 tiles. The special tiles below must come after
  // it, or the loop would turn them back to normal ones.
  for (std::size_t y = 2; y < 8; ++y)
    for (std::size_t x = 2; x < 8; ++x) tile(x, y) = TileType::Normal;
  tile(5, 4) = TileType::Hole;
  tile(4, 5) = TileType::Energy;
  tile(2, 2) = TileType::KingStart;
  tile(3, 2) = TileType::PawnStart;
  tile(7, 7) = TileType::KingStartRed;
  tile(6, 7) = TileType::PawnStartRed;
  // The pawns of both sides stand on tiles within that square, and none on the hole at (5, 4).
  puzzle.PlayerPawns = {{"king", {2, 3}},
                        {"narkuss",
                         {3, 5},
                         core::EvolutionLevel::Silver,
                         false,
                         {{StatusEffectType::Shield, 2, -1}, {StatusEffectType::WinAllDuels, 1, 2}}},
                        {"wakz", {5, 2}, core::EvolutionLevel::Bronze, true}};
  puzzle.EnemyPawns = {{"king", {7, 5}},
                       {"shark", {5, 6}, core::EvolutionLevel::Gold, false, {{StatusEffectType::Freeze, 1, 1}}}};
  return puzzle;
}

// Moves each template out and leaves null in its place. The places must outlive this object and be
// listed once only: a second mention would save the null, and the destructor would write that null
// last.
MissingTemplates::MissingTemplates(const std::vector<Template*>& places) {
  for (Template* place : places) _taken.emplace_back(place, std::exchange(*place, nullptr));
}

// Puts each template back where it came from, whatever has been set there in the meantime.
MissingTemplates::~MissingTemplates() {
  for (auto [place, taken] : _taken) *place = taken;
}

OlderEditorPanels::OlderEditorPanels()
    : MissingTemplates({&Loaded<PuzzleEditorBoardSO>().brushPanelPrefab, &Loaded<PuzzleEditorStatesSO>().cardPrefab,
                        &Loaded<PuzzleEditorStatesSO>().pickerPrefab, &Loaded<PuzzleEditorStatesSO>().brushPrefab,
                        &Loaded<PuzzlePlayScreenSO>().solutionPrefab}) {}

OlderPuzzleLists::OlderPuzzleLists()
    : MissingTemplates({&Loaded<CommunityCatalogScreenSO>().panelPrefab, &Loaded<MyPuzzlesScreenSO>().panelPrefab,
                        &Loaded<PuzzleSocialScreenSO>().notificationsPrefab}) {}

void ShowPuzzleEditor(engine::World& world, const std::string& of) {
  Object& object = world.Create("PuzzleAuthor");
  object.SurviveScenes();
  PuzzleAuthor& author = object.Add<PuzzleAuthor>();
  author.standIn = &StandIn::SignedIn(world);
  // "older-public" begins with both prefixes, so it empties the lists' templates and the panels';
  // plain "older" empties only the panels'. The two groups share no place, so the order in which
  // they are restored doesn't matter. This happens before the scene loads, so that the editor
  // already meets empty places.
  if (of.starts_with("older-")) author.olderLists.emplace();
  if (of.starts_with("older")) author.older.emplace();
  author.Start(author.Show(of));
  // The mode is chosen before the scene "Game" loads, while the author is already waiting for the
  // editor to appear.
  match::GameManager::Instance().Choose(match::GameMode::PuzzleEdit);
  engine::LoadScene("Game");
}

}  // namespace app
