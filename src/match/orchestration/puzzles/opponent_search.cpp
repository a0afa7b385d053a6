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
  _isCalledOff = false;
  if (!PuzzleAISearchOverlay::GetOrFind())
    base::LogWarning("[GameManager] PuzzleAISearchOverlay missing in scene — run 'Quenvale / Setup Puzzle AI Search "
                     "Overlay'. AI search will proceed without a cancellable popup.");
  _search = base::StartJob([thinking = _thinking, view = *state, playerPlan, turn](std::stop_token stop) {
    return thinking->opponent.FirstPlan(view, playerPlan, turn, stop);
  });
  co_await AwaitSearch("Counter-action");
  if (!plan || !_thinking->opponent.RetriesBlind(*state, playerPlan, turn, *plan)) co_return;
  _search = base::StartJob([thinking = _thinking, view = *state](std::stop_token stop) {
    return thinking->opponent.BlindPlan(view, stop);
  });
  co_await AwaitSearch("Blind retry");
}

Sequence OpponentSearch::AwaitSearch(std::string name) {
  plan.reset();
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
    base::LogError("[PuzzleAI] " + name +
                   " search threw — turn cannot resolve, puzzle will restart at turn 1. Exception: " + _search.Error());
}

}  // namespace match
