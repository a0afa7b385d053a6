/*
 * Lets summons act on the enemies next to them: the owner's spells choose the aura, which then
 * strikes or immobilises, and one event for each summon names the enemies it reached.
 * ProcessSummonAuras lists the summons before the first aura works and calls ProcessDeaths after
 * the last.
 */
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/spell_executor.h"
#include "core/rules/turn.h"

namespace core {
namespace {

base::Name AuraSpellId() {
  static const base::Name id = "summon_aura";
  return id;
}

// The owner's spell that summons this kind decides, not what the summon itself carries.
SummonAuraType AuraOf(const Pawn& summon, const Pawn& owner) {
  // The first spell that matches decides, even if its aura is None.
  for (const Spell& spell : owner.Spells)
    if (SpellExecutor::IsSummonOf(summon, summon.PlayerId, spell)) return spell.SummonAuraType;
  return SummonAuraType::None;
}

// Whether the aura got through shield and invulnerability.
bool Strike(Turn& turn, const Pawn& summon, Pawn& enemy) {
  if (enemy.HasEffect(StatusEffectType::Invulnerability)) return false;
  bool isAbsorbed = enemy.Shield > 0;
  // One point of shield takes the whole blow. Without a shield, a king at 2 Health drops to 1 and
  // lives, and at 1 he dies; another pawn dies at once.
  if (isAbsorbed) --enemy.Shield;
  else if (!enemy.IsKing || --enemy.Health <= 0) Kill(turn, enemy);
  turn.Emit([&] {
    return DamageEvent{.TargetPawnId = enemy.Id,
                       .SourceSpellId = AuraSpellId(),
                       .SourcePawnId = summon.Id,
                       .ShieldAbsorbed = isAbsorbed,
                       .Killed = !isAbsorbed && (!enemy.IsAlive || enemy.Health < 1)};
  });
  return !isAbsorbed;
}

void ApplyAura(Turn& turn, const Pawn& summon, SummonAuraType aura) {
  std::vector<base::Name> affected;
  for (Pawn& enemy : turn.state.LivingPawns()) {
    // Only the eight tiles around the summon count: from (3,3), (4,4) is 1 away, (5,4) is 2, and
    // the summon's own tile is 0.
    if (summon.Position.ChebyshevDistance(enemy.Position) != 1) continue;
    if (turn.state.AreAllies(enemy.PlayerId, summon.PlayerId)) continue;
    // An enemy that the blow didn't get through to is not listed as affected.
    if (aura == SummonAuraType::Kill && !Strike(turn, summon, enemy)) continue;
    if (aura == SummonAuraType::Paralyze)
      ApplyStatusEffect(turn, enemy,
                        {.Type = StatusEffectType::Immobile,
                         .RemainingTurns = 1,
                         .SourceSpellId = AuraSpellId(),
                         .SourcePawnId = summon.Id});
    affected.push_back(enemy.Id);
  }
  if (affected.empty()) return;
  turn.Emit([&] {
    return SummonAuraEvent{
        .SummonPawnId = summon.Id, .AuraType = std::string(base::NameOf(aura)), .AffectedPawnIds = affected};
  });
}

}  // namespace

void ProcessSummonAuras(Turn& turn) {
  base::SmallList<const Pawn*, 8> summons;  // one that another's aura kills still acts
  for (const Pawn& pawn : turn.state.LivingPawns())
    if (pawn.IsSummon) summons.push_back(&pawn);
  if (summons.empty()) return;
  for (const Pawn* summon : summons) {
    // A summon whose owner can't be found has no spell to take an aura from and does nothing.
    const Pawn* owner = turn.state.FindPawn(summon->SummonOwnerPawnId);
    SummonAuraType aura = owner ? AuraOf(*summon, *owner) : SummonAuraType::None;
    if (aura != SummonAuraType::None) ApplyAura(turn, *summon, aura);
  }
  ProcessDeaths(turn);
}

}  // namespace core
