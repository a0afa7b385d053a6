#pragma once
// Comes up when the opponent of a puzzle thinks for long, and lets the player call it off.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "match/common.h"

namespace match {

struct PuzzleAISearchOverlay : Component {
  static constexpr bool needsRectangle = true;
  Ref<Object> panelRoot;
  Ref<engine::Text> mainText, slowText;
  Ref<engine::Button> cancelButton;
  float showAfterSeconds = 5;  // real time
  std::string mainMessage = "L'IA semble prendre beaucoup de temps.";
  std::string slowMessage;  // a second line
  FIELDS(PuzzleAISearchOverlay, panelRoot, mainText, slowText, cancelButton, showAfterSeconds, mainMessage, slowMessage)

  static PuzzleAISearchOverlay* GetOrFind();
  void Show(std::function<void()> onCancel);
  void Hide();

  void Created() override;
  void Destroyed() override;

 private:
  void OnCancelClicked();
  Sequence ShowAfterDelay();

  static inline Ref<PuzzleAISearchOverlay> _instance;
  std::function<void()> _onCancel;
  engine::SequenceHandle _showing;
};

}  // namespace match
