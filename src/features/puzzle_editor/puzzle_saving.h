#pragma once
// Brings the open puzzle to the server: by the button, by itself twice a minute and whenever the author leaves it, and
// in two steps to everybody.

#include "features/puzzle_editor/editor_part.h"
#include "net/wire/puzzle_records.h"

namespace features {

class PuzzleSaving : public EditorPart {
 public:
  static constexpr double AutoSaveIntervalSec = 30;

  void Begin();    // another puzzle was opened
  void SaveNow();  // what has changed; also while it is tested, and offline
  void OnSaveClicked();
  void OnPublishClicked();
  bool IsPublishing() const { return _awaited == Awaited::SaveToPublish || _awaited == Awaited::Publication; }

  base::Event<> finished;  // saved by hand, or published

  void Frame() override;  // only while its object, the editing face, is shown

 private:
  enum class Awaited { Nothing, AutoSave, Save, SaveToPublish, Publication };

  void Wire() override;
  void Submit(Awaited answer);
  void Publish();
  void EndPublishing();
  void OnSaved(const std::string& puzzleId);
  void OnPuzzlePublished(const std::string& puzzleId);
  void OnPuzzleError(const net::PuzzleError& error);

  std::string _lastSavedFingerprint;
  double _nextAutoSaveAt = 0;
  Awaited _awaited = Awaited::Nothing;
  bool _wasAutoSaveRefused = false;  // then it rests until the author saves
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
