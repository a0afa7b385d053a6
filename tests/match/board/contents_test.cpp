/*
 * Checks what lies on the board besides the pawns: planned moves and spells, aura zones, energy
 * orbs, bomb marks and the stages of countdowns. Most tests change the table's state, call Render
 * to bring the board in line with it, and then read names, animations, texts or sorting orders of
 * the objects that came out. Run lets time pass where an animation or a fade has to end first. The
 * countdown test needs no board, as it is pure arithmetic on a spell.
 */
#include "match/board/contents/aura_zones.h"
#include "match/board/contents/bomb_marks.h"
#include "match/board/contents/countdown_stages.h"
#include "match/board/contents/delayed_spell_visuals.h"
#include "match/board/contents/energy_orbs.h"
#include "match/board/contents/planned_views.h"
#include "match/board/parts/orb_controller.h"
#include "match/board/pawns/pawn_figure.h"
#include "match/board/table.h"

using namespace match;
using namespace core;

namespace {

// Looks at direct children alone and compares whole names.
int Count(const engine::Object& object, std::string_view name) {
  int count = 0;
  for (const engine::Object* child : object.Children()) count += child->Name() == name;
  return count;
}

// Takes the first skeleton found under the object, so the object has to exist and carry one.
std::string Playing(engine::Object* object) {
  return std::string(object->InChildren<engine::SkeletonGraphic>()->Animation());
}

}  // namespace

TEST_CASE("a pawn that plans to move stands on its target, and its ghost where it comes from") {
  Table table;
  Pawn& pawn = table.Place("wakz", {4, 4});
  table.Render();
  PlannedViews& plans = table.board->plans();
  plans.CreateGhostPawn(pawn, {6, 4});
  // A second plan for the same pawn replaces the first, which is why one move and one indicator
  // are left below.
  plans.CreateGhostPawn(pawn, {4, 7});
  BoardPawns& pawns = table.board->pawns();
  auto tile = [&] { return table.board->grid().WorldToGrid(pawns.GetPawnObject(pawn.Id)->transform().Position()); };
  CHECK(tile() == Position{4, 7});
  CHECK(table.OrderOf(pawn.Id) == table.board->grid().GetPawnSortingOrder({4, 7}));
  CHECK(plans.Moves().size() == 1);
  CHECK(Count(table.board->object(), "GhostIndicator") == 1);
  CHECK(plans.GetPawnIdForActionPosition({4, 4}) == pawn.Id);
  // Turning a pawn must not send it back to the tile in its state, which is still (4, 4).
  pawns.UpdatePawnFacing(pawn.Id, FacingDirection::East);
  CHECK(tile() == Position{4, 7});
  plans.HighlightPawnIndicators(pawn.Id);
  CHECK(plans.Moves()[0].indicator->Get<engine::SpriteRenderer>()->color == content::Get().indicators.futureMove.color);

  plans.CreateSpellIndicator(pawn.Id, {5, 5}, "a");
  plans.CreateSpellIndicator(pawn.Id, {5, 6}, "b");
  // This one belongs to another id and has to survive when the pawn's two indicators are destroyed
  // together.
  plans.CreateSpellIndicator("player1_wakz_01", {5, 7}, "a");
  plans.DestroySpellIndicator(pawn.Id);
  CHECK(plans.Spells().size() == 1);

  // Resolution starts from the real state: the pawn goes back to its tile, loses the turn to the
  // east made above, and all plans are dropped.
  table.board->ResetForResolution();
  CHECK(tile() == Position{4, 4});
  CHECK(pawns.GetPawnFacing(pawn.Id) == FacingDirection::North);
  CHECK(plans.Moves().empty());
  CHECK(plans.Spells().empty());
  CHECK(Count(table.board->object(), "GhostIndicator") == 0);
}

TEST_CASE("auras mark the tiles around their pawns, as far as there are any") {
  Table table;
  Pawn& pawn = table.Place("jeel", {0, 0});
  pawn.StatusEffects.push_back({StatusEffectType::Cristallisation, 2, -1});
  table.Render();
  // The zone is a square that reaches two tiles each way, without the pawn's own tile. In the
  // corner 3 * 3 - 1 = 8 tiles lie on the board, in the middle 5 * 5 - 1 = 24.
  CHECK(Count(table.board->object(), "AuraFreezing") == 8);
  CHECK(table.board->auras().PawnHasAura(pawn.Id));
  pawn.Position = {5, 5};
  table.Render();
  CHECK(Count(table.board->object(), "AuraFreezing") == 24);
  table.board->auras().FadeOutAuraZone(0.1f);
  table.Run(0.2f);
  CHECK(Count(table.board->object(), "AuraFreezing") == 0);
}

TEST_CASE("orbs appear once, and show what the chosen pawn would gain") {
  Table table;
  table.state.EnergyPickups = {{{1, 4}, 4}};
  table.Render();
  EnergyOrbs& orbs = table.board->orbs();
  // The orb is looked up anew each time, since rendering without its pickup takes it away.
  auto orb = [&] { return orbs.GetOrbControllerAt({1, 4}); };
  CHECK(Playing(&orb()->object()) == "orb_spawn");
  table.Render();  // nobody has seen it yet
  CHECK(Playing(&orb()->object()) == "orb_spawn");
  // Once a frame has passed the orb counts as seen. When it goes and comes back on the same tile,
  // it starts idle instead of appearing again.
  table.Run(0.1f);
  std::vector<core::EnergyPickup> pickups = std::exchange(table.state.EnergyPickups, {});
  table.Render();
  table.state.EnergyPickups = pickups;
  table.Render();
  CHECK(Playing(&orb()->object()) == "idle_orb2");
  CHECK(orb()->orbAnimation->sortingOrder == table.board->grid().GetPawnSortingOrder({1, 4}) - 2);
  orbs.SetOrbSortingBehindPawns(false);
  // Called twice on purpose: the order is set from the tile, not shifted from its last value, so
  // it stays at +3.
  orbs.SetOrbSortingBehindPawns(false);
  CHECK(orb()->orbAnimation->sortingOrder == table.board->grid().GetPawnSortingOrder({1, 4}) + 3);

  Pawn farmer;
  // With this effect the pickup of 4 shows as 8.
  farmer.StatusEffects.push_back({StatusEffectType::DoubleHarvest, 0, 1});
  orbs.UpdateOrbValuesForPawn(&farmer);
  CHECK(orb()->valueOrbeNormal->text == "8");
  CHECK(orb()->PlayCollectAnimation() > 0);
  // A second collection does nothing and lasts no time. From then on the text is frozen too:
  // without a pawn it would otherwise go back to 4.
  CHECK(orb()->PlayCollectAnimation() == 0);
  orbs.UpdateOrbValuesForPawn(nullptr);
  CHECK(orb()->valueOrbeNormal->text == "8");
}

TEST_CASE("an orb counts up, also after a death turned it") {
  Table table;
  table.state.EnergyPickups = {{{1, 4}, 2}};
  table.Render();
  OrbController& orb = *table.board->orbs().GetOrbControllerAt({1, 4});
  orb.ConvertToDeadOrb();
  orb.AnimateValueIncrease(5, 0.5f);
  // The amount is final at once, while the text takes half a second to get there.
  CHECK(orb.BaseAmount() == 5);
  table.Run(0.2f);
  CHECK(orb.valueOrbeDead->text != "5");
  table.Run(0.5f);
  CHECK(orb.valueOrbeDead->text == "5");
  table.Run(1);
  CHECK(orb.valueOrbeDead->color.a == 1);
}

TEST_CASE("a bomb mark shows whose it is") {
  Table table;
  BombMarks& marks = table.board->bombMarks();
  Position tile{3, 3};
  engine::Object* mark = marks.ShowBombMark("player1_tioo_0", tile, 0);
  REQUIRE(mark);
  CHECK(Playing(mark) == "blue");
  marks.SetBombMarkHighlight(true);
  CHECK(Playing(mark) == "surbrillance");
  // A tile has one mark for all who put a bomb there, so the second owner changes the animation of
  // the same object. Removing the first owner leaves the other's colour.
  CHECK(marks.ShowBombMark("player2_tioo_0", tile, 0) == mark);
  CHECK(Playing(mark) == "duo colo");
  marks.RemoveBombMark("player1_tioo_0", tile, 0);
  CHECK(Playing(mark) == "red");
  CHECK_FALSE(marks.HasLocalBombMarkAt(tile));
  marks.SetBombMarkForced(tile, true);
  CHECK(Playing(mark) == "surbrillance");
  table.state.BombMarks = {{"player1_tioo_0", {1, 1}}};
  // Rendering takes the marks from the state, so those shown by hand on the first tile disappear.
  table.Render();
  CHECK_FALSE(marks.HasBombMark("player2_tioo_0", tile));
  CHECK(marks.HasLocalBombMarkAt({1, 1}));
  // A spectator has no local marks, though the colours still go by the viewer's side.
  table.isSpectator = true;
  CHECK_FALSE(marks.HasLocalBombMarkAt({1, 1}));
  table.viewer = "player2";  // whose recorded match it is
  CHECK(Playing(marks.ShowBombMark("player2_tioo_0", tile, 0)) == "blue");
}

TEST_CASE("some countdowns walk through their stages within two turns") {
  content::SpellSO spell;
  spell.Delay = 1;
  CHECK(CountdownStages::AtCast(&spell) == 1);
  spell.countdownStates = {{.turnsRemaining = 3}, {.turnsRemaining = 1}};
  // Without stages the count is the delay itself. With stages at 3 and 1 and a delay of one turn,
  // it begins at 3, shows 2 during preparation and 1 before the turn of impact.
  CHECK(CountdownStages::AtCast(&spell) == 3);
  CHECK(CountdownStages::DuringPreparation(&spell, 1) == 2);
  CHECK(CountdownStages::BeforeImpactTurn(&spell, 1) == 1);
  spell.Delay = 2;
  CHECK(CountdownStages::DuringPreparation(&spell, 2) == 2);
  CHECK(CountdownStages::AtCast(nullptr) == 0);
}
