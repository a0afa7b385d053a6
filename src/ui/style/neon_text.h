#pragma once
// What texts wear: a glow, and a shadow.

#include <memory>

#include "engine/text/text.h"

namespace ui {

// Makes the text beside it glow: <text neonText.glowColor="gold">.
class NeonText : public engine::Component {
 public:
  base::Color glowColor{0.2f, 1, 0.6f, 1};
  float glowOuter = 0.85f, glowInner = 0.05f, glowPower = 0.75f;
  float faceDilate = 0.05f;
  bool pulse = false;
  float pulseSpeed = 1.2f, pulseAmount = 0.25f;  // a second; the part of the outer glow that goes and comes
  bool underlay = false;                         // a soft cushion in the same colour
  float underlayAlpha = 0.85f, underlayDilate = 0.35f, underlaySoftness = 0.9f;
  engine::Ref<engine::Material> sourceMaterial;  // none: the text's own
  FIELDS(NeonText, glowColor, glowOuter, glowInner, glowPower, faceDilate, pulse, pulseSpeed, pulseAmount, underlay,
         underlayAlpha, underlayDilate, underlaySoftness, sourceMaterial)

  engine::Text* Text() const;
  void SetGlowColor(base::Color color);
  void SetColors(base::Color face, base::Color glow);
  void SetIntensity(float intensity);
  void Apply();  // after a change of fields

  void Enabled() override { Apply(); }
  void Frame() override;
  void Disabled() override;
  void FieldsChanged() override { Apply(); }

 private:
  const engine::Material& Source();
  std::unique_ptr<engine::Material> _material;  // a copy, while enabled
};

// The text beside it says what another one says: for shadows.
struct TmpShadowCopy : engine::Component {
  engine::Ref<engine::Text> source;
  FIELDS(TmpShadowCopy, source)

  void Late() override {
    auto* own = object().Get<engine::Text>();
    if (own && source && own->text != source->text) own->text = source->text;
  }
};

}  // namespace ui
