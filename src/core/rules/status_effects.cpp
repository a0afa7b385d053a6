/*
 * Puts status effects on pawns, counts them down and takes them off again. A negative
 * RemainingTurns means no time limit, and both ticks pass over it. The two ticks share the rest
 * between them by IsCrowdControl: crowd control ends as soon as it reaches 0, while other effects
 * stay at 0 until CleanupExpiredEffects or one more tick removes them. All three removals go
 * through Expire, which tells the event and erases the entry.
 */
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/turn.h"

namespace core {
namespace {

void GrantPermanently(Pawn& pawn, const Spell& spell, StatusEffectType type, int value) {
  // An effect of this type already carried, even a timed one, blocks the grant, so repeated calls
  // add no second entry.
  if (!pawn.HasEffect(type))
    pawn.StatusEffects.push_back(
        {.Type = type, .Value = value, .RemainingTurns = -1, .SourceSpellId = spell.Id, .SourcePawnId = pawn.Id});
}

void Expire(Turn& turn, Pawn& pawn, const StatusEffect* effect) {
  // The effect points into the pawn's own list, so the event is made before the erase. Erasing
  // shifts the entries behind it, which is why the callers walk backwards.
  turn.Emit([&] {
    return StatusEffectExpiredEvent{.TargetPawnId = pawn.Id,
                                    .EffectType = effect->Type,
                                    .SourceSpellId = effect->SourceSpellId,
                                    .Position = pawn.Position};
  });
  pawn.StatusEffects.erase(effect);
}

}  // namespace

void EnsurePassiveSpellEffects(GameState& state) {
  for (Pawn& pawn : state.LivingPawns()) {
    const SpellView& spells = pawn.AvailableSpells();  // as they are before the first effect is granted
    if (!spells.Has(SpellTrait::GrantsEffect)) continue;
    for (const Spell& spell : spells) {
      if (spell.GrantsPassiveEffect)
        GrantPermanently(pawn, spell, *spell.GrantsPassiveEffect, spell.GrantsPassiveEffectValue);
      if (spell.GrantsPassiveEffect2)
        GrantPermanently(pawn, spell, *spell.GrantsPassiveEffect2, spell.GrantsPassiveEffect2Value);
      if (spell.IsPassive && spell.AdjacentDuel) GrantPermanently(pawn, spell, StatusEffectType::Taunt, 0);
    }
  }
}

// Effects are walked from the last to the first, so the later of two that expire together is told first.
void TickStatusEffects(Turn& turn) {
  for (Pawn& pawn : turn.state.LivingPawns()) {
    for (std::size_t i = pawn.StatusEffects.size(); i-- > 0;) {
      StatusEffect& effect = pawn.StatusEffects[i];
      if (IsCrowdControl(effect.Type) || effect.RemainingTurns < 0) continue;
      // Starting from 2, an effect tells ticks at 1 and 0 and expires at -1, unless
      // CleanupExpiredEffects takes it at 0 first.
      int left = effect.RemainingTurns - 1;
      turn.log("[TickStatusEffects] ", pawn.Id, " ", effect.Type, " RemainingTurns ", effect.RemainingTurns, " -> ",
               left);
      effect.RemainingTurns = left;
      if (left < 0) {
        Expire(turn, pawn, &effect);
        continue;
      }
      turn.Emit([&] {
        return StatusEffectTickEvent{.TargetPawnId = pawn.Id,
                                     .EffectType = effect.Type,
                                     .NewRemainingTurns = left,
                                     .SourceSpellId = effect.SourceSpellId,
                                     .SourcePawnId = effect.SourcePawnId};
      });
    }
  }
}

void TickCCStatusEffects(Turn& turn) {
  for (Pawn& pawn : turn.state.LivingPawns()) {
    for (std::size_t i = pawn.StatusEffects.size(); i-- > 0;) {
      StatusEffect& effect = pawn.StatusEffects[i];
      if (!IsCrowdControl(effect.Type) || effect.RemainingTurns < 0) continue;
      // An effect at 1 expires here; one at 2 goes to 1 without an event.
      if (--effect.RemainingTurns <= 0) Expire(turn, pawn, &effect);
    }
  }
}

void CleanupExpiredEffects(Turn& turn) {
  // Dead pawns are covered too, unlike in the ticks, and only an exact 0 counts, so effects at -1
  // stay.
  for (Pawn& pawn : turn.state.Pawns) {
    for (std::size_t i = pawn.StatusEffects.size(); i-- > 0;) {
      const StatusEffect& effect = pawn.StatusEffects[i];
      if (effect.RemainingTurns != 0) continue;
      turn.log("[CleanupExpiredEffects] ", pawn.Id, " ", effect.Type, " expired (RemainingTurns==0)");
      // The pawn loses its whole shield with the effect, not just the effect's Value.
      if (effect.Type == StatusEffectType::Shield) pawn.Shield = pawn.ShieldPerTurn = 0;
      Expire(turn, pawn, &effect);
    }
  }
}

void ApplyStatusEffect(Turn& turn, Pawn& pawn, const StatusEffect& effect) {
  // The new effect must not refer to an entry of this pawn's list, since the erase may move it
  // before the push.
  pawn.StatusEffects.EraseIf([&effect](const StatusEffect& carried) {
    if (carried.Type != effect.Type || effect.Type == StatusEffectType::DuelBonus) return false;
    bool isMark = effect.Type == StatusEffectType::PredatorMark;
    // Marks from two hunters stay side by side; a new one replaces the same hunter's mark while
    // that has turns left.
    return !isMark || (carried.RemainingTurns > 0 && carried.SourcePawnId == effect.SourcePawnId);
  });
  pawn.StatusEffects.push_back(effect);
  turn.Emit([&] { return AppliedEvent(pawn, effect); });
}

StatusEffectAppliedEvent AppliedEvent(const Pawn& pawn, const StatusEffect& effect) {
  return {.TargetPawnId = pawn.Id,
          .EffectType = effect.Type,
          .Value = effect.Value,
          .Duration = effect.RemainingTurns,
          .SourceSpellId = effect.SourceSpellId,
          .SourcePawnId = effect.SourcePawnId};
}

// The caster is both bearer and source. Two effects of one type in the same spell leave only the
// later, duel bonuses and maluses aside.
void ApplySelfStatusEffects(Turn& turn, Pawn& caster, const Spell& spell) {
  for (auto [type, value, duration] : spell.AppliedEffects())
    ApplySingleStatusEffect(turn, caster,
                            {.Type = type,
                             .Value = value,
                             .RemainingTurns = duration,
                             .SourceSpellId = spell.Id,
                             .SourcePawnId = caster.Id});
}

}  // namespace core
