/*
 * Works out how letters, the word and the colours on them stand at a given time, keeping nothing
 * between calls, so the same time gives the same frame. LetterFrame poses a single letter and
 * WordFrame the word around it. SweepImageX and HueColumn give the place in the face's texture,
 * and LetterFace turns a point of a glyph into texture coordinates with BaseAt and then shifts
 * them with Moved. A time below zero asks for a still picture: motion is left out, but fixed tilts
 * remain.
 */
#include "ui/identity/name/letter_motion.h"

#include "content/cosmetics/ns_math.h"

namespace ui {
namespace {

using namespace content;
using namespace content::NsMath;
using base::Lerp, base::Vec2;

LetterPose Bounce(float p) {
  struct Key {
    float at;
    Vec2 scale;
    float lift;
  };
  constexpr Key keys[] = {{0, {1, 1}, 0},
                          {0.12f, {0.94f, 1.08f}, 0.28f},
                          {0.24f, {1.1f, 0.9f}, 0},
                          {0.32f, {1, 1}, 0.06f},
                          {0.44f, {1, 1}, 0}};
  // Starting at the second key ensures that there is one before it, and the loop stops at the
  // last, so a p beyond 0.44 still has a pair to work with.
  const Key* to = keys + 1;
  while (p >= to->at && to + 1 != std::end(keys)) ++to;
  const Key* from = to - 1;
  float k = Smooth(Seg(p, from->at, to->at));
  return {.offset = {0, Lerp(from->lift, to->lift, k)}, .scale = Lerp(from->scale, to->scale, k), .fromBottom = true};
}

// Struck onto the line, and wiped away much later.
LetterPose Type(float p) {
  // Before `in` starts the letter is raised by 0.35, 1.6 times as large and invisible; between the
  // two it stands at its plain size; after `out` it is 0.1 below the line, at 0.8 and invisible
  // again.
  float in = EaseOut(Seg(p, 0.04f, 0.1f)), out = EaseOut(Seg(p, 0.86f, 0.94f));
  return {.offset = {0, 0.35f * (1 - in) - 0.1f * out},
          .scale = Vec2{1, 1} * (1.6f - 0.6f * in - 0.2f * out),
          .alpha = in - out};
}

LetterPose Zoom(float p) {
  // Swells to its peak of 1.28 at 0.12 and is back to plain size at 0.3, where the second term
  // cancels the first.
  float m = Smooth(Seg(p, 0, 0.12f)) - Smooth(Seg(p, 0.12f, 0.3f));
  return {.offset = {0, 0.05f * m}, .scale = Vec2{1, 1} * (1 + 0.28f * m)};
}

LetterPose Glitch(float p) {
  constexpr base::Color pink{1, 0.45f, 0.65f}, cyan{0.45f, 0.95f, 1};
  if (p < 0.88f) return {};
  if (p < 0.9f) return {.offset = {-0.06f, -0.01f}, .tint = pink};
  if (p < 0.92f) return {.offset = {0.07f, 0.02f}, .tint = pink};
  if (p < 0.94f) return {.offset = {-0.03f, 0}, .tint = cyan};
  return {.offset = {0.04f, -0.01f}, .tint = p < 0.96f ? cyan : base::Color{}};
}

// The index shifts the time so that letters move one after another: in Bounce the fourth letter is
// 0.21 behind the first. Glitch adds the shift instead, so later letters are ahead.
LetterPose Move(NsMotion motion, int i, int count, double t) {
  switch (motion) {
    case NsMotion::Wave: return {.offset = {0, 0.12f * Swing(t + 0.12 * (count - i), 2.2f)}};
    case NsMotion::Bounce: return Bounce(Frac((t - 0.07 * i) / 2.6));
    case NsMotion::Wobble: return {.turn = (14 * Swing(t + 0.1 * i, 1.6f) - 7) * (i % 2 ? 1.f : -1.f)};
    case NsMotion::Type: return Type(Frac((t - 0.08 * i) / 5.5));
    case NsMotion::Zoom: return Zoom(Frac((t - 0.09 * i) / 3));
    case NsMotion::Glitch: return Glitch(Frac((t + 0.21 * i) / 3.2));
    default: return {};
  }
}

// Two short dips, as of a neon tube.
float Flicker(float u) {
  // Dims in a triangle around `at`: at u = 0.2 the opacity falls to 0.2, and at 0.19 it is 0.6.
  auto dip = [u](float at, float half) { return base::Clamp01(1 - std::abs(u - at) / half); };
  return 1 - 0.8f * (dip(0.2f, 0.02f) + dip(0.63f, 0.01f));
}

void Rush(WordPose& word, float u, float em) {
  // Each set of weights adds up to zero, so the word ends where it began and the loop closes. It
  // draws back 0.18 em, shoots to 0.08 em ahead, then settles; the slant likewise goes through 18,
  // -6 and 0 degrees.
  float back = EaseOut(Seg(u, 0.55f, 0.6f)), ahead = EaseOut(Seg(u, 0.6f, 0.68f)), rest = EaseOut(Seg(u, 0.68f, 0.74f));
  word.shift = em * (-0.18f * back + 0.26f * ahead - 0.08f * rest);
  word.slant = -std::tan((18 * back - 24 * ahead + 6 * rest) * 0.017453293f);
}

float Beat(float u) {
  auto step = [u](float from, float to) { return Smooth(Seg(u, from, to)); };
  // The scale passes through 1.07, 1.01 and 1.05 and returns to 1; the steps have to cancel out or
  // the loop would jump.
  return 1 + 0.07f * step(0, 0.08f) - 0.06f * step(0.08f, 0.18f) + 0.04f * step(0.18f, 0.28f) -
         0.05f * step(0.28f, 0.46f);
}

}  // namespace

LetterPose LetterFrame(const NameStyleDef& style, int index, int count, double time) {
  LetterPose pose = time < 0 ? LetterPose{} : Move(style.Motion, index, count, time);
  // Fixed tilts come on top of the motion: neighbours lean different ways, and the first letter
  // gets its own turn besides.
  if (style.StaticRot) pose.turn += index % 2 ? 2 : -3;
  if (index == 0) pose.turn += style.CapRot;
  return pose;
}

WordPose WordFrame(const NameStyleDef& style, const NameBox& box, double time) {
  if (time < 0) return {};
  WordPose word{.pivot = box.Center()};
  if (style.FlickerPeriod > 0) word.alpha = Flicker(Frac(time / style.FlickerPeriod));
  if (style.WordMotion == NsWordMotion::Speed) Rush(word, Frac(time / 3), box.em);
  if (style.WordMotion == NsWordMotion::Beat) {
    word.scale = Beat(Frac(time / 1.6));
    // Beats spread from a point 60% of the way down from the top: with a top of 10 and a bottom of
    // 0, that is 4.
    word.pivot.y = Lerp(box.top, box.bottom, 0.6f);
  }
  return word;
}

Vec2 WordPose::Apply(Vec2 point) const {
  // Scaling comes first, so the slant works on the scaled height above the pivot. Points level
  // with the pivot are not slanted, and a slant of 0.1 pushes one 10 above it sideways by 1.
  point = pivot + (point - pivot) * scale;
  return {point.x + shift + slant * (point.y - pivot.y), point.y};
}

float SweepImageX(double time, float period, float delay) {
  // The crossing takes up 0.42 of a period, such as 1.26 out of 3. A still picture takes the end
  // of the crossing.
  return Lerp(-2.34f, -0.66f, time < 0 ? 1 : Smooth(Frac((time - delay) / period) / 0.42f));
}

float HueColumn(NsFaceAnim anim, double time, int index) {
  auto middleOfColumn = [&](double lead, float period) {
    float swing = time < 0 ? 0 : Swing(time + lead * index, period);
    // Stays between the middles of the first and last columns, 0.5 / 32 and 31.5 / 32.
    return ((FaceTextures::HueColumns - 1) * swing + 0.5f) / FaceTextures::HueColumns;
  };
  if (anim == NsFaceAnim::Arcane) return middleOfColumn(0.3, 5);
  if (anim == NsFaceAnim::Volt) return middleOfColumn(0.15, 3);
  if (time < 0) return 0;
  // Runs through the whole circle and starts over, for which the texture repeats sideways.
  // HueSteps rounds down to sixths: 0.55 becomes 0.5.
  if (anim == NsFaceAnim::HueWhole) return Frac(time / 6);
  if (anim == NsFaceAnim::HueLetter) return Frac((time + 0.25 * index) / 5);
  return anim == NsFaceAnim::HueSteps ? std::floor(6 * Frac((time + 0.2 * index) / 2.4)) / 6 : 0;
}

// Nebulae, flowing colours and fire go on from letter to letter; the others begin anew in each.
Vec2 LetterFace::BaseAt(const engine::GlyphRecord& glyph, Vec2 point) const {
  auto letter = static_cast<float>(index);
  // The lower limits avoid a division by zero for glyphs without size or width.
  float em = std::max(0.01f, glyph.size), half = halfHeight * em;
  Vec2 face{(point.x - glyph.origin) / std::max(0.01f, glyph.advanceEnd - glyph.origin),
            (point.y - (glyph.ascent + glyph.descent) / 2 + half) / (2 * half)};
  // Letters overlap in the texture: each covers 0.6 of its width but starts only 0.37 after the
  // one before. The third letter's middle is at 0.74 + 0.3 = 1.04, which wraps round.
  if (mode == NsTexMode::Nebula) face.x = 0.37f * letter + 0.6f * face.x;
  if (mode == NsTexMode::Horizontal) face.x = 0.25f * face.x - 0.064f * letter;
  if (mode == NsTexMode::Fire) face.y = (point.y - glyph.baseline) / (1.1f * em) - 0.09282f * letter;
  return face;
}

Vec2 LetterFace::Moved(Vec2 base) const {
  // A letter sees a quarter of the texture's width. Halfway through the crossing, at a sweep of
  // -1.5, its middle falls on (0.5 + 1.5) * 0.25 = 0.5, the centre of the gleam.
  if (mode == NsTexMode::Sweep) return {(base.x - sweep) * 0.25f, base.y};
  // The point's own x is dropped, so a whole letter is coloured from one place across the columns.
  return mode == NsTexMode::HueCols ? Vec2{hue, base.y} : base;
}

}  // namespace ui
