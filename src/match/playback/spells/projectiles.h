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

  // A cast's visual flies if its spell does; otherwise it stays with the caster. Gives whether it flies.
  bool ShowCastVisual(const content::SpellVisual* visual, const content::SpellSO* spell, const Flight& flight);
  Sequence SpawnProjectileVisual(const content::SpellVisual* visual, const content::SpellSO* spell, Flight flight);
  void KillProjectilesForCast(const CastKey& key);
  Sequence KillProjectilesAfterDelay(CastKey key, float delay);
  void Forget() { _activeProjectiles.clear(); }

 private:
  struct Active {
    CastKey key;
    Ref<Object> object;
  };
  [[maybe_unused]] Stage& _stage;
  [[maybe_unused]] VisualSpawner& _visuals;
  std::vector<Active> _activeProjectiles;
};

}  // namespace match::playback
