#pragma once
// Visuals that fly from their caster over the board.

#include "content/spells/spell_so.h"
#include "match/playback/stage.h"

namespace match::playback {

class VisualSpawner;

// Whose projectiles they are, so that they can be stopped together.
struct CastKey {
  Name casterId, spellId;
  std::optional<FacingDirection> direction;  // of a cast that fires in several ones
  bool operator==(const CastKey&) const = default;
};

struct Flight {
  Position from;
  FacingDirection facing = FacingDirection::South;
  int areaHeight = 0;                    // of the cast; none: the spell's
  std::optional<Position> arcTarget;     // else it flies straight on
  std::optional<CastKey> key;
  std::optional<float> stopAfterTiles;   // where it meets another one
};

class Projectiles {
 public:
  Projectiles(Stage& stage, VisualSpawner& visuals) : _stage(stage), _visuals(visuals) {}
  using Visual = content::SpellVisual;  // records of the catalogue: they stay
  using SpellSO = content::SpellSO;

  // A cast's visual flies if its spell does; otherwise it stays with the caster. Gives whether it flies.
  bool ShowCastVisual(const Visual* visual, const SpellSO* spell, const Flight& flight);
  Sequence SpawnProjectileVisual(const Visual* visual, const SpellSO* spell, Flight flight);
  void KillProjectilesForCast(const CastKey& key);
  Sequence KillProjectilesAfterDelay(CastKey key, float delay);
  void Forget() { _activeProjectiles.clear(); }

 private:
  struct Course {
    Vec3 start, bend, end;
    float seconds = 0;
    Position landing;
    bool isArc = false;
    Vec3 At(float k) const { return start * ((1 - k) * (1 - k)) + bend * (2 * k * (1 - k)) + end * (k * k); }
  };
  Object* Launch(const Visual& visual, const SpellSO& spell, const Flight& flight);
  Course ArcTo(Position target, const SpellSO& spell, const Flight& flight) const;
  Course StraightOn(const SpellSO& spell, const Flight& flight) const;
  void Land(Object& projectile, const Visual& visual, const SpellSO& spell, const Flight& flight, const Course& course);

  struct Active {
    CastKey key;
    Ref<Object> object;
  };
  Stage& _stage;
  VisualSpawner& _visuals;
  std::vector<Active> _activeProjectiles;
};

}  // namespace match::playback
