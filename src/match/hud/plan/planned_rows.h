#pragma once
// A plan as players read it: one row for each pawn that acts.

#include <span>

#include "base/small_list.h"
#include "core/model/action.h"
#include "match/common.h"

namespace match {

// Points into the plan that it was made from.
struct PlannedRow {
  Name pawnId;
  const core::GameAction* move = nullptr;
  const core::GameAction* second = nullptr;  // an evolution, else a revival, else a spell
};
using PlannedRows = base::SmallList<PlannedRow, 8>;

PlannedRows RowsOf(std::span<const core::GameAction> plan);  // enemies that are sent make none
int CountActingPawns(std::span<const core::GameAction> plan);  // but their sender counts

}  // namespace match
