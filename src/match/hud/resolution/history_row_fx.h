#pragma once
// Lights a row of the history while the pointer is over it; a shine runs across when the pointer comes.

#include "engine/graphics/graphic.h"
#include "engine/ui/pointer_event.h"
#include "match/common.h"

namespace match {

class HistoryRowFx : public Component, public engine::HoverHandler {
 public:
  Ref<engine::Graphic> hover, shine;
  float hoverAlpha = 0.7f, shineAlpha = 0.45f;
  float fadeSpeed = 8;  // all of it is real time
  float sweepSeconds = 0.55f;
  FIELDS(HistoryRowFx, hover, shine, hoverAlpha, fadeSpeed, sweepSeconds, shineAlpha)

  void Enabled() override { Apply(); }
  void Disabled() override;
  void Frame() override;
  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent&) override { _target = 0; }

 private:
  static constexpr float noSweep = -1;
  void Apply();

  float _target = 0, _current = 0, _sweepT = noSweep;
};

}  // namespace match
