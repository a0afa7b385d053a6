// One cast or one impact on its own.
#include "base/text.h"
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/action_validator.h"
#include "core/rules/spells.h"

namespace core {
namespace {

// --- what a spell does besides its effects --------------------------------------------------------------

// An effect that no rule of replacement touches.
void Mark(Turn& turn, Pawn& pawn, const StatusEffect& effect) {
  // Goes straight into the list, without ApplyStatusEffect, so a pawn can carry the same type
  // twice unless the calling code prevents it.
  pawn.StatusEffects.push_back(effect);
  turn.Emit([&] { return AppliedEvent(pawn, effect); });
}

// A kamikaze dies of its own spell even when an earlier hit has killed it, unless that death was told.
bool DieOfOwnSpell(Turn& turn, Pawn& caster, const Spell& spell, bool wasAlive) {
  // wasAlive is taken before the spell strikes. A caster that its own hit has just killed still
  // gets its death told here, but one that was dead before the cast doesn't.
  bool isUntold = caster.IsAlive || (wasAlive && !turn.memory.deathsAlreadyProcessed.Contains(caster.Id));
  if (!spell.KillsCasterOnImpact || !isUntold) return false;
  Kill(turn, caster);
  turn.memory.deathsAlreadyProcessed.Add(caster.Id);
  turn.Emit([&] { return DeathEvent{.PawnId = caster.Id, .DeathPosition = caster.Position}; });
  return true;
}

// The tile's own energy goes with it, not what else lies there.
void DestroyEnergyTile(Turn& turn, const Pawn& source, const Spell& spell, Position tile) {
  GameState& state = turn.state;
  if (!spell.DestroysEnergyTiles || !state.Map) return;
  if (std::ranges::find(state.Map->EnergySpawnLocations, tile) == state.Map->EnergySpawnLocations.end()) return;
  // The place is searched again because an iterator from before Edit() may not belong to the list
  // that Edit() gives.
  MapDefinition& map = state.Map.Edit();
  map.EnergySpawnLocations.erase(std::ranges::find(map.EnergySpawnLocations, tile));
  map.SetTile(tile, TileType::Normal);
  auto pickup = std::ranges::find(state.EnergyPickups, tile, &EnergyPickup::Position);
  // The subtraction happens inside the condition. With a tile value of 1, a pickup of 3 stays with
  // 2, and a pickup of 1 falls to 0 and is removed.
  if (pickup != state.EnergyPickups.end() && (pickup->Amount -= map.EnergyTileValue) < 1)
    state.EnergyPickups.erase(pickup);
  turn.Emit(
      [&] { return EnergyTileDestroyedEvent{.Position = tile, .SourcePawnId = source.Id, .SourceSpellId = spell.Id}; });
}

// --- casts of their own kind ----------------------------------------------------------------------------

void TellSelfCast(Turn& turn, const Pawn& caster, const Spell& spell) {
  turn.Emit([&] {
    return SpellCastEvent{.CasterId = caster.Id,
                          .SpellId = spell.Id,
                          .TargetPosition = caster.Position,
                          .AffectedTiles = {caster.Position},
                          .CasterPosition = caster.Position};
  });
}

void CastDelayed(Turn& turn, Pawn& caster, const Spell& spell, Position target) {
  // The same caster and the same spell have to match. Other delayed spells may wait several times
  // over; a kamikaze may not, since its caster has one death to give.
  bool isPending = std::ranges::any_of(turn.state.PendingDelayedSpells, [&](const PendingDelayedSpell& pending) {
    return pending.CasterId == caster.Id && pending.SpellId == spell.Id;
  });
  if (spell.KillsCasterOnImpact && isPending)
    return turn.log("[Spell] Skipping duplicate kamikaze cast: ", caster.Id, " already has pending ", spell.Id);

  // The tiles are worked out from where the caster stands now, and those off the board are left
  // out.
  turn.Emit([&] {
    return SpellCastEvent{.CasterId = caster.Id,
                          .SpellId = spell.Id,
                          .TargetPosition = target,
                          .AffectedTiles = GetValidTiles(turn.state, spell, caster.Position, target),
                          .CasterPosition = caster.Position,
                          .IsDelayed = true,
                          .IsTargetHidden = spell.HideTargetOnCast,
                          .SpellAreaHeight = spell.AreaHeight};
  });
  // Keeps the ids instead of pointers, with the caster's position at the time of the cast.
  turn.state.PendingDelayedSpells.push_back({caster.Id, spell.Id, target, spell.Delay, caster.Position});
  // The mark starts with the same number as the waiting spell: a delay of 2 shows 2 remaining
  // turns.
  if (spell.KillsCasterOnImpact)
    Mark(turn, caster,
         {.Type = spell.CountdownEffectType.value_or(StatusEffectType::KamikazeCountdown),
          .RemainingTurns = spell.Delay,
          .SourceSpellId = spell.Id,
          .SourcePawnId = caster.Id});
  if (spell.EffectOnSelf) ApplySelfStatusEffects(turn, caster, spell);
}

// Raises the level alone, not the duel score. The spell's own effect grows with every cast.
void HandleEvolvesOnCast(Turn& turn, Pawn& caster, const Spell& spell) {
  // Stops at gold, where no event is told either, but the effect below still grows.
  if (caster.Level < EvolutionLevel::Gold) {
    caster.Level = static_cast<EvolutionLevel>(static_cast<int>(caster.Level) + 1);
    turn.Emit([&] { return EvolveEvent{.PawnId = caster.Id, .NewLevel = static_cast<int>(caster.Level)}; });
  }
  if (!spell.AppliedEffect || !spell.EffectOnSelf) return;
  // The old value has to be read before RemoveEffects, which invalidates the pointer. An effect of
  // 2 becomes 2, then 4, then 6 with further casts, in one entry with a fresh duration.
  const StatusEffect* grown = caster.FindEffect(*spell.AppliedEffect);
  int value = spell.AppliedEffectValue + (grown ? grown->Value : 0);
  caster.RemoveEffects(*spell.AppliedEffect);
  Mark(turn, caster, {*spell.AppliedEffect, value, spell.AppliedEffectDuration, spell.Id, caster.Id});
}

void CastNow(Turn& turn, Pawn& caster, const Spell& spell, Position target) {
  // Has to be read before ExecuteSpell, which may kill the caster.
  bool wasAlive = caster.IsAlive;
  SpellCast cast{turn, caster, spell, target};
  // Fills in the cast's area, effects and waiting events, which TellCast then uses up; the order
  // can't be turned round.
  ExecuteSpell(cast);
  TellCast(cast);
  // Uses the position after the spell, so a caster that dashed destroys the tile on which it
  // ended.
  DestroyEnergyTile(turn, caster, spell, caster.Position);
  if (DieOfOwnSpell(turn, caster, spell, wasAlive)) CancelDelayedSpellsForDeadPawn(turn, caster);
  // The death at the end of the turn comes from the planned cast; this only shows it.
  if (spell.KillsCasterEndOfTurn && caster.IsAlive && !caster.HasEffect(StatusEffectType::PendingExplosion))
    Mark(turn, caster,
         {.Type = StatusEffectType::PendingExplosion,
          .RemainingTurns = -1,
          .SourceSpellId = spell.Id,
          .SourcePawnId = caster.Id});
}

// Nothing else comes of it, wherever it is aimed.
void RemoveOwnEffect(Turn& turn, Pawn& caster, const Spell& spell) {
  // If there was no such effect to remove, neither a cast nor an expiry is told.
  if (!caster.RemoveEffects(*spell.RemovesEffectOnSelf)) return;
  TellSelfCast(turn, caster, spell);
  turn.Emit([&] {
    return StatusEffectExpiredEvent{.TargetPawnId = caster.Id,
                                    .EffectType = *spell.RemovesEffectOnSelf,
                                    .SourceSpellId = spell.Id,
                                    .Position = caster.Position};
  });
}

// --- one entry ------------------------------------------------------------------------------------------

void TellUnavailable(const Turn& turn, const Pawn& caster, base::Name spellId) {
  // Leaves early so that the lists are not joined for a log that is off.
  if (!turn.log.IsOn()) return;
  auto effects = base::Join(caster.StatusEffects, ",", [](const StatusEffect& effect) {
    return std::string(base::NameOf(effect.Type)) + "=" + std::to_string(effect.Value);
  });
  auto spells = base::Join(caster.Spells, ",", [](const Spell& spell) { return spell.Id.Text(); });
  turn.log("[ExecuteSingleSpellEntry] Spell '", spellId, "' not in AvailableSpells for ", caster.Id,
           " (level=", base::NameOf(caster.Level), ", effects=[", effects, "], allSpells=[", spells, "])");
}

// Who died in this turn's duels casts no more; who was killed by an earlier spell still does.
void Cast(Turn& turn, Pawn& caster, const GameAction& action) {
  if (!caster.IsAlive && turn.memory.duelKilledPawns.Contains(caster.Id)) return;
  if (IsKeptFromCasting(turn, caster)) return;
  // Searched at this moment, not taken from the entry, because a level or an effect gained or lost
  // earlier in the turn can change what is available.
  const Spell* spell = caster.FindAvailableSpellById(action.SpellId);
  if (!spell) return TellUnavailable(turn, caster, *action.SpellId);
  if (!PayForSpell(turn.state, caster, *spell)) return;
  // A spell on oneself follows the caster to wherever it stands now, whatever tile the order
  // names.
  Position target = spell->SelfTarget ? caster.Position : action.TargetPosition;
  // Measured from the present position, so a target that was in range during planning can be out
  // of it after a move.
  if (!ActionValidator::IsWithinSpellRange(*spell, caster.Position, target)) return;

  // The first kind that matches wins: a delayed spell waits even if it also removes an effect or
  // evolves its caster.
  if (spell->Delay > 0) return CastDelayed(turn, caster, *spell, action.TargetPosition);
  if (spell->RemovesEffectOnSelf) return RemoveOwnEffect(turn, caster, *spell);
  if (spell->EvolvesOnCast) {
    TellSelfCast(turn, caster, *spell);
    return HandleEvolvesOnCast(turn, caster, *spell);
  }
  CastNow(turn, caster, *spell, target);
}

// Strikes even after its caster's death.
void Strike(Turn& turn, Pawn& caster, const Spell& spell, const PendingDelayedSpell& pending) {
  bool wasAlive = caster.IsAlive;
  // Such a spell goes off around its caster, even if that one has walked away from the tile it
  // aimed at; the others keep the tile they were given.
  Position target = spell.ResolvesAtCasterPosition ? caster.Position : pending.TargetPosition;
  // The last argument marks an impact, which Remember treats differently from a cast.
  SpellCast impact{turn, caster, spell, target, true};
  ExecuteSpell(impact);
  TellImpact(impact);
  turn.log("[DelayedImpact] ", spell.Id, ": KillsCasterOnImpact=", spell.KillsCasterOnImpact,
           ", caster.IsAlive=", caster.IsAlive, ", DestroysEnergyTiles=", spell.DestroysEnergyTiles,
           ", map null=", !turn.state.Map);
  // Follows TellImpact so that the death is told after the blow that caused it.
  DieOfOwnSpell(turn, caster, spell, wasAlive);
  if (spell.DestroysEnergyTiles && turn.state.Map && turn.log.IsOn()) {
    auto locations = base::Join(turn.state.Map->EnergySpawnLocations, ", ", &Position::ToString);
    turn.log("[Kamikaze] DestroysEnergyTiles check at ", impact.target, ", EnergyLocations: [", locations,
             "], caster alive=", caster.IsAlive, ", casterPos=", caster.Position);
  }
  // Takes the tile that was struck, where CastNow takes the one under the caster.
  DestroyEnergyTile(turn, caster, spell, impact.target);
}

// A displaced pawn shows that its plan is cancelled.
void ApplyCancelledEffect(const SpellCast& cast, Pawn& displaced) {
  // Keeps a pawn that is pushed twice from being marked twice, and skips the dead.
  if (!displaced.IsAlive || displaced.HasEffect(StatusEffectType::Cancelled)) return;
  ApplyStatusEffect(
      cast.turn, displaced,
      {.Type = StatusEffectType::Cancelled, .SourceSpellId = cast.spell.Id, .SourcePawnId = cast.caster.Id});
}

// An impact displaces nobody's plan, and what it summons was not there when the turn began.
void Remember(const SpellCast& cast, const SpellEffect& effect) {
  if (effect.summoned) cast.turn.memory.hasPopulationChanged = true;
  if (cast.isImpact) return;
  // Counts a summon from a direct cast as present from the start of the turn; an impact has
  // returned before this.
  if (effect.summoned) cast.turn.memory.aliveAtTurnStart.Add(effect.summoned->Id);
  if (!effect.displaced) return;
  // IsKeptFromCasting and FindReviver read this set, so a pawn displaced here loses its later
  // spells and revivals of the turn.
  cast.turn.memory.displacedPawns.Add(effect.displaced->Id);
  ApplyCancelledEffect(cast, *effect.displaced);
}

// The waiting events get their numbers.
void TellEffects(SpellCast& cast) {
  if (!cast.caster.IsAlive) cast.turn.memory.hasPopulationChanged = true;  // what it leaves behind is orphaned at once
  // There is one event for each told effect, so the iterator moves on for those alone. Told,
  // untold, told uses up two events, with a null appended between them. If isTold and the list
  // disagreed, it would run past the end.
  auto event = cast.events.begin();
  for (const SpellEffect& effect : cast.effects) {
    cast.turn.Append(effect.isTold ? std::move(*event++) : nullptr);
    Remember(cast, effect);
  }
  // The events have been moved out, and a cast told in two parts must not repeat the effects of
  // the first.
  cast.effects.clear();
  cast.events.clear();
}

}  // namespace

// IsImpact() decides which members of the entry count: an impact uses its spell and the pending
// record, a cast its action, from which the spell is looked up anew.
void ExecuteSingleSpellEntry(Turn& turn, const SpellEntry& entry) {
  entry.IsImpact() ? Strike(turn, *entry.caster, *entry.spell, entry.pending)
                   : Cast(turn, *entry.caster, *entry.action);
}

// Asked again at each cast, so a silence, a stun or a push from an earlier spell of the same turn
// stops the later ones.
bool IsKeptFromCasting(const Turn& turn, const Pawn& caster) {
  return turn.memory.displacedPawns.Contains(caster.Id) || caster.HasEffect(StatusEffectType::Silence) ||
         caster.HasEffect(StatusEffectType::Stun);
}

// Needs ExecuteSpell to have run, as it tells the area and effects found there. Without a part the
// whole cast is told at once; with one, the events of a group carry the same id, such as simul_3
// for id 3.
void TellCast(SpellCast& cast, std::optional<GroupPart> part) {
  cast.turn.Emit([&] {
    const Spell& spell = cast.spell;
    // In a group the dash belongs to the movement part, so the other part leaves it out and it
    // isn't shown twice.
    bool isDashTold = spell.CasterMovesToTarget && (!part || part->isMovement);
    return SpellCastEvent{
        .CasterId = cast.caster.Id,
        .SpellId = spell.Id,
        .TargetPosition = cast.target,
        .AffectedTiles = cast.area,
        .CasterPosition = spell.Type == SpellType::Displacement ? cast.origin : cast.caster.Position,
        .DashFromPosition = isDashTold ? std::optional(cast.origin) : std::nullopt,
        .SpellAreaHeight = spell.AreaHeight,
        .SimultaneousGroupId = part ? std::optional("simul_" + std::to_string(part->id)) : std::nullopt,
        .IsSimultaneousMovementPhase = part && part->isMovement};
  });
  // Comes after the event of the cast, so that its effects follow it in the turn's list.
  TellEffects(cast);
}

// Has neither group nor dash to tell, and gives the caster's position at the moment of the impact,
// not at the cast.
void TellImpact(SpellCast& impact) {
  impact.turn.Emit([&] {
    return SpellImpactEvent{.CasterId = impact.caster.Id,
                            .SpellId = impact.spell.Id,
                            .TargetPosition = impact.target,
                            .AffectedTiles = impact.area,
                            .CasterPosition = impact.caster.Position,
                            .SpellAreaHeight = impact.spell.AreaHeight};
  });
  TellEffects(impact);
}

}  // namespace core
