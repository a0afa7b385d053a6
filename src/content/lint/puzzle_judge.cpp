/*
 * Tries ever longer solutions, up to the turns of the gold medal, until the solver finds plans
 * that win, and then rates that length. PlaySolution follows the first plan found on each turn
 * against the puzzle's own opponent and records both sides. CountLuckyPlans tries random first
 * plans. The difficulty is worked out from the recorded ways and the number of turns, so it comes
 * last.
 */
#include "content/lint/puzzle_judge.h"

#include <cmath>

#include "content/puzzles/puzzle_match.h"
#include "content/puzzles/puzzle_opponent.h"
#include "core/rules/action_validator.h"

namespace content {
namespace {

// One more turn to see ahead makes it harder than the number of plans does.
int DifficultyOf(const PuzzleFindings& found) {
  // Each halving of the share counts as one guess. Shares of 1/16 and 1/4 make 4 + 2 = 6 guesses;
  // in 2 turns that is 6 * 3 * 0.9 = 16.2, rounded to 16.
  double guesses = 0;
  for (const PuzzleSolver::Ways& ways : found.ways) guesses -= std::log2(ways.share);
  return std::clamp(static_cast<int>(std::lround(guesses * (found.turns + 1) * 0.9)), 1, 100);
}

// In an order in which it can be planned: those who make room come first, and those whom a spell follows.
core::PlayerActions InOrder(const core::PlayerActions& plan, const core::GameState& state) {
  core::ActionValidator validator;
  core::PlayerActions ordered{plan.PlayerId, {}};
  core::Plan waiting = plan.Actions;
  auto isEntered = [&](const core::GameAction& action) {
    return validator.TryQueue(state, plan.PlayerId, ordered.Actions, action).IsValid;
  };
  // Each pass takes out what can be entered now, which may open the way for others in the next. If
  // a pass takes nothing while actions still wait, the plan goes back as it came.
  while (std::erase_if(waiting, isEntered)) {}
  return waiting.empty() ? ordered : plan;
}

void PlaySolution(const PuzzleSO& puzzle, PuzzleSolver& solver, PuzzleSolver::Ways ways, PuzzleFindings& found) {
  PuzzleMatch match(puzzle);
  PuzzleOpponent opponent(puzzle, match.State());
  while (!ways.plans.empty()) {
    core::PlayerActions plan = InOrder(ways.plans[0], match.State());
    found.ways.push_back(std::move(ways));
    found.solution.push_back(plan);
    found.answers.push_back(opponent.Plan(match.State(), plan, match.TurnCount()));
    PuzzleOutcome outcome = match.Play(plan, found.answers.back());
    // Also stops after the last turn of the solution, before the solver is asked about a turn
    // beyond its length.
    if (outcome != PuzzleOutcome::Undecided || match.TurnCount() == found.turns) return;
    opponent.SeeTurn(match.State());
    ways = solver.FindWays(match.State(), match.TurnCount());
  }
}

// Always the same plans, so that two boards can be compared.
int CountLuckyPlans(const PuzzleSO& puzzle, PuzzleSolver& solver, int turns, int tries) {
  base::Random random(1);
  int lucky = 0;
  for (int i = 0; i < tries; ++i) {
    PuzzleMatch match(puzzle);
    core::PlayerActions plan = solver.AnyPlan(match.State(), random);
    PuzzleOutcome outcome = match.Play(plan, PuzzleOpponent(puzzle, match.State()).Plan(match.State(), plan, 0));
    // A plan that does not win at once still counts if the solver can win from where it leads.
    bool goesOn = outcome == PuzzleOutcome::Undecided && turns > 1;
    lucky += outcome == PuzzleOutcome::Won || (goesOn && solver.CanWin(match.State(), 1));
  }
  return tries ? 100 * lucky / tries : 0;
}

}  // namespace

PuzzleFindings JudgePuzzle(const PuzzleSO& puzzle, const JudgingEffort& most) {
  PuzzleFindings found;
  const core::GameState start = PuzzleMatch(puzzle).State();
  for (int turns = 1; turns <= puzzle.goldNbTurns && !found.turns; ++turns) {
    PuzzleSolver solver(puzzle, turns, most.turns, most.ways);
    PuzzleSolver::Ways ways = solver.FindWays(start, 0);
    // Kept from shorter lengths too: a search that gave up there may have missed a quicker
    // solution.
    found.isUnsure |= solver.HasGivenUp();
    if (ways.plans.empty()) continue;
    found.turns = turns;
    PlaySolution(puzzle, solver, std::move(ways), found);
    found.luckyPlans = CountLuckyPlans(puzzle, solver, turns, most.luck);
    found.difficulty = DifficultyOf(found);
  }
  return found;
}

}  // namespace content
