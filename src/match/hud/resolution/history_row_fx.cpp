/*
 * Fades a row's highlight in and out and sends a shine across it, from a goal set by pointer
 * events and advanced each frame.
 */
#include "match/hud/resolution/history_row_fx.h"

#include <numbers>

#include "base/maths.h"

namespace match {

void HistoryRowFx::PointerEnter(engine::PointerEvent&) {
  _target = 1;
  _sweepT = 0;
}

void HistoryRowFx::Disabled() {
  _target = _current = 0;
  _sweepT = noSweep;
  Apply();
}

void HistoryRowFx::Frame() {
  if (_current == _target && _sweepT == noSweep) return;
  auto delta = static_cast<float>(engine::Time().realDelta);
  _current = base::MoveTowards(_current, _target, delta * fadeSpeed);
  // Grows by the share of the sweep that this frame took: 0.055 seconds of 0.55 add 0.1.
  if (_sweepT != noSweep) _sweepT += delta / std::max(sweepSeconds, 0.05f);
  // Ends the sweep before Apply, so the shine is drawn at rest and Frame can go idle.
  if (_sweepT >= 1) _sweepT = noSweep;
  Apply();
}

void HistoryRowFx::Apply() {
  constexpr float beyond = 30;  // the row's ends
  float way = base::Smoothstep(_sweepT);
  SetAlpha(hover, hoverAlpha * _current);
  SetPosition(shine, {way * (transform().Size().x + 2 * beyond) - beyond, 0});
  SetAlpha(shine, std::sin(std::numbers::pi_v<float> * way) * shineAlpha);
}

}  // namespace match
