#pragma once
// Ends the turn, and turns over like a coin: where a turn can be taken back, its other face does that.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "match/hud/frame/end_turn_fill_ring.h"
#include "match/hud/frame/in_language.h"
#include "match/hud/game_hud.h"

namespace match {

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
