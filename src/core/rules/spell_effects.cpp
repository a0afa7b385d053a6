// What a spell does to the pawns and tiles it covers.
#include "core/rules/spells.h"

namespace core {
namespace {

using StruckPawns = base::SmallList<Pawn*, 12>;

// Tile by tile, and on one tile in the state's order.
StruckPawns GetPawnsOn(GameState& state, const Tiles& area) {
  StruckPawns struck;
  base::SmallList<const Position*, 12> tiles;  // where each of them stands
  for (Pawn& pawn : state.LivingPawns()) {
    const Position* tile = std::find(area.begin(), area.end(), pawn.Position);
    if (tile == area.end()) continue;
    struck.push_back(&pawn);
    tiles.push_back(tile);
    for (std::size_t i = struck.size() - 1; i > 0 && tiles[i] < tiles[i - 1]; --i) {
      std::swap(tiles[i], tiles[i - 1]);
      std::swap(struck[i], struck[i - 1]);
    }
  }
  return struck;
}

// An ally on the tile blocks the dash; on an enemy's tile the caster lands all the same.
bool IsDashDestinationBlockedByAlly(const SpellCast& cast) {
  for (const Pawn& pawn : cast.State().GetPawnsAt(cast.target))
    if (&pawn != &cast.caster && cast.IsAlly(pawn)) return true;
  return false;
}

void AimAndDash(SpellCast& cast) {
  cast.area = GetValidTiles(cast.State(), cast.spell, cast.caster.Position, cast.target);
  if (cast.spell.CasterMovesToTarget && !IsDashDestinationBlockedByAlly(cast)) cast.caster.Position = cast.target;
}

// A hit is all or nothing.
void Hit(SpellCast& cast, Pawn& pawn) {
  bool isInvulnerable = pawn.HasEffect(StatusEffectType::Invulnerability);
  bool isKilled = !isInvulnerable && pawn.Shield <= 0;
  if (isKilled) pawn.IsAlive = false;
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

void ExecuteControlSpell(SpellCast& cast) {
  int turns = std::max(1, cast.spell.Duration);
  for (Position tile : cast.area) {
    cast.State().TileEffects.push_back({.Position = tile,
                                        .SourcePawnId = cast.caster.Id,
                                        .EffectType = SpellType::Control,
                                        .RemainingTurns = turns,
                                        .IsHidden = cast.spell.IsTrap});
    for (const Pawn& pawn : cast.State().GetPawnsAt(tile)) {
      if (cast.IsAlly(pawn)) continue;
      cast.Emit([&] {
        return ControlEffectEvent{.TargetPawnId = pawn.Id, .EffectName = cast.spell.Name, .Duration = turns};
      });
    }
  }
}

// A point of shield for the caster's side, unless the spell brings an effect of its own.
void ExecuteSupportSpell(SpellCast& cast) {
  if (cast.spell.AppliedEffect) return;
  for (Pawn* pawn : GetPawnsOn(cast.State(), cast.area)) {
    if (!cast.IsAlly(*pawn) || !pawn->IsAllyTargetable) continue;
    ++pawn->Shield;
    cast.Emit([&] { return HealEvent{.TargetPawnId = pawn->Id, .Amount = 1}; });
    cast.Emit([&] {
      return AppliedEvent(*pawn, {StatusEffectType::Shield, pawn->Shield, -1, cast.spell.Id, cast.caster.Id});
    });
  }
}

// Of a delayed spell the caster got its own effects when casting.
void ApplyEffectsToCaster(SpellCast& cast) {
  if (cast.spell.Delay > 0 || (cast.spell.ApplyEffectOnKill && !cast.hasKilled)) return;
  for (Spell::Applied applied : cast.spell.AppliedEffects()) AddStatusEffect(cast, cast.caster, applied);
}

void ApplyAllSpellStatusEffects(SpellCast& cast) {
  if (!cast.spell.AppliedEffect && !cast.spell.AppliedEffect2 && !cast.spell.AppliedEffect3) return;
  if (cast.spell.EffectOnSelf) return ApplyEffectsToCaster(cast);
  StruckPawns struck = GetPawnsOn(cast.State(), cast.area);
  for (Spell::Applied applied : cast.spell.AppliedEffects())
    for (Pawn* pawn : struck)
      if (!cast.IsAlly(*pawn)) AddStatusEffect(cast, *pawn, applied);
}

void StrikeArea(SpellCast& cast) {
  switch (cast.spell.Type) {
    case SpellType::Support: ExecuteSupportSpell(cast); break;
    case SpellType::Control: ExecuteControlSpell(cast); break;
    default: ExecuteDamageSpell(cast, cast.spell, cast.area, cast.target);
  }
  ApplyAllSpellStatusEffects(cast);
  PlaceBombMark(cast);
}

// Marks exploding again take the place of all that a spell does to its area.
bool IsReactivation(const Spell& spell) {
  bool hasArea = spell.Type != SpellType::Displacement && spell.Type != SpellType::Swap && spell.Type != SpellType::Summon;
  return hasArea && spell.ReactivatesBombMarks;
}

}  // namespace

void ExecuteSpell(SpellCast& cast) {
  if (!IsReactivation(cast.spell)) ExecuteMovementOnly(cast);
  ExecuteEffectsOnly(cast);
}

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
    case SpellType::Swap: return ApplyAllSpellStatusEffects(cast);
    case SpellType::Summon: return ExecuteSummonSpell(cast);
    default: StrikeArea(cast);
  }
}

void ExecuteDamageSpell(SpellCast& cast, const Spell& blast, const Tiles& area, Position center) {
  if (blast.NoDamage) return;
  for (Pawn* pawn : GetPawnsOn(cast.State(), area)) {
    bool isMeant = !blast.DamageTargetOnly || pawn->Position == center;
    if (isMeant && (blast.HitsAllies || !cast.IsAlly(*pawn))) Hit(cast, *pawn);
  }
}

void AddStatusEffect(SpellCast& cast, Pawn& pawn, Spell::Applied applied) {
  using enum StatusEffectType;
  auto [type, value, duration] = applied;
  if (type == Cristallisation)
    if (const StatusEffect* crystals = pawn.FindEffect(type)) value += crystals->Value;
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

void ApplySingleStatusEffect(Turn& turn, Pawn& pawn, const StatusEffect& effect) {
  if (effect.Type != StatusEffectType::DuelBonus && effect.Type != StatusEffectType::DuelMalus)
    pawn.RemoveEffects(effect.Type);
  pawn.StatusEffects.push_back(effect);
  turn.Emit([&] { return AppliedEvent(pawn, effect); });
}

}  // namespace core
