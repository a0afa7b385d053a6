#pragma once
// Bombs that leave marks, marks that blow up, and pawns that jump onto their own marks.

#include "content/spells/spell_so.h"
#include "match/playback/stage.h"

namespace match::playback {

class Hits;
class Projectiles;
class VisualSpawner;

class Bombs {
 public:
  Bombs(Stage& stage, Hits& hits, VisualSpawner& visuals, Projectiles& projectiles)
      : _stage(stage), _hits(hits), _visuals(visuals), _projectiles(projectiles) {}
  using Damages = std::vector<core::DamageEvent>;

  // Spells are records of the catalogue: they stay.
  Sequence PlayBombCast(core::SpellCastEvent cast, const content::SpellSO* spell, Damages damages);
  Sequence PlayBombDetonation(core::SpellCastEvent cast, const content::SpellSO* spell, Damages damages);
  Sequence PlayBombTeleport(core::MoveEvent move);

 private:
  [[maybe_unused]] Stage& _stage;
  [[maybe_unused]] Hits& _hits;
  [[maybe_unused]] VisualSpawner& _visuals;
  [[maybe_unused]] Projectiles& _projectiles;
};

}  // namespace match::playback
