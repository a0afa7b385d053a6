#pragma once
// What a name style looks like. Lengths are ems of the letters that they belong to, periods seconds.

#include <optional>
#include <string>
#include <vector>

#include "base/vector.h"

namespace content {

enum class NsFillKind { Gradient, Fire, Nebula, Scales };
ENUM(NsFillKind, Gradient, Fire, Nebula, Scales)
enum class NsFaceAnim { None, Sweep, Flow, HueWhole, HueLetter, HueSteps, Arcane, Volt };
ENUM(NsFaceAnim, None, Sweep, Flow, HueWhole, HueLetter, HueSteps, Arcane, Volt)
enum class NsMotion { None, Wave, Bounce, Wobble, Type, Zoom, Glitch };
enum class NsWordMotion { None, Beat, Speed };
enum class NsFx { None, Ember, Spark, Petal, Drip, Dust, Confetti, Stream, Burst };
ENUM(NsFx, None, Ember, Spark, Petal, Drip, Dust, Confetti, Stream, Burst)
enum class NsCapBg { None, Enlumine, Manuscrit, Samourai, Roi, Galaxie, Phenix, Energie, Eclipse };
enum class NsOrnAnim { None, Sway, Grow, Flap, Pulse, Bob, Pen };
enum class NsMatAnim { None, HueCycle, HueSwing, Volt };

struct NsFill {
  NsFillKind Kind = NsFillKind::Gradient;
  std::vector<base::Color> Colors;
  std::vector<float> Stops;  // one for each colour, never decreasing
  std::string Key;

  // Colours with none, one or more percentages each: "#ffffff 0 50, #9cc0ff 50, #000000".
  static NsFill Parse(std::string_view text, NsFillKind kind = NsFillKind::Gradient);
  base::Color Eval(float t) const;
};

struct NsOrnament {
  std::string Sprite;
  NsOrnAnim Anim = NsOrnAnim::None;
  float Period = 2.4f;
  base::Vec2 Origin{0.5f, 0.5f};  // what it moves around: in its drawing, from the upper left corner
  std::string Overlay;            // a second picture over it
  NsOrnAnim OverlayAnim = NsOrnAnim::None;
  base::Vec2 OverlayOrigin{0.5f, 0.5f};
};

struct NameStyleDef {
  using Color = base::Color;
  static Color Hex(std::string_view text);  // magenta for what is no colour, so that it shows

  std::string_view Kind;
  bool Classic = false;  // the label stays as it is
  std::string_view Font;
  float Fz = 1;  // times the label's size
  float LetterSpacing = 0.01f;
  std::optional<NsFill> Fill;
  Color Outline = Hex("#0a1030");
  float OutlineEm = 0.06f;
  bool NoShadow = false;          // a glow then has a halo in its place
  base::Vec2 ShadowEm{0, 0.05f};  // to the right and down
  Color ShadowColor{0, 0, 0, 0.5f};
  float GlowAlpha = 0;
  Color GlowColor;
  float GlowBreath = 0;
  NsMatAnim MatAnim = NsMatAnim::None;  // of outline and glow
  float MatAnimPeriod = 5;
  NsFaceAnim FaceAnim = NsFaceAnim::None;
  float FacePeriod = 3.6f;
  NsMotion Motion = NsMotion::None;
  NsWordMotion WordMotion = NsWordMotion::None;
  float FlickerPeriod = 0;
  bool AltSize = false;             // every second letter is larger
  std::optional<Color> AltOutline;  // and has this outline
  bool StaticRot = false;           // letters lean in turns
  bool ReverseDraw = false;         // each covers the next

  // The capital. What is unset, or below 0, is as for the other letters.
  std::string_view CapFont;
  float CapScale = 1.38f;
  std::optional<NsFill> CapFill;
  std::optional<Color> CapOutline;
  float CapMarginL = 0, CapMarginR = 0.04f;
  float CapRot = 0;
  NsCapBg CapBg = NsCapBg::None;
  float CapGlowAlpha = -1, CapGlowBreath = -1;
  std::optional<NsFaceAnim> CapFaceAnim;
  float CapFacePeriod = -1;
  bool CapHorns = false;

  NsFx Fx = NsFx::None;
  Color FxColor;  // of drips
  bool Comet = false;
  std::vector<NsOrnament> Left, Right;  // from the outside in; the right ones are mirrored

  std::string_view CapFontResolved() const { return CapFont.empty() ? Font : CapFont; }
  const std::optional<NsFill>& CapFillResolved() const { return CapFill ? CapFill : Fill; }
  NsFaceAnim CapFaceAnimResolved() const { return CapFaceAnim.value_or(FaceAnim); }
  Color CapOutlineResolved() const { return CapOutline.value_or(Outline); }
  float CapGlowAlphaResolved() const { return CapGlowAlpha >= 0 ? CapGlowAlpha : GlowAlpha; }
  float CapGlowBreathResolved() const { return CapGlowBreath >= 0 ? CapGlowBreath : GlowBreath; }
  float CapFacePeriodResolved() const { return CapFacePeriod > 0 ? CapFacePeriod : FacePeriod; }
  bool HasCap() const { return !Classic && (std::abs(CapScale - 1) > 0.001f || CapBg != NsCapBg::None); }
  bool HasFx() const { return Fx != NsFx::None || Comet; }
};

struct NameStyleData {
  static constexpr float SpritePxPerEm = 256;
  static constexpr float SideGap = 0.14f, OrnGap = 0.06f;  // between name and ornament; between two of those
  static constexpr float OrnPad = 0.2f;                    // the empty margin of an ornament's picture

  static const std::vector<NameStyleDef>& All();
  static const NameStyleDef* Get(std::string_view kind);
  static const NameStyleDef* ForId(std::string_view nameStyleId);  // none: the name is drawn plainly
};

}  // namespace content
