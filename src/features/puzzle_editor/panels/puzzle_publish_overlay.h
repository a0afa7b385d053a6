#pragma once
// Covers the editor while a puzzle is published. When the server takes long, the author may stop waiting.

#include "features/common.h"

namespace features {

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
