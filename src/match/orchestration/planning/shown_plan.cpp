/*
 * Redraws the local player's plan on the board by comparing what the views show now with what the
 * plan asks for. ShowPlan builds one OwnPlan and hands it to four functions, for moves, spells,
 * revivals and summons. Each derives its wanted list and gives Match a test for sameness, a way to
 * remove and a way to add. Nothing is remembered here between calls: the views themselves are the
 * record of what is shown.
 */
#include "match/orchestration/planning/shown_plan.h"

#include <algorithm>

#include "content/catalogues.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/planned_views.h"
#include "match/orchestration/planning/own_plan.h"

namespace match {
namespace {

using core::ActionType, core::GameAction;

// Takes away what is no longer wanted and adds what is missing. Lists are copied, as both calls change them.
template <class Shown, class Wanted, class Same, class Remove, class Add>
void Match(std::span<const Shown> views, const std::vector<Wanted>& wanted, Same same, Remove remove, Add add) {
  const std::vector<Shown> shown(views.begin(), views.end());
  // Removal comes before adding. A ghost of a pawn at (2,3) that is now wanted at (2,4) counts as
  // not the same, so it is destroyed first and then made anew. As ghosts are destroyed by the
  // pawn's id alone, the other order could hit the new one.
  for (const Shown& view : shown)
    if (std::ranges::none_of(wanted, [&](const Wanted& one) { return same(view, one); })) remove(view);
  for (const Wanted& one : wanted)
    if (std::ranges::none_of(shown, [&](const Shown& view) { return same(view, one); })) add(one);
}

// Planned moves and the steps that summon spells cause share one kind of ghost. A move whose pawn
// is not in the plan's state is passed over. Steps point at pawns, so they must not be kept longer
// than the plan.
void ShowMoves(PlannedViews& views, const OwnPlan& plan) {
  std::vector<OwnPlan::Step> steps = plan.SummonSteps();
  for (const GameAction& action : plan.actions())
    if (const Pawn* pawn = action.Type == ActionType::Move ? plan.state().FindPawn(action.PawnId) : nullptr)
      steps.push_back({pawn, action.TargetPosition});
  Match(
      views.Moves(), steps,
      [](const PlannedMove& view, const OwnPlan::Step& step) {
        return view.pawnId == step.pawn->Id && view.to == step.to;
      },
      [&](const PlannedMove& view) { views.DestroyGhostPawn(view.pawnId); },
      [&](const OwnPlan::Step& step) { views.CreateGhostPawn(*step.pawn, step.to); });
}

std::vector<GameAction> ActionsOf(const OwnPlan& plan, ActionType type) {
  std::vector<GameAction> actions;
  std::ranges::copy_if(plan.actions(), std::back_inserter(actions),
                       [type](const GameAction& action) { return action.Type == type; });
  return actions;
}

void ShowSpells(PlannedViews& views, const OwnPlan& plan) {
  Match(
      views.Spells(), ActionsOf(plan, ActionType::CastSpell),
      [](const PlannedSpell& view, const GameAction& cast) {
        // The target belongs to the comparison, so the same spell aimed at another tile gets a new
        // indicator.
        return view.pawnId == cast.PawnId && view.spellId == cast.SpellId && view.target == cast.TargetPosition;
      },
      [&](const PlannedSpell& view) { views.DestroySpellIndicator(view.pawnId, view.spellId); },
      [&](const GameAction& cast) {
        views.CreateSpellIndicator(cast.PawnId, cast.TargetPosition, cast.SpellId.value_or(Name()));
      });
}

void ShowRevivals(PlannedViews& views, const OwnPlan& plan) {
  std::vector<GameAction> revivals = ActionsOf(plan, ActionType::Resurrect);
  // ActionsOf gave copies, so writing the tile of arrival into them leaves the plan itself as it
  // was. Revivals that have no such tile are dropped next and get no ghost.
  for (GameAction& revival : revivals) revival.TargetPosition = plan.ComesTo(revival);
  std::erase_if(revivals, [](const GameAction& revival) { return !revival.HasTargetPosition(); });
  Match(
      views.Revives(), revivals,
      [](const PlannedArrival& view, const GameAction& revival) {
        return view.pawnId == revival.TargetPawnId && view.tile == revival.TargetPosition;
      },
      [&](const PlannedArrival& view) { views.DestroyReviveGhost(view.pawnId); },
      [&](const GameAction& revival) {
        // The reviver may be missing from the state; the ghost is still made, with the last
        // argument false. That one is true only for a reviver who is no king and can resurrect
        // now.
        const Pawn* reviver = plan.state().FindPawn(revival.PawnId);
        if (const Pawn* fallen = plan.state().FindPawn(revival.TargetPawnId))
          views.CreateReviveGhostPawn(*fallen, revival.TargetPosition,
                                      reviver && !reviver->IsKing && reviver->CanResurrectNow());
      });
}

void ShowSummons(PlannedViews& views, const OwnPlan& plan) {
  std::vector<Pawn> summons;
  for (const GameAction& action : plan.actions()) {
    const core::Spell* spell = plan.SpellOf(action);
    // Only summon spells that name a pawn and relocate nobody get a preview here.
    if (!spell || spell->Type != core::SpellType::Summon || !spell->SummonPawnId || plan.RelocatedBy(action)) continue;
    const content::SpellSO* asset = content::Get().pawns.GetSpellSOBySummonPawnId(*spell->SummonPawnId);
    if (asset && asset->summonPawnSO)
      summons.push_back(
          asset->summonPawnSO->ToPawnModel(plan.state().RequirePawn(action.PawnId).PlayerId, action.TargetPosition));
  }
  Match(
      views.Summons(), summons,
      [](const PlannedArrival& view, const Pawn& summon) {
        // Summons are compared as finished pawn models: the id comes from the catalogue's record,
        // the position from the action's target, the owner from the caster.
        return view.pawnId == summon.Id && view.tile == summon.Position;
      },
      [&](const PlannedArrival& view) { views.DestroySummonPreview(view.pawnId); },
      [&](const Pawn& summon) { views.CreateSummonPreview(summon, summon.Position); });
}

}  // namespace

void ShowPlan(const MatchSession& match) {
  // Returns before any view is touched, so whatever is on the board already stays there.
  if (!match.board || !match.CurrentState() || match.IsSpectating()) return;
  PlannedViews& views = match.board->plans();
  OwnPlan plan(match);
  ShowMoves(views, plan);
  ShowSpells(views, plan);
  ShowRevivals(views, plan);
  ShowSummons(views, plan);
}

}  // namespace match
