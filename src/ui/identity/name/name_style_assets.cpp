/*
 * Builds and caches the materials that draw styled names, loads their fonts and sprites, and moves
 * their colours. GetMaterial makes one material for a style, a part and an animated flag, from a
 * PartLook that gathers what this part uses. If its colours change with time, it also leaves a
 * MatAnim in a list. Tick walks this list and writes into the same materials, so whoever holds one
 * sees the change without asking again. All of this lives in `made`, which is not freed, so the
 * references handed out stay valid.
 */
#include "ui/identity/name/name_style_assets.h"

#include <set>

#include "content/cosmetics/ns_math.h"
#include "ui/identity/name/face_textures.h"

namespace ui {
namespace {

using namespace content;
using namespace engine;

// What differs between the parts of a name.
struct PartLook {
  // A reference, so the fill must outlive the look, and MatAnim keeps looks for good.
  const FaceTextures::Fill& fill;
  NsFaceAnim faceAnim;
  Color outline;
  float glow, breath;
};

// An Alt part differs from the body in its outline alone, and without an AltOutline not even in
// that.
PartLook LookOf(const NameStyleDef& style, NsPart part) {
  if (part == NsPart::Cap)
    return {style.CapFillResolved(), style.CapFaceAnimResolved(), style.CapOutlineResolved(),
            style.CapGlowAlphaResolved(), style.CapGlowBreathResolved()};
  Color outline = part == NsPart::Alt ? style.AltOutline.value_or(style.Outline) : style.Outline;
  return {style.Fill, style.FaceAnim, outline, style.GlowAlpha, style.GlowBreath};
}

// The scroll speeds are set on animated materials alone; a still one shares the texture and keeps
// the material's default speeds.
void SetFace(Material& material, const PartLook& look, float brightness, bool animated) {
  NsTexMode mode = FaceTextures::TexMode(look.fill, look.faceAnim);
  material.Set("_FaceTex", Ref(&FaceTextures::GetTexture(look.fill, mode, look.faceAnim)));
  material.Set("_FaceColor", Color{brightness, brightness, brightness});
  if (!animated) return;
  if (mode == NsTexMode::Horizontal) material.Set("_FaceUVSpeedX", -0.32f);
  if (mode == NsTexMode::Fire) material.Set("_FaceUVSpeedY", -0.71428573f);
  if (mode == NsTexMode::Nebula) material.Set("_FaceUVSpeedX", 0.05f);
}

void SetOutlineAndShadow(Material& material, const NameStyleDef& style, const PartLook& look) {
  constexpr float perEm = Font::texelsPerEm / (Font::rim + 1);
  // An outline that is practically transparent gets width 0, and with it the face and the shadow
  // are not thickened either.
  float width = look.outline.a > 0.001f ? style.OutlineEm * perEm / 4 : 0;
  material.Set("_OutlineColor", look.outline);
  material.Set("_OutlineWidth", width);
  material.Set("_FaceDilate", width);
  if (style.NoShadow) return;
  material.SetFeature("UNDERLAY_ON", true);
  material.Set("_UnderlayColor", style.ShadowColor);
  material.Set("_UnderlayOffsetX", style.ShadowEm.x * perEm);
  // The sign flips here: a positive ShadowEm.y becomes a negative offset.
  material.Set("_UnderlayOffsetY", -style.ShadowEm.y * perEm);
  material.Set("_UnderlayDilate", width);
}

void AddGlow(Material& material, const NameStyleDef& style) {
  material.SetFeature("GLOW_ON", true);
  material.Set("_GlowInner", 0.05f);
  material.Set("_GlowOuter", 0.8f);
  material.Set("_GlowPower", 0.75f);
  // With a shadow the underlay is taken. Without one SetOutlineAndShadow leaves it alone, so it is
  // free to serve as a second, softer glow.
  if (!style.NoShadow) return;
  material.SetFeature("UNDERLAY_ON", true);  // a halo
  material.Set("_UnderlayDilate", 0.25f);
  material.Set("_UnderlaySoftness", 0.9f);
}

// The halo is coloured just for styles without a shadow, as the same property holds the shadow's
// colour otherwise. A strength of 0.8 gives an alpha of 0.4.
void SetGlowColor(Material& material, const NameStyleDef& style, Color color, float strength) {
  static const base::Name glow = "_GlowColor", halo = "_UnderlayColor";
  material.Set(glow, color.WithAlpha(strength * 0.5f));
  if (style.NoShadow) material.Set(halo, color.WithAlpha(strength * 0.5f));
}

// Holds references: the material is owned through a pointer in `made`, so its address survives a
// growing map, and the style must live as long as the list.
struct MatAnim {
  Material& material;
  const NameStyleDef& style;
  PartLook look;

  Color Turned(Color color, double time) const {
    // The lower limit keeps a period of zero from dividing. With HueCycle, period 4 and time 5,
    // the fraction is 0.25 and the hue turns by 90 degrees.
    float period = std::max(style.MatAnimPeriod, 0.1f), swing = NsMath::Swing(time, period);
    switch (style.MatAnim) {
      case NsMatAnim::HueCycle: return NsMath::HueRotate(color, NsMath::Frac(time / period) * 360);
      case NsMatAnim::HueSwing: return NsMath::HueRotate(color, -60 * swing);
      case NsMatAnim::Volt: return NsMath::Bright(NsMath::HueRotate(color, -40 * swing), 1 + 0.25f * swing);
      default: return color;
    }
  }

  void Show(double time) const {
    static const base::Name outline = "_OutlineColor";
    // HueSwing turns the glow alone; the outline stays as GetMaterial set it. Colours are worked
    // out from the style's own each time, so no error adds up over the frames.
    if (style.MatAnim != NsMatAnim::HueSwing) material.Set(outline, Turned(look.outline, time));
    // A swing of 0 leaves 0.3 of the glow and a swing of 1 all of it. Without a breath the glow is
    // steady.
    float breath = look.breath > 0 ? 0.3f + 0.7f * NsMath::Swing(time, look.breath) : 1;
    if (look.glow > 0) SetGlowColor(material, style, Turned(style.GlowColor, time), look.glow * breath);
  }
};

struct Made {
  std::map<std::string, std::unique_ptr<Material>> materials;
  std::vector<MatAnim> anims;
  std::set<std::string, std::less<>> missingFonts;
  double tickedAt = -1;
};
Made& made = *new Made;

}  // namespace

Ref<Font> NameStyleAssets::GetFont(std::string_view file) {
  if (file.empty()) return nullptr;
  std::string path = "NameStyles/Fonts/" + std::string(file);
  Ref<Font> font = Load<Font>(path);
  // The set lets each missing file be reported once, though loading is tried again at every call.
  if (!font && made.missingFonts.emplace(file).second)
    base::LogWarning("[StyledName] Police introuvable : Resources/" + path);
  return font;
}

Ref<Sprite> NameStyleAssets::GetSprite(std::string_view name) {
  return name.empty() ? nullptr : Load<Sprite>("NameStyles/Sprites/" + std::string(name));
}

Vec2 NameStyleAssets::SpriteEm(Ref<Sprite> sprite) {
  return sprite ? sprite->WorldSize() * 100 / NameStyleData::SpritePxPerEm
                : Vec2{};  // as drawn, however it was painted
}

bool NameStyleAssets::IsVertexSweep(const NameStyleDef& style) {
  return style.Fill && style.Fill->Kind == NsFillKind::Scales && style.FaceAnim == NsFaceAnim::Sweep;
}

// The name is the cache key: a later call with the same Kind, part and flag returns the first
// material, whatever else differs in the style.
Material& NameStyleAssets::GetMaterial(const NameStyleDef& style, NsPart part, bool animated) {
  std::string name = base::Format("NSM_{0}_{1}_{2}", style.Kind, base::NameOf(part), animated ? "a" : "s");
  // A reference to the map's slot, which is null on the first call and is filled below.
  std::unique_ptr<Material>& material = made.materials[name];
  if (material) return *material;
  material = std::make_unique<Material>("Text", name);
  PartLook look = LookOf(style, part);
  // 1 / 0.82 is about 1.22, which times VertexSweepBase gives 1 again. The cap is left out, since
  // IsVertexSweep looks at the body's fill and the cap has its own.
  SetFace(*material, look, part != NsPart::Cap && IsVertexSweep(style) ? 1 / VertexSweepBase : 1, animated);
  SetOutlineAndShadow(*material, style, look);
  bool breathes = look.glow > 0 && look.breath > 0;
  if (look.glow > 0) {
    // A still material of a breathing style rests at 0.85 of its glow, as Tick does not reach it.
    AddGlow(*material, style);
    SetGlowColor(*material, style, style.GlowColor, look.glow * (breathes && !animated ? 0.85f : 1));
  }
  if (animated && (breathes || style.MatAnim != NsMatAnim::None)) made.anims.push_back({*material, style, look});
  return *material;
}

std::string NameStyleAssets::RegisterTag(const Font& font, Material& material) {
  RegisterTextMaterial(&material);
  return base::Format(R"(<font="{0}" material="{1}">)", font.Name(), material.Name());
}

void NameStyleAssets::Tick(double time) {
  // Remembers the new time and returns the old one, so several callers may tick in one frame and
  // the work is done once.
  if (std::exchange(made.tickedAt, time) == time) return;
  for (const MatAnim& anim : made.anims) anim.Show(time);
}

}  // namespace ui
