// The puzzle editor in its states, on a stand-in server.

#include "app/benches/puzzle_editor.h"

#include "app/stand_in/stand_in.h"
#include "features/puzzle_editor/editor_assets.h"
#include "features/puzzle_editor/panels/pawn_detail_panel.h"
#include "features/puzzle_editor/play/solution_view.h"
#include "features/puzzle_editor/play/test_play.h"
#include "features/puzzle_editor/puzzle_editor_ui.h"
#include "match/board/board_renderer.h"
#include "match/orchestration/hand_offs.h"

namespace app {
namespace {

using namespace features;
using core::StatusEffectType, core::TileType;

struct PuzzleAuthor : Component {
  std::optional<OlderEditorPanels> older;

  Sequence Show(std::string of) {
    co_await engine::Until(&PuzzleEditorUI::Instance);
    PuzzleEditorUI& editor = *PuzzleEditorUI::Instance();
    if (of == "flat") Destroy(world().Find<match::BoardRenderer>());
    if (of == "new")
      editor.OnNewPuzzleClicked();
    else if (of == "community")
      editor.PlayPublicPuzzle(OfSomebodyElse());
    else if (!of.empty() && of != "lists")
      Edit(editor, of);
  }

  static core::PuzzleData OfSomebodyElse() {
    core::PuzzleData puzzle = ExampleDraft();
    puzzle.Status = core::PuzzleStatus::Validated;
    puzzle.OwnerUsername = "Bob";
    puzzle.BestSolutionTurns = 3;
    puzzle.CommentsCount = 4;
    return puzzle;
  }

  void Edit(PuzzleEditorUI& editor, const std::string& of) {
    editor.ShowEditor(ExampleDraft());
    if (of == "tiles") return;
    if (of == "test" || of == "solved") return Test(editor, of == "solved");
    if (of == "states") {
      editor.tools().stateBrush = {StatusEffectType::Shield};
      editor.session().SetTab(SidebarTab::States);
    }
    editor.session().SelectPawn({true, 1});
    if (of == "picker") world().Find<PawnDetailPanel>()->addEffectButton->Invoke();
  }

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
  auto tile = [&](std::size_t x, std::size_t y) -> TileType& { return puzzle.Tiles[x + 10 * y]; };
  for (std::size_t y = 2; y < 8; ++y)
    for (std::size_t x = 2; x < 8; ++x) tile(x, y) = TileType::Normal;
  tile(5, 4) = TileType::Hole;
  tile(4, 5) = TileType::Energy;
  tile(2, 2) = TileType::KingStart;
  tile(3, 2) = TileType::PawnStart;
  tile(7, 7) = TileType::KingStartRed;
  tile(6, 7) = TileType::PawnStartRed;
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

void OlderEditorPanels::Swap() {
  auto board = engine::Load<PuzzleEditorBoardSO>(PuzzleEditorBoardSO::ResourcePath);
  auto states = engine::Load<PuzzleEditorStatesSO>(PuzzleEditorStatesSO::ResourcePath);
  auto play = engine::Load<PuzzlePlayScreenSO>(PuzzlePlayScreenSO::ResourcePath);
  std::array places{&board->brushPanelPrefab, &states->cardPrefab, &states->pickerPrefab, &states->brushPrefab,
                    &play->solutionPrefab};
  for (std::size_t i = 0; i < places.size(); ++i) std::swap(*places[i], _taken[i]);
}

void ShowPuzzleEditor(engine::World& world, const std::string& of) {
  StandIn::SignedIn(world);
  Object& object = world.Create("PuzzleAuthor");
  object.SurviveScenes();
  PuzzleAuthor& author = object.Add<PuzzleAuthor>();
  if (of == "older") author.older.emplace();
  author.Start(author.Show(of));
  match::HandOffs::PendingBootMode = match::GameMode::PuzzleEdit;
  engine::LoadScene("Game");
}

}  // namespace app
