/*
 * Checks the figures that stand for pawns on the board: which pawns get one, where it stands, how
 * it is sorted, coloured and animated, and what is attached to it. A figure is built from the
 * pawn's state by Render, and built again when the pawn turns. Therefore much here is about what
 * must survive that change, and objects are fetched by the pawn's id after each step instead of
 * being kept. Highlights, plans and name labels are driven through the board's parts or the
 * signals of the planning input.
 */
#include "engine/graphics/sprite_renderer.h"
#include "engine/skeleton/skeleton_copy.h"
#include "engine/text/text.h"
#include "match/board/contents/energy_orbs.h"
#include "match/board/contents/planned_views.h"
#include "match/board/parts/pawn_name_label.h"
#include "match/board/pawns/champion.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/board/pawns/pawn_highlights.h"
#include "match/board/pawns/pawn_names.h"
#include "match/board/table.h"

using namespace match;
using namespace core;
using enum FacingDirection;

namespace {

// The figure is looked up on each call, since turning a pawn replaces its object.
std::string Playing(Table& table, base::Name pawnId) {
  return std::string(PawnFigure(table.board->pawns().GetPawnObject(pawnId)).Playing());
}

}  // namespace

// The part before the first underscore goes, and a last part that is a number goes too.
// Underscores within the name stay, so p1_ice_queen_12 gives ice_queen. An id without any
// underscore is returned whole.
TEST_CASE("the champion stands between the player and the number") {
  CHECK(ChampionIdOf("p1_narkuss_0") == "narkuss");
  CHECK(ChampionIdOf("p1_king") == "king");
  CHECK(ChampionIdOf("p1_ice_queen") == "ice_queen");
  CHECK(ChampionIdOf("p1_ice_queen_12") == "ice_queen");
  CHECK(ChampionIdOf("alone") == "alone");
}

TEST_CASE("what belongs to a pawn lies around it, and moves along") {
  Table table;
  Pawn& pawn = table.Place("wakz", {9, 0});
  pawn.Level = EvolutionLevel::Silver;
  table.Render();
  // All parts are sorted by fixed distances from the pawn's order, so they have to move together
  // when it changes. A part left behind would slip under or over a neighbouring pawn.
  auto check = [&](int order) {
    CHECK(table.OrderOf(pawn.Id) == order);
    CHECK(table.OrderOf(pawn.Id, "Indicator") == order - 2);
    CHECK(table.OrderOf(pawn.Id, "Aura") == order + 1);
    CHECK(table.OrderOf(pawn.Id, "NameLabel") == order + 200);
  };
  check(1327);
  // Only the order is updated here; the pawn's state still says (9, 0).
  table.board->pawns().UpdatePawnSortingOrder(pawn.Id, {0, 9});
  check(1030);
}

TEST_CASE("a champion without a figure is a disc, sorted like any other") {
  Table table;
  Pawn& pawn = table.Place("wakz", {9, 0});
  // Renamed before the first rendering, so that no figure of the old champion is built.
  pawn.Id = "player1_nobody_0";
  pawn.StatusEffects = {{StatusEffectType::Shield, 2, -1}};
  table.Render();
  auto check = [&](int order) {
    engine::Object& disc = *table.board->pawns().GetPawnObject(pawn.Id);
    CHECK(disc.Get<engine::SpriteRenderer>()->sortingOrder == order + 10);
    CHECK(table.OrderOf(pawn.Id, "Indicator") == order - 2);
    // The badge's text lies 153 above the pawn's order, just as if there were a skeleton.
    CHECK(disc.Find("Badges/Etat-1")->InChildren<engine::Text>()->sortingOrder == order + 153);
  };
  check(1327);
  table.board->pawns().UpdatePawnSortingOrder(pawn.Id, {0, 9});
  check(1030);
}

TEST_CASE("a pawn that was see-through looks as before") {
  Table table;
  Pawn& pawn = table.Place("wakz", {4, 4});
  table.state.EnergyPickups = {{{4, 4}, 2}};
  table.Render();
  // The alpha of every graphic under the pawn, compared exactly: what was see-through has to come
  // back to its old value, not merely close to it.
  auto alphas = [&] {
    std::vector<float> all;
    for (auto* graphic : table.board->pawns().GetPawnObject(pawn.Id)->AllInChildren<engine::Graphic>())
      all.push_back(graphic->color.a);
    return all;
  };
  std::vector<float> before = alphas();
  // The pawn stands on the orb's tile, so it fades to let the orb be seen.
  table.board->orbs().SetPawnTransparentForOrb(&pawn);
  CHECK(alphas() != before);
  table.board->orbs().SetPawnTransparentForOrb(nullptr);
  CHECK(alphas() == before);
  // The planned tile decides, not the one in the state: the pawn now stands at (6, 4) and has
  // nothing to uncover.
  table.board->plans().CreateGhostPawn(pawn, {6, 4});  // where no energy lies
  table.board->orbs().SetPawnTransparentForOrb(&pawn);
  CHECK(alphas() == before);
}

TEST_CASE("only living pawns that are seen stand on the board") {
  Table table;
  // Off the board, dead, and alive on a tile: the last alone gets a figure.
  table.Place("wakz", Position::None);
  table.Place("jeel", {1, 1}).IsAlive = false;
  table.Place("huz", {2, 2});
  table.Render();
  CHECK(table.board->pawns().All().size() == 1);
}

TEST_CASE("the viewer's own side always has the first colour") {
  Table table;
  table.state.Players = {
      {.Id = "a"}, {.Id = "b", .SlotIndex = 1}, {.Id = "c", .SlotIndex = 2}, {.Id = "d", .SlotIndex = 3}};
  table.viewer = "c";
  BoardSides& sides = table.board->sides();
  // The viewer sits in the third slot, yet gets the first colour, and the first player gets the
  // third in return. An id that isn't among the players gets the second.
  CHECK(sides.GetTeamColor("c") == table.board->player1Color);
  CHECK(sides.GetTeamColor("a") == table.board->player3Color);
  CHECK(sides.GetTeamColor("stranger") == table.board->player2Color);
}

TEST_CASE("a pawn that appears on a tile stays there as it turns, wherever its state knows it") {
  Table table;
  Pawn& pawn = table.Place("wakz", {4, 4});
  BoardPawns& pawns = table.board->pawns();
  // Shown at (6, 2) while the state says (4, 4). Turning builds the figure again, and taking the
  // tile from the state would make the pawn jump.
  pawns.SpawnPawnAtPosition(pawn, {6, 2});
  auto place = [&] { return pawns.GetPawnObject(pawn.Id)->transform().Position(); };
  base::Vec3 before = place();
  pawns.UpdatePawnFacing(pawn.Id, West);
  CHECK(place() == before);
  CHECK(pawns.Find(pawn.Id)->Tile() == Position{6, 2});
}

TEST_CASE("a pawn that turns keeps its size, its colour and what it was doing") {
  Table table;
  base::Name id = table.Place("wakz", {4, 4}).Id;
  table.Render();
  BoardPawns& pawns = table.board->pawns();
  CHECK(pawns.GetPawnFacing(id) == North);
  // Looped and at double speed; both the animation and its speed have to pass to the new figure.
  CHECK(table.board->animations().PlayPawnStateAnimation(id, PawnStateAnim::Walk, true, 2));
  table.Run(0.2f);
  pawns.TintPawn(id, {1, 0.5f, 0.5f});
  pawns.GetPawnObject(id)->transform().SetLocalScale(0.7f);
  // The reference becomes empty when its object is destroyed, and so tells whether the figure was
  // replaced.
  engine::Ref<engine::Object> before = pawns.GetPawnObject(id);

  // Turning to where it already looks changes nothing, and the object stays.
  pawns.UpdatePawnFacing(id, North);
  CHECK(before);
  pawns.UpdatePawnFacing(id, East);
  // The new facing has other animations, so there is a new object. Scale, tint and the walk have
  // to be carried over to it.
  CHECK_FALSE(before);
  engine::Object* now = pawns.GetPawnObject(id);
  CHECK(now->transform().LocalScale().x == 0.7f);
  CHECK(now->InChildren<engine::SkeletonGraphic>()->color.g == 0.5f);
  CHECK(Playing(table, id) == "pawn_east_WALK");
  CHECK(now->InChildren<engine::SkeletonGraphic>()->State()->Current()->timeScale == 2);
}

TEST_CASE("an invisible pawn does everything invisibly") {
  Table table;
  Pawn& pawn = table.Place("wakz", {4, 4});
  pawn.StatusEffects.push_back({StatusEffectType::Invisibility, 0, 2});
  table.Render();
  // Each animation has a twin with _INV at its end. Hits and a refresh to another level have to
  // choose it as well, until the pawn is made visible.
  CHECK(Playing(table, pawn.Id) == "pawn_north_IDLE_INV");
  CHECK(table.board->animations().PlayPawnStateAnimation(pawn.Id, PawnStateAnim::Hit));
  CHECK(Playing(table, pawn.Id) == "pawn_north_HIT_INV");
  table.board->pawns().RefreshPawnVisual(pawn.Id, EvolutionLevel::Gold);
  CHECK(Playing(table, pawn.Id) == "pawn_north_IDLE_INV");
  table.board->animations().SetPawnVisible(pawn.Id);
  CHECK(Playing(table, pawn.Id) == "pawn_north_IDLE");
}

TEST_CASE("state animations are named after the idle one") {
  // The word for idle is found in any of these spellings and replaced by the state's. A name
  // without it gives nothing to build on, and the result is empty.
  CHECK(PawnFigure::StateAnimName("fox_Idle", PawnStateAnim::Hit) == "fox_HIT");
  CHECK(PawnFigure::StateAnimName("breathing", PawnStateAnim::Hit).empty());
  CHECK(PawnFigure::IsInvisibleAnim("idle_Inv_South"));
  // The mark counts in the middle of a name, but not in small letters.
  CHECK_FALSE(PawnFigure::IsInvisibleAnim("idle_inv"));
}

TEST_CASE("the outline follows its pawn, also when that one turns") {
  Table table;
  base::Name id = table.Place("wakz", {4, 4}).Id;
  table.Render();
  auto outline = [&] { return table.board->object().InChildren<engine::SkeletonCopy>(); };
  table.board->highlights().SetPawnOutline(id);
  REQUIRE(outline());
  // Hidden until a frame has given it the pose of its pawn.
  CHECK_FALSE(outline()->isVisible);
  table.Run(0.1f);
  CHECK(outline()->isVisible);
  CHECK(outline()->sortingOrder == table.OrderOf(id) - 1);
  table.board->pawns().UpdatePawnFacing(id, East);
  // The figure that the outline copied is gone after the turn. Within a frame it has to take the
  // new one as its source, and to lie one step behind the pawn again.
  table.Run(0.1f);
  REQUIRE(outline());
  CHECK(outline()->source->Animation() == "pawn_east_IDLE");
  table.board->highlights().ClearPawnOutline();
  CHECK_FALSE(outline());
}

TEST_CASE("names show for the pawn under the pointer and the selected one") {
  Table table;
  PlanningInput& input = table.world.Create("Input").Add<PlanningInput>();
  Pawn &a = table.Place("wakz", {4, 4}), &b = table.Place("jeel", {2, 2});
  table.Render();
  table.Run(0.1f);
  auto isShown = [&](const Pawn& pawn) {
    return table.board->pawns().GetPawnObject(pawn.Id)->InChildren<PawnNameLabel>()->IsVisible();
  };
  input.OnPawnHovered.Raise(a);
  input.OnPawnSelected.Raise(a);
  input.OnPawnUnhovered.Raise();
  // The pointer has left, but the selection still holds the name.
  CHECK(isShown(a));
  // No deselection is raised in between, so choosing another pawn has to hide the former name by
  // itself.
  input.OnPawnSelected.Raise(b);
  CHECK_FALSE(isShown(a));
  CHECK(isShown(b));
  input.OnPawnDeselected.Raise();
  CHECK_FALSE(isShown(b));
}

TEST_CASE("the nearest enemy king counts, the first of two") {
  Table table;
  table.Place("king", {0, 0});
  table.Place("king", {5, 5}, "player2");
  table.Render();
  // The player's own king stands on the very tile asked about and would be nearest if sides were
  // ignored.
  CHECK(table.board->pawns().GetNearestEnemyKingPosition("player1", {0, 0}) == Position{5, 5});
  CHECK(table.board->pawns().GetKingPosition("player2") == Position{5, 5});
  // A player without a king gives no position instead of a made-up one.
  CHECK_FALSE(table.board->pawns().GetKingPosition("player3"));
}

TEST_CASE("without a map the ground is plain squares") {
  Table table;
  table.board->mapManager = nullptr;
  table.board->groundTilemap = table.world.Create("Ground");
  table.board->groundTile = engine::Load<engine::Sprite>("board/disc");
  table.Render();
  // Rendered twice on purpose: the 10 * 10 squares must not be laid a second time.
  table.Render();
  CHECK(table.board->groundTilemap->ChildCount() == 100);
}
