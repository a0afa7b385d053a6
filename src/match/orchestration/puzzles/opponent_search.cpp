/*
 * Runs the search for the opponent's answer as a job and shows a panel with a cancel button if it
 * takes long. FindPlan starts the job, AwaitSearch waits for it and fills `plan`, and a second,
 * blind search may follow. Begin has to come before FindPlan and SeeTurn, since both use the
 * Thinking it creates.
 */
#include "match/orchestration/puzzles/opponent_search.h"

#include "base/log.h"
#include "engine/objects/world.h"
#include "ui/loc/loc.h"
#include "ui/tooltip/tooltip_manager.h"

namespace match {

PuzzleAISearchOverlay* PuzzleAISearchOverlay::GetOrFind() { return _instance.Get(); }

void PuzzleAISearchOverlay::Created() {
  _instance = *this;
  engine::SetActive(panelRoot, false);
  engine::WhenClicked(cancelButton, *this, &PuzzleAISearchOverlay::OnCancelClicked);
}

void PuzzleAISearchOverlay::Destroyed() {
  // An overlay that goes after its successor was created must not clear the successor's entry.
  if (_instance == this) _instance = nullptr;
}

void PuzzleAISearchOverlay::Show(std::function<void()> onCancel) {
  _onCancel = std::move(onCancel);
  object().SetActive(true);
  if (panelRoot.Get() == &object())  // hiding it would end the wait
    return base::LogError("[PuzzleAISearchOverlay] panelRoot is the overlay itself. " +
                          ui::Loc::T("code.puzzleaisearchoverlay.re_run_quenvale_setup_puzzle_ai_search_ove"));
  engine::SetActive(panelRoot, false);
  _showing.Restart(*this, ShowAfterDelay());
}

Sequence PuzzleAISearchOverlay::ShowAfterDelay() {
  co_await engine::RealSeconds(showAfterSeconds);
  engine::SetText(mainText, ui::Loc::TOr("puzzle.ai_search.slow", mainMessage));
  engine::SetText(slowText, slowMessage);
  engine::SetActive(slowText, !slowMessage.empty());
  if (ui::TooltipManager* tooltips = ui::TooltipManager::Instance()) tooltips->RegisterBlocker(panelRoot);
  engine::SetInteractable(cancelButton, true);
  engine::SetActive(panelRoot, true);
}

void PuzzleAISearchOverlay::Hide() {
  _onCancel = {};
  _showing.Stop();
  engine::SetActive(panelRoot, false);
}

void PuzzleAISearchOverlay::OnCancelClicked() {
  engine::SetInteractable(cancelButton, false);
  if (_onCancel) _onCancel();
}

void OpponentSearch::Begin(const content::PuzzleSO& puzzle, const GameState& start) {
  Cancel();
  // A job still running holds its own shared pointer to the former Thinking, so replacing it here
  // doesn't pull the puzzle from under that job.
  _thinking = std::make_shared<Thinking>(puzzle, start);
}

void OpponentSearch::Cancel() {
  _isCalledOff = true;
  _search.Cancel();
}

Sequence OpponentSearch::FindPlan(const GameState* state, core::PlayerActions playerPlan, int turn) {
  _isCalledOff = false;
  if (!PuzzleAISearchOverlay::GetOrFind())
    base::LogWarning(
        "[GameManager] PuzzleAISearchOverlay missing in scene — run 'Quenvale / Setup Puzzle AI Search "
        "Overlay'. AI search will proceed without a cancellable popup.");
  // The job gets its own copies of state and plan. The pointer itself is read again after the
  // wait, so the caller must keep the state alive until FindPlan ends.
  _search = base::StartJob([thinking = _thinking, view = *state, playerPlan, turn](std::stop_token stop) {
    return thinking->opponent.FirstPlan(view, playerPlan, turn, stop);
  });
  co_await AwaitSearch("Counter-action");
  // A search without a plan was called off or failed, so no retry follows. A retry drops the first
  // plan, and if it is called off too, nothing is left.
  if (!plan || !_thinking->opponent.RetriesBlind(*state, playerPlan, turn, *plan)) co_return;
  _search = base::StartJob(
      [thinking = _thinking, view = *state](std::stop_token stop) { return thinking->opponent.BlindPlan(view, stop); });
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
    // Being a destructor, this also runs if the coroutine is destroyed while it waits, so every
    // onSearchBegins gets its onSearchEnds. A retry makes a second pair.
    ~Searching() {
      if (search.onSearchEnds) search.onSearchEnds();
      if (auto* overlay = PuzzleAISearchOverlay::GetOrFind()) overlay->Hide();
    }
  } searching(*this);
  co_await engine::Until([this] { return !_search.IsRunning(); });
  // A job may finish just as the player cancels; the flag makes the cancel win.
  if (_search.State() == base::JobState::Finished && !_isCalledOff) plan = std::move(_search.Result());
  if (_search.State() == base::JobState::Failed)
    base::LogError("[PuzzleAI] " + name +
                   " search threw — turn cannot resolve, puzzle will restart at turn 1. Exception: " + _search.Error());
}

}  // namespace match
