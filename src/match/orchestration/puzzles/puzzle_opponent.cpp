/*
 * Answers the player's pending plan in a puzzle, from the puzzle's script where that turn has one
 * and otherwise from a search on another thread. The search gets a filtered state and only the
 * part of the player's plan that the opponent may see, and its answer lands in `plan`. For the
 * last turn to be survived that answer is tried out against the real state, and if the king lives
 * a second search runs as though the player did nothing.
 */
#include "match/orchestration/puzzles/puzzle_opponent.h"

#include <algorithm>

#include "base/log.h"
#include "content/puzzles/puzzle_match.h"
#include "core/ai/puzzle_ai.h"
#include "core/rules/turn_resolver.h"
#include "match/orchestration/puzzles/puzzle_ai_search_overlay.h"
#include "match/orchestration/solo/opponent_knowledge.h"

namespace match {
namespace {

const Name opponentId = "player2";

// `turnCount` starts at zero: with a rule of 3 turns, 2 is the first value that passes, since 2 +
// 1 >= 3.
bool IsLastSurviveTurn(const content::PuzzleSO& puzzle, int turnCount) {
  return std::ranges::any_of(puzzle.winConditions, [turnCount](const content::PuzzleWinRule& rule) {
    return rule.Condition == content::PuzzleWinCondition::SurviveNTurns && turnCount + 1 >= rule.TurnCount;
  });
}

}  // namespace

// It doesn't see what invisible pawns do, and in some puzzles not where the king runs.
core::PlayerActions PuzzleOpponent::ShownPlan(const content::PuzzleSO& puzzle) const {
  // A copy, so the pending plan keeps its hidden actions for the turn itself.
  core::PlayerActions shown = *_match.actionServer->GetPendingActions();
  std::erase_if(shown.Actions, [this, &puzzle](const core::GameAction& action) {
    const Pawn* pawn = _match.CurrentState()->FindPawn(action.PawnId);
    if (!pawn) return false;
    bool isHiddenMove = pawn->IsKing && action.Type == core::ActionType::Move && !puzzle.aiKnowsKingMovement;
    return isHiddenMove || pawn->HasEffect(StatusEffectType::Invisibility);
  });
  return shown;
}

Sequence PuzzleOpponent::FindPlan(const content::PuzzleSO* puzzle, int turnCount) {
  plan.reset();
  const auto& scripted = puzzle->scriptedAIActions;
  // An empty entry in the script means "search", not "do nothing".
  if (static_cast<std::size_t>(turnCount) < scripted.size() && !scripted[static_cast<std::size_t>(turnCount)].Actions.empty()) {
    plan = content::PuzzleMatch::ToPlan(scripted[static_cast<std::size_t>(turnCount)], opponentId, *_match.CurrentState());
    co_return;
  }
  GameState view = _knowledge.FilterStateForAI(*_match.CurrentState(), opponentId);
  core::PlayerActions shown = ShownPlan(*puzzle);
  co_await Search(puzzle, view, shown);
  // In the last turn to be survived it may have counted on a move that saves the player: it looks again without one.
  if (plan && SurvivesLastTurn(*puzzle, turnCount)) co_await Search(puzzle, std::move(view), {shown.PlayerId, {}});
}

bool PuzzleOpponent::SurvivesLastTurn(const content::PuzzleSO& puzzle, int turnCount) const {
  if (!IsLastSurviveTurn(puzzle, turnCount) || !puzzle.aiKnowsKingMovement || !puzzle.aiRetryLastTurnBlind) return false;
  // The trial takes the unfiltered state and the whole pending plan, because what counts is
  // whether the king really lives.
  core::TurnResult result = core::TurnResolver().Resolve(*_match.CurrentState(), *_match.actionServer->GetPendingActions(), *plan);
  const Pawn* king = result.NewState.GetKing("player1");
  return king && king->IsAlive;
}

Sequence PuzzleOpponent::Search(const content::PuzzleSO* puzzle, GameState view, core::PlayerActions shown) {
  // This drops the first answer too, so a second search that is called off leaves no plan.
  plan.reset();
  // A budget below 1 counts as unset: 0 becomes 20000, 500 stays 500.
  core::PuzzleAIConfig config{.actionsPerTurn = puzzle->EffectiveActionsPerTurnBot(),
                              .aiMaxEvaluations = puzzle->aiMaxEvaluations < 1 ? 20000 : puzzle->aiMaxEvaluations,
                              .winConditions = puzzle->winConditions};
  _search = base::StartJob([config, view = std::move(view), shown = std::move(shown)](std::stop_token stop) {
    return core::PuzzleAI(config).GenerateCounterActions(view, opponentId, shown, stop);
  });
  // Tied to the scope, so the end hook runs and the overlay closes even if the coroutine is
  // destroyed while it waits.
  struct Searching {
    PuzzleOpponent& opponent;
    explicit Searching(PuzzleOpponent& searching) : opponent(searching) {
      if (opponent.onSearchBegins) opponent.onSearchBegins();
      if (auto* overlay = PuzzleAISearchOverlay::GetOrFind()) overlay->Show([this] { opponent.Cancel(); });
    }
    ~Searching() {
      if (opponent.onSearchEnds) opponent.onSearchEnds();
      if (auto* overlay = PuzzleAISearchOverlay::GetOrFind()) overlay->Hide();
    }
  } searching(*this);
  co_await engine::Until([this] { return !_search.IsRunning(); });
  if (_search.State() == base::JobState::Finished) plan = std::move(_search.Result());
  if (_search.State() == base::JobState::Failed)
    base::LogError("[PuzzleAI] Counter-action search threw — turn cannot resolve, puzzle will restart at turn 1. Exception: " + _search.Error());
}

// Search still waits until the job no longer runs; only then does the overlay close.
void PuzzleOpponent::Cancel() { _search.Cancel(); }

}  // namespace match
