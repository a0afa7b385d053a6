/*
 * Draws the enlarged first letter of a name together with its backdrop, rays and horns. WidthFor
 * tells the painter how much room to keep, and 0 makes the letter an ordinary one. Place then
 * fixes the letter's record and box, which the drawing methods read, so it has to run before
 * AddBackdropTo and AddTo. Both of those take transform and tint from PoseAt, so backdrop and
 * letter move and fade as one although other letters are drawn between them.
 */
#include "ui/identity/name/name_capital.h"

#include "content/cosmetics/ns_math.h"
#include "ui/identity/layers.h"
#include "ui/identity/name/name_style_assets.h"

namespace ui {

using namespace content;
using namespace engine;

// Lengths are sizes of the capital.
struct NameCapital::Backdrop {
  enum Placement { Frame, Stretched, Centered };  // a frame keeps its corners, and the letter stands in its middle
  enum Motion { Rests, Breathes, Turns, Burns };
  std::string_view sprite;
  Placement placement = Centered;
  Motion motion = Rests;
  float period = 0;
  float side = 0, top = 0, bottom = 0;  // inside the capital's box; a centred one has its middle `top` below the top
  float pad = 0;                        // the empty margin of its picture
};

namespace {

using Backdrop = NameCapital::Backdrop;
using enum Backdrop::Placement;
using enum Backdrop::Motion;

// For each unit of scale above 1 the capital's baseline sinks by this share of the name's em: at
// scale 2 and em 20 it lies 7 lower, or 4 in a frame.
constexpr float dropRatio = 0.35f, framedDropRatio = 0.2f, hornScale = 0.5f;
constexpr std::string_view rays = "cb_eclipse_rays", leftHorn = "cap_horn_l", rightHorn = "cap_horn_r";

// The enum's number picks the row, so the rows must keep the order of NsCapBg, and a new value
// needs its row here. The table is static, which lets a NameCapital hold a reference to its row.
const Backdrop& BackdropOf(const NameStyleDef& style) {
  static constexpr Backdrop all[] = {
      {},
      {"cb_enlumine", Frame, Rests, 0, -0.1f, 0.02f, -0.04f, 0.2f},
      {"cb_manuscrit", Frame, Rests, 0, -0.12f, 0.04f, -0.02f, 0.2f},
      {"cb_samourai", Frame, Breathes, 2.6f, -0.1f, 0.06f, 0, 0.2f},
      {"cb_roi", Stretched, Rests, 0, -0.16f, -0.02f, -0.14f, 0.05f},
      {"cb_galaxie", Centered, Turns, 10, 0, 0.5f},
      {"cb_phenix", Stretched, Burns, 0.6f, -0.2f, -0.3f, -0.05f, 0.1f},
      {"cb_energie", Centered, Breathes, 1.8f, 0, 0.52f},
      {"cb_eclipse_core", Centered, Breathes, 4, 0, 0.52f},
  };
  return all[static_cast<int>(style.CapBg)];
}

// Puts the pivot at the origin, so that a turn or scale of the rectangle leaves that point where
// it is.
Rect Around(Vec2 size, Vec2 pivot = {0.5f, 0.5f}) { return {-size.x * pivot.x, -size.y * pivot.y, size.x, size.y}; }
float Swing(double time, float period) { return time < 0 ? 0 : NsMath::Swing(time, period); }
float Turn(double time, float period) { return time < 0 ? 0 : 360 * NsMath::Frac(time / period); }

}  // namespace

// Without a capital the font stays null and WidthFor returns 0. The style is held by reference and
// must outlive the object.
NameCapital::NameCapital(const NameStyleDef& style, bool animated) : _style(style), _backdrop(BackdropOf(style)) {
  if (!style.HasCap()) return;
  _font = NameStyleAssets::GetFont(style.CapFontResolved());
  _material = &NameStyleAssets::GetMaterial(style, NsPart::Cap, animated);
  _behind = NameStyleAssets::GetSprite(_backdrop.sprite);
  if (style.CapBg == NsCapBg::Eclipse) _rays = NameStyleAssets::GetSprite(rays);
  if (!style.CapHorns) return;
  _leftHorn = NameStyleAssets::GetSprite(leftHorn);
  _rightHorn = NameStyleAssets::GetSprite(rightHorn);
}

std::vector<std::string_view> NameCapital::SpritesOf(const NameStyleDef& style) {
  std::vector<std::string_view> sprites;
  if (style.CapBg != NsCapBg::None) sprites.push_back(BackdropOf(style).sprite);
  if (style.CapBg == NsCapBg::Eclipse) sprites.push_back(rays);
  if (style.CapHorns) sprites.insert(sprites.end(), {leftHorn, rightHorn});
  return sprites;
}

bool NameCapital::HasMovingBackdrop() const { return _backdrop.motion != Rests; }

float NameCapital::WidthFor(char32_t letter) const {
  const Glyph* shape = _font && !base::IsSpace(letter) ? _font->Own(letter) : nullptr;
  return shape ? _style.CapScale * (shape->advance + _style.CapMarginL + _style.CapMarginR) : 0;
}

// Expects a letter for which WidthFor gave more than 0, because the glyph is used unchecked, and a
// name box whose em, left and baseline are set.
void NameCapital::Place(char32_t letter, NameBox& name) {
  const Glyph* shape = _font->Own(letter);
  float size = name.em * _style.CapScale;
  float drop =
      name.em * std::max(0.f, _style.CapScale - 1) * (_backdrop.placement == Frame ? framedDropRatio : dropRatio);
  float baseline = name.baseline - drop, ascent = baseline + _font->Ascent() * size;
  float descent = baseline + _font->Descent() * size;
  // One size tall and centred between ascent and descent: with 38, -10 and size 40 it reaches from
  // -6 to 34. The margins lie outside its width.
  _box = {name.left + size * _style.CapMarginL, (ascent + descent - size) / 2, size * shape->advance, size};
  _glyph = {.letter = letter,
            .size = size,
            .origin = _box.x,
            .advanceEnd = _box.Right(),
            .baseline = baseline,
            .ascent = ascent,
            .descent = descent,
            .shape = {_font.Get(), shape}};
  name.top = std::max(name.top, _box.Top());
  name.bottom = std::min(name.bottom, _box.y);
}

// The middle of the box is first moved as the letter turns and grows around its pivot, then
// carried by the word. The word's slant therefore shifts the capital but doesn't shear it.
std::pair<Affine, Color> NameCapital::PoseAt(const NameBox& name, const WordPose& word, double time) const {
  LetterPose pose = LetterFrame(_style, 0, name.letterCount, time);
  Vec2 center = _box.Center(), pivot{center.x, pose.fromBottom ? _box.y : center.y};
  Vec2 moved = Placed(pivot + pose.offset * _glyph.size, pose.turn, pose.scale).Apply(center - pivot);
  return {Placed(word.Apply(moved), pose.turn, pose.scale * word.scale) * Placed(-center),
          pose.tint.WithAlpha(base::Clamp01(pose.alpha * word.alpha))};
}

void NameCapital::AddTo(Mesh& mesh, const NameBox& name, const WordPose& word, double time) const {
  auto [place, tint] = PoseAt(name, word, time);
  AddHorns(mesh, place, tint.a, time);
  // IntoFrame acts first, so the letter is fitted into the resting frame and then posed with it.
  // The horns keep the pose without the fitting.
  AddLetter(mesh, _backdrop.placement == Frame ? place * IntoFrame() : place, tint, time);
}

// Negative insets reach past the box: at size 40 a side of -0.1 lies 4 outside it.
Rect NameCapital::BoxOfBackdrop() const {
  float size = _glyph.size;
  return Edges{_backdrop.side * size, _backdrop.bottom * size, _backdrop.side * size, _backdrop.top * size}.Inside(
      _box);
}

void NameCapital::AddBackdropTo(Mesh& mesh, const NameBox& name, const WordPose& word, double time) const {
  if (!_behind) return;
  auto [place, tint] = PoseAt(name, word, time);
  float alpha = tint.a, m = _glyph.size, pad = 2 * _backdrop.pad;
  Vec2 drawn = NameStyleAssets::SpriteEm(_behind), center = BoxOfBackdrop().Center(), size = BoxOfBackdrop().Size();
  // A frame's empty margin has a fixed width and is added around the box. A stretched picture's
  // margin grows with it, so the size is scaled instead: 1.1 ems drawn with 0.1 of margin in sum
  // gives a factor of 1.1.
  if (_backdrop.placement == Frame) size += Vec2{pad, pad} * m;
  if (_backdrop.placement == Stretched) size = size * Vec2{drawn.x / (drawn.x - pad), drawn.y / (drawn.y - pad)};
  if (_backdrop.placement == Centered) {
    size = drawn * m;
    center.y = _box.Top() - _box.height * _backdrop.top;
  }
  Vec2 scale{1, 1}, pivot{0.5f, 0.5f};
  if (_backdrop.motion == Breathes) scale = scale * (1 + 0.1f * Swing(time, _backdrop.period));
  // At rest the flame keeps full size and alpha; with k = 0 it would shrink to 0.92 by 0.9 and
  // fade to three quarters. Its pivot is the lower edge of the visible picture, above the empty
  // margin, so it flares upwards from there.
  if (_backdrop.motion == Burns && time >= 0) {
    float k = Swing(time, 2 * _backdrop.period);
    scale = {0.92f + 0.14f * k, 0.9f + 0.22f * k};
    pivot.y = _backdrop.pad / drawn.y;
    alpha *= 0.75f + 0.25f * k;
  }
  // Makes up for the moved pivot, so the picture stays where it was: a pivot at 0.1 of a height of
  // 50 lowers the point by 20.
  center.y += (pivot.y - 0.5f) * size.y;
  Affine own = place * Placed(center, _backdrop.motion == Turns ? Turn(time, _backdrop.period) : 0, scale);
  Color color = Color{}.WithAlpha(alpha);
  AddPlacedSprite(mesh, *_behind, Around(size, pivot), own, color, m * drawn.x / _behind->size.x);
  if (_rays)
    AddPlacedSprite(mesh, *_rays, Around(NameStyleAssets::SpriteEm(_rays) * m), own * Placed({}, Turn(time, 18)),
                    color);
}

// Both are drawn in one frame, and each turns around its root.
void NameCapital::AddHorns(Mesh& mesh, const Affine& place, float alpha, double time) const {
  float m = _glyph.size;
  // The roots are fractions of the shared frame's width and mirror each other around 0.5. The
  // frame's middle lies 0.3 sizes right of the box's left edge, whatever the letter's width.
  for (auto [horn, root] : {std::pair(_leftHorn, 0.41066667f), {_rightHorn, 0.58933336f}}) {
    if (!horn) continue;
    Vec2 at{_box.x + 0.3f * m + 1.5f * m * (root - 0.5f), _box.Top() - 0.2f * m};
    AddPlacedSprite(mesh, *horn, Around({1.5f * m, 1.1f * m}, {root, 0.18181819f}),
                    place * Placed(at, -14 * Swing(time, 3), {hornScale, hornScale}), Color{}.WithAlpha(alpha));
  }
}

// To the frame's middle, and no higher than four fifths of it.
Affine NameCapital::IntoFrame() const {
  constexpr float rim = Font::rim / Font::texelsPerEm;
  const Rect& shape = _glyph.shape.glyph->box;
  float height = (shape.height - 2 * rim) * _glyph.size;
  // A shape without height would make the division below fail, so it stays unfitted.
  if (height <= 0.01f) return {};
  // Shrinks but doesn't enlarge: a letter 36 tall in a frame of 40.8 gets 32.64 / 36, about 0.91.
  float k = std::min(1.f, 0.8f * BoxOfBackdrop().height / height);
  Vec2 center = Vec2{_glyph.origin, _glyph.baseline} + shape.Center() * _glyph.size;
  return Placed(BoxOfBackdrop().Center(), 0, {k, k}) * Placed(-center);
}

void NameCapital::AddLetter(Mesh& mesh, const Affine& place, Color color, double time) const {
  const Glyph& shape = *_glyph.shape.glyph;
  NsFaceAnim anim = _style.CapFaceAnimResolved();
  LetterFace face{FaceTextures::TexMode(_style.CapFillResolved(), anim), 0, 0.5f,
                  SweepImageX(time, _style.CapFacePeriodResolved(), 0), HueColumn(anim, time, 0)};
  // Position and texture coordinates come from the same fraction of the glyph's box. The face is
  // looked up at the point before `place` moves it, so the pattern stays fixed to the letter.
  auto corner = [&](Vec2 at) {
    Vec2 point = Vec2{_glyph.origin, _glyph.baseline} + (shape.box.Min() + shape.box.Size() * at) * _glyph.size;
    return Vertex{place.Apply(point), shape.uv.Min() + shape.uv.Size() * at, color,
                  face.Moved(face.BaseAt(_glyph, point))};
  };
  mesh.Use(_font->Page(shape.page), _material);
  mesh.AddQuad(corner({0, 0}), corner({0, 1}), corner({1, 1}), corner({1, 0}));
}

}  // namespace ui
