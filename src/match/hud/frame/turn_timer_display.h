#pragma once
// The clock: three layers that tick together, of which one turns red when time runs out.

#include "engine/skeleton/skeleton_graphic.h"
#include "match/common.h"

namespace match {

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

}  // namespace match
