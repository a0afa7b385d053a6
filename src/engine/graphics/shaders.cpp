/*
 * Holds the fragment programs as GLSL text, together with a table that gives each one a name, its
 * properties with their default values and, for some, features that can be switched on. Each text
 * defines Paint(), which returns the fragment's colour, and one text may serve several names. The
 * table is built on the first call of AllShaders(). FindShader() searches it by name, and
 * FeatureIndex() turns a feature's name into its place in that shader's list. The texts read
 * properties and features by the names in the table, so both sides have to change together.
 */
#include <algorithm>
#include <numbers>

#include "engine/graphics/shader.h"

// Every shader paints one fragment from these: v_uv, v_uv2, v_color (multiplied by its alpha), v_weight, v_pixel
// (the place in pixels), u_size (of the target), u_textureSize, u_time, and its properties.
namespace engine {
namespace {

constexpr auto Float = ShaderProperty::Float;
constexpr auto Vector = ShaderProperty::Vector;
constexpr auto Picture = ShaderProperty::Texture;
// Both have an alpha of 1, so an outline that defaults to black shows as soon as it gets a width.
constexpr std::array<float, 4> white{1, 1, 1, 1}, black{0, 0, 0, 1};

constexpr char sprite[] = R"(
vec4 Paint() { return texture(_MainTex, v_uv) * v_color; }
)";

// Across the line, v_uv2.y runs from -1 to 1.
constexpr char line[] = R"(
vec4 Paint() {
  float inside = 1.0 - abs(v_uv2.y), pixel = length(vec2(dFdx(v_uv2.y), dFdy(v_uv2.y)));
  return texture(_MainTex, v_uv) * v_color * clamp(inside / max(pixel, 1e-5) + 0.5, 0.0, 1.0);
}
)";

// A rounded rectangle, or its border. v_uv is the way from the centre of the nearest corner's arc, v_uv2 the arc's
// radius and the border's width (0: all of it), v_weight how soft the edge is.
constexpr char panel[] = R"(
vec4 Paint() {
  float away = length(max(v_uv, 0.0)) + min(max(v_uv.x, v_uv.y), 0.0) - v_uv2.x;
  float pixel = max(0.7071 * length(vec4(dFdx(v_uv), dFdy(v_uv))), 1e-5) + v_weight;
  float cover = clamp(0.5 - away / pixel, 0.0, 1.0);
  if (v_uv2.y > 0.0) cover *= clamp(0.5 + (away + v_uv2.y) / pixel, 0.0, 1.0);
  return v_color * cover;
}
)";

// Replaces the picture's colours by _Color and keeps its shape. The fill is multiplied by the
// picture's own alpha, so that soft edges stay soft: where own.a is 0.5, an opaque red gives (0.5,
// 0, 0, 0.5). _FillPhase blends between the two, with 0 for the untouched picture and 1 for the
// pure fill. v_color is already part of `own`, so its alpha fades the fill as well, while its tint
// is lost at phase 1.
constexpr char flatFill[] = R"(
vec4 Paint() {
  vec4 own = texture(_MainTex, v_uv) * v_color;
  vec4 fill = vec4(_Color.rgb * own.a, own.a) * _Color.a;
  return mix(own, fill, _FillPhase);
}
)";

// The picture's alpha, widened by the outline on all sides; drawn behind the figure itself.
constexpr char outline[] = R"(
vec4 Paint() {
  vec2 reach = _OutlineWidth * u_textureSize.x / max(_OutlineReferenceTexWidth, 1.0) / u_textureSize;
  float alpha = texture(_MainTex, v_uv).a;
  for (int i = 0; i < 16; ++i) {
    float angle = float(i) * 0.39269908;
    alpha = max(alpha, texture(_MainTex, v_uv + reach * vec2(cos(angle), sin(angle))).a);
  }
  return vec4(_OutlineColor.rgb, 1.0) * _OutlineColor.a * alpha * v_color.a;
}
)";

// The noise is measured in texels, with grains of about 26 and 9 of them, so the pattern keeps its
// scale in the picture however large that is drawn. The weights 0.65 and 0.35 add up to 1, which
// keeps `grain` between 0 and 1. The factor 1.12 and the 0.06 make both ends complete: at amount
// 0, `left` is at least 0.06, above the 0.02 where the picture is whole; at amount 1 it is at most
// -0.06, so nothing remains. step() keeps the ember colour away until the amount reaches 0.001.
constexpr char dissolve[] = R"(
float Hash(vec2 p) { return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453); }
float Noise(vec2 p) {
  vec2 cell = floor(p), f = p - cell;
  f = f * f * (3.0 - 2.0 * f);
  return mix(mix(Hash(cell), Hash(cell + vec2(1, 0)), f.x), mix(Hash(cell + vec2(0, 1)), Hash(cell + vec2(1, 1)), f.x), f.y);
}
vec4 Paint() {
  vec4 color = texture(_MainTex, v_uv) * v_color;
  vec2 p = v_uv * u_textureSize;
  float grain = 0.65 * Noise(p / 26.0) + 0.35 * Noise(p / 9.0);
  float left = grain - _DissolveAmount * 1.12 + 0.06;  // what the fire still has to eat here
  float ember = smoothstep(0.09, 0.0, left) * step(0.001, _DissolveAmount);
  color.rgb = mix(color.rgb, _EdgeColor.rgb * color.a, ember);
  return color * smoothstep(0.0, 0.02, left);
}
)";

// Scales colour and alpha by the same factor, so an intensity of 0.5 fades the picture without
// shifting its hue. At the default of 1 it paints the same as "Sprite".
constexpr char ringGlow[] = R"(
vec4 Paint() { return texture(_MainTex, v_uv) * v_color * _Intensity; }
)";

// v_uv2 is the place in the sprite, which may lie anywhere in an atlas; beyond 0 to 1 there is nothing of it.
constexpr char spriteGlow[] = R"(
vec2 uvOfSprite;
float Alpha(vec2 away) {
  vec2 at = v_uv2 + away, inside = step(vec2(0), at) * step(at, vec2(1));
  return texture(_MainTex, v_uv + away * uvOfSprite).a * inside.x * inside.y;
}
vec4 Paint() {
  uvOfSprite = (abs(dFdx(v_uv)) + abs(dFdy(v_uv))) / max(abs(dFdx(v_uv2)) + abs(dFdy(v_uv2)), 1e-7);
  float own = Alpha(vec2(0)), around = 0.0;
  for (int ring = 1; ring <= 4; ++ring)
    for (int i = 0; i < 8; ++i) {
      float turn = (float(i) + 0.5 * float(ring)) * 0.78539816;
      around += Alpha(_GlowWidth * float(ring) / 4.0 * vec2(cos(turn), sin(turn)));
    }
  around /= 32.0;
  float angle = radians(_GradientAngle);
  float way = fract(dot(v_uv2, vec2(cos(angle), sin(angle))) - u_time * _GradientScrollSpeed);
  float blend = clamp((abs(way * 2.0 - 1.0) - 0.5) * _GradientContrast + 0.5, 0.0, 1.0);
  vec4 tint = mix(_GlowColor1, mix(_GlowColor1, _GlowColor2, blend), _UseGradient);
  float pulse = 1.0 + _PulseAmplitude * sin(u_time * _PulseSpeed);
  float halo = pow(clamp(around * 1.6, 0.0, 1.0), _GlowFalloff * 0.5) * (1.0 - own);
  float rim = own * (1.0 - around);  // the light catches the building's own edge
  float light = clamp((halo + rim) * _GlowIntensity * pulse, 0.0, 1.0) * tint.a;
  vec4 body = texture(_MainTex, v_uv) * step(0.001, own) * tint.a;
  return (body * (1.0 - 0.5 * light) + vec4(tint.rgb, 0.8) * light) * v_color.a;
}
)";

// _MaskRect holds x, y, width and height as fractions of the whole target, not of the sprite, so
// the mask stays where it is while the picture moves beneath it. With (0.25, 0.25, 0.5, 0.5), a
// fragment in the middle of the target gets `place` 0.5 and so reads the middle of the mask. Width
// and height are divisors and must not be 0. Outside the rectangle the mask's own value doesn't
// count: `shown` becomes 1 - _ClipOutside, so 1 hides the picture there and 0 leaves it as it is.
constexpr char opacityMask[] = R"(
vec4 Paint() {
  vec2 place = (v_pixel / u_size - _MaskRect.xy) / _MaskRect.zw;
  vec2 inside = step(vec2(0), place) * step(place, vec2(1));
  vec4 mask = texture(_MaskTex, clamp(place, 0.0, 1.0));
  float shown = _USE_LUMINANCE ? dot(mask.rgb, vec3(0.299, 0.587, 0.114)) : mask.a;
  shown = mix(1.0 - _ClipOutside, shown, inside.x * inside.y);
  return texture(_MainTex, v_uv) * v_color * shown;
}
)";

// Distances are in texels of the font's atlas, positive inside the letter. One unit of dilation moves an edge by
// `_GradientScale` texels; an outline is as wide on both sides of the (dilated) edge.
constexpr char text[] = R"(
float spread, pixel;
float Distance(vec2 uv) { return (texture(_MainTex, uv).r * (255.0 / 128.0) - 1.0) * spread; }
float Cover(float distance, float soft) { return clamp(distance / (pixel + soft) + 0.5, 0.0, 1.0); }
// Distances end where the atlas cell does: what would reach further shrinks.
float Fit(float reach) { return min(1.0, (spread - 1.0) / max(reach, 0.001)); }

vec4 Paint() {
  spread = _GradientScale;
  vec2 texels = v_uv * u_textureSize;
  pixel = max(0.7071 * length(vec4(dFdx(texels), dFdy(texels))), 0.001);
  bool isFaceAlone = v_weight > 4.0;  // text_mesh.cpp asks for it
  float dilate = (_FaceDilate + v_weight - (isFaceAlone ? 8.0 : 0.0)) * spread;
  float border = _OutlineWidth * spread;
  float soft = _OutlineSoftness * spread;
  float fit = Fit(dilate + border + 0.5 * soft);
  dilate *= fit;
  border *= fit;
  soft *= fit;

  float edge = Distance(v_uv) + dilate;
  vec4 face = v_color * vec4(_FaceColor.rgb * _FaceColor.a, _FaceColor.a);
  face *= texture(_FaceTex, v_uv2 + vec2(_FaceUVSpeedX, _FaceUVSpeedY) * u_time);
  vec4 color = face * Cover(edge - border, soft);
  if (isFaceAlone) return color;
  if (border > 0.0) {
    vec4 line = vec4(_OutlineColor.rgb, 1.0) * _OutlineColor.a * v_color.a * min(1.0, 2.0 * border / pixel);
    color += line * (Cover(edge + border, soft) - Cover(edge - border, soft));
  }
  if (UNDERLAY_ON) {
    float deeper = dilate + _UnderlayDilate * spread, blur = _UnderlaySoftness * 2.0 * spread;
    float less = Fit(deeper + 0.5 * blur);
    vec2 offset = vec2(_UnderlayOffsetX, _UnderlayOffsetY) * spread / u_textureSize;
    float below = Cover(Distance(v_uv - offset) + deeper * less, blur * less);
    color += vec4(_UnderlayColor.rgb, 1.0) * _UnderlayColor.a * v_color.a * below * (1.0 - color.a);
  }
  if (GLOW_ON) {
    float away = -(edge - _GlowOffset * spread);
    float outer = min(_GlowOuter * spread, spread - 1.0 - dilate), inner = _GlowInner * spread;
    float part = clamp(away > 0.0 ? away / max(outer, 0.001) : -away / max(inner, 0.001), 0.0, 1.0);
    float fade = 1.0 - pow(part, max(_GlowPower, 0.01)), light = 0.8 * fade * fade * _GlowColor.a * v_color.a;
    color += vec4(_GlowColor.rgb, 0.2) * light * (1.0 - color.a);  // light more than paint: it may fall on the letter before
    color.rgb += _GlowColor.rgb * light * color.a * step(away, 0.0) * 0.5;
  }
  return color;
}
)";

// Other code depends on some of these names: LineMaterial() asks for "Line", and MarginOf() looks
// for "UI/SpriteGlow" and its "_GlowWidth". Renaming one here without the other would lose the
// line's shader or cut the glow off at the sprite's rectangle.
std::vector<Shader> MakeShaders() {
  const ShaderProperty mainTexture{"_MainTex", Picture};
  // The third value of a property is its default. "Silhouette" and "ThroneRoom/ThroneFill" start
  // with a phase of 1, so they show the flat colour unless told otherwise, and the mask's default
  // rectangle covers the whole target.
  return {
      {.name = "Sprite", .properties = {mainTexture}, .code = sprite},
      {.name = "Line", .properties = {mainTexture}, .code = line},
      {.name = "Panel", .properties = {mainTexture}, .code = panel},
      {.name = "Text",
       .properties = {mainTexture,
                      {"_TextureWidth", Float, {1024}},  // the atlas tells its size itself: these two only travel
                      {"_TextureHeight", Float, {1024}},
                      {"_GradientScale", Float, {12}},
                      {"_FaceColor", Vector, white},
                      {"_FaceDilate", Float},
                      {"_FaceTex", Picture},
                      {"_FaceUVSpeedX", Float},
                      {"_FaceUVSpeedY", Float},
                      {"_OutlineColor", Vector, black},
                      {"_OutlineWidth", Float},
                      {"_OutlineSoftness", Float},
                      {"_UnderlayColor", Vector, {0, 0, 0, 0.5f}},
                      {"_UnderlayOffsetX", Float},
                      {"_UnderlayOffsetY", Float},
                      {"_UnderlayDilate", Float},
                      {"_UnderlaySoftness", Float},
                      {"_GlowColor", Vector, {0, 1, 0, 0.5f}},
                      {"_GlowOffset", Float},
                      {"_GlowInner", Float, {0.05f}},
                      {"_GlowOuter", Float, {0.05f}},
                      {"_GlowPower", Float, {0.75f}}},
       .features = {"UNDERLAY_ON", "GLOW_ON"},
       .code = text},
      {.name = "Skeleton", .properties = {mainTexture, {"_StraightAlphaInput", Float}}, .code = sprite},
      {.name = "Silhouette",
       .properties = {mainTexture, {"_Color", Vector, white}, {"_FillPhase", Float, {1}}},
       .code = flatFill},
      {.name = "ThroneRoom/ThroneFill",
       .properties =
           {mainTexture, {"_Color", Vector, white}, {"_FillPhase", Float, {1}}, {"_StraightAlphaInput", Float}},
       .code = flatFill},
      {.name = "Skeleton/Outline",
       .properties = {mainTexture,
                      {"_OutlineColor", Vector, black},
                      {"_OutlineWidth", Float, {3}},
                      {"_OutlineReferenceTexWidth", Float, {1024}},
                      {"_StraightAlphaInput", Float}},
       .code = outline},
      {.name = "Custom/CardDissolve",
       .properties = {mainTexture, {"_DissolveAmount", Float}, {"_EdgeColor", Vector, {1, 0.72f, 0.28f, 1}}},
       .code = dissolve},
      {.name = "RingGlow", .properties = {mainTexture, {"_Intensity", Float, {1}}}, .code = ringGlow},
      {.name = "UI/SpriteGlow",
       .properties = {mainTexture,
                      {"_GlowColor1", Vector, white},
                      {"_GlowColor2", Vector, white},
                      {"_UseGradient", Float},
                      {"_GlowIntensity", Float, {1}},
                      {"_GlowWidth", Float, {0.05f}},
                      {"_GlowFalloff", Float, {2}},
                      {"_GradientAngle", Float, {45}},
                      {"_GradientScrollSpeed", Float},
                      {"_GradientContrast", Float, {1}},
                      {"_PulseSpeed", Float},
                      {"_PulseAmplitude", Float}},
       .code = spriteGlow},
      {.name = "UI/OpacityMaskChild",
       .properties =
           {mainTexture, {"_MaskTex", Picture}, {"_MaskRect", Vector, {0, 0, 1, 1}}, {"_ClipOutside", Float, {1}}},
       .features = {"_USE_LUMINANCE"},
       .code = opacityMask},
  };
}

}  // namespace

std::span<const Shader> AllShaders() {
  // Built once, on first use, and never changed afterwards. So the spans given out here and the
  // pointers from FindShader() stay valid until the program's static objects are destroyed.
  static const std::vector<Shader> shaders = MakeShaders();
  return shaders;
}

const Shader* FindShader(base::Name name) {
  // The iterator may outlive the temporary span, because a span doesn't own its elements. Both
  // calls look at the same vector, which makes the comparison with end() valid. An unknown name
  // gives null, so callers have to check.
  auto found = std::ranges::find(AllShaders(), name, &Shader::name);
  return found == AllShaders().end() ? nullptr : &*found;
}

// The index follows the order in the table: for "Text", UNDERLAY_ON is 0 and GLOW_ON is 1, so
// reordering a list changes what its numbers mean. A feature the shader doesn't have gives -1,
// which must not be used as a place or a bit.
int Shader::FeatureIndex(base::Name feature) const {
  auto found = std::ranges::find(features, feature);
  return found == features.end() ? -1 : static_cast<int>(found - features.begin());
}

}  // namespace engine
