/*
 * Animates the surroundings of a chest from the profile given to Dress. Dress copies that profile
 * before setting up motes and orbit, since both read the copy. Frame then turns the rays and moves
 * the motes on real time, while the orbit moves when TurnOrbit is called. Copies of the templates
 * are kept and reused, so a plainer chest just hides the surplus.
 */
#include "features/shop/chests/chest_ambience.h"

#include <numbers>

#include "base/random.h"
#include "features/parts.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/widgets/chest_opening_vfx.h"

namespace features {
namespace {

constexpr struct {
  float degreesASecond, alpha;
} rays[] = {{-7.5f, 0.30f}, {5, 0.16f}, {-12, 0.14f}};

// Layers past the third share the third entry, so more layers than entries stay in range.
const auto& RayOf(int layer) { return rays[std::min(layer, 2)]; }

}  // namespace

void ChestAmbience::Created() {
  if (vignette && !vignette->sprite) vignette->sprite = ui::ChestOpeningVfx::Vignette();
}

void ChestAmbience::Dress(const ChestFx& fx) {
  _fx = fx;
  raySpeed = 1;
  SetColor(ambient, fx.accent.WithAlpha(0.22f));
  for (int i = 0; i < std::ssize(rayLayers); ++i) {
    SetActive(rayLayers[i], i < fx.rayLayers);
    SetColor(rayLayers[i], i == 1 ? fx.light : fx.accent);
  }
  DimRays(1);
  SetUpMotes();
  SetUpOrbit();
}

void ChestAmbience::DimRays(float part) {
  for (int i = 0; i < std::ssize(rayLayers); ++i) SetAlpha(rayLayers[i], RayOf(i).alpha * part);
}

void ChestAmbience::Frame() {
  MoveMotes();
  for (int i = 0; i < std::ssize(rayLayers); ++i)
    if (IsActive(rayLayers[i]))
      SetAngle(rayLayers[i],
               rayLayers[i]->transform().LocalRotation().z + RayOf(i).degreesASecond * raySpeed * ui::RealDelta());
}

void ChestAmbience::SetUpMotes() {
  base::Random& random = base::SharedRandom();
  // The pool grows to the largest count asked for and never shrinks: after 22 motes, a chest with
  // 8 hides 14 of them.
  while (moteTemplate && std::ssize(_motes) < _fx.motes) {
    Graphic* mote = ShowCopy(moteTemplate, motesRoot, "Mote");
    SetSize(mote, Vec2{1, 1} * random.Between(6, 14));
    _motes.push_back({mote, random.Between(40, 100), random.Between(0, 20), random.Between(-720, 720)});
  }
  for (int i = 0; i < std::ssize(_motes); ++i) SetActive(_motes[i].graphic, i < _fx.motes);
  MoveMotes();
}

void ChestAmbience::MoveMotes() {
  double now = engine::Time().realTime;
  for (int i = 0; i < std::ssize(_motes) && i < _fx.motes; ++i) {
    const Mote& mote = _motes[i];
    // Height wraps within -640 to 640, and a mote is fully transparent beyond 540, so its jump
    // from top to bottom isn't seen. With phase 10, speed 50 and now 4, it is 970 + 200 - 640 =
    // 530, almost faded out.
    auto y = static_cast<float>(base::Repeat(mote.phase * 97 + mote.speed * now, 1280.0) - 640);
    SetPosition(mote.graphic, {mote.x + 30 * static_cast<float>(std::sin(mote.phase + 0.6 * now)), y});
    SetColor(mote.graphic, (i % 3 ? _fx.accent : _fx.light).WithAlpha(base::Clamp01(1 - std::abs(y) / 540) * 0.75f));
  }
}

void ChestAmbience::SetUpOrbit() {
  while (orbitDotTemplate && std::ssize(_orbitDots) < _fx.orbit)
    _orbitDots.emplace_back(ShowCopy(orbitDotTemplate, orbitRoot, "OrbitDot"));
  for (int i = 0; i < std::ssize(_orbitDots); ++i) {
    SetActive(_orbitDots[i], i < _fx.orbit);
    SetColor(_orbitDots[i], _fx.light);
  }
  SetScale(orbitRoot, 1);
  TurnOrbit(0);
}

// Dots in front of the chest are nearer, so larger.
void ChestAmbience::TurnOrbit(float radians) {
  _orbitAngle += radians;
  for (int i = 0; orbitRoot && i < std::ssize(_orbitDots) && i < _fx.orbit; ++i) {
    float angle = i * 2 * std::numbers::pi_v<float> / _fx.orbit + _orbitAngle;
    SetPosition(_orbitDots[i], orbitRoot->transform().Size() / 2 * Vec2{std::cos(angle), std::sin(angle)});
    // The scale runs from 0.6 at the top of the ellipse to 1.1 at the bottom. With 8 dots and no
    // turn, dot 2 (90 degrees) gets 0.6 and dot 6 (270 degrees) gets 1.1.
    SetScale(_orbitDots[i], 0.6f + 0.5f * base::Clamp01(0.5f - 0.5f * std::sin(angle)));
  }
}

// TurnOrbit moves dots without showing them, so they stay hidden until the next Dress.
void ChestAmbience::HideOrbit() {
  for (Ref<Graphic> dot : _orbitDots) SetActive(dot, false);
  SetScale(orbitRoot, 1);
}

}  // namespace features
