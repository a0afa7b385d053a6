#pragma once
// The time that is left to plan. It only shows: what happens when it is over, others decide.

#include "engine/skeleton/skeleton_graphic.h"
#include "engine/text/text.h"
#include "engine/ui/picture.h"
#include "match/hud/game_hud.h"

namespace match {

// The clock: three layers that tick together, of which one turns red when time runs out.
class TurnTimerDisplay : public Component {
 public:
  using Layer = Ref<engine::SkeletonGraphic>;
  Layer mainLayer, coloLayer, frontLayer;
  std::string mainAnimation = "horloge_main", coloAnimation = "horloge_colo", frontAnimation = "horloge_front";
  Color normalColor{0.27f, 0.63f, 1, 1}, urgentColor{1, 0.22f, 0.18f, 1};
  float urgentThresholdSeconds = 10;
  float colorTransitionSeconds = 1.2f;
  FIELDS(TurnTimerDisplay, mainLayer, coloLayer, frontLayer, mainAnimation, coloAnimation, frontAnimation, normalColor,
         urgentColor, urgentThresholdSeconds, colorTransitionSeconds)

  void SetRemaining(float seconds) { SetUrgent(seconds <= urgentThresholdSeconds); }  // once a frame, as the next
  void SetUrgent(bool isUrgent);
  void ResetColor();
  void RestartAnimations();

  void Enabled() override;
  void Late() override;

 private:
  void ApplyColor();
  Ref<engine::TrackEntry> _mainTrack, _coloTrack, _frontTrack;
  float _urgency = 0;
};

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
