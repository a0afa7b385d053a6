#pragma once
// The time that is left to plan. It only shows: what happens when it is over, others decide.

#include "engine/text/text.h"
#include "engine/ui/picture.h"
#include "match/hud/frame/turn_timer_display.h"
#include "match/hud/game_hud.h"

namespace match {

class TurnTimer : public HudPanel {
 public:
  static constexpr int DefaultSeconds = 45;

  Ref<engine::Picture> timerProgressBar;
  Ref<Object> timerRoot;
  Ref<TurnTimerDisplay> timerDisplay;
  Ref<engine::Text> timerValueText;
  FIELDS(TurnTimer, timerProgressBar, timerRoot, timerDisplay, timerValueText)

  static bool HasTurnTimer();  // in this kind of match
  void SetTimerVisible(bool visible);
  void UpdateTimer(GameManager& game);
  void UpdateSpectatorTimer(GameManager& game);
  void BeginTurn(const GameState* state);

 private:
  void Rest(const GameState& state);
  void ResyncWhenDue(double seconds);
  float SecondsLeft(GameManager& game);
  int ShowRemaining(const GameState& state, float remaining);  // the whole seconds that it shows
  void PlayTicks(int seconds);

  float _soloTimerRemaining = DefaultSeconds;
  int _lastTimerSeconds = -1;  // none: the next ones make no sound
  bool _timerUrgentWasActive = false;
  double _nextTimerResyncTime = -1;  // real time; none is planned
};

}  // namespace match
