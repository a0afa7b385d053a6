#pragma once
// Ends the turn, and turns over like a coin: where a turn can be taken back, its other face does that.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "match/hud/frame/hud_texts.h"
#include "match/hud/game_hud.h"

namespace match {

// The ring around the button that ends the turn: half full when one side is ready, full when both are.
class EndTurnFillRing : public Component {
 public:
  Ref<engine::Picture> firstPart, fullPart;
  float fillSeconds = 0.5f;
  float emptySeconds = 0.5f;   // 0 or less: as long as it takes to fill
  float handoffFill = 0.75f;   // of the first part, before the other begins to fill
  float handoffEmpty = 0.25f;  // of the full part, before the first one moves
  bool firstPartFollowsAnyPlayer = true;  // also an opponent who is ready first
  FIELDS(EndTurnFillRing, firstPart, fullPart, fillSeconds, emptySeconds, handoffFill, handoffEmpty,
         firstPartFollowsAnyPlayer)

  void SetStage(int stage);  // 0 to 2
  void ResetImmediate();

  void Enabled() override { ResetImmediate(); }
  void Frame() override;

 private:
  int _stage = 0;
};

class EndTurnButton : public HudPanel {
 public:
  Ref<engine::Button> submitTurnButton;
  Ref<engine::Graphic> endTurnCancelGlow;
  Ref<Object> endTurnFlipRoot;
  Ref<engine::Text> endTurnLabel, infoTourLabel;
  Ref<EndTurnFillRing> endTurnFillRing;
  float endTurnFlipDuration = 0.35f;
  float endTurnLabelCancelledX = 0, endTurnLabelValidatedX = -5;
  float infoTourLabelCancelledX = -5, infoTourLabelValidatedX = 5;
  FIELDS(EndTurnButton, submitTurnButton, endTurnCancelGlow, endTurnFlipRoot, endTurnLabel, infoTourLabel,
         endTurnFillRing, endTurnFlipDuration, endTurnLabelCancelledX, endTurnLabelValidatedX, infoTourLabelCancelledX,
         infoTourLabelValidatedX)

  void UpdateEndTurnFill(GameManager& game, bool isOpponentReady);
  void UpdateSubmitButton(GameManager& game);
  void BeginTurn();

  void Enabled() override;

 private:
  void OnSubmitTurnClicked();
  void UpdateEndTurnFlip(bool cancels);
  enum class Says { Validate, Cancel, Running };
  void Label(Says what, int turn);

  float _endTurnFlip = 0;  // 1: the face that cancels
  InLanguage<std::pair<Says, int>> _label;
};

}  // namespace match
