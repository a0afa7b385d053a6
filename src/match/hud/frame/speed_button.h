#pragma once
// Beside a button: how fast turns are played. It also tells the speed that the opponent has chosen.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "match/hud/game_hud.h"

namespace match {

class SpeedButton : public HudPanel {
 public:
  Ref<engine::Button> button;
  Ref<engine::Text> speedButtonText;
  FIELDS(SpeedButton, button, speedButtonText)

  static void DimSpeedButton(engine::Part button, float speed);
  void Bind(const TurnInfoBar& bar);
  void InitSpeedButton(GameManager& game);  // each frame: the kind of match may come with its state
  void UpdateOpponentSpeedText();

  void Enabled() override;

 private:
  void OnCycleSpeed();
  void OnOpponentSpeed(int speed);
  void UpdateSpeedButtonText();

  Ref<engine::Text> _opponentSpeedText;
  bool _speedButtonReady = false;
};

}  // namespace match
