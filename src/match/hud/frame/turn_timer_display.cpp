#include "match/hud/frame/turn_timer_display.h"

#include "base/log.h"
#include "base/maths.h"
#include "base/text.h"
#include "engine/skeleton/rig/skeleton_data.h"

namespace match {
namespace {

using Layer = TurnTimerDisplay::Layer;

engine::TrackEntry* TrackOf(const Layer& layer) { return layer && layer->State() ? layer->State()->Current() : nullptr; }

void Play(const Layer& layer, const std::string& animation) {
  if (!layer || animation.empty() || !layer->State()) return;
  if (layer->skeleton->Data()->FindAnimation(animation)) engine::Play(layer, animation, true, 0);
  else base::LogWarning(base::Format("[TurnTimerDisplay] Animation '{0}' absente de {1}.", animation,
                                     layer->object().Name()));
}

void SyncTo(const Layer& layer, float time) {
  constexpr float tolerance = 0.002f;
  if (engine::TrackEntry* track = TrackOf(layer); track && std::abs(track->time - time) >= tolerance) track->time = time;
}

}  // namespace

void TurnTimerDisplay::Enabled() {
  RestartAnimations();
  ResetColor();
}

void TurnTimerDisplay::RestartAnimations() {
  Play(mainLayer, mainAnimation);
  Play(coloLayer, coloAnimation);
  Play(frontLayer, frontAnimation);
}

void TurnTimerDisplay::SetUrgent(bool isUrgent) {
  float step = colorTransitionSeconds > 0 ? static_cast<float>(engine::Time().realDelta) / colorTransitionSeconds : 1;
  _urgency = base::MoveTowards(_urgency, isUrgent ? 1 : 0, step);
  ApplyColor();
}

void TurnTimerDisplay::ResetColor() {
  _urgency = 0;
  ApplyColor();
}

void TurnTimerDisplay::ApplyColor() { engine::SetColor(coloLayer, base::Lerp(normalColor, urgentColor, _urgency)); }

void TurnTimerDisplay::Late() {
  const engine::TrackEntry* main = TrackOf(mainLayer);
  if (!main) return;
  SyncTo(coloLayer, main->time);
  SyncTo(frontLayer, main->time);
}

}  // namespace match
