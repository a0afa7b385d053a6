#include "match/playback/spells/visual_spawner.h"

#include "base/log.h"
#include "base/text.h"
#include "content/device/art.h"
#include "match/board/pawns/pawn_maker.h"
#include "match/playback/spells/visual_placement.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {

using engine::Seconds;

static std::string TextOf(Vec3 place) {
  return base::Format("({0:0.00}, {1:0.00}, {2:0.00})", place.x, place.y, place.z);
}

Sequence VisualSpawner::SpawnVisualAtPosition(const Visual* visual, Position tile, FacingDirection facing,
                                              float timeOffset) {
  float delay = std::max(visual->delay - timeOffset, 0.0f);
  base::LogInfo(base::Format("[SpawnVisual] phase={0}, facing={1}, grid={2}, delay={3}, duration={4}",
                             base::NameOf(visual->phase), base::NameOf(facing), tile.ToString(), delay,
                             visual->duration));
  if (delay > 0) co_await Seconds(delay);
  content::TemplateId source = visual->Get(facing);
  base::LogInfo(
      source ? base::Format("[SpawnVisual] Instantiating '{0}' (facing={1}) at worldPos={2}, grid={3}, duration={4}",
                            source.Text(), base::NameOf(facing), TextOf(_stage.PlaceOf(tile)), tile.ToString(),
                            visual->duration)
             : base::Format("[SpawnVisual] prefab is NULL for facing={0}", base::NameOf(facing)));
  Spawn(*visual, tile, facing, visual->perChildPositionSorting);
}

Sequence VisualSpawner::SpawnVisualAfterDelay(const Visual* visual, Position tile, FacingDirection facing,
                                              float delay) {
  if (delay > 0) co_await Seconds(delay);
  Spawn(*visual, tile, facing, false);
}

Sequence VisualSpawner::SpawnDelayImpactAroundAtTile(const Visual* visual, Position tile, FacingDirection facing,
                                                     float delay) {
  if (delay > 0) co_await Seconds(delay);
  Spawn(*visual, tile, facing, visual->perChildPositionSorting);
}

void VisualSpawner::Spawn(const Visual& visual, Position tile, FacingDirection facing, bool sortsPieces) {
  ui::SoundManager::Instance().PlayVisualSound(visual);
  Object* shown = _stage.ReplayInstantiate(content::Load(visual.Get(facing)), _stage.PlaceOf(tile));
  if (!shown) return;
  ApplyVisualTint(*shown, visual.tint);
  if (sortsPieces && _stage.board()) {
    ApplyPerChildPositionSorting(_stage, *shown, tile);
  } else {
    content::SpellVisualPlane plane = visual.GetPlane(facing);
    SetRenderersOrder(shown, ComputeVisualSortingOrder(_stage.OrderAt(tile), plane));
    DuckEffectsUnderVisual(_stage, plane, tile, visual.duration);
  }
  _stage.TrackForCleanup(*shown);
  engine::DestroyAfter(shown, visual.duration);
}

float VisualSpawner::SpawnDelayImpactAroundVisuals(const Visual& visual, Position center, const core::Tiles& tiles,
                                                   FacingDirection facing, bool skipCenter) {
  float total = 0;
  for (Position tile : tiles) {
    if (skipCenter && tile == center) continue;
    int rings = std::max(0, center.DistanceTo(tile) - 1);
    float delay = visual.delay + std::max(0.0f, visual.distanceDelayStep) * static_cast<float>(rings);
    total = std::max(total, delay + visual.duration);
    _stage.Start(SpawnDelayImpactAroundAtTile(&visual, tile, facing, delay));
  }
  return total;
}

float VisualSpawner::Show(const content::SpellSO* spell, content::SpellPhase phase, Position tile,
                          FacingDirection facing) {
  float total = 0;
  for (const Visual* visual : VisualsOf(spell, phase)) {
    total = std::max(total, visual->delay + visual->duration);
    _stage.Start(SpawnVisualAtPosition(visual, tile, facing));
  }
  return total;
}

std::vector<const content::SpellVisual*> VisualsOf(const content::SpellSO* spell, content::SpellPhase phase) {
  std::vector<const content::SpellVisual*> found;
  if (spell)
    for (const content::SpellVisual& visual : spell->visuals)
      if (visual.phase == phase) found.push_back(&visual);
  return found;
}

core::Tiles TilesAround(const content::SpellSO& spell, const core::Tiles& affected, Position target) {
  core::Tiles tiles;
  for (Position tile : affected)
    if (!spell.skipCenterInImpactAround || tile != target) tiles.push_back(tile);
  return tiles;
}

}  // namespace match::playback
