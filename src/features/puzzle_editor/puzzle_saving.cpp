/*
 * Saves and publishes the open draft, with _awaited telling which reply is due and therefore what
 * that reply leads to. Saves travel through PuzzlePost and come back as draftSaved; publishing is
 * a save whose reply then triggers the publish request. Autosave submits only when the draft's
 * JSON differs from the last submitted one. Begin must run for each newly opened puzzle, so that
 * the comparison and the timer start from that puzzle. During publishing an overlay covers the
 * editor and can hand control back through EndPublishing.
 */
#include "features/puzzle_editor/puzzle_saving.h"

#include "base/clock.h"
#include "base/date.h"
#include "base/json.h"
#include "engine/text/rich_text.h"
#include "features/puzzle_editor/puzzle_post.h"
#include "menu/shell/scene/game_scene.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/connection/outage.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/sound_manager.h"
#include "ui/tooltip/tooltip_manager.h"

namespace features {
namespace {

using base::LogInfo, net::OrEmpty, ui::Loc, ui::SoundManager, ui::Sounds, ui::TooltipManager;

net::PuzzleChannel& Server() { return net::NetworkManager::Instance().puzzles; }
std::string FingerprintOf(const core::PuzzleData& puzzle) { return base::WriteJson(puzzle); }

}  // namespace

void PuzzleSaving::Wire() {
  // Listens to PuzzlePost and not to the channel, which would also report answers to outdated
  // versions.
  WhileAlive(PuzzlePost::Instance().draftSaved, &PuzzleSaving::OnSaved);
  WhileAlive(Server().OnPuzzlePublished,
             [this](const net::Text& puzzleId, const net::Text&) { OnPuzzlePublished(OrEmpty(puzzleId)); });
  WhileAlive(Server().OnPuzzleError, &PuzzleSaving::OnPuzzleError);
  ui::AskServer(*this, [this] {
    // The publish request is no letter of PuzzlePost, so it is repeated here while its answer is
    // due. In the SaveToPublish step the draft is still PuzzlePost's to send again.
    if (_awaited == Awaited::Publication) Publish();
  });
}

void PuzzleSaving::Begin() {
  draft().RequireKillingTheKing();
  // Taken after RequireKillingTheKing, which SaveNow also calls before comparing. In the other
  // order, a change made by that call would pass for an edit by the author.
  _lastSavedFingerprint = FingerprintOf(draft().data);
  _awaited = Awaited::Nothing;
  _wasAutoSaveRefused = false;
  _nextAutoSaveAt = engine::Time().realTime + AutoSaveIntervalSec;
}

void PuzzleSaving::Frame() {
  if (engine::Time().realTime < _nextAutoSaveAt) return;
  // Moved on before the checks, so a skipped attempt also waits a full interval: one made at 130.4
  // seconds is followed by the next from 160.4.
  _nextAutoSaveAt = engine::Time().realTime + AutoSaveIntervalSec;
  // An unanswered autosave holds back the next one, and a final refusal holds back all until
  // Submit clears the flag.
  if (_awaited != Awaited::AutoSave && !_wasAutoSaveRefused) SaveNow();
}

// --- requests ---------------------------------------------------------------------------------------------------

void PuzzleSaving::SaveNow() {
  // A save during publishing would overwrite _awaited with AutoSave, and OnSaved would then no
  // longer go on to Publish.
  if (!draft().IsOpen() || draft().IsLocked() || IsPublishing()) return;
  draft().RequireKillingTheKing();
  // Compares with what was last submitted, not with what the server confirmed: an unanswered
  // version is already kept by PuzzlePost and needs no second submission.
  if (FingerprintOf(draft().data) != _lastSavedFingerprint) Submit(Awaited::AutoSave);
}

// Without a connection the editor stays open: elsewhere the puzzle isn't to be seen yet.
void PuzzleSaving::OnSaveClicked() {
  if (!draft().IsOpen()) return;
  bool isOnline = menu::IsOnline();
  // Submits even an unchanged draft, so that the click gets its reply. Offline it counts as an
  // autosave: the author is told at once below, and the reply that comes later neither plays the
  // sound nor raises finished.
  Submit(isOnline ? Awaited::Save : Awaited::AutoSave);
  if (isOnline) return;
  SoundManager::Sfx(&Sounds::editorSave);
  ui::ErrorToast::ShowMessage(Loc::TOr("puzzle.kept.title", "Enregistré sur cet appareil"),
                              Loc::TOr("puzzle.kept", "Ton puzzle partira dès que la connexion sera revenue."), false);
}

void PuzzleSaving::OnPublishClicked() {
  if (!draft().IsValidatedSolution() || !ui::CheckOnline()) return;
  if (draft().data.DisplayName == PuzzleDraft::NameOfNew())
    return TellRefusal(Loc::T("code.puzzleeditorui.le_puzzle_doit_avoir_un_nom"));
  Submit(Awaited::SaveToPublish);
  session().edited.Raise();
  if (auto* overlay = PuzzlePublishOverlay::GetOrFind()) return overlay->Show([this] { EndPublishing(); });
  base::LogWarning(
      "[PuzzleEditorUI] PuzzlePublishOverlay missing in scene — publish will proceed without a blocking popup.");
}

// Every submission gives autosave another chance after a refusal, since the refused content may
// have changed.
void PuzzleSaving::Submit(Awaited answer) {
  draft().RequireKillingTheKing();
  _lastSavedFingerprint = FingerprintOf(draft().data);
  _wasAutoSaveRefused = false;
  _awaited = answer;
  if (answer == Awaited::AutoSave) LogInfo("[PuzzleEditorUI] Autosave " + draft().data.PuzzleId);
  PuzzlePost::Instance().Save(draft().data);
}

void PuzzleSaving::Publish() {
  _awaited = Awaited::Publication;
  Server().SendPublishPuzzle(draft().data.PuzzleId);
}

// Also runs when the author closes the overlay. In the first step this keeps the save's reply from
// leading to Publish. In the second the request is already out, and a late OnPuzzlePublished still
// marks the draft as published.
void PuzzleSaving::EndPublishing() {
  if (auto* overlay = PuzzlePublishOverlay::GetOrFind()) overlay->Hide();
  if (IsPublishing()) _awaited = Awaited::Nothing;
  session().edited.Raise();
}

// --- replies ----------------------------------------------------------------------------------------------------

void PuzzleSaving::OnSaved(const std::string& puzzleId) {
  LogInfo("[PuzzleEditorUI] Saved " + puzzleId);
  // The reply may concern a puzzle that was open earlier; _awaited belongs to the current one and
  // must stay as it is.
  if (puzzleId != draft().data.PuzzleId) return;
  if (_awaited == Awaited::SaveToPublish) return Publish();
  // The wait ends for every kind of save, but only a save by hand, with the editing face still on,
  // is celebrated and raises finished.
  if (std::exchange(_awaited, Awaited::Nothing) != Awaited::Save || !IsOn()) return;
  SoundManager::Sfx(&Sounds::editorSave);
  finished.Raise();
}

void PuzzleSaving::OnPuzzlePublished(const std::string& puzzleId) {
  LogInfo("[PuzzleEditorUI] Published " + puzzleId);
  SoundManager::Sfx(&Sounds::editorPublish);
  // The open copy is brought up to date here without loading it again; its publication date comes
  // from this device's clock, in UTC.
  if (core::PuzzleData& puzzle = draft().data; puzzleId == puzzle.PuzzleId) {
    puzzle.Status = core::PuzzleStatus::Published;
    puzzle.PublishedAt = base::IsoText(base::UtcMilliseconds());
    puzzle.CompletionsCount = puzzle.RatingsCount = 0;
    puzzle.RatingDifficulty = puzzle.RatingInterest = 0;
  }
  EndPublishing();
  finished.Raise();
}

void PuzzleSaving::OnPuzzleError(const net::PuzzleError& error) {
  // The same event carries errors about wins and votes, which PuzzlePost handles.
  if (!error.MayAnswer("submitPuzzle") && !error.MayAnswer("publishPuzzle")) return;
  // An earlier request was heard, but its answer got lost.
  if (IsPublishing() && error.code == "locked") return OnPuzzlePublished(draft().data.PuzzleId);
  // A failed autosave makes no sound. If it may be tried again, the timer goes on submitting later
  // changes.
  if (_awaited == Awaited::AutoSave) _wasAutoSaveRefused = !error.mayTryAgain;
  else if (IsOn()) SoundManager::Sfx(&Sounds::editorError);
  if (!IsOn() && _awaited != Awaited::Nothing && error.code != "muted") TellRefusal(error.message);
  // EndPublishing clears only the two publishing states, so Save and AutoSave have to be cleared
  // here.
  _awaited = Awaited::Nothing;
  EndPublishing();
  session().noticed.Raise(
      engine::EscapeRich(ui::Loc::T("common.error_code", OrEmpty(error.code), OrEmpty(error.message))));
}

void TellRefusal(const net::Text& why) {
  ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.action_refused", "Action refusée"),
                              engine::EscapeRich(OrEmpty(why)));
}

// --- the cover --------------------------------------------------------------------------------------------------

PuzzlePublishOverlay* PuzzlePublishOverlay::GetOrFind() {
  // The overlay's object may be inactive until Show activates it, so the search includes inactive
  // ones.
  return engine::World::Current().Find<PuzzlePublishOverlay>(engine::Inactive::Include);
}

void PuzzlePublishOverlay::Created() {
  if (panelRoot != &object()) SetActive(panelRoot, false);
  WhenClicked(closeButton, *this, &PuzzlePublishOverlay::OnCloseClicked);
}

void PuzzlePublishOverlay::Destroyed() {
  // Hide leaves the panel registered as a blocker, so it is removed here at the latest.
  if (TooltipManager::Instance()) TooltipManager::Instance()->UnregisterBlocker(panelRoot);
}

void PuzzlePublishOverlay::Frame() {
  if (!IsActive(spinner)) return;
  // Uses real time, so the spinner doesn't depend on the game's time scale. At -180 degrees a
  // second, a frame of 0.02 seconds turns it by -3.6 degrees.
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
  // Showing the overlay again starts the full delay anew before closing is offered.
  _waiting.Restart(*this, OfferToClose());
}

Sequence PuzzlePublishOverlay::OfferToClose() {
  co_await engine::RealSeconds(slowAfterSeconds);
  SetText(slowText, Loc::TOr("ui.le_serveur_met_du_temps_a_repondre_tu_peux_ferme", slowMessage));
  // An empty slowMessage hides only the text; the close button still appears.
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
  // Moved out first because Hide clears the member. The callback may itself call Hide, as
  // EndPublishing does, which then finds nothing left to clear.
  std::function<void()> onForceClose = std::move(_onForceClose);
  Hide();
  if (onForceClose) onForceClose();
}

}  // namespace features
