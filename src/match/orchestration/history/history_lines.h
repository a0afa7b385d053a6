#pragma once
// Puts the events of a recorded turn into lines that a player can read.

#include "core/model/turn_events.h"
#include "core/model/turn_result.h"
#include "match/board/match_info.h"
#include "match/orchestration/history/history_display_entry.h"

namespace match {

struct TurnHistoryEntry {
  int TurnNumber = 0;  // that it led to
  GameState PreState;
  core::TurnResult Result;
};

// In the order of the events. Hits, deaths and what else only follows from another event get no line of their own.
HistoryLines CategorizeEvents(const TurnHistoryEntry& turn, const MatchInfo& match);

// Of a player or of one of its pawns: blue for the viewer, else by the seat.
Color HistoryTeamColor(Name id, const MatchInfo& match);

// Who did not survive it. Ids that are not set stand for nobody.
std::array<Name, 2> FallenIn(const core::DuelEvent& duel);

}  // namespace match
