#pragma once
// How the history tells a turn: phase by phase, and what it cost each side.

#include <limits>

#include "match/orchestration/history/history_lines.h"
#include "match/playback/resolution_phase_feed.h"

namespace match {

// Where the two rounds of duels begin, among the `Order`s of a turn's events.
struct DuelOrders {
  int duel1 = std::numeric_limits<int>::max(), duel2 = std::numeric_limits<int>::max();
  static DuelOrders Of(const core::TurnEvents& events);
};

std::string_view PhaseOf(const HistoryDisplayEntry& entry, const core::TurnEvents& events, DuelOrders orders);

// In the order of `ResolutionPhaseFeed::AllPhases`, and in each of them in that of the events.
using LinesByPhase = std::array<HistoryLines, ResolutionPhaseFeed::AllPhases.size()>;
LinesByPhase GroupByPhase(CategorizedEntries entries, const core::TurnEvents& events);

struct Losses {
  int blue = 0, red = 0;  // the viewer's, and everybody else's
};
Losses CountDeaths(const TurnHistoryEntry& turn, Name viewerId);

}  // namespace match
