#include "content/puzzles/puzzle_opponent.h"

#include "content/puzzles/puzzle_match.h"
#include "core/ai/puzzle_ai.h"
#include "core/rules/turn_resolver.h"

namespace content {
namespace {

constexpr int usualEvaluations = 20000;

core::PlayerActions WithoutKingMoves(core::PlayerActions plan, const core::GameState& state) {
  std::erase_if(plan.Actions, [&state](const core::GameAction& action) {
    const core::Pawn* pawn = state.FindPawn(action.PawnId);
    return action.Type == core::ActionType::Move && pawn && pawn->IsKing;
  });
  return plan;
}

bool IsLastTurnToSurvive(const PuzzleSO& puzzle, int turn) {
  return std::ranges::any_of(puzzle.winConditions, [turn](const PuzzleWinRule& rule) {
    return rule.Condition == PuzzleWinCondition::SurviveNTurns && turn + 1 >= rule.TurnCount;
  });
}

}  // namespace

core::PlayerActions PuzzleOpponent::Plan(const core::GameState& state, const core::PlayerActions& playerPlan, int turn,
                                         std::stop_token stop) const {
  if (turn < std::ssize(_puzzle.scriptedAIActions) && !_puzzle.scriptedAIActions[static_cast<std::size_t>(turn)].Actions.empty())
    return PuzzleMatch::ToPlan(_puzzle.scriptedAIActions[static_cast<std::size_t>(turn)], "player2", state);

  core::GameState view = _knowledge.FilterStateForAI(state, "player2");
  core::PlayerActions shown = core::OpponentKnowledge::FilterActionsForAI(playerPlan, state);
  if (!_puzzle.aiKnowsKingMovement) shown = WithoutKingMoves(std::move(shown), state);
  core::PlayerActions plan = Search(view, shown, stop);
  if (!IsLastTurnToSurvive(_puzzle, turn) || !_puzzle.aiKnowsKingMovement || !_puzzle.aiRetryLastTurnBlind) return plan;

  // A king that knows of the attack gets away; one that is expected to stand still may not.
  core::GameState after = core::TurnResolver().Resolve(state, playerPlan, plan).NewState;
  const core::Pawn* king = after.GetKing("player1");
  return king && king->IsAlive ? Search(view, {playerPlan.PlayerId, {}}, stop) : plan;
}

core::PlayerActions PuzzleOpponent::Search(const core::GameState& view, const core::PlayerActions& shown,
                                           std::stop_token stop) const {
  core::PuzzleAI ai({.actionsPerTurn = _puzzle.EffectiveActionsPerTurnBot(),
                     .aiMaxEvaluations = _puzzle.aiMaxEvaluations < 1 ? usualEvaluations : _puzzle.aiMaxEvaluations,
                     .winConditions = _puzzle.winConditions});
  return ai.GenerateCounterActions(view, "player2", shown, stop);
}

}  // namespace content
