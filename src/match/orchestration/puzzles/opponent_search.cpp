#include "match/orchestration/puzzles/opponent_search.h"

#include "base/log.h"
#include "match/orchestration/puzzles/puzzle_ai_search_overlay.h"

namespace match {

void OpponentSearch::Begin(const content::PuzzleSO& puzzle, const GameState& start) {
  Cancel();
  _thinking = std::make_shared<Thinking>(puzzle, start);
}

void OpponentSearch::Cancel() {
  _isCalledOff = true;
  _search.Cancel();
}

Sequence OpponentSearch::FindPlan(const GameState* state, core::PlayerActions playerPlan, int turn) {
  plan.reset();
  _isCalledOff = false;
  _search = base::StartJob([thinking = _thinking, view = *state, playerPlan = std::move(playerPlan), turn](std::stop_token stop) {
    return thinking->opponent.Plan(view, playerPlan, turn, stop);
  });
  struct Searching {
    OpponentSearch& search;
    explicit Searching(OpponentSearch& begun) : search(begun) {
      if (search.onSearchBegins) search.onSearchBegins();
      if (auto* overlay = PuzzleAISearchOverlay::GetOrFind()) overlay->Show([this] { search.Cancel(); });
    }
    ~Searching() {
      if (search.onSearchEnds) search.onSearchEnds();
      if (auto* overlay = PuzzleAISearchOverlay::GetOrFind()) overlay->Hide();
    }
  } searching(*this);
  co_await engine::Until([this] { return !_search.IsRunning(); });
  if (_search.State() == base::JobState::Finished && !_isCalledOff) plan = std::move(_search.Result());
  if (_search.State() == base::JobState::Failed)
    base::LogError("[PuzzleAI] Counter-action search threw — turn cannot resolve, puzzle will restart at turn 1. Exception: " + _search.Error());
}

}  // namespace match
