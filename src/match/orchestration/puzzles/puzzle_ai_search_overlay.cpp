#include "match/orchestration/puzzles/puzzle_ai_search_overlay.h"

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

}  // namespace match
