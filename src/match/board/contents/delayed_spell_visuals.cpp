/*
 * Keeps one object with a countdown for each pair of caster and spell that is waiting to go off.
 * RenderDelayedSpellVisuals brings the objects in line with a state: it spawns or reuses, places
 * them, sets their stage, then destroys those whose spell is no longer pending. Other code can
 * register an object it made itself, or untrack one to take it over.
 */
#include "match/board/contents/delayed_spell_visuals.h"

#include <algorithm>

#include "content/catalogues.h"
#include "content/device/art.h"
#include "engine/assets/template.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/countdown_stages.h"
#include "match/board/contents/destroy_where.h"
#include "match/board/parts/bomb_countdown_visual.h"

namespace match {
namespace {

auto Is(Name casterId, Name spellId) {
  return [=](const auto& visual) { return visual.casterId == casterId && visual.spellId == spellId; };
}

Position TileOf(const core::PendingDelayedSpell& spell, const GameState& state) {
  // A living caster is followed to its present tile; once it is dead or gone, the position stored
  // with the spell is used.
  const Pawn* caster = state.FindLivingPawn(spell.CasterId);
  return caster ? caster->Position : spell.CasterPosition;
}

}  // namespace

void DelayedSpellVisuals::RenderDelayedSpellVisuals(const GameState& state) {
  for (const core::PendingDelayedSpell& pending : state.PendingDelayedSpells) {
    const content::SpellSO* spell = content::Get().pawns.GetSpellSOById(pending.SpellId);
    if (!spell || !spell->delayedVisualPrefab) continue;
    // An object registered earlier is reused, so the spell doesn't get a second one.
    Object* object = GetDelayedSpellVisual(pending.CasterId, pending.SpellId);
    if (!object) {
      object = engine::Spawn(content::Load(spell->delayedVisualPrefab));
      if (!object) continue;
      // Registering also makes sure that the object has a BombCountdownVisual, which is used below
      // without a check.
      RegisterDelayedSpellVisual(pending.CasterId, pending.SpellId, *object);
    }
    object->transform().SetPosition(_board.grid().GridToWorld(TileOf(pending, state)));
    auto* countdown = object->Get<BombCountdownVisual>();
    countdown->SetTurnsLeft(CountdownStages::DuringPreparation(spell, pending.TurnsRemaining));
    countdown->StartTracking(pending.CasterId, _board);
  }
  DestroyWhere(_visuals, [&](const Visual& visual) {
    return std::ranges::none_of(state.PendingDelayedSpells, [&](const core::PendingDelayedSpell& pending) {
      return pending.CasterId == visual.casterId && pending.SpellId == visual.spellId;
    });
  });
}

void DelayedSpellVisuals::RegisterDelayedSpellVisual(Name casterId, Name spellId, Object& object) {
  // Keeps the pair unique in _visuals. An object registered before for the same pair is only
  // forgotten here, not destroyed.
  UntrackDelayedSpellVisual(casterId, spellId);
  object.GetOrAdd<BombCountdownVisual>();
  _visuals.push_back({casterId, spellId, object});
}

Object* DelayedSpellVisuals::GetDelayedSpellVisual(Name casterId, Name spellId) const {
  auto visual = std::ranges::find_if(_visuals, Is(casterId, spellId));
  return visual == _visuals.end() ? nullptr : visual->object.Get();
}

void DelayedSpellVisuals::RemoveDelayedSpellVisual(Name casterId, Name spellId) {
  // The lookup needs the entry, so destroying has to come before untracking.
  engine::Destroy(GetDelayedSpellVisual(casterId, spellId));
  UntrackDelayedSpellVisual(casterId, spellId);
}

// Leaves the object in the world; from here on, neither rendering nor clearing touches it.
void DelayedSpellVisuals::UntrackDelayedSpellVisual(Name casterId, Name spellId) {
  std::erase_if(_visuals, Is(casterId, spellId));
}

void DelayedSpellVisuals::ClearAllDelayedSpellVisuals() {
  for (const Visual& visual : std::exchange(_visuals, {})) engine::Destroy(visual.object);
}

}  // namespace match
