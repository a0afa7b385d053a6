/*
 * Chooses how a chest looks and runs its effects: the id gives art and tier, the tier gives a
 * profile, and the profile sets colours, counts and sizes. ChestAmbience copies the profile and
 * moves rays and motes each frame. ChestBurst plays the opening as sequences side by side, which
 * hide their own pictures at the end. Those pictures stay in _effects until Clear destroys them.
 */
#include "features/shop/chests/chest_effects.h"

#include <numbers>

#include "base/random.h"
#include "content/catalogues.h"
#include "features/parts.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/sound/sound_manager.h"
#include "ui/widgets/chest_opening_vfx.h"

namespace features {
namespace {

using base::Clamp01, base::SharedRandom, ui::ChestOpeningVfx, ui::ChestTier, ui::Loc, ui::RealTween, ui::Sounds;

constexpr struct {
  float degreesASecond, alpha;
} rays[] = {{-7.5f, 0.30f}, {5, 0.16f}, {-12, 0.14f}};

const auto& RayOf(int layer) { return rays[std::min(layer, 2)]; }

constexpr Vec2 source{0, -5};

// The id is compared in lower case, and a chest's own sound counts only if its clip is set.
// Otherwise the general opening sound plays.
ui::SoundPicker OpenSoundFor(std::string_view chestId) {
  constexpr std::pair<std::string_view, ui::SoundPicker> own[] = {
      {"common", &Sounds::chestOpenCommon}, {"rare", &Sounds::chestOpenRare}, {"epic", &Sounds::chestOpenEpic}};
  for (auto [id, sound] : own)
    if (id == base::Lower(chestId) && (content::Get().sounds.*sound).clip) return sound;
  return &Sounds::chestOpen;
}

// Upwards, at least so many degrees above the floor.
Vec2 RandomThrow(float flattest, float nearest, float farthest) {
  float angle = SharedRandom().Between(flattest, 180 - flattest) * std::numbers::pi_v<float> / 180;
  return Vec2{std::cos(angle), std::sin(angle)} * SharedRandom().Between(nearest, farthest);
}

// The ring grows from 0.2 to 3.4 times its size, fast at first: halfway it is already at about
// 2.7, with alpha 0.425. At k = 0 the alpha is forced to 0, as the formula would give 0.85 there
// and show the ring before it moves.
Sequence Widen(Ref<Picture> ring, float delay) {
  co_await RealTween(
      0.9f,
      [ring](float k) {
        SetScale(ring, 0.2f + 3.2f * Clamp01(1 - std::pow(1 - k, 2.2f)));
        SetAlpha(ring, k > 0 ? 0.85f * (1 - k) : 0);
      },
      delay);
  SetActive(ring, false);
}

// Out fast, then a drift and a fall.
Sequence Fly(Ref<Picture> particle, Vec2 way, float delay, bool spins) {
  co_await RealTween(
      spins ? 2.2f : 1.5f,
      [=](float k) {
        // The throw takes the first 55% of the time and the fall the rest. At k = 0.775 fall is
        // 0.5, so a spark is at 1.125 times its throw and 260 * 0.25 = 65 lower; confetti drops
        // twice as far. Fading starts at k = 0.6, so the two overlap.
        float out = std::min(k / 0.55f, 1.0f), fall = std::max(0.0f, k - 0.55f) / 0.45f;
        SetPosition(particle,
                    source + way * ((1 + 0.25f * fall) * OutSquare(out)) - Vec2{0, (spins ? 520 : 260) * fall * fall});
        SetScale(particle, 0.3f + 0.7f * out);
        SetAngle(particle, spins ? 760 * k : 0);
        SetAlpha(particle, k < 0.1f ? k / 0.1f : 1 - Clamp01((k - 0.6f) / 0.4f));
      },
      delay);
  SetActive(particle, false);
}

}  // namespace

const ChestFx& FxFor(ChestTier tier) {
  static constexpr ChestFx profiles[] = {
      {{0.66f, 0.71f, 0.85f}, {0.89f, 0.90f, 0.92f}, 10, 0, 0, 0.60f, 150, 1.00f, 0, 8, 0, false},
      {{1.00f, 0.70f, 0.42f}, {1.00f, 0.91f, 0.78f}, 18, 1, 0, 0.75f, 190, 1.05f, 1, 12, 0, true},
      {{0.37f, 0.89f, 1.00f}, {0.84f, 0.97f, 1.00f}, 26, 2, 0, 0.85f, 230, 1.10f, 2, 16, 6, true},
      {{0.94f, 0.81f, 0.48f}, {1.00f, 0.95f, 0.77f}, 44, 3, 28, 1.00f, 280, 1.20f, 3, 22, 8, true},
  };
  // A negative tier turns into a huge unsigned index, so one test catches both ends and falls back
  // to the first row. The rows are static, so the returned reference stays valid.
  auto index = static_cast<std::size_t>(tier);
  return profiles[index < std::size(profiles) ? index : 0];
}

ChestLook ChestLook::Of(std::string_view chestId) {
  Ref<ui::RewardScreenSO> screen = ui::RewardScreenSO::Load();
  const ui::ChestArt* art = screen ? screen->ArtFor(chestId) : nullptr;
  // Without a reward screen or art the look still works: art is null and the tier is Commun.
  return {std::string(chestId), art, art ? art->tier : ChestTier::Commun};
}

std::string ChestLook::TierLabel() const {
  switch (tier) {
    case ChestTier::Rare: return Loc::TOr("chest.tier.rare", "RARE");
    case ChestTier::Epique: return Loc::TOr("chest.tier.epic", "ÉPIQUE");
    case ChestTier::Pack: return Loc::TOr("chest.tier.pack", "PACK");
    default: return Loc::TOr("chest.tier.common", "COMMUN");
  }
}

void ChestAmbience::Created() {
  if (vignette && !vignette->sprite) vignette->sprite = ui::ChestOpeningVfx::Vignette();
}

// Needed before each new chest: it also puts back the ray speed, ray alpha and orbit scale that
// the last one may have changed.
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
  // With no template no motes are made, and the loops below run over an empty list.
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
    // Worked out in double, because the running time keeps growing and a float would lose the
    // small steps between frames. The phase spreads the motes out, so they don't rise in one line.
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
  // The angle carries over between calls and chests. Calling with 0 just places the dots, as
  // SetUpOrbit does.
  _orbitAngle += radians;
  for (int i = 0; orbitRoot && i < std::ssize(_orbitDots) && i < _fx.orbit; ++i) {
    float angle = i * 2 * std::numbers::pi_v<float> / _fx.orbit + _orbitAngle;
    SetPosition(_orbitDots[i], orbitRoot->transform().Size() / 2 * Vec2{std::cos(angle), std::sin(angle)});
    SetScale(_orbitDots[i], 0.6f + 0.5f * base::Clamp01(0.5f - 0.5f * std::sin(angle)));
  }
}

void ChestAmbience::HideOrbit() {
  for (Ref<Graphic> dot : _orbitDots) SetActive(dot, false);
  SetScale(orbitRoot, 1);
}

void ChestBurst::Created() {
  if (beam && !beam->sprite) beam->sprite = ChestOpeningVfx::Beam();
}

// Nothing is cleared here, so pictures of an earlier burst stay in the list until Clear is called.
void ChestBurst::Play(const ChestLook& look) {
  ui::SoundManager::Sfx(OpenSoundFor(look.chestId));
  Start(Beam(look.fx));
  SpawnRings(look.fx);
  SpawnSparksAndCoins(look.fx);
  SpawnConfetti(look.fx);
}

void ChestBurst::Clear() {
  // Sequences stop first, because they still write to the pictures destroyed next. A stopped Beam
  // never reaches its own last line, so the beam is hidden by hand.
  StopSequences();
  DestroyAll(_effects);
  SetActive(beam, false);
}

Picture& ChestBurst::Add(std::string_view name, Ref<Sprite> sprite, Color color, Vec2 at, Vec2 size) {
  // Without an effectsRoot the pictures go under this component's own object. They aren't pointer
  // targets, so they don't catch clicks meant for what lies beneath.
  Picture& made = (effectsRoot ? *effectsRoot : object()).AddChild(name).Add<Picture>();
  made.sprite = sprite;
  made.color = color;
  made.isPointerTarget = false;
  SetPosition(made, at);
  SetSize(made, size);
  return *_effects.emplace_back(made);
}

// The profile is taken by value, so the coroutine keeps its own copy and doesn't depend on the
// caller's look. The beam stretches to full height in the first 30% (0.42 s), then fades over the
// rest.
Sequence ChestBurst::Beam(ChestFx fx) {
  SetActive(beam, true);
  SetColor(beam, base::Lerp(fx.accent, Color{}, 0.5f));
  SetSize(beam, {fx.beamWidth, 900});
  SetPosition(beam, {0, -65});
  co_await RealTween(1.4f, [this](float k) {
    SetStretch(beam, {1, Clamp01(k / 0.3f)});
    SetAlpha(beam, 0.9f * (1 - Clamp01((k - 0.3f) / 0.7f)));
  });
  SetActive(beam, false);
}

void ChestBurst::SpawnRings(const ChestFx& fx) {
  // Rings start 0.18 s apart, so three begin at 0, 0.18 and 0.36 s.
  for (int i = 0; i < fx.rings; ++i)
    Start(Widen(Add("Ring", ChestOpeningVfx::Ring(), i ? fx.accent : Color{}, {0, -25}, {360, 360}), 0.18f * i));
}

void ChestBurst::SpawnSparksAndCoins(const ChestFx& fx) {
  Ref<ui::RewardScreenSO> screen = ui::RewardScreenSO::Load();
  Ref<Sprite> coin = screen ? screen->goldIcon : nullptr;
  for (int i = 0; i < fx.particles; ++i) {
    // One in five particles is a coin, up to a fifth of the total. Of 44, those at 0, 5 and so on
    // to 35 make 8 coins, and 40 is a spark because 40 / 5 isn't below 8. Without a gold icon they
    // are all sparks.
    bool isCoin = coin && i % 5 == 0 && i / 5 < std::max(1, fx.particles / 5);
    Picture& particle = isCoin ? Add("Coin", coin, {}, source, {84, 84})
                               : Add("Spark", ChestOpeningVfx::Dot(), i % 3 ? fx.accent : fx.light, source,
                                     Vec2{1, 1} * SharedRandom().Between(10, 22));
    particle.keepsAspect = true;
    Start(Fly(particle, RandomThrow(20, 260, 620), SharedRandom().Between(0, 0.25f), false));
  }
}

void ChestBurst::SpawnConfetti(const ChestFx& fx) {
  constexpr Color colors[] = {
      {0.94f, 0.81f, 0.48f}, {0.91f, 0.27f, 0.38f}, {0.37f, 0.76f, 1}, {0.61f, 0.36f, 0.94f}, {0.49f, 0.94f, 0.60f}};
  // The throw is flattened to 0.8 of its height, and the five colours repeat in turn.
  for (int i = 0; i < fx.confetti; ++i)
    Start(Fly(Add("Confetti", nullptr, colors[i % 5], source, {14, 22}), RandomThrow(10, 320, 760) * Vec2{1, 0.8f},
              SharedRandom().Between(0, 0.4f), true));
}

}  // namespace features
