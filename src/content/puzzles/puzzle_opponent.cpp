/*
 * Chooses the opponent's plan for a turn: the authored script if there is one, otherwise a search
 * that answers what the opponent may know of the player's plan. On the last turn that the player
 * has to survive, a searched plan can be tried out first. If the player's king lives through it, a
 * second search without any knowledge of the player's plan replaces it. Searches work on a state
 * filtered for the opponent.
 */
#include "content/puzzles/puzzle_opponent.h"

#include "content/puzzles/puzzle_match.h"
#include "core/ai/puzzle_ai.h"
#include "core/rules/turn_resolver.h"

namespace content {
namespace {

constexpr int usualEvaluations = 20000;

// Works on its own copy of the plan. A king's other actions, such as spells, stay in sight.
core::PlayerActions WithoutKingMoves(core::PlayerActions plan, const core::GameState& state) {
  std::erase_if(plan.Actions, [&state](const core::GameAction& action) {
    const core::Pawn* pawn = state.FindPawn(action.PawnId);
    return action.Type == core::ActionType::Move && pawn && pawn->IsKing;
  });
  return plan;
}

bool IsLastTurnToSurvive(const PuzzleSO& puzzle, int turn) {
  return std::ranges::any_of(puzzle.winConditions, [turn](const PuzzleWinRule& rule) {
    // Turns count from 0 here, but PuzzleMatch judges with the count after the turn, hence the +
    // 1: for a rule of 3 turns, turn 2 is the last.
    return rule.Condition == PuzzleWinCondition::SurviveNTurns && turn + 1 >= rule.TurnCount;
  });
}

const PuzzleSolutionTurn* ScriptOf(const PuzzleSO& puzzle, int turn) {
  if (turn >= std::ssize(puzzle.scriptedAIActions)) return nullptr;
  const PuzzleSolutionTurn& script = puzzle.scriptedAIActions[static_cast<std::size_t>(turn)];
  // An empty entry counts as no script, so single turns can be scripted and those between them
  // left to the search.
  return script.Actions.empty() ? nullptr : &script;
}

}  // namespace

core::PlayerActions PuzzleOpponent::Plan(const core::GameState& state, const core::PlayerActions& playerPlan, int turn,
                                         std::stop_token stop) const {
  core::PlayerActions plan = FirstPlan(state, playerPlan, turn, stop);
  return RetriesBlind(state, playerPlan, turn, plan) ? BlindPlan(state, stop) : plan;
}

core::PlayerActions PuzzleOpponent::FirstPlan(const core::GameState& state, const core::PlayerActions& playerPlan,
                                              int turn, std::stop_token stop) const {
  if (const PuzzleSolutionTurn* script = ScriptOf(_puzzle, turn)) return PuzzleMatch::ToPlan(*script, "player2", state);
  core::PlayerActions shown = core::OpponentKnowledge::FilterActionsForAI(playerPlan, state);
  if (!_puzzle.aiKnowsKingMovement) shown = WithoutKingMoves(std::move(shown), state);
  return Search(_knowledge.FilterStateForAI(state, "player2"), shown, stop);
}

bool PuzzleOpponent::RetriesBlind(const core::GameState& state, const core::PlayerActions& playerPlan, int turn,
                                  const core::PlayerActions& firstPlan) const {
  // The cheap tests come first, since the trial below resolves a whole turn. A scripted turn is
  // never replaced.
  if (ScriptOf(_puzzle, turn) || !IsLastTurnToSurvive(_puzzle, turn)) return false;
  if (!_puzzle.aiKnowsKingMovement || !_puzzle.aiRetryLastTurnBlind) return false;
  // The trial uses the player's real plan and the full state, and leaves that state unchanged.
  core::GameState after = core::TurnResolver().Resolve(state, playerPlan, firstPlan).NewState;
  const core::Pawn* king = after.GetKing("player1");
  return king && king->IsAlive;
}

core::PlayerActions PuzzleOpponent::BlindPlan(const core::GameState& state, std::stop_token stop) const {
  // The player is shown as doing nothing, so the search cannot lean on a plan it was given.
  return Search(_knowledge.FilterStateForAI(state, "player2"), {"player1", {}}, stop);
}

core::PlayerActions PuzzleOpponent::Search(const core::GameState& view, const core::PlayerActions& shown,
                                           std::stop_token stop) const {
  // An evaluation limit below 1 means unset and becomes 20000.
  core::PuzzleAI ai({.actionsPerTurn = _puzzle.EffectiveActionsPerTurnBot(),
                     .aiMaxEvaluations = _puzzle.aiMaxEvaluations < 1 ? usualEvaluations : _puzzle.aiMaxEvaluations,
                     .winConditions = _puzzle.winConditions});
  return ai.GenerateCounterActions(view, "player2", shown, stop);
}

}  // namespace content
