/*
 * Scatters small pictures over and around a name, and can send a comet across it. No particle
 * keeps a state: PoseOf works out place, turn, size and alpha from index and time alone, so a
 * frame can be drawn for whatever moment is asked. The functions for the single effects take a
 * phase p from 0 to 1. AddTo turns their poses, whose y runs downwards, into mesh positions.
 */
#include "ui/identity/name/name_particles.h"

#include "content/cosmetics/ns_math.h"
#include "ui/identity/layers.h"
#include "ui/identity/name/name_style_assets.h"

namespace ui {
namespace {

using namespace content;
using namespace content::NsMath;
using namespace engine;

// x and y are fractions of the field, from its upper left. A negative delay means that the
// particle is already under way: with -1.3 and a period of 2.6 it starts at phase 0.5.
struct Seed {
  float x, y;
  float delay;
  float drift;  // ems
};
constexpr Seed seeds[] = {
    {0.04f, 0.68f, 0, 0.12f},      {0.13f, 0.3f, -1.3f, -0.1f},   {0.22f, 0.74f, -2.5f, 0.08f},
    {0.31f, 0.22f, -0.7f, -0.14f}, {0.4f, 0.62f, -1.9f, 0.16f},   {0.49f, 0.18f, -3.1f, -0.06f},
    {0.58f, 0.7f, -0.4f, 0.1f},    {0.67f, 0.28f, -1.6f, -0.12f}, {0.76f, 0.66f, -2.8f, 0.14f},
    {0.85f, 0.24f, -1, -0.08f},    {0.93f, 0.6f, -2.2f, 0.06f},   {0.46f, 0.84f, -3.4f, -0.1f},
};
// Has six entries against twelve seeds, and PoseOf indexes both unchecked, so Count() must not
// exceed them.
constexpr Vec2 burstTo[] = {{-0.3f, -0.35f}, {0.3f, -0.3f}, {-0.35f, 0.1f}, {0.35f, 0.15f}, {0, -0.45f}, {0.1f, 0.4f}};
constexpr Vec2 whole{1, 1};
constexpr float emsPerLetter = 0.55f;  // roughly

// In until `seen`, out from `fades` on.
float Fade(float p, float seen, float fades) { return Seg(p, 0, seen) - Seg(p, fades, 1); }

// Shows only between 0.6 and 0.86 of its period. For five letters, 2.75 ems, its shift runs from
// -1 to 2.75.
ParticlePose Comet(float p, float length) {
  float flown = EaseIn(Seg(p, 0.6f, 0.86f));
  return {{0, 0.08f},
          {(1 + length) * flown - 1, 0.2f - 0.8f * flown},
          -12,
          whole,
          Seg(p, 0.6f, 0.64f) - Seg(p, 0.82f, 0.86f)};
}

ParticlePose Ember(float p, const Seed& seed) {
  float risen = EaseOut(p), alpha = p < 0.15f ? EaseOut(p / 0.15f) : EaseIn(1 - Seg(p, 0.15f, 1));
  return {{seed.x, 0.7f}, Vec2{seed.drift, -1.1f} * risen, 0, whole * (1 - 0.65f * risen), alpha};
}

ParticlePose Spark(float p, const Seed& seed) {
  float lit = Smooth(Tri(p));
  return {{seed.x, seed.y}, {}, 45 * lit, whole * lit, lit};
}

ParticlePose Petal(float p, const Seed& seed) {
  return {{seed.x, 0}, {seed.drift * p, -0.8f + 2.1f * p}, 280 * p, whole, Fade(p, 0.12f, 0.85f)};
}

// Hangs and stretches to 1.3 of its height until p = 0.7, then drops while it fades.
ParticlePose Drip(float p, const Seed& seed) {
  float hangs = EaseIn(p / 0.7f), falls = EaseIn(Seg(p, 0.7f, 1));
  return {{seed.x, 0.78f},
          {0, 0.45f * hangs + 0.35f * falls},
          0,
          {1, 0.4f + 0.9f * hangs - 0.7f * falls},
          Fade(p, 0.15f, 0.7f)};
}

// The cosine makes two full rounds in a flight, so the piece seems to tumble; at p = 0.25 it
// stands upside down.
ParticlePose Confetti(float p, const Seed& seed) {
  return {{seed.x, 0}, {seed.drift * p, -0.9f + 2.2f * p}, 320 * p, {1, std::cos(12.566371f * p)}, Fade(p, 0.1f, 0.1f)};
}

ParticlePose Stream(float p, float length) {
  return {{0, 0.92f}, {-0.4f + (length + 0.4f) * p, 0}, 0, whole * 0.4f, Fade(p, 0.15f, 0.85f)};
}

// Invisible until 0.7, it pops up, then flies apart while it shrinks to a fifth and fades.
ParticlePose Burst(float p, Vec2 to) {
  float popped = EaseOut(Seg(p, 0.7f, 0.74f)), flown = EaseOut(Seg(p, 0.74f, 1));
  return {{0, 0.45f}, Vec2{-0.55f, 0} + to * flown, 0, whole * (popped - 0.8f * flown), popped - flown};
}

}  // namespace

NameParticles::NameParticles(const NameStyleDef& style)
    : _style(style),
      _sprite(NameStyleAssets::GetSprite(SpriteOf(style.Fx))),
      _comet(style.Comet ? NameStyleAssets::GetSprite(CometSprite) : nullptr) {}

// Built from the enumerator's name, Ember giving "fx_ember", so renaming one also changes the
// sprite that is looked up.
std::string NameParticles::SpriteOf(NsFx fx) { return fx == NsFx::None ? "" : "fx_" + base::Lower(base::NameOf(fx)); }

ParticlePose NameParticles::PoseOf(int index, int letterCount, double time) const {
  const Seed& seed = seeds[index];
  auto every = [&](double period) { return Frac((time - seed.delay) / period); };
  float length = emsPerLetter * static_cast<float>(letterCount);
  if (IsComet(index)) return Comet(every(6), length);
  switch (_style.Fx) {
    case NsFx::Ember: return Ember(every(2.4), seed);
    case NsFx::Spark: return Spark(every(2.6), seed);
    case NsFx::Petal: return Petal(every(4.2), seed);
    case NsFx::Dust: return Petal(every(3.6), seed);
    case NsFx::Drip: return Drip(every(2.8), seed);
    case NsFx::Confetti: return Confetti(every(3.4), seed);
    case NsFx::Stream: return Stream(every(2.6), length);
    // Leaves out the seed's delay, so that the pieces pop at the same moment.
    case NsFx::Burst: return Burst(Frac(time / 2.6), burstTo[index]);
    default: return {.alpha = 0};
  }
}

Color NameParticles::ColorOf(int index) const {
  static const Color confetti[] = {NameStyleDef::Hex("#e8455f"), NameStyleDef::Hex("#ffd25a"),
                                   NameStyleDef::Hex("#3d7bff")};
  // Every fourth piece keeps the picture's own colour.
  if (_style.Fx == NsFx::Confetti && index % 4 != 3) return confetti[index % 3];
  return _style.Fx == NsFx::Drip ? _style.FxColor : Color{};
}

void NameParticles::AddTo(Mesh& mesh, const NameBox& name, double time) const {
  constexpr float margins = 0.3f;  // of their pictures, both sides together
  Vec2 corner = Vec2{name.left, name.top} + Vec2{-0.3f, 0.5f} * name.em;
  // The field reaches 0.3 ems past the name at left and right, 0.5 above and 0.4 below.
  Vec2 field = Vec2{name.right - name.left, name.top - name.bottom} + Vec2{0.6f, 0.9f} * name.em;
  for (int i = 0; i < Count(); ++i) {
    Ref<Sprite> sprite = IsComet(i) ? _comet : _sprite;
    ParticlePose pose = PoseOf(i, name.letterCount, time);
    if (!sprite || pose.alpha <= 0) continue;
    Vec2 size = NameStyleAssets::SpriteEm(sprite);
    // `at` and `shift` mark the upper left of the visible picture, but sprites are placed by their
    // middle: for 0.8 ems with 0.3 of margins that adds 0.25.
    Vec2 fromCorner = field * pose.at + (pose.shift + (size - whole * margins) / 2) * name.em;
    AddPlacedSprite(mesh, *sprite, {-size.x / 2, -size.y / 2, size.x, size.y},
                    Placed(corner + fromCorner * Vec2{1, -1}, pose.turn, pose.scale * name.em),
                    ColorOf(i).WithAlpha(pose.alpha));
  }
}

}  // namespace ui
