#include "features/puzzle_editor/puzzle_saving.h"

#include "base/clock.h"
#include "base/date.h"
#include "base/json.h"
#include "engine/text/rich_text.h"
#include "menu/shell/scene/game_scene.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/sound_manager.h"
#include "ui/tooltip/tooltip_manager.h"

namespace features {
namespace {

using base::Format, base::LogInfo, menu::IsOnline, net::OrEmpty, ui::Loc, ui::SoundManager, ui::Sounds,
    ui::TooltipManager;

net::PuzzleChannel& Server() {
  return net::NetworkManager::Instance().puzzles;
}
std::string FingerprintOf(const core::PuzzleData& puzzle) {
  return base::WriteJson(puzzle);
}

}  // namespace

void PuzzleSaving::Wire() {
  WhileAlive(Server().OnPuzzleSubmitted, &PuzzleSaving::OnPuzzleSubmitted);
  WhileAlive(Server().OnPuzzlePublished, &PuzzleSaving::OnPuzzlePublished);
  WhileAlive(Server().OnPuzzleError, &PuzzleSaving::OnPuzzleError);
}

void PuzzleSaving::Begin(const core::PuzzleData& asReceived) {
  _lastSavedFingerprint = FingerprintOf(asReceived);
  _autoSavesInFlight = 0;
  _wasAutoSaveRefused = false;
  _nextAutoSaveAt = engine::Time().realTime + AutoSaveIntervalSec;
}

void PuzzleSaving::Frame() {
  if (engine::Time().realTime < _nextAutoSaveAt) return;
  _nextAutoSaveAt = engine::Time().realTime + AutoSaveIntervalSec;
  TryAutoSave(false);
}

// --- requests ---------------------------------------------------------------------------------------------------

void PuzzleSaving::TryAutoSave(bool force) {
  if (!draft().IsOpen() || !IsOn() || draft().IsLocked() || !IsOnline() || IsPublishing()) return;
  draft().RequireKillingTheKing();
  if (FingerprintOf(draft().data) == _lastSavedFingerprint) return;
  if (!force && (_autoSavesInFlight > 0 || _wasAutoSaveRefused)) return;
  ++_autoSavesInFlight;
  Submit();
  LogInfo("[PuzzleEditorUI] Autosave " + draft().data.PuzzleId + (force ? " (forced)" : ""));
}

void PuzzleSaving::OnSaveClicked() {
  if (!draft().IsOpen() || !IsOnline()) return;
  _autoSavesInFlight = 0;
  Submit();
}

void PuzzleSaving::OnPublishClicked() {
  if (!draft().IsValidatedSolution() || !IsOnline()) return;
  Submit();
  _pendingPublishAfterSave = true;
  session().edited.Raise();
  if (auto* overlay = PuzzlePublishOverlay::GetOrFind()) return overlay->Show([this] { EndPublishing(); });
  base::LogWarning(
      "[PuzzleEditorUI] PuzzlePublishOverlay missing in scene — publish will proceed without a blocking popup.");
}

void PuzzleSaving::Submit() {
  draft().RequireKillingTheKing();
  _lastSavedFingerprint = FingerprintOf(draft().data);
  _wasAutoSaveRefused = false;
  Server().SendSubmitPuzzle(draft().data);
}

void PuzzleSaving::EndPublishing() {
  if (auto* overlay = PuzzlePublishOverlay::GetOrFind()) overlay->Hide();
  _pendingPublishAfterSave = _awaitsPublication = false;
  session().edited.Raise();
}

// --- replies ----------------------------------------------------------------------------------------------------

void PuzzleSaving::OnPuzzleSubmitted(const net::Text& puzzleId, const net::Text& updatedAt) {
  LogInfo(Format("[PuzzleEditorUI] Saved {0} (updated {1})", OrEmpty(puzzleId), OrEmpty(updatedAt)));
  if (_autoSavesInFlight > 0) {
    --_autoSavesInFlight;
  } else if (std::exchange(_pendingPublishAfterSave, false)) {
    _awaitsPublication = true;
    Server().SendPublishPuzzle(OrEmpty(puzzleId));
  } else if (IsOn() && puzzleId == draft().data.PuzzleId) {
    SoundManager::Sfx(&Sounds::editorSave);
    finished.Raise();
  }
}

void PuzzleSaving::OnPuzzlePublished(const net::Text& puzzleId, const net::Text& publishedAt) {
  LogInfo(Format("[PuzzleEditorUI] Published {0} at {1}", OrEmpty(puzzleId), OrEmpty(publishedAt)));
  SoundManager::Sfx(&Sounds::editorPublish);
  if (core::PuzzleData& puzzle = draft().data; puzzleId == puzzle.PuzzleId) {
    puzzle.Status = core::PuzzleStatus::Published;
    puzzle.PublishedAt = base::IsoText(base::UtcMilliseconds());
    puzzle.CompletionsCount = puzzle.RatingsCount = 0;
    puzzle.RatingDifficulty = puzzle.RatingInterest = 0;
  }
  EndPublishing();
  finished.Raise();
}

void PuzzleSaving::OnPuzzleError(const net::Text& code, const net::Text& message) {
  if (std::exchange(_autoSavesInFlight, 0) > 0)
    _wasAutoSaveRefused = true;
  else if (IsOn())
    SoundManager::Sfx(&Sounds::editorError);
  else if (IsPublishing() && code != "muted")
    TellRefusal(message);
  EndPublishing();
  session().noticed.Raise(engine::EscapeRich(ui::Loc::T("common.error_code", OrEmpty(code), OrEmpty(message))));
}

void TellRefusal(const net::Text& why) {
  ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.action_refused", "Action refusée"),
                              engine::EscapeRich(OrEmpty(why)));
}

// --- the cover --------------------------------------------------------------------------------------------------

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
  SetActive(slowText, !slowMessage.empty());
  SetActive(closeButton, true);
  SetInteractable(closeButton, true);
}

void PuzzlePublishOverlay::Hide() {
  _onForceClose = nullptr;
  _waiting.Stop();
  SetActive(panelRoot, false);
}

void PuzzlePublishOverlay::OnCloseClicked() {
  SetInteractable(closeButton, false);
  std::function<void()> onForceClose = std::move(_onForceClose);
  Hide();
  if (onForceClose) onForceClose();
}

}  // namespace features
