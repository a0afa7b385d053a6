/*
 * Runs the light show of a reveal: tint, halo, rays, rings, flashes, shaking and particles. Play
 * stores the rarity first, since Look uses it to pick the numbers for everything after, then
 * resets the clocks and switches the parts. Each Tick works out the lights from the time since
 * Play rather than from their last state, while particles are emitted and carried forward step by
 * step. Stop, or being disabled, puts the shaken object back at the place noted by Play.
 */
#include "ui/identity/rarity_reveal_fx.h"

#include <numbers>

#include "base/random.h"
#include "ui/identity/layers.h"
#include "ui/identity/rarity_icon.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace ui {

using namespace engine;
using Kind = RevealParticles::Kind;

void RevealParticles::Advance(float seconds) {
  for (Particle& particle : _live) {
    particle.life += seconds;
    // Spin doubles as a phase here, so pieces with different spins do not sway in step.
    if (particle.kind == Kind::Confetti) particle.vel.x += std::sin(3 * (particle.life + particle.spin)) * 40 * seconds;
    // Sparks keep 8% of their speed after one second, however many frames it took: two half-second
    // steps multiply to the same 0.08.
    if (particle.kind == Kind::Spark) particle.vel = particle.vel * std::pow(0.08f, seconds);
    particle.pos += particle.vel * seconds;
  }
  std::erase_if(_live, [](const Particle& particle) { return particle.life >= particle.maxLife; });
  MarkMesh();
}

void RevealParticles::Clear() {
  _live.clear();
  MarkMesh();
}

void RevealParticles::Fill(Mesh& mesh) {
  for (const Particle& particle : _live)
    if (dot && particle.kind != Kind::Confetti)
      AddPlacedSprite(mesh, *dot, {-0.5f, -0.5f, 1, 1}, Placed(particle.pos, 0, particle.size),
                      particle.color.WithAlpha(Ease::Flash(particle.life / particle.maxLife, 0.12f)));
  // Confetti is plain colour, so it gets a pass of its own after the textured dots.
  mesh.Use(nullptr);
  for (const Particle& particle : _live) {
    if (particle.kind != Kind::Confetti) continue;
    // The corners run from -1 to 1, hence half the size; spin counts turns per second.
    Affine place = Placed(particle.pos, -360 * particle.life * particle.spin, particle.size / 2);
    auto corner = [&](float x, float y) { return Vertex{place.Apply({x, y}), {}, particle.color}; };
    mesh.AddQuad(corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1));
  }
}

// The numbers behind one rarity's show. rayCount must not exceed 3, the length of the arrays it
// indexes, while ringCount may be any size, as it is capped by the rings that exist.
struct RarityRevealFx::Splendour {
  SoundPicker sound;
  float tint, haloPeriod;
  float embersPerSecond, emberSpeed;
  std::size_t rayCount = 0;
  std::array<float, 3> raySpeeds{}, rayAlphas{};
  std::size_t ringCount = 0;
  float ringDelay = 0;
  float beamPeriod = 0;  // without one there is no flash either
  int openingSparks = 0;
  float shake = 0;
};

namespace {

// Rows follow the order of the rarities, whose value is the index in Look. SIZE_MAX stands for as
// many rings as the object has.
constexpr RarityRevealFx::Splendour splendours[] = {
    {.sound = &Sounds::rarityRevealCommon,
     .tint = 0.1f,
     .haloPeriod = 2.6f,
     .embersPerSecond = 1.6f,
     .emberSpeed = 110},
    {.sound = &Sounds::rarityRevealRare,
     .tint = 0.18f,
     .haloPeriod = 2.6f,
     .embersPerSecond = 4,
     .emberSpeed = 160,
     .rayCount = 1,
     .raySpeeds = {18},
     .rayAlphas = {0.4f}},
    {.sound = &Sounds::rarityRevealEpic,
     .tint = 0.26f,
     .haloPeriod = 1.4f,
     .embersPerSecond = 9,
     .emberSpeed = 230,
     .rayCount = 2,
     .raySpeeds = {26, -40},
     .rayAlphas = {0.5f, 0.5f},
     .ringCount = 2,
     .ringDelay = 1.2f,
     .beamPeriod = 1.6f,
     .openingSparks = 18,
     .shake = 6},
    {.sound = &Sounds::rarityRevealLegendary,
     .tint = 0.34f,
     .haloPeriod = 1,
     .embersPerSecond = 16,
     .emberSpeed = 300,
     .rayCount = 3,
     .raySpeeds = {40, -60, 90},
     .rayAlphas = {0.6f, 0.6f, 0.35f},
     .ringCount = SIZE_MAX,
     .ringDelay = 0.8f,
     .beamPeriod = 1.1f,
     .openingSparks = 28,
     .shake = 9},
};

float Between(float low, float high) { return base::SharedRandom().Between(low, high); }
float Heartbeat(float t) { return RarityRevealFx::Pulse(t, 3, 0.86f, 0.1f); }

}  // namespace

const RarityRevealFx::Splendour& RarityRevealFx::Look() const { return splendours[static_cast<int>(_rarity)]; }

float RarityRevealFx::Pulse(float t, float period, float at, float width) {
  // A triangle around the given fraction. Heartbeat, with 3, 0.86 and 0.1, rises from 2.28 s,
  // peaks at 2.58 s and ends at 2.88 s. It does not wrap, so a peak nearer to a period's end than
  // its width is cut off.
  return base::Clamp01(1 - std::abs(base::Repeat(t, period) / period - at) / width);
}

void RarityRevealFx::Play(CosmeticRarity rarity, Part shakeTarget) {
  if (_isPlaying) SetPosition(_shakeTarget, _shakeBase);  // or a shaken place would become its rest
  SetActive(this, true);
  _rarity = rarity;
  SoundManager::Sfx(Look().sound);
  _main = rarity == CosmeticRarity::Common ? Color{0.86f, 0.89f, 0.93f} : CosmeticRarityInfo::Border(rarity);
  _light = CosmeticRarityInfo::Highlight(rarity);
  if (IsLegendary()) _main = {1, 0.6f, 0.2f}, _light = {1, 0.93f, 0.7f};
  _shakeTarget = shakeTarget.Get();
  if (shakeTarget) _shakeBase = shakeTarget->transform().AnchoredPosition();
  _t = _embersDue = _confettiDue = _sinceBurst = 0;
  _isPlaying = true;
  SwitchParts();
  if (particles) particles->Clear();
  // This follows Clear, which would take the opening sparks away, and the setting of the colours
  // that Pick reads.
  Burst({}, Look().openingSparks, 520);
  Tick(0);
}

void RarityRevealFx::Stop() {
  _isPlaying = false;
  // The target is let go as it is put back, so Disabled has nothing left to move.
  SetPosition(std::exchange(_shakeTarget, nullptr), _shakeBase);
  if (particles) particles->Clear();
  SetActive(this, false);
}

void RarityRevealFx::SwitchParts() {
  SetActive(bgTint, true);
  SetActive(halo, true);
  SetActive(beam, Look().beamPeriod > 0);
  SetActive(flash, Look().beamPeriod > 0);
  SetActive(flare, IsLegendary());
  SetActive(flash2, IsLegendary());
  for (std::size_t i = 0; i < rays.size(); ++i) SetActive(rays[i], i < Look().rayCount);
  for (std::size_t i = 0; i < rings.size(); ++i) SetActive(rings[i], i < Look().ringCount);
}

void RarityRevealFx::Frame() {
  if (_isPlaying) Tick(static_cast<float>(Time().realDelta));
}

void RarityRevealFx::Tick(float seconds) {
  _t += seconds;
  ShowLights();
  ShowRaysAndRings();
  Shake();
  // Emit adds to particles without a check of its own.
  if (!particles) return;
  Emit(seconds);
  particles->Advance(seconds);
}

void RarityRevealFx::ShowLights() {
  float legend = IsLegendary() ? 1 : 0, breath = Swell(_t, Look().haloPeriod), gleam = Swell(_t, 1.2f);
  SetColor(bgTint, (_main * 0.45f).WithAlpha(Look().tint + legend * 0.08f * (2 * Swell(_t, 1.4f) - 1)));
  SetScale(halo, (1 + 0.25f * legend) * (1 + 0.14f * breath));
  float haloAlpha = _rarity == CosmeticRarity::Common ? 0.25f + 0.2f * breath : 0.45f + 0.5f * breath;
  SetColor(halo, base::Lerp(_main, Color{}, 0.35f * legend).WithAlpha(haloAlpha));
  // Swell divides by the period, which is 0 for rarities without a beam.
  if (Look().beamPeriod > 0) SetColor(beam, _light.WithAlpha(0.35f + 0.55f * Swell(_t, Look().beamPeriod)));
  SetColor(flare, {1, 0.98f, 0.9f, 0.4f + 0.6f * gleam});
  if (flare) flare->transform().SetLocalScale({0.7f + 0.5f * gleam, 1, 1});
  // The opening flash falls from 0.6 to 0 within 0.45 s; after that only Legendary lights up
  // again, to 0.5 at each heartbeat.
  SetColor(flash, {1, 0.97f, 0.88f, std::max(0.6f * base::Clamp01(1 - _t / 0.45f), legend * 0.5f * Heartbeat(_t))});
  SetColor(flash2, {1, 0.7f, 0.28f, 0.35f * Pulse(_t, 3, 0.42f, 0.12f)});
}

void RarityRevealFx::ShowRaysAndRings() {
  for (std::size_t i = 0; i < std::min(rays.size(), Look().rayCount); ++i) {
    SetAngle(rays[i], _t * Look().raySpeeds[i]);
    SetColor(rays[i], (i == 1 ? _light : _main).WithAlpha(Look().rayAlphas[i]));
  }
  for (std::size_t i = 0; i < std::min(rings.size(), Look().ringCount); ++i) {
    // Each ring starts one delay after the one before and is invisible until then. Over 2.4 s it
    // grows from 0.25 towards 2.8 and fades to 0, so its jump back is not seen.
    float since = _t - static_cast<float>(i) * Look().ringDelay;
    float grown = since < 0 ? 0 : base::Repeat(since, 2.4f) / 2.4f;
    SetScale(rings[i], 0.25f + 2.55f * grown);
    SetColor(rings[i], (i == 0 ? _light : _main).WithAlpha(since < 0 ? 0 : 0.95f * (1 - grown)));
  }
}

void RarityRevealFx::Shake() {
  // The opening shake dies away in half a second: Epic starts at 6 and has 3 left at 0.25 s.
  // Offsets count from the rest place, so they do not add up.
  float amplitude = std::max(Look().shake * base::Clamp01(1 - 2 * _t), IsLegendary() ? 5 * Heartbeat(_t) : 0);
  SetPosition(_shakeTarget, _shakeBase + (amplitude > 0.01f ? base::SharedRandom().InDisc() * amplitude : Vec2{}));
}

void RarityRevealFx::Emit(float seconds) {
  // The remainder carries over, so the rate does not depend on frame length: at 4 per second and
  // steps of 1/60 s, an ember comes about every 15 frames.
  for (_embersDue += Look().embersPerSecond * seconds; _embersDue >= 1; --_embersDue) EmitEmber();
  if (!IsLegendary()) return;
  for (_confettiDue += 7 * seconds; _confettiDue >= 1; --_confettiDue) EmitConfetti();
  _sinceBurst += seconds;
  if (_sinceBurst < 0.95f) return;
  _sinceBurst = 0;
  Burst(transform().Size() * Vec2{Between(-0.35f, 0.35f), Between(0.1f, 0.35f)}, 12, 260);
}

void RarityRevealFx::EmitEmber() {
  Vec2 room = transform().Size();
  float side = Between(4, IsLegendary() ? 11 : 8), speed = Look().emberSpeed * Between(0.8f, 1.2f);
  particles->Add({.kind = Kind::Ember,
                  .size = {side, side},
                  .pos = {room.x * Between(-0.48f, 0.48f), -room.y / 2 - 10},
                  .vel = {Between(-12, 12), speed},
                  .maxLife = room.y / speed,
                  .color = Pick()});
}

void RarityRevealFx::EmitConfetti() {
  Vec2 room = transform().Size();
  float speed = Between(180, 320);
  // A piece starts 20 above the upper edge and lives long enough to fall 60 more than the height,
  // ending 40 below the lower edge. Confetti does not fade, so it has to leave before it is
  // removed.
  particles->Add({.kind = Kind::Confetti,
                  .size = {8, 14},
                  .pos = {room.x * Between(-0.5f, 0.5f), room.y / 2 + 20},
                  .vel = {0, -speed},
                  .maxLife = (room.y + 60) / speed,
                  .color = Pick(),
                  .spin = Between(0.6f, 1.6f)});
}

void RarityRevealFx::Burst(Vec2 at, int count, float speed) {
  for (int i = 0; particles && i < count; ++i) {
    // Sparks are spread evenly round the circle with a slight scatter: 12 of them stand 30 degrees
    // apart, each shifted by up to about 6.
    float angle =
        2 * std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(count) + Between(-0.1f, 0.1f);
    float side = Between(5, 9);
    particles->Add({.kind = Kind::Spark,
                    .size = {side, side},
                    .pos = at,
                    .vel = Vec2{std::cos(angle), std::sin(angle)} * (speed * Between(0.7f, 1.1f)),
                    .maxLife = Between(0.8f, 1.2f),
                    .color = Pick()});
  }
}

Color RarityRevealFx::Pick() const {
  static constexpr std::array<Color, 4> fire{{{1, 0.97f, 0.88f}, {1, 0.9f, 0.65f}, {1, 0.7f, 0.28f}, {1, 0.48f, 0.1f}}};
  if (IsLegendary()) return base::SharedRandom().Pick(fire);
  return base::SharedRandom().Below(2) ? _light : base::Lerp(_main, Color{}, 0.3f);
}

}  // namespace ui
