/*
 * Runs the clock's skeleton layers as one. Enabling starts their looping animations and resets the
 * colour; each call of SetUrgent moves the colour layer one step towards its normal or urgent
 * colour, and Late copies the main track's time to the other two.
 */
#include "match/hud/frame/turn_timer_display.h"

#include "base/log.h"
#include "base/maths.h"
#include "base/text.h"
#include "engine/skeleton/rig/skeleton_data.h"

namespace match {
namespace {

using Track = Ref<engine::TrackEntry>;

Track Play(const TurnTimerDisplay::Layer& layer, const std::string& animation) {
  if (!layer || animation.empty() || !layer->State()) return nullptr;
  if (layer->skeleton->Data()->FindAnimation(animation)) return engine::Play(layer, animation, true, 0);
  base::LogWarning(
      base::Format("[TurnTimerDisplay] Animation '{0}' absente de {1}.", animation, layer->object().Name()));
  return nullptr;
}

void SyncTo(const Track& track, float time) {
  constexpr float tolerance = 0.002f;
  // Differences under two milliseconds are left alone, so the tracks are not set anew for nothing.
  if (track && std::abs(track->time - time) >= tolerance) track->time = time;
}

}  // namespace

void TurnTimerDisplay::Enabled() {
  RestartAnimations();
  ResetColor();
}

void TurnTimerDisplay::RestartAnimations() {
  _mainTrack = Play(mainLayer, mainAnimation);
  _coloTrack = Play(coloLayer, coloAnimation);
  _frontTrack = Play(frontLayer, frontAnimation);
}

void TurnTimerDisplay::SetUrgent(bool isUrgent) {
  float step = colorTransitionSeconds > 0 ? static_cast<float>(engine::Time().realDelta) / colorTransitionSeconds : 1;
  // A reversal halfway runs back from the present shade: at 0.5, a call with false starts down
  // from there and does not jump to 0.
  _urgency = base::MoveTowards(_urgency, isUrgent ? 1 : 0, step);
  ApplyColor();
}

void TurnTimerDisplay::ResetColor() {
  _urgency = 0;
  ApplyColor();
}

void TurnTimerDisplay::ApplyColor() { engine::SetColor(coloLayer, base::Lerp(normalColor, urgentColor, _urgency)); }

void TurnTimerDisplay::Late() {
  // Without a main track the other layers simply run on by themselves.
  if (!_mainTrack) return;
  SyncTo(_coloTrack, _mainTrack->time);
  SyncTo(_frontTrack, _mainTrack->time);
}

}  // namespace match
