#pragma once
// Brings the open puzzle to the server: by the button, by itself twice a minute, and in two steps to everybody. Replies
// name no request, so what one means follows from what is awaited.

#include "features/puzzle_editor/editor_part.h"
#include "net/wire/absent.h"

namespace features {

class PuzzleSaving : public EditorPart {
 public:
  static constexpr double AutoSaveIntervalSec = 30;

  void Begin(const core::PuzzleData& asReceived);  // another puzzle is opened
  void TryAutoSave(bool force);
  void OnSaveClicked();
  void OnPublishClicked();
  bool IsPublishing() const { return _pendingPublishAfterSave || _awaitsPublication; }

  base::Event<> finished;  // saved by hand, or published

  void Frame() override;  // only while its object, the editing face, is shown

 private:
  void Wire() override;
  void Submit();
  void EndPublishing();
  void OnPuzzleSubmitted(const net::Text& puzzleId, const net::Text& updatedAt);
  void OnPuzzlePublished(const net::Text& puzzleId, const net::Text& publishedAt);
  void OnPuzzleError(const net::Text& code, const net::Text& message);

  std::string _lastSavedFingerprint;
  double _nextAutoSaveAt = 0;
  int _autoSavesInFlight = 0;
  bool _wasAutoSaveRefused = false;  // then it rests until the author saves
  bool _pendingPublishAfterSave = false, _awaitsPublication = false;
};

void TellRefusal(const net::Text& why);  // where the editing face, which has a line for it, is hidden

// Covers the editor while a puzzle is published. When the server takes long, the author may stop waiting.
class PuzzlePublishOverlay : public Component {
 public:
  Ref<Object> panelRoot, spinner;
  float spinnerSpeed = -180;  // degrees a second
  Ref<Text> mainText, slowText;
  Ref<Button> closeButton;
  float slowAfterSeconds = 12;
  std::string mainMessage = "Publication en cours…";
  std::string slowMessage =
      "Le serveur met du temps à répondre. Tu peux fermer et réessayer.";  // empty: nothing is said
  FIELDS(PuzzlePublishOverlay, panelRoot, spinner, spinnerSpeed, mainText, slowText, closeButton, slowAfterSeconds,
         mainMessage, slowMessage)

  static PuzzlePublishOverlay* GetOrFind();
  void Show(std::function<void()> onForceClose);
  void Hide();

  void Created() override;
  void Frame() override;
  void Destroyed() override;

 private:
  Sequence OfferToClose();
  void OnCloseClicked();

  std::function<void()> _onForceClose;
  engine::SequenceHandle _waiting;
};

}  // namespace features
