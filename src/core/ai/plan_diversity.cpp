/*
 * Picks plans from a sorted list so that each differs enough from those picked before it.
 * `SelectDiverse` goes from the front and drops a candidate when its `CandidateDistance` to a
 * chosen plan is below the threshold. That distance looks first at who acts, then adds up how far
 * apart the targets lie, pawn by pawn.
 */
#include "core/ai/plan_diversity.h"

#include "base/containers.h"

namespace core {
namespace {

constexpr int unlike = 99;

bool HaveSameActors(const PlayerActions& a, const PlayerActions& b) {
  auto acts = [](const PlayerActions& plan, base::Name pawnId) {
    return std::ranges::find(plan.Actions, pawnId, &GameAction::PawnId) != plan.Actions.end();
  };
  return std::ranges::all_of(a.Actions, [&](const GameAction& action) { return acts(b, action.PawnId); }) &&
         std::ranges::all_of(b.Actions, [&](const GameAction& action) { return acts(a, action.PawnId); });
}

base::OrderedMap<Position, base::Name> GetTargetPositions(const PlayerActions& plan) {
  base::OrderedMap<Position, base::Name> targets;
  // A later action of the same pawn replaces an earlier one, so after a step and a cast the cast's
  // target counts.
  for (const GameAction& action : plan.Actions)
    if (action.Type == ActionType::Move || action.Type == ActionType::CastSpell)
      targets[action.PawnId] = action.TargetPosition;
  return targets;
}

}  // namespace

int CandidateDistance(const PlayerActions& a, const PlayerActions& b) {
  if (!HaveSameActors(a, b)) return unlike;
  auto others = GetTargetPositions(b);
  int distance = 0;
  for (const auto& [pawnId, target] : GetTargetPositions(a)) {
    const Position* other = others.Find(pawnId);
    distance += other ? target.DistanceTo(*other) : unlike;
  }
  return distance;
}

std::vector<ScoredCandidate> SelectDiverse(std::span<const ScoredCandidate> sorted, int topN, int threshold) {
  std::vector<ScoredCandidate> chosen;
  for (const ScoredCandidate& candidate : sorted) {
    // The first candidate is taken even when `topN` is 0.
    if (!chosen.empty() && std::ssize(chosen) >= topN) break;
    bool isLikeOne = std::ranges::any_of(chosen, [&](const ScoredCandidate& other) {
      return CandidateDistance(candidate.Actions, other.Actions) < threshold;
    });
    if (!isLikeOne) chosen.push_back(candidate);
  }
  return chosen;
}

}  // namespace core
