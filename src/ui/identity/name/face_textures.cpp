/*
 * Paints the small textures for the faces of letters and keeps them for good. TexMode picks a kind
 * of texture from the fill and the animation; GetTexture looks it up by a key and on a miss has
 * Make choose its size, wrapping and the function that colours a pixel. The wrapping must suit the
 * way letters move over the picture: a texture they run along without end repeats on that axis.
 */
#include "ui/identity/name/face_textures.h"

#include "content/cosmetics/ns_math.h"
#include "ui/identity/paint_image.h"

namespace ui {
namespace {

using namespace content;
using base::Color, base::Vec2, engine::Wrap;

// A pixel by its column and row, and by fractions of the texture.
struct Texel {
  // Rows count from the bottom. In a texture 64 high, row 0 has a V of about 0.99 and a Down of 1,
  // and row 63 about 0.01 and 0.
  float x, y, width, height;
  float U() const { return (x + 0.5f) / width; }
  float V() const { return 1 - (y + 0.5f) / height; }  // downwards
  float Down() const { return 1 - y / (height - 1); }  // reaches both ends of a fill
};

bool CirclesHues(NsFaceAnim anim) {
  return anim == NsFaceAnim::HueWhole || anim == NsFaceAnim::HueLetter || anim == NsFaceAnim::HueSteps;
}

Color Sweep(const NsFill& fill, Texel at) {
  constexpr float cos10 = 0.98480775f, sin10 = 0.17364818f;
  // Position across a band tilted by 10 degrees, from -0.5 in one corner to 0.5 in the opposite
  // one. The gleam is strongest at 0 and gone at 0.12; at 0.06 it has a share of 0.95 * 0.5 =
  // 0.475.
  float across = ((2.2f * at.U() - 1.1f) * cos10 + (1.15f * at.V() - 0.575f) * sin10) / 2.3662724f;
  return base::Lerp(fill.Eval(at.Down()), Color{}, 0.95f * base::Clamp01(1 - std::abs(across) / 0.12f));
}

Color HueCols(const NsFill& fill, Texel at, NsFaceAnim anim) {
  Color color = fill.Eval(at.Down());
  float along = at.x / (at.width - 1);
  // With 32 columns each turns the hue by 11.25 degrees and the last stops at 348.75, so a repeat
  // goes on evenly into column 0. The other animations reach their final hue in the last column
  // and do not repeat.
  if (CirclesHues(anim)) return NsMath::HueRotate(color, at.x * 360 / at.width);
  if (anim == NsFaceAnim::Volt) return NsMath::Bright(NsMath::HueRotate(color, -40 * along), 1 + 0.25f * along);
  return NsMath::HueRotate(color, -60 * along);
}

Color Nebula(const NsFill& fill, Texel at) {
  struct Cloud {
    Vec2 center;
    float across, strength;
    Color color;
  };
  constexpr Cloud clouds[] = {{{0.3f, 0.4f}, 0.36f, 0.75f, {1, 0.54901963f, 0.9019608f}},
                              {{0.75f, 0.7f}, 0.42f, 0.8f, {0.43137255f, 0.6666667f, 1}}};
  constexpr Vec2 stars[] = {{0.12f, 0.25f}, {0.47f, 0.62f}, {0.8f, 0.2f},
                            {0.63f, 0.86f}, {0.3f, 0.78f},  {0.93f, 0.52f}};
  // Sideways the distance is taken round the edge, as the texture repeats there: from a star at
  // 0.93 to a pixel at 0.03 it is 0.1, not -0.9.
  auto from = [&](Vec2 point) { return Vec2{FaceTextures::WrapDist(at.U() - point.x), at.V() - point.y}; };
  Color color = fill.Eval(at.Down());
  for (const Cloud& cloud : clouds) {
    float distance = (from(cloud.center) * Vec2{1 / cloud.across, 1 / 0.3f}).Length();
    color = base::Lerp(color, cloud.color, (1 - NsMath::Smooth(distance)) * cloud.strength);
  }
  // Measured in pixels and not in fractions, so that stars are round in a texture twice as wide as
  // it is high.
  for (Vec2 star : stars)
    color = base::Lerp(color, Color{}, 1 - (from(star) * Vec2{at.width, at.height}).Length() / 1.6f);
  return color.WithAlpha(1);
}

// Arcs that overlap, 13 rows of 4.
Color Scales(const NsFill& fill, Texel at) {
  constexpr float row = 1.15f / 13, column = 0.55f / 4;
  constexpr Color brown{0.3529412f, 0.19607843f, 0.03137255f};
  // The pixel's place within its cell, with x counted from the middle of the column. A whole
  // number of columns fits the width, so the pattern joins up when repeated.
  float y = base::Repeat(at.V() * 1.15f, row), x = base::Repeat(at.U() * 0.55f, column) - column / 2;
  float d = std::min(std::hypot(x, y), std::hypot(x, y - row));
  // The dark line rises steeply from a distance of 0.045 to its peak at 0.05 and fades slowly
  // until 0.075.
  float edge = d < 0.05f ? NsMath::Seg(d, 0.045f, 0.05f) : 1 - NsMath::Seg(d, 0.05f, 0.075f);
  return base::Lerp(fill.Eval(at.V()), brown, 0.55f * edge).WithAlpha(1);
}

std::unique_ptr<engine::Texture> Make(const std::string& name, const NsFill& fill, NsTexMode mode, NsFaceAnim anim) {
  auto paint = [&](int width, int height, Wrap wrapX, Wrap wrapY, auto colorAt) {
    engine::Image image = PaintImage(width, height, [&](float x, float y) {
      return colorAt(fill, Texel{x, y, static_cast<float>(width), static_cast<float>(height)});
    });
    return std::make_unique<engine::Texture>(name, std::move(image),
                                             engine::TextureOptions{.wrapX = wrapX, .wrapY = wrapY});
  };
  using enum Wrap;
  switch (mode) {
    case NsTexMode::Sweep: return paint(128, 64, Clamp, Clamp, &Sweep);
    case NsTexMode::Horizontal:
      // Dividing by the width, not by one less, leaves out position 1, whose place the next
      // repeat's position 0 takes. Fire does the same along its height.
      return paint(128, 2, Repeat, Clamp, [](auto& f, Texel at) { return f.Eval(at.x / at.width); });
    case NsTexMode::Fire:
      return paint(2, 128, Clamp, Repeat, [](auto& f, Texel at) { return f.Eval(at.y / at.height); });
    case NsTexMode::Nebula: return paint(128, 64, Repeat, Clamp, &Nebula);
    case NsTexMode::Scales: return paint(64, 156, Repeat, Clamp, &Scales);
    case NsTexMode::HueCols:
      return paint(FaceTextures::HueColumns, 64, CirclesHues(anim) ? Repeat : Clamp, Clamp,
                   [anim](auto& f, Texel at) { return HueCols(f, at, anim); });
    default: return paint(2, 128, Clamp, Clamp, [](auto& f, Texel at) { return f.Eval(at.Down()); });
  }
}

}  // namespace

NsTexMode FaceTextures::TexMode(const Fill& fill, NsFaceAnim anim) {
  if (!fill) return NsTexMode::Vertical;
  // Fire, nebula and scales keep their own texture whatever the animation; only for other fills
  // does the animation decide.
  if (fill->Kind == NsFillKind::Fire) return NsTexMode::Fire;
  if (fill->Kind == NsFillKind::Nebula) return NsTexMode::Nebula;
  if (fill->Kind == NsFillKind::Scales) return NsTexMode::Scales;
  if (anim == NsFaceAnim::None) return NsTexMode::Vertical;
  if (anim == NsFaceAnim::Sweep) return NsTexMode::Sweep;
  return anim == NsFaceAnim::Flow ? NsTexMode::Horizontal : NsTexMode::HueCols;
}

engine::Texture& FaceTextures::GetTexture(const Fill& fill, NsTexMode mode, NsFaceAnim anim) {
  static auto& textures = *new std::map<std::string, std::unique_ptr<engine::Texture>>;
  NsFill used = fill ? *fill : NsFill::Parse("#ffffff, #e8ecf8");
  // Make heeds the animation only for HueCols, so in the other modes styles with different
  // animations share a texture. If another mode comes to depend on it, the key has to as well.
  std::string key =
      base::Format("{0}|{1}|{2}", used.Key, base::NameOf(mode), mode == NsTexMode::HueCols ? base::NameOf(anim) : "");
  std::unique_ptr<engine::Texture>& texture = textures[key];
  if (!texture) texture = Make("NST_" + key, used, mode, anim);
  return *texture;
}

}  // namespace ui
