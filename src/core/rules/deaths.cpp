/*
 * Turns pawns that have died into recorded deaths, and lets the deaths that follow from them
 * happen. A kill only marks the pawn and raises a flag in the turn's memory; a later pass takes
 * the flag, records new deaths, and then fells summons and zombies whose owner or reviver is dead.
 * Recording emits the event, drops energy and cancels delayed spells bound to the caster. The set
 * of processed deaths, shared by all steps, keeps a pawn from being recorded twice.
 */
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/turn.h"

namespace core {
namespace {

bool IsRecorded(const Turn& turn, const Pawn& pawn) { return turn.memory.deathsAlreadyProcessed.Contains(pawn.Id); }

void RecordNewDeaths(Turn& turn) {
  for (Pawn& pawn : turn.state.Pawns) {
    // Pawns killed in a duel are left out here, as are those that already have their record.
    if (pawn.IsAlive || turn.memory.duelKilledPawns.Contains(pawn.Id) || IsRecorded(turn, pawn)) continue;
    // A pawn that wasn't alive when the turn began gets no record from this pass, so old corpses
    // don't drop energy again.
    if (!turn.memory.aliveAtTurnStart.Contains(pawn.Id)) continue;
    RecordDeath(turn, pawn);
    pawn.RemoveEffects(StatusEffectType::Zombified);
  }
}

void KillSummonsOfDeadOwners(Turn& turn) {
  for (Pawn& summon : turn.state.LivingPawns()) {
    if (!summon.IsSummon) continue;
    const Pawn* owner = turn.state.FindPawn(summon.SummonOwnerPawnId);
    if (!owner || owner->IsAlive || IsRecorded(turn, summon)) continue;
    // The kill must come before the record: cancelling delayed spells does nothing for a pawn that
    // still counts as alive.
    Kill(turn, summon);
    RecordDeath(turn, summon);
  }
}

void KillZombiesOf(Turn& turn, const Pawn& reviver) {
  for (Pawn& zombie : turn.state.LivingPawns()) {
    if (!zombie.HasEffect(StatusEffectType::Zombified)) continue;
    // A zombie may carry the effect from several sources; one from this reviver is enough.
    bool isOwn = std::ranges::any_of(zombie.StatusEffects, [&reviver](const StatusEffect& effect) {
      return effect.Type == StatusEffectType::Zombified && effect.SourcePawnId == reviver.Id;
    });
    if (!isOwn || IsRecorded(turn, zombie)) continue;
    Kill(turn, zombie);
    zombie.RemoveEffects(StatusEffectType::Zombified);
    RecordDeath(turn, zombie);
  }
}

void KillZombiesOfDeadRevivers(Turn& turn) {
  base::SmallList<const Pawn*, 8> revivers;  // those dead by now; zombies that revive themselves follow next time
  for (const Pawn& pawn : turn.state.Pawns)
    if (!pawn.IsAlive && pawn.CanResurrect) revivers.push_back(&pawn);
  for (const Pawn* reviver : revivers) KillZombiesOf(turn, *reviver);
}

}  // namespace

void Kill(Turn& turn, Pawn& pawn) {
  pawn.IsAlive = false;
  turn.memory.hasPopulationChanged = true;
}

void ProcessDeaths(Turn& turn) {
  // The flag is lowered before the work starts. Kills made below raise it again, so the next call
  // makes another pass for whatever depends on them.
  if (!std::exchange(turn.memory.hasPopulationChanged, false)) return;
  RecordNewDeaths(turn);
  KillSummonsOfDeadOwners(turn);
  KillZombiesOfDeadRevivers(turn);
  ClearOrphanPredatorMarks(turn);
  ClearOrphanBombMarks(turn);
}

void RecordDeath(Turn& turn, const Pawn& pawn, bool isPredatorMarkKill) {
  int drop = GetDeathDropAmount(pawn);
  turn.memory.deathsAlreadyProcessed.Add(pawn.Id);
  turn.Emit([&] {
    return DeathEvent{.PawnId = pawn.Id,
                      .DeathPosition = pawn.Position,
                      .EnergyDropAmount = drop,
                      .IsPredatorMarkKill = isPredatorMarkKill};
  });
  if (drop > 0) AddOrStackEnergyPickup(turn.state, pawn.Position, drop, true);
  CancelDelayedSpellsForDeadPawn(turn, pawn);
}

// A king drops nothing, whatever its override says. An override of 0 is a real value: a gold pawn
// with 0 drops nothing, while with -1 it drops 8.
int GetDeathDropAmount(const Pawn& pawn) {
  if (pawn.IsKing) return 0;
  if (pawn.EnergyDropOverride >= 0) return pawn.EnergyDropOverride;
  return pawn.Level == EvolutionLevel::Silver ? 5 : pawn.Level == EvolutionLevel::Gold ? 8 : 3;
}

// Spells on their way to a fixed tile still strike after their caster's death.
void CancelDelayedSpellsForDeadPawn(Turn& turn, const Pawn& pawn) {
  auto& pending = turn.state.PendingDelayedSpells;
  if (pawn.IsAlive || pending.empty()) return;
  for (std::size_t i = 0; i < pending.size();) {
    // Copied, because the entry is erased before the log and the event use the id.
    base::Name spellId = pending[i].SpellId;
    const Spell* spell = pending[i].CasterId == pawn.Id ? pawn.Spells.Find(spellId) : nullptr;
    if (!spell || !spell->ResolvesAtCasterPosition) {
      ++i;
      continue;
    }
    // The index stays put after an erase, since the next entry has moved into this place.
    pending.erase(pending.begin() + i);
    turn.log("[Bomb] Cancelled delayed spell ", spellId, " for dead pawn ", pawn.Id);
    turn.Emit([&] { return DelayedSpellCancelledEvent{.CasterId = pawn.Id, .SpellId = spellId}; });
  }
}

void ProcessEndOfTurnKills(Turn& turn) {
  for (const PlannedCast& cast : turn.casts) {
    const Spell* spell = cast.UsableSpell(SpellTrait::KillsCasterEndOfTurn);
    if (!spell) continue;
    Pawn& caster = *cast.caster;
    turn.log("[EndOfTurn] Killing ", caster.Id, " from ", spell->Id, " (end-of-turn self-destruct)");
    Kill(turn, caster);
    // Noted here by hand instead of through RecordDeath, so the closing ProcessDeaths emits no
    // second event and drops no energy for this pawn. That call still takes the summons and
    // zombies that depended on it.
    turn.memory.deathsAlreadyProcessed.Add(caster.Id);
    turn.Emit([&] {
      return DeathEvent{.PawnId = caster.Id, .DeathPosition = caster.Position, .EndOfTurnSpellId = spell->Id};
    });
    CancelDelayedSpellsForDeadPawn(turn, caster);
  }
  ProcessDeaths(turn);
}

}  // namespace core
