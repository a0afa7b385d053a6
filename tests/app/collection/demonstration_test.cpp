/*
 * Plays spell previews in a running game and checks the steps they report, the board they show and
 * what remains after they stop. InTheatre listens to two signals of the preview controller, so a
 * test starts a preview, lets game time pass with Run or RunUntil, and then reads steps, cycles
 * and the pawns on the preview board. The layout and island tests need no game and call plain
 * functions with worked coordinates. The last two tests reach the same previews through clicks in
 * the collection, and check the window's placement by numbers.
 */
#include "app/collection/in_collection.h"
#include "features/collection/preview/preview_window.h"
#include "features/spell_demo/generated_preview.h"
#include "match/board/board_grid.h"
#include "match/board/pawns/board_pawns.h"
#include "ui/sound/sound_manager.h"

using namespace features;
using core::Position, core::SpellShape;

namespace {

struct InTheatre : RunningGame {
  SpellPreviewController& theatre = *SpellPreviewController::InScene(world());
  // Pairs of case index and turn, in the order they were reported. A test that plays several
  // previews must clear them, and cycles, before the next one.
  std::vector<std::pair<int, int>> steps;
  int cycles = 0;

  InTheatre() {
    step = 0.25;
    theatre.CycleCompleted.Connect([this] { ++cycles; });
    theatre.StepChanged.Connect([this](auto*, int caseIndex, int, int turn) { steps.emplace_back(caseIndex, turn); });
  }
  match::BoardPawns& pawns() { return theatre.previewBoardRenderer->pawns(); }
  int Indicators() {
    // Counts by object name, so an indicator under another name would be missed here.
    auto children = theatre.previewBoardRenderer->object().Children();
    return static_cast<int>(std::ranges::count(children, "PreviewIndicator", &Object::Name));
  }
  void Show(base::Name champion, base::Name spell, base::Name skin = {}) {
    theatre.PreviewSpell(content::Get().pawns.GetPawnById(champion), content::Get().pawns.GetSpellSOById(spell), skin);
  }
};

bool Has(const Cells& cells, Position cell) { return std::ranges::count(cells, cell); }

}  // namespace

TEST_CASE("every spell's demonstration plays all its steps in view, and leaves nothing behind") {
  InTheatre game;
  ui::SoundManager::Instance();  // it stays, once the first sound has called for it
  // Taken before the first preview, so whatever StopPreview leaves in the world shows as a surplus
  // of roots.
  std::size_t scenes = 0, roots = game.world().Roots().size();
  for (const content::PawnSO* champion : content::Get().pawns.allPawns)
    for (const content::SpellSO& spell : champion->spells) {
      INFO(champion->pawnId.String(), " ", spell.Id.String());
      REQUIRE(SpellPreviewController::HasPreview(champion, &spell));
      game.steps.clear();
      game.cycles = 0;
      game.theatre.PreviewSpell(champion, &spell);
      // A pawn may have no object, and then there is no position to look for in the camera's view.
      for (match::BoardPawn& pawn : game.pawns().All())
        if (pawn.object) CHECK(game.theatre.previewCamera->Seen().Contains(pawn.object->transform().Position().Flat()));
      game.RunUntil([&] { return game.cycles == 1; }, 90);

      // The expected order is case by case and turn by turn: two cases of 2 and 1 steps give
      // (0,0), (0,1), (1,0).
      std::vector<std::pair<int, int>> all;
      for (int index = 0; index < game.theatre.CaseCount(); ++index, ++scenes)
        for (int turn = 0; turn < game.theatre.StepCount(index); ++turn) all.emplace_back(index, turn);
      // When the cycle is reported as complete the preview has already begun again, so its first
      // step stands at the end of the list once more.
      all.emplace_back(0, 0);
      CHECK(game.steps == all);
      game.theatre.StopPreview();
      CHECK(game.world().Roots().size() == roots);
    }
  // Scenes has grown by one per case over the spells of the whole catalogue, so a demonstration
  // that no spell plays makes the totals differ.
  CHECK(scenes == content::Get().demonstrations.All().size());
  CHECK(!game.logged.Has("[SpellPreview]"));
}

TEST_CASE("a jump plays the turns before it unseen, and a pause holds the next one") {
  InTheatre game;
  game.Show("narkuss", "banana", "primordialNarkuss");
  CHECK(game.Indicators() > 9);
  CHECK(game.pawns().Find("player1_narkuss_0")->data.SkinId == base::Name("primordialNarkuss"));

  // Numbers past the end are brought back into range: case 5, turn 9 ends up as case 1, turn 1.
  // Further down, turn -3 becomes turn 0 in the same way.
  game.theatre.JumpTo(5, 9);
  CHECK(game.steps.back() == std::pair(1, 1));
  CHECK(game.Indicators() == 0);
  CHECK(game.pawns().GetKingPosition("player2") == Position{8, 9});

  game.theatre.JumpTo(1, -3);
  game.theatre.Paused = true;
  // Far longer than a step needs: without the pause the preview would have moved on, as it does
  // within 0.5 once the pause is lifted.
  game.Run(20);
  CHECK(game.steps.back() == std::pair(1, 0));
  game.theatre.Paused = false;
  game.Run(0.5);
  CHECK(game.steps.back() == std::pair(1, 1));

  // A scenario played by itself has no cases, so the jump finds nothing to go to and must not keep
  // the scene from finishing its cycle.
  game.theatre.PreviewScenario(*content::Get().demonstrations.Get("wakz", "laser"));
  game.theatre.JumpTo(0, 0);
  CHECK(game.theatre.CaseCount() == 0);
  game.RunUntil([&] { return game.cycles == 1; }, 30);
}

TEST_CASE("a spell without a scene is cast into the void, then onto dummies") {
  InTheatre game;
  // A copy, so that the new id doesn't change the shared catalogue. The arrow is looked up in the
  // copy's own spells, and both must live as long as the preview uses them.
  content::PawnSO champion = *content::Get().pawns.GetPawnById("wakz");
  champion.pawnId = "stranger";
  auto arrow = std::ranges::find(champion.spells, base::Name("arrow"), &content::SpellSO::Id);
  game.theatre.PreviewSpell(&champion, &*arrow);
  // The caster stands alone during the first cycle; the dummies are there once that cycle is
  // complete.
  CHECK(game.pawns().All().size() == 1);
  game.RunUntil([&] { return game.cycles == 1; }, 30);
  REQUIRE(game.pawns().GetPawnObject("player2_narkuss"));
  game.RunUntil([&] { return !IsActive(game.pawns().GetPawnObject("player2_narkuss")); }, 30);
  CHECK(game.cycles == 1);  // the arrow came down a turn later
  game.theatre.StopPreview();

  CHECK(!SpellPreviewController::HasPreview(&champion, content::Get().pawns.GetSpellSOById("god")));
}

TEST_CASE("a generated preview lies around the middle of the board") {
  struct Row {
    SpellShape shape;
    int range, width, height;
    bool isOnSelf;
    PreviewLayout layout;
  };
  // The range separates the two positions: Diamond with range 3 goes from {7, 5} to {7, 8}. Range
  // 12 gives {7, 10}, just 5 further, which equals the last argument. A spell on oneself has both
  // positions at {7, 7}, the middle of a board of 15.
  for (const Row& row : {Row{SpellShape::Diamond, 3, 1, 1, false, {{7, 5}, {7, 8}, 1, 2}},
                         {SpellShape::Rectangle, 0, 5, 5, true, {{7, 7}, {7, 7}, 2, 2}},
                         {SpellShape::Line, 1, 1, 4, false, {{7, 5}, {7, 6}, 0, 2}},
                         {SpellShape::Rectangle, 12, 1, 1, false, {{7, 5}, {7, 10}, 0, 2.5f}}}) {
    core::Spell spell;
    spell.Shape = row.shape;
    spell.Range = row.range;
    spell.AreaWidth = row.width;
    spell.AreaHeight = row.height;
    spell.SelfTarget = row.isOnSelf;
    CHECK(ComputePreviewLayout(spell, 15, 5) == row.layout);
  }
}

TEST_CASE("an island is the rectangle around the action, rounded off where nobody stands") {
  Cells island = CutIsland({{7, 4}, {7, 8}, {8, 9}, {7, 6}}, {{7, 8}}, 1, 15);
  // The action spans columns 7 to 8 and rows 4 to 9. A margin of 1 makes that 6 to 9 and 3 to 10,
  // so 4 * 8 cells, less the four corners and the cell {7, 8} that the second list cuts out.
  CHECK(island.size() == 4 * 8 - 4 - 1);
  // The cells come row by row: {6, 3} is a rounded corner, which leaves {7, 3} as the first.
  CHECK(island.front() == Position{7, 3});
  CHECK(!Has(island, {7, 8}));
  // {0, 0} is a corner of the rectangle too, but it stays because it belongs to the action.
  CHECK(Has(CutIsland({{0, 0}, {3, 3}}, {}, 1, 15), {0, 0}));
  // The margin ends at the board's edge, which leaves columns 0 to 1 and rows 4 to 6. So narrow a
  // rectangle keeps its corners.
  CHECK(CutIsland({{0, 5}}, {}, 1, 15).size() == 2 * 3);
  // Columns run from 0 to 14, so 15 and -1 are both outside and contribute nothing.
  CHECK(CutIsland({{15, 2}, {-1, 4}}, {}, 1, 15).empty());
}

TEST_CASE("the window of a spell steps through its cases, folds its description and closes alone") {
  InCollection game({.language = "de"});
  game.Do("click Spell0; wait 0.4");
  CHECK(game.Shows("Die Banane tötet"));
  CHECK(game.Shows("BEISPIEL 2"));
  CHECK(!game.IsActive("ChampionNavNext"));
  SpellPreviewController& theatre = *game.world().Find<SpellPreviewController>();

  // Stepping by hand leaves the pause in force, while the click on a bar further down ends it.
  game.Do("click Pause; click PreviousStep; wait 0.1");
  CHECK(game.Shows("Die zweite Banane"));
  CHECK(theatre.Paused);
  game.Do("click NextStep; wait 0.1");
  CHECK(game.Shows("Die Banane tötet"));
  game.Do("click Bar(Copy); wait 0.1");
  CHECK(!theatre.Paused);

  game.Do("click PreviewTab2; wait 0.1");
  CHECK(game.Shows("Banane und Laser"));
  CHECK(!game.Shows("BEISPIEL 2"));
  // Measured before folding, since the picture grows into the room that the description gives up.
  float height = game.panel().preview->spellPreviewImage->transform().Size().y;
  game.Do("click Fold; wait 0.1");
  CHECK(game.panel().preview->spellPreviewImage->transform().Size().y > height);

  // Escape takes away the window and its camera but leaves the page open. Back, at the end, leaves
  // the page with the window still open, and the camera must go off then as well.
  game.Do("key Escape; wait 0.4");
  CHECK(game.navigator().IsPageActive("Collection"));
  CHECK(!theatre.previewCamera->IsOn());
  game.Do("click PlayPreview; wait 0.4");
  CHECK(game.Shows("Beschreibung"));
  game.Do("click Back; wait 0.6");
  CHECK(!theatre.previewCamera->IsOn());
}

TEST_CASE("the window of a spell takes the middle of the room that there is") {
  SpellPreviewWindow window;
  // From 100 to 1300 the middle is 700, and 700 - 900 / 2 = 250. From 100 to 600 there is less
  // room than the width of 640: centring would give 350 - 320 = 30, yet x is 120, so the window
  // stays right of the left bound and runs over the other one.
  CHECK(window.PlaceBetween(100, 600).width == 640);
  CHECK(window.PlaceBetween(100, 600).x == 120);
  CHECK(window.PlaceBetween(100, 1300).width == 900);
  CHECK(window.PlaceBetween(100, 1300).x == 250);
}
