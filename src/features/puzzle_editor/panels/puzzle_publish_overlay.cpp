/*
 * Covers the editor with a panel and a turning spinner while a publication runs, then offers a way
 * out if it takes long. `Show` stores the caller's callback and starts a timed sequence; `Hide`
 * and the close button both end that wait. The component sits on a host object, and the visible
 * part is its child `panelRoot`.
 */
#include "features/puzzle_editor/panels/puzzle_publish_overlay.h"

#include "ui/loc/loc.h"
#include "ui/tooltip/tooltip_manager.h"

namespace features {

using ui::Loc, ui::TooltipManager;

PuzzlePublishOverlay* PuzzlePublishOverlay::GetOrFind() {
  return engine::World::Current().Find<PuzzlePublishOverlay>(engine::Inactive::Include);
}

void PuzzlePublishOverlay::Created() {
  if (panelRoot != &object()) SetActive(panelRoot, false);
  WhenClicked(closeButton, *this, &PuzzlePublishOverlay::OnCloseClicked);
}

void PuzzlePublishOverlay::Destroyed() {
  if (TooltipManager::Instance()) TooltipManager::Instance()->UnregisterBlocker(panelRoot);
}

void PuzzlePublishOverlay::Frame() {
  if (!IsActive(spinner)) return;
  SetAngle(spinner,
           spinner->transform().LocalRotation().z + spinnerSpeed * static_cast<float>(engine::Time().realDelta));
}

void PuzzlePublishOverlay::Show(std::function<void()> onForceClose) {
  _onForceClose = std::move(onForceClose);
  object().SetActive(true);
  if (panelRoot == &object())
    return base::LogError("PuzzlePublishOverlay: panelRoot must be a child, so that its host stays active.");
  SetText(mainText, Loc::TOr("puzzle.publish.in_progress", mainMessage));
  SetActive(slowText, false);
  SetActive(closeButton, false);
  SetActive(panelRoot, true);
  if (TooltipManager::Instance()) TooltipManager::Instance()->RegisterBlocker(panelRoot);
  _waiting.Restart(*this, OfferToClose());
}

Sequence PuzzlePublishOverlay::OfferToClose() {
  co_await engine::RealSeconds(slowAfterSeconds);
  SetText(slowText, Loc::TOr("ui.le_serveur_met_du_temps_a_repondre_tu_peux_ferme", slowMessage));
  // The field decides whether the line is seen, even where a translation exists.
  SetActive(slowText, !slowMessage.empty());
  SetActive(closeButton, true);
  SetInteractable(closeButton, true);
}

void PuzzlePublishOverlay::Hide() {
  // Dropped without being called: the callback is for a close by the author.
  _onForceClose = nullptr;
  _waiting.Stop();
  SetActive(panelRoot, false);
}

void PuzzlePublishOverlay::OnCloseClicked() {
  SetInteractable(closeButton, false);
  // Moved out first because `Hide` clears the member. The callback runs last, so it can call
  // `Show` again without its new state being wiped.
  std::function<void()> onForceClose = std::move(_onForceClose);
  Hide();
  if (onForceClose) onForceClose();
}

}  // namespace features
