#pragma once
// Choosing plans that differ from one another.

#include "core/ai/plan_walk.h"

namespace core {

// 99 when other pawns act, else how far apart the targets of the acting pawns lie.
int CandidateDistance(const PlayerActions& a, const PlayerActions& b);

// The best candidate, then those after it that differ enough from all chosen ones.
std::vector<ScoredCandidate> SelectDiverse(std::span<const ScoredCandidate> sorted, int topN, int threshold);

}  // namespace core
