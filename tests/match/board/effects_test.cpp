/*
 * Checks the badges that show a pawn's effects, and the texts that describe them. Effects come in
 * two ways: through the state and Render, or straight through PawnEffects, which changes the shown
 * pawn and plays animations. Before they are arranged, effects derived from the pawn's numbers are
 * added and like ones are grouped, so the count of badges can differ from the count of effects. An
 * expired badge stays until its animation is over, hence the half seconds between checks.
 */
#include "engine/skeleton/skeleton_copy.h"
#include "engine/text/text.h"
#include "match/board/board_grid.h"
#include "match/board/parts/pawn_effect_display.h"
#include "match/board/parts/status_effect_grouper.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/board/table.h"

using namespace match;
using namespace core;
using enum StatusEffectType;

namespace {

// A table with one pawn whose badges are looked at. The pawn is kept as an id and looked up at
// each use, so nothing held here goes stale when tests place more pawns. Have replaces all of its
// effects and renders; before the first rendering there is no figure to look at.
struct Badges : Table {
  Badges() : pawn(Place("huz", {4, 4}).Id) {}
  void Have(StatusEffects effects) {
    state.RequirePawn(pawn).StatusEffects = effects;
    Render();
  }
  engine::Object& Figure() { return *board->pawns().GetPawnObject(pawn); }
  // The arrangement that shows, and the texts in it: "Etat-2 +2 1".
  std::string Shown() {
    // The first active arrangement decides; with none active the result is empty.
    for (engine::Object* arrangement : Figure().Find("Badges")->Children()) {
      if (!arrangement->IsActive()) continue;
      std::string shown(arrangement->Name());
      for (auto* text : arrangement->AllInChildren<engine::Text>()) shown += " " + text->text;
      return shown;
    }
    return "";
  }
  base::Name pawn;
};

}  // namespace

TEST_CASE("badges are arranged by their number") {
  Badges badges;
  badges.Have({});
  CHECK(badges.Shown() == "");
  badges.Have({{Shield, 2, -1}});
  CHECK(badges.Shown() == "Etat-1 +2");
  badges.Have({{Shield, 2, -1}, {Stun, 0, 3}});
  // The shield shows its value and the stun its turns. The order of the badges isn't that of the
  // list: the shield was given first and comes second.
  CHECK(badges.Shown() == "Etat-2 3 +2");
  badges.Have({{Shield, 2, -1}, {Stun, 0, 3}, {DuelMalus, 1, 1}});
  CHECK(badges.Shown().starts_with("Etat-2+"));
  CHECK(badges.Shown().ends_with("+1"));
}

TEST_CASE("each loss of a shield shows, and the last one breaks it") {
  Badges badges;
  // The number and the effect are both set, as the loss is counted on the pawn while the badge
  // shows it.
  badges.state.RequirePawn(badges.pawn).Shield = 2;
  badges.Have({{Shield, 2, -1}});
  PawnEffects& effects = badges.board->effects();
  effects.DecrementPawnShield(badges.pawn);
  CHECK(badges.Shown() == "Etat-1 +1");
  effects.DecrementPawnShield(badges.pawn);
  // The last point doesn't count down to 0: the badge keeps +1 while it breaks, and is gone after
  // the animation.
  CHECK(badges.Shown() == "Etat-1 +1");
  badges.Run(0.5f);
  CHECK(badges.Shown() == "");

  // No shield is in the list this time, so its badge comes from the number alone. Two badges now
  // leave together, and neither ending may bring the other back.
  badges.state.RequirePawn(badges.pawn).Shield = 1;
  badges.Have({{Stun, 0, 2}});
  effects.DecrementPawnShield(badges.pawn);
  effects.PlayEffectExpireAnimation(badges.pawn, Stun);  // at the same time
  badges.Run(0.5f);
  CHECK(badges.Shown() == "");
}

TEST_CASE("duel bonuses pile up, other effects replace their like") {
  Badges badges;
  badges.Have({});
  PawnEffects& effects = badges.board->effects();
  for (int i = 0; i < 2; ++i) {
    effects.ShowStatusEffectOnPawn(badges.pawn, DuelBonus, 1, 2, "x");
    effects.ShowStatusEffectOnPawn(badges.pawn, Stun, 0, 2, "x");
  }
  // Two bonuses and one stun: the second stun took the place of the first.
  CHECK(badges.board->pawns().Find(badges.pawn)->data.StatusEffects.size() == 3);
  effects.PlayEffectExpireAnimation(badges.pawn, Stun);
  CHECK(badges.Shown().starts_with("Etat-2"));
  badges.Run(0.5f);
  // The bonuses share a badge that shows their sum, 1 + 1.
  CHECK(badges.Shown() == "Etat-1 +2");
}

TEST_CASE("the marks of a dead predator go, but not from its own side") {
  Badges badges;
  // Ids are taken at once, so the second placing can't spoil a reference to the first pawn.
  base::Name joel = badges.Place("joel", {1, 1}, "player2").Id, friendly = badges.Place("sakor", {2, 1}, "player2").Id;
  // The fifth value names who set the mark. The friendly pawn gets its mark in the state before
  // Have renders, so both pawns carry one on the board.
  badges.state.RequirePawn(friendly).StatusEffects = {{PredatorMark, 0, 2, {}, joel}};
  badges.Have({{PredatorMark, 0, 2, {}, joel}, {Stun, 0, 2}});
  badges.board->effects().ClearPredatorMarksOfDeadJoel(joel);
  auto has = [&](base::Name id) { return badges.board->pawns().Find(id)->data.HasEffect(PredatorMark); };
  CHECK_FALSE(has(badges.pawn));
  CHECK(has(friendly));
}

TEST_CASE("badges hang beside the head of whoever stands behind another, and a king shines through that one") {
  Badges badges;
  base::Name king = badges.Place("king", {7, 7}).Id;
  auto before = [&](Position tile) {  // the tile that is nearer to the viewer
    auto height = [&](Position step) { return badges.board->grid().GridToWorld(tile + step).y; };
    // Of the four diagonal neighbours, the one whose place in the world is lowest.
    return tile + std::ranges::min({Position{1, 1}, {1, -1}, {-1, 1}, {-1, -1}}, {}, height);
  };
  auto heightOfBadges = [&] { return badges.Figure().Find("Badges")->transform().LocalPosition().y; };
  // Measured from the king's own order, so that the figures compare wherever the king stands.
  auto orderOfKing = [&] {
    return badges.board->pawns().GetPawnObject(king)->InChildren<engine::SkeletonCopy>()->sortingOrder -
           badges.OrderOf(king);
  };
  badges.Have({{Shield, 1, -1}});
  badges.Run(0.1f);
  CHECK(heightOfBadges() < 0);
  CHECK(orderOfKing() < 30);
  badges.Place("wakz", before({4, 4}));
  base::Name hiding = badges.Place("sakor", before({7, 7})).Id;
  badges.Render();
  badges.Run(0.1f);
  CHECK(heightOfBadges() > 2);
  // Both sides are relative to the king: its copy has to be drawn above the pawn that hides it.
  CHECK(orderOfKing() > badges.OrderOf(hiding) - badges.OrderOf(king));
}

TEST_CASE("badges step back behind animations until the last one ends") {
  Badges badges;
  badges.Have({{Shield, 1, -1}});
  auto* display = badges.Figure().Get<PawnEffectDisplay>();
  auto order = [&] { return badges.Figure().Find("Badges/Etat-1")->Get<engine::SpriteRenderer>()->sortingOrder; };
  display->SetSortingOrder(1000);
  // Badges lie 150 above the pawn's order, and 50 above it while they duck.
  CHECK(order() == 1150);
  display->DuckForAnimation(0.5f);
  display->DuckForAnimation(1);
  // After 0.7 seconds the first duck is over but the second isn't, so the badges must stay back.
  // At 1.2 both have ended.
  badges.Run(0.7f);
  CHECK(order() == 1050);
  badges.Run(0.5f);
  CHECK(order() == 1150);
}

TEST_CASE("what follows from a pawn's numbers shows as an effect, too") {
  Pawn pawn;
  pawn.Shield = 2;
  pawn.MobilityBonus = -1;
  auto effects = StatusEffectGrouper::BuildDisplayEffects(pawn);
  REQUIRE(effects.size() == 2);
  CHECK(effects[0].Type == Shield);
  CHECK(effects[0].RemainingTurns == 0);  // of an aura, which may not give it again
  // A negative bonus becomes a debuff with a positive value.
  CHECK(effects[1].Type == MobilityDebuff);
  CHECK(effects[1].Value == 1);
  pawn.StatusEffects = {{Shield, 1, 2}, {MobilityDebuff, 3, 1}};
  // Effects already in the list aren't derived a second time from the numbers.
  CHECK(StatusEffectGrouper::BuildDisplayEffects(pawn).size() == 2);
}

TEST_CASE("descriptions take values and turns") {
  auto format = &StatusEffectGrouper::FormatDescription;
  // In a text with {0}, endless turns count as 0 and {value} is left as it stands.
  CHECK(format("encore {0}, {value}", 3, -1) == "encore 0, {value}");
  // With no turns left, the duration leaves nothing behind.
  CHECK(format("+{value}{duration}", 3, 0) == "+3");
  auto groups = StatusEffectGrouper::Group({{DuelBonus, 2, 2}, {Stun, 0, 1}, {DuelBonus, -1, -1}});
  REQUIRE(groups.size() == 2);
  std::string text = StatusEffectGrouper::BuildGroupedTooltipDescription(groups[0], "Total {value}");
  // The total is 2 - 1 = 1. Below a blank line follows one line for each effect of the group, with
  // -1 turns shown as ∞.
  CHECK(text.starts_with("Total 1\n\n+2 ("));
  CHECK(text.ends_with("\n-1 (∞)"));
}
