/*
 * Shows a panel with a cancel button once a wait has lasted showAfterSeconds. Show keeps the
 * callback and starts the delay, and Hide ends both, so a short wait shows no panel. GetOrFind
 * gives the overlay created last, or null once that one is destroyed.
 */
#include "match/orchestration/puzzles/puzzle_ai_search_overlay.h"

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
  if (_instance == this) _instance = nullptr;
}

void PuzzleAISearchOverlay::Show(std::function<void()> onCancel) {
  _onCancel = std::move(onCancel);
  // The object has to be active before the delay starts on it, as hiding it would end the wait.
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
  // Dropping the callback means that a click arriving after the end of the wait cancels nothing.
  _onCancel = {};
  _showing.Stop();
  engine::SetActive(panelRoot, false);
}

void PuzzleAISearchOverlay::OnCancelClicked() {
  // Blocks a second click; the button is enabled again when the panel next comes up.
  engine::SetInteractable(cancelButton, false);
  if (_onCancel) _onCancel();
}

}  // namespace match
