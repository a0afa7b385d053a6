#pragma once
// What moves around a chest.

#include "features/common.h"
#include "ui/identity/reward_screen.h"

namespace features {

// How splendid a kind of chest is.
struct ChestFx {
  Color accent, light;
  int particles, rings, confetti;
  float flashPeak, beamWidth, chestScale;
  int rayLayers, motes, orbit;
  bool ripple;
};

const ChestFx& FxFor(ui::ChestTier tier);

struct ChestLook {
  static constexpr float BaseY = -205, Height = 380;  // where a chest stands, and how high a common one is

  static ChestLook Of(std::string_view chestId);

  std::string chestId;
  const ui::ChestArt* art = nullptr;
  ui::ChestTier tier = ui::ChestTier::Commun;
  ChestFx fx = FxFor(tier);

  std::string Name() const { return ui::ChestName(chestId, art); }
  std::string TierLabel() const;
  Vec2 Mouth() const { return {0, fx.chestScale * Height * 0.45f + BaseY}; }
};

// What moves around a chest by itself: rays that turn behind it, motes that rise, dots that circle it.
class ChestAmbience : public Component {
 public:
  Ref<Graphic> ambient;
  Ref<Picture> vignette;
  std::vector<Ref<Graphic>> rayLayers;
  Ref<Object> orbitRoot, motesRoot;
  Ref<Graphic> orbitDotTemplate, moteTemplate;
  FIELDS(ChestAmbience, ambient, vignette, rayLayers, orbitRoot, orbitDotTemplate, motesRoot, moteTemplate)

  float raySpeed = 1;  // times their usual one

  void Dress(const ChestFx& fx);
  void DimRays(float part);  // that is left of them
  void TurnOrbit(float radians);
  void HideOrbit();

  void Created() override;
  void Frame() override;

 private:
  struct Mote {
    Ref<Graphic> graphic;
    float speed, phase, x;
  };
  void SetUpMotes();
  void SetUpOrbit();
  void MoveMotes();

  ChestFx _fx{};
  std::vector<Mote> _motes;  // both are kept from chest to chest
  std::vector<Ref<Graphic>> _orbitDots;
  float _orbitAngle = 0;
};

// What a chest throws out when it opens: a beam of light, shock rings, sparks, coins and confetti.
class ChestBurst : public Component {
 public:
  Ref<Picture> beam;
  Ref<Object> effectsRoot;
  FIELDS(ChestBurst, beam, effectsRoot)

  void Play(const ChestLook& look);
  void Clear();

  void Created() override;

 private:
  Picture& Add(std::string_view name, Ref<Sprite> sprite, Color color, Vec2 at, Vec2 size);
  void SpawnRings(const ChestFx& fx);
  void SpawnSparksAndCoins(const ChestFx& fx);
  void SpawnConfetti(const ChestFx& fx);
  Sequence Beam(ChestFx fx);

  std::vector<Ref<Picture>> _effects;
};

}  // namespace features
