/*
 * Declares the moving backdrop: layers that scroll a repeating texture, rings that turn, and motes
 * that rise. Layers and rings hold settings and no motion of their own; MatchEndBackdrop reads
 * them each frame and turns their tints into colors. The motes move by themselves but take their
 * color from the backdrop, which overwrites it at each refresh.
 */
#pragma once
// What drifts, turns and rises behind the end screen, in real time.

#include "engine/ui/group.h"
#include "engine/ui/picture.h"
#include "match/common.h"
#include "ui/style/rgb.h"

namespace match {

// The values index the backdrop's colors, so both must keep the same order.
enum class BackdropTint { Accent, Secondary, Light, White };
ENUM(BackdropTint, Accent, Secondary, Light, White)

// Beside a raw picture, whose texture repeats.
struct BackdropLayer : Component {
  Vec2 tileSize{1150, 1150}, speed{9, 3};
  // The floor is opacity that stays at an intensity of 0, while alpha is multiplied by the
  // intensity. Twinkle is the share lost at the dimmest moment, so 0 keeps the layer steady.
  float alpha = 0.25f, floor = 0, twinkle = 0;
  BackdropTint tint = BackdropTint::Accent;
  FIELDS(BackdropLayer, tileSize, speed, alpha, floor, twinkle, tint)
};

struct BackdropRing : Component {
  float degreesPerSecond = 3, alpha = 0.25f;
  BackdropTint tint = BackdropTint::Accent;
  FIELDS(BackdropRing, degreesPerSecond, alpha, tint)
};

// The pictures inside it rise, sway and fade. Pairs are ranges.
class UiMotes : public Component {
 public:
  static constexpr bool needsRectangle = true;
  Color color{1, 1, 1, 0.1f};
  Vec2 riseSpeed{22, 60}, size{16, 52}, sway{20, 60};
  float fadeIn = 220, fadeOut = 320;
  std::int32_t seed = 11;
  FIELDS(UiMotes, color, riseSpeed, size, sway, fadeIn, fadeOut, seed)

  void Enabled() override;
  void Frame() override;

 private:
  // UiMotes::Enabled fills this by position, so the order of the fields must match its braces.
  struct Mote {
    Ref<engine::Picture> img;
    // x is a share of the width and phase a share of the whole way up; speed is in units a second
    // and freq in radians a second.
    float x, phase, speed, size, sway, freq;
  };
  std::vector<Mote> _motes;
};

class MatchEndBackdrop : public Component {
 public:
  static constexpr bool needsRectangle = true;
  // Scales the opacity of layers, rings and motes together, except for the layers' floor.
  float intensity = 0.2f;
  std::vector<Ref<BackdropLayer>> layers;
  std::vector<Ref<BackdropRing>> rings;
  Ref<UiMotes> motes;
  float motesAlpha = 0.54f;
  BackdropTint motesTint = BackdropTint::Light;
  FIELDS(MatchEndBackdrop, intensity, layers, rings, motes, motesAlpha, motesTint)

  void SetColors(Color accent, Color secondary, Color light);
  void FadeIn(float delay, float seconds) { _fade.Restart(*this, Fade(delay, seconds)); }
  void Refresh(float t);
  Color ColorOf(BackdropTint tint) const { return _colors[static_cast<std::size_t>(tint)]; }

  // Draws once at enabling, so the first picture already fits the clock.
  void Enabled() override { Frame(); }
  void Frame() override;

 private:
  Sequence Fade(float delay, float seconds);
  void Drift(const BackdropLayer& layer, float index, float t) const;

  // In the order of BackdropTint. These serve until SetColors replaces the first three; the last
  // stays the default color.
  std::array<Color, 4> _colors{ui::Rgb(0x009FFF), ui::Rgb(0x8A5CFF), ui::Rgb(0x8FD3FF), Color()};
  engine::SequenceHandle _fade;
};

}  // namespace match
