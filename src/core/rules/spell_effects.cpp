// What a spell does to the pawns and tiles it covers.
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/spells.h"

namespace core {
namespace {

// The living pawns on an area, tile by tile, and on one tile in the state's order. A spell strikes them several times;
// those it kills are left out of the rest.
class StruckPawns {
 public:
  // The pawns are kept as pointers to the state's own, so its pawn list must not grow or shrink
  // while this object is in use. The tile pointers serve only the sorting in Add.
  StruckPawns(GameState& state, const Tiles& area) {
    if (area.empty()) return;
    Position low = area[0], high = area[0];  // most pawns stand outside, and then need no look at the tiles
    for (Position tile : area) {
      low = {std::min(low.X, tile.X), std::min(low.Y, tile.Y)};
      high = {std::max(high.X, tile.X), std::max(high.Y, tile.Y)};
    }
    for (Pawn& pawn : state.LivingPawns()) {
      auto [x, y] = pawn.Position;
      // Tiles (2,3) and (4,1) give the box (2,1) to (4,3): a pawn at (5,2) is dropped here, one at
      // (3,2) only by the search below.
      if (x < low.X || x > high.X || y < low.Y || y > high.Y) continue;
      const Position* tile = std::find(area.begin(), area.end(), pawn.Position);
      if (tile != area.end()) Add({&pawn, tile});
    }
  }

  // Life is checked at each visit, so a pawn killed in an earlier pass, or earlier in this one, is
  // skipped without being taken off the list.
  template <class Use>
  void ForEach(Use use) const {
    for (const Struck& struck : _struck)
      if (struck.pawn->IsAlive) use(*struck.pawn);
  }

 private:
  struct Struck {
    Pawn* pawn;
    const Position* tile;
  };
  void Add(Struck struck) {
    _struck.push_back(struck);
    // Insertion by place in the area. The strict comparison leaves pawns of one tile in the order
    // they came: tiles 2, 0, 2 end as 0, 2, 2 with the first pawn of tile 2 still ahead.
    for (std::size_t i = _struck.size() - 1; i > 0 && struck.tile < _struck[i - 1].tile; --i)
      std::swap(_struck[i], _struck[i - 1]);
  }

  base::SmallList<Struck, 12> _struck;
};

// An ally on the tile blocks the dash; on an enemy's tile the caster lands all the same.
bool IsDashDestinationBlockedByAlly(const SpellCast& cast) {
  for (const Pawn& pawn : cast.State().GetPawnsAt(cast.target))
    if (&pawn != &cast.caster && cast.IsAlly(pawn)) return true;
  return false;
}

void AimAndDash(SpellCast& cast) {
  // The area is taken from where the caster stands before the dash; dashing first would aim the
  // spell from the target tile.
  cast.area = GetValidTiles(cast.State(), cast.spell, cast.caster.Position, cast.target);
  if (cast.spell.CasterMovesToTarget && !IsDashDestinationBlockedByAlly(cast)) cast.caster.Position = cast.target;
}

// A hit is all or nothing.
void Hit(SpellCast& cast, Pawn& pawn) {
  bool isInvulnerable = pawn.HasEffect(StatusEffectType::Invulnerability);
  // A shield of 2 drops to 1 and the pawn lives; at 0 the hit kills, whatever Health says. An
  // invulnerable pawn keeps its shield, yet its event has ShieldAbsorbed set, since that only
  // means it wasn't killed.
  bool isKilled = !isInvulnerable && pawn.Shield <= 0;
  if (isKilled) Kill(cast.turn, pawn);
  else if (!isInvulnerable) --pawn.Shield;
  cast.Emit([&] {
    return DamageEvent{.TargetPawnId = pawn.Id,
                       .SourceSpellId = cast.spell.Id,
                       .SourcePawnId = cast.caster.Id,
                       .ShieldAbsorbed = !isKilled,
                       .Killed = isKilled};
  });
  if (!isKilled) return;
  cast.hasKilled = true;
  if (pawn.RemoveEffects(StatusEffectType::Invisibility))
    cast.Emit([&] { return RevealEvent{.PawnId = pawn.Id, .Position = pawn.Position, .Reason = "lethal_damage"}; });
}

void ExecuteControlSpell(SpellCast& cast, const StruckPawns& struck) {
  int turns = std::max(1, cast.spell.Duration);
  for (Position tile : cast.area)
    cast.State().TileEffects.push_back({.Position = tile,
                                        .SourcePawnId = cast.caster.Id,
                                        .EffectType = SpellType::Control,
                                        .RemainingTurns = turns,
                                        .IsHidden = cast.spell.IsTrap});
  struck.ForEach([&](const Pawn& pawn) {
    if (cast.IsAlly(pawn)) return;
    cast.Emit(
        [&] { return ControlEffectEvent{.TargetPawnId = pawn.Id, .EffectName = cast.spell.Name, .Duration = turns}; });
  });
}

// A point of shield for the caster's side, unless the spell brings an effect of its own.
void ExecuteSupportSpell(SpellCast& cast, const StruckPawns& struck) {
  if (cast.spell.AppliedEffect) return;
  struck.ForEach([&](Pawn& pawn) {
    if (!cast.IsAlly(pawn) || !pawn.IsAllyTargetable) return;
    // Raised before the events are made, so that they carry the new total: going from 1 to 2 tells
    // an Amount of 1 and a Shield value of 2.
    ++pawn.Shield;
    cast.Emit([&] { return HealEvent{.TargetPawnId = pawn.Id, .Amount = 1}; });
    cast.Emit([&] {
      return AppliedEvent(pawn, {StatusEffectType::Shield, pawn.Shield, -1, cast.spell.Id, cast.caster.Id});
    });
  });
}

// Of a delayed spell the caster got its own effects when casting.
void ApplyEffectsToCaster(SpellCast& cast) {
  if (cast.spell.Delay > 0 || (cast.spell.ApplyEffectOnKill && !cast.hasKilled)) return;
  for (Spell::Applied applied : cast.spell.AppliedEffects()) AddStatusEffect(cast, cast.caster, applied);
}

void ApplyEffectsToEnemies(SpellCast& cast, const StruckPawns& struck) {
  // Effect by effect, not pawn by pawn: the struck enemies all get the first effect before any
  // gets the second, and the events follow that order.
  for (Spell::Applied applied : cast.spell.AppliedEffects())
    struck.ForEach([&](Pawn& pawn) {
      if (!cast.IsAlly(pawn)) AddStatusEffect(cast, pawn, applied);
    });
}

// Whom the blow hurts is decided by blast, which may differ from the spell being cast; the events
// still name the cast spell and its caster.
void DamageStruck(SpellCast& cast, const Spell& blast, const StruckPawns& struck, Position center) {
  if (blast.NoDamage) return;
  struck.ForEach([&](Pawn& pawn) {
    bool isMeant = !blast.DamageTargetOnly || pawn.Position == center;
    if (isMeant && (blast.HitsAllies || !cast.IsAlly(pawn))) Hit(cast, pawn);
  });
}

void StrikeArea(SpellCast& cast) {
  // Gathered once, before any blow: the same pawns take the hits and then the effects, less those
  // the hits killed.
  StruckPawns struck(cast.State(), cast.area);
  switch (cast.spell.Type) {
    case SpellType::Support: ExecuteSupportSpell(cast, struck); break;
    case SpellType::Control: ExecuteControlSpell(cast, struck); break;
    default: DamageStruck(cast, cast.spell, struck, cast.target);
  }
  // Has to follow the switch, because Hit sets hasKilled there and an on-kill effect reaches the
  // caster only if it is set.
  cast.spell.EffectOnSelf ? ApplyEffectsToCaster(cast) : ApplyEffectsToEnemies(cast, struck);
  PlaceBombMark(cast);
}

// Marks exploding again take the place of all that a spell does to its area.
bool IsReactivation(const Spell& spell) {
  using enum SpellType;
  return spell.ReactivatesBombMarks && spell.Type != Displacement && spell.Type != Swap && spell.Type != Summon;
}

}  // namespace

void ExecuteSpell(SpellCast& cast) {
  if (!IsReactivation(cast.spell)) ExecuteMovementOnly(cast);
  ExecuteEffectsOnly(cast);
}

// Displacements and swaps make their whole move here. The default case also fills cast.area, which
// StrikeArea reads, so this must run before ExecuteEffectsOnly.
void ExecuteMovementOnly(SpellCast& cast) {
  switch (cast.spell.Type) {
    case SpellType::Displacement: return ExecuteDisplacementSpell(cast);
    case SpellType::Swap: return ExecuteSwapSpell(cast);
    case SpellType::Summon: return;
    default: AimAndDash(cast);
  }
}

void ExecuteEffectsOnly(SpellCast& cast) {
  if (IsReactivation(cast.spell)) return ExecuteBombReactivation(cast);
  switch (cast.spell.Type) {
    case SpellType::Displacement: return;
    case SpellType::Swap:
      if (cast.spell.EffectOnSelf) ApplyEffectsToCaster(cast);
      return;
    case SpellType::Summon: return ExecuteSummonSpell(cast);
    default: StrikeArea(cast);
  }
}

void ExecuteDamageSpell(SpellCast& cast, const Spell& blast, const Tiles& area, Position center) {
  DamageStruck(cast, blast, StruckPawns(cast.State(), area), center);
}

void AddStatusEffect(SpellCast& cast, Pawn& pawn, Spell::Applied applied) {
  using enum StatusEffectType;
  auto [type, value, duration] = applied;
  // Read before the old entry is removed below: 2 carried and 1 new make a single entry of 3.
  if (type == Cristallisation)
    if (const StatusEffect* crystals = pawn.FindEffect(type)) value += crystals->Value;
  // Only this caster's mark with turns left goes; marks of other hunters, and one at 0 or below,
  // stay.
  if (type == PredatorMark) {
    pawn.StatusEffects.EraseIf([&](const StatusEffect& mark) {
      return mark.Type == PredatorMark && mark.RemainingTurns > 0 && mark.SourcePawnId == cast.caster.Id;
    });
  } else if (type != DuelBonus && type != DuelMalus) {
    pawn.RemoveEffects(type);
  }
  StatusEffect effect{type, value, duration, cast.spell.Id, cast.caster.Id};
  pawn.StatusEffects.push_back(effect);
  cast.Emit([&] { return AppliedEvent(pawn, effect); });
}

// Unlike AddStatusEffect it adds up no crystals and replaces a predator mark whoever set it, and
// its event goes to the turn instead of waiting in a cast.
void ApplySingleStatusEffect(Turn& turn, Pawn& pawn, const StatusEffect& effect) {
  if (effect.Type != StatusEffectType::DuelBonus && effect.Type != StatusEffectType::DuelMalus)
    pawn.RemoveEffects(effect.Type);
  pawn.StatusEffects.push_back(effect);
  turn.Emit([&] { return AppliedEvent(pawn, effect); });
}

}  // namespace core
