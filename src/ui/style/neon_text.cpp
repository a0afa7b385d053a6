/*
 * Gives a text a material of its own and writes the glow fields into it. Apply makes the copy on
 * first use and afterwards only updates it, Frame swings the outer glow of that same copy, and
 * Disabled hands sourceMaterial back and drops the copy. The setters store their value even while
 * the component is off, and Enabled applies it later.
 */
#include "ui/style/neon_text.h"

#include <numbers>

#include "base/maths.h"
#include "engine/objects/world.h"

namespace ui {

engine::Text* NeonText::Text() const { return object().Get<engine::Text>(); }

void NeonText::SetGlowColor(base::Color color) {
  glowColor = color;
  Apply();
}

void NeonText::SetColors(base::Color face, base::Color glow) {
  SetColor(engine::Ref<engine::Graphic>(Text()), face);
  SetGlowColor(glow);
}

void NeonText::SetIntensity(float intensity) {
  glowOuter = base::Clamp01(intensity);
  Apply();
}

// Never a material that was itself made at run time: its maker may take it away.
const engine::Material& NeonText::Source() {
  const engine::Text& text = *Text();
  if (!sourceMaterial && text.material && !text.material->Path().empty()) sourceMaterial = text.material;
  if (sourceMaterial) return *sourceMaterial;
  return (text.font ? text.font : engine::Font::Default())->OwnMaterial();
}

void NeonText::Apply() {
  engine::Text* text = Text();
  if (!text || !IsOn()) return;
  if (!_material) {
    const engine::Material& source = Source();
    _material = std::make_unique<engine::Material>(source, source.Name() + " (NeonText)");
    text->material = _material.get();
  }
  _material->SetFeature("GLOW_ON", true);
  _material->Set("_GlowColor", glowColor);
  _material->Set("_GlowOffset", 0.0f);
  _material->Set("_GlowInner", glowInner);
  _material->Set("_GlowOuter", glowOuter);
  _material->Set("_GlowPower", glowPower);
  _material->Set("_FaceDilate", faceDilate);
  _material->SetFeature("UNDERLAY_ON", underlay);
  // The feature was set just above, so turning the cushion off also reaches a copy that had it on.
  if (!underlay) return;
  _material->Set("_UnderlayColor", glowColor.WithAlpha(glowColor.a * underlayAlpha));
  _material->Set("_UnderlayOffsetX", 0.0f);
  _material->Set("_UnderlayOffsetY", 0.0f);
  _material->Set("_UnderlayDilate", underlayDilate);
  _material->Set("_UnderlaySoftness", underlaySoftness);
}

void NeonText::Frame() {
  if (!pulse || !_material) return;
  double wave = (std::sin(2 * std::numbers::pi * pulseSpeed * world().clock().realTime) + 1) / 2;
  // With glowOuter 0.85 and pulseAmount 0.25 this swings between 0.6375 and 0.85: glowOuter is the
  // peak.
  _material->Set("_GlowOuter", base::Clamp01(glowOuter * (1 - pulseAmount + pulseAmount * static_cast<float>(wave))));
}

void NeonText::Disabled() {
  engine::Text* text = Text();
  // Must come before the reset, while the text still points to the copy. A material that someone
  // else put on the text meanwhile stays.
  if (text && _material && text->material == _material.get()) text->material = sourceMaterial;
  _material.reset();
}

}  // namespace ui
