#pragma once
// Shows one visual of a spell on one tile, for as long as it lasts. Start these; nobody waits for them.

#include "content/spells/spell_so.h"
#include "match/playback/stage.h"

namespace match::playback {

class VisualSpawner {
 public:
  using Visual = content::SpellVisual;  // records of the catalogue: they stay
  explicit VisualSpawner(Stage& stage) : _stage(stage) {}

  // After the visual's own delay, less the time that went by already.
  Sequence SpawnVisualAtPosition(const Visual* visual, Position tile, FacingDirection facing, float timeOffset = 0);
  Sequence SpawnVisualAfterDelay(const Visual* visual, Position tile, FacingDirection facing, float delay);
  // Spreads from the centre. Gives the time until the last one has ended.
  float SpawnDelayImpactAroundVisuals(const Visual& visual, Position center, const core::Tiles& tiles,
                                      FacingDirection facing, bool skipCenter);

  // Starts all visuals of a phase on the tile. Gives the time until the last one has ended.
  float Show(const content::SpellSO* spell, content::SpellPhase phase, Position tile, FacingDirection facing);

 private:
  Sequence SpawnDelayImpactAroundAtTile(const Visual* visual, Position tile, FacingDirection facing, float delay);
  void Spawn(const Visual& visual, Position tile, FacingDirection facing, bool sortsPieces);

  Stage& _stage;
};

std::vector<const content::SpellVisual*> VisualsOf(const content::SpellSO* spell, content::SpellPhase phase);
// Where the spell's visuals of surroundings appear.
core::Tiles TilesAround(const content::SpellSO& spell, const core::Tiles& affected, Position target);
int ComputeVisualSortingOrder(int pawnSortingOrder, content::SpellVisualPlane plane);
void ApplyVisualTint(Object& visual, Color tint);  // white: as it is

}  // namespace match::playback
