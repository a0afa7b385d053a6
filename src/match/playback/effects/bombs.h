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
  using SpellSO = content::SpellSO;  // records of the catalogue: they stay
  using Damages = std::vector<core::DamageEvent>;

  Sequence PlayBombCast(core::SpellCastEvent cast, const SpellSO* spell, Damages damages);
  Sequence PlayBombDetonation(core::SpellCastEvent cast, const SpellSO* spell, Damages damages);
  Sequence PlayBombTeleport(core::MoveEvent move);

 private:
  struct Blast {
    core::BombDetonatedEvent mark;
    Damages damages;
    const SpellSO* spell;      // that blows it up
    const SpellSO* bombSpell;  // that laid it; may be none
  };
  std::vector<Blast> BlastsOf(const core::SpellCastEvent& cast, const SpellSO* spell, const Damages& damages) const;
  Sequence PlayDetonationCastFirst(core::SpellCastEvent cast, std::vector<Blast> blasts);
  Sequence PlayStaggered(std::vector<Blast> blasts, Sequence (Bombs::*play)(Blast));
  Sequence PlayOneDetonation(Blast blast);  // lights up, charges, explodes
  Sequence PlayOneBlast(Blast blast);
  void ShowGesture(const SpellSO& spell, Position tile);
  void SpawnBlastTileVisuals(const SpellSO* spell, const core::Tiles& tiles, FacingDirection facing);
  Sequence ShowBombMarkAfterDelay(Name ownerId, Position tile, float delay, float fadeInSeconds);

  Stage& _stage;
  Hits& _hits;
  VisualSpawner& _visuals;
  Projectiles& _projectiles;
};

}  // namespace match::playback
