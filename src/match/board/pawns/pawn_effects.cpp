/*
 * Edits the status effects and shield stored in a pawn's data, then has its badges redrawn from
 * that data. Pawns are looked up by id, and an unknown id does nothing. The data comes first,
 * since the display reads what is left; badges are optional, so a pawn without an object or
 * display still has its shield lowered and its effects erased. Wings and the zombie aura follow
 * from the same data.
 */
#include "match/board/pawns/pawn_effects.h"

#include <algorithm>

#include "match/board/parts/pawn_effect_display.h"
#include "match/board/pawns/pawn_figure.h"
#include "match/board/pawns/pawn_maker.h"

namespace match {

using enum StatusEffectType;

// Null both for a pawn without an object and for an object without badges, so callers need just
// one check.
PawnEffectDisplay* EffectDisplayOf(const BoardPawn& pawn) {
  return pawn.object ? pawn.object->Get<PawnEffectDisplay>() : nullptr;
}

void PawnEffects::DecrementPawnShield(Name pawnId) {
  BoardPawn* pawn = _pawns.Find(pawnId);
  // Shield 1 gives 0 and breaks it; at shield 0 the -1 asked for is stopped in LowerShield.
  // Invulnerable pawns lose nothing.
  if (pawn && !pawn->data.HasEffect(Invulnerability)) LowerShield(*pawn, pawn->data.Shield - 1);
}

void PawnEffects::EndShieldsOfTurn() {
  // What remains is at most ShieldPerTurn: shield 5 with 2 per turn falls to 2, shield 1 stays 1.
  for (BoardPawn& pawn : _pawns.All()) LowerShield(pawn, std::max(0, pawn.data.ShieldPerTurn));
}

void PawnEffects::LowerShield(BoardPawn& pawn, int left) {
  // Lowers but doesn't raise: a target at or above the present shield changes nothing.
  if (pawn.data.Shield <= std::max(0, left)) return;
  pawn.data.Shield = left;
  if (left == 0) pawn.data.StatusEffects.Erase(Shield);
  for (StatusEffect& effect : pawn.data.StatusEffects)
    if (effect.Type == Shield) effect.Value = left;
  PawnEffectDisplay* badges = EffectDisplayOf(pawn);
  if (!badges) return;
  // A broken shield plays its own animation in place of the refresh and pulse.
  if (left < 1) return badges->AnimateShieldBreak(pawn.data);
  badges->Refresh(&pawn.data);
  badges->AnimateShieldPulse();
}

// A pawn shows one effect of each type; only what changes its duels adds up.
void PawnEffects::ShowStatusEffectOnPawn(Name pawnId, StatusEffectType type, int value, int duration,
                                         Name sourceSpellId) {
  BoardPawn* pawn = _pawns.Find(pawnId);
  // Without an object the effect isn't stored either, unlike the changes in LowerShield.
  if (!pawn || !pawn->object) return;
  if (type != DuelBonus && type != DuelMalus) pawn->data.StatusEffects.Erase(type);
  StatusEffect effect;
  effect.Type = type;
  effect.Value = value;
  effect.RemainingTurns = duration;
  effect.SourceSpellId = sourceSpellId;
  pawn->data.StatusEffects.push_back(effect);
  // The stronger one counts: shield 3 and a new value of 2 leave 3.
  if (type == Shield) pawn->data.Shield = std::max(pawn->data.Shield, value);
  if (PawnEffectDisplay* badges = EffectDisplayOf(*pawn)) badges->Refresh(&pawn->data);
}

void PawnEffects::PlayEffectExpireAnimation(Name pawnId, StatusEffectType type) {
  BoardPawn* pawn = _pawns.Find(pawnId);
  if (!pawn) return;
  pawn->data.StatusEffects.Erase(type);
  // The type is passed along because the data no longer holds it.
  if (PawnEffectDisplay* badges = EffectDisplayOf(*pawn)) badges->RefreshWithExpire(pawn->data, type);
}

void PawnEffects::ClearEffectFromAllPawns(StatusEffectType type) {
  for (const BoardPawn& pawn : _pawns.All())
    if (pawn.data.HasEffect(type)) PlayEffectExpireAnimation(pawn.data.Id, type);
}

void PawnEffects::ClearPredatorMarksOfDeadJoel(Name markerPawnId) {
  const BoardPawn* marker = _pawns.Find(markerPawnId);
  if (!marker) return;
  for (BoardPawn& pawn : _pawns.All()) {
    if (pawn.data.PlayerId == marker->data.PlayerId) continue;
    std::size_t removed = pawn.data.StatusEffects.EraseIf([markerPawnId](const StatusEffect& effect) {
      // Marks put on by ShowStatusEffectOnPawn get no source pawn, so those without one count as
      // the marker's.
      return effect.Type == PredatorMark && (effect.SourcePawnId == markerPawnId || !effect.SourcePawnId);
    });
    PawnEffectDisplay* badges = removed ? EffectDisplayOf(pawn) : nullptr;
    if (badges) badges->RefreshWithExpire(pawn.data, PredatorMark);
  }
}

// --- what follows from the effects ------------------------------------------------------------------------------

void PawnEffects::RefreshEffectDisplay(Name pawnId) {
  BoardPawn* pawn = _pawns.Find(pawnId);
  if (!pawn) return;
  if (PawnEffectDisplay* badges = EffectDisplayOf(*pawn)) badges->Refresh(&pawn->data);
  if (pawn->object) _maker.UpdateZombieAura(*pawn->object, pawn->data, pawn->Tile());
}

void PawnEffects::RefreshAllEffectDisplays() {
  for (const BoardPawn& pawn : _pawns.All()) {
    RefreshEffectDisplay(pawn.data.Id);
    RefreshPawnCristalAnimation(pawn.data.Id);
  }
}

void PawnEffects::RefreshPawnCristalAnimation(Name pawnId) {
  if (BoardPawn* pawn = _pawns.Find(pawnId))
    PawnFigure(pawn->object).ShowWings(pawn->data.GetEffectValue(Cristallisation));
}

void PawnEffects::DuckEffectDisplaysAt(Position tile, float seconds) {
  for (const BoardPawn& pawn : _pawns.All())
    if (pawn.data.Position == tile) DuckEffectDisplayForPawn(pawn.data.Id, seconds);
}

void PawnEffects::DuckEffectDisplayForPawn(Name pawnId, float seconds) {
  const BoardPawn* pawn = _pawns.Find(pawnId);
  if (PawnEffectDisplay* badges = pawn ? EffectDisplayOf(*pawn) : nullptr) badges->DuckForAnimation(seconds);
}

}  // namespace match
