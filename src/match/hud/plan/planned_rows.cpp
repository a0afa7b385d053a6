/*
 * Groups a plan's actions by the row that they belong to, for display and for counting. RowKeyOf
 * decides the row, and both public functions go by it, so they agree on whose action it is.
 */
#include "match/hud/plan/planned_rows.h"

#include <algorithm>

namespace match {
namespace {

using core::ActionType, core::GameAction;
using Plan = std::span<const GameAction>;

// The king orders an evolution, but it stands in the row of who evolves.
Name RowKeyOf(const GameAction& action) {
  // An evolution without a target falls back to the row of the pawn that orders it.
  Name evolving = action.Type == ActionType::Evolve ? action.TargetPawnId.value_or(Name()) : Name();
  return evolving ? evolving : action.PawnId;
}

const GameAction* First(Plan plan, ActionType type, Name pawnId) {
  for (const GameAction& action : plan)
    if (action.Type == type && RowKeyOf(action) == pawnId) return &action;
  return nullptr;
}

const GameAction* SecondAction(Plan plan, Name pawnId) {
  for (ActionType type : {ActionType::Evolve, ActionType::Resurrect, ActionType::CastSpell})
    if (const GameAction* action = First(plan, type, pawnId)) return action;
  return nullptr;
}

}  // namespace

PlannedRows RowsOf(Plan plan) {
  PlannedRows rows;
  for (const GameAction& action : plan) {
    Name pawnId = RowKeyOf(action);
    // One row per key is enough, since First has searched the whole plan for it. A move and a
    // spell by the same pawn share a row.
    if (action.Type == ActionType::SendEnemy || std::ranges::count(rows, pawnId, &PlannedRow::pawnId) > 0) continue;
    rows.push_back({pawnId, First(plan, ActionType::Move, pawnId), SecondAction(plan, pawnId)});
  }
  return rows;
}

int CountActingPawns(Plan plan) {
  int pawns = 0;
  // An action counts only if none before it has the same key: keys A, B, A give 1 + 1 + 0 = 2.
  for (std::size_t i = 0; i < plan.size(); ++i)
    pawns += std::ranges::count(plan.first(i), RowKeyOf(plan[i]), RowKeyOf) == 0;
  return pawns;
}

}  // namespace match
