#pragma once
// One piece on the board: a king, a champion, a summoned creature or a shadow.

#include <optional>
#include <string>
#include <vector>

#include "core/model/position.h"
#include "core/model/spell_list.h"

namespace core {

struct Pawn {
  base::Name Id;
  base::Name Name;
  base::Name PlayerId;
  int TeamId = -1;
  PawnClass Class = PawnClass::Assassin;
  bool IsKing = false;  // the class does not tell
  base::Name SkinId = ClassicSkin();
  core::Position Position;  // Position::None in a view that hides the pawn
  bool IsAlive = true;      // dead pawns stay in the state
  int Mobility = 0;
  int MobilityBonus = 0;  // rebuilt by the auras every turn
  int DuelScore = 0;
  int Health = 1;
  int Shield = 0;
  int ShieldPerTurn = 0;
  int EnergyDropOverride = -1;  // -1: by level
  bool IsSummon = false;
  std::optional<base::Name> SummonOwnerPawnId;
  bool IsShadow = false;
  bool IsAllyTargetable = true;
  bool CanResurrect = false;  // from gold on
  core::SummonAuraType SummonAuraType = core::SummonAuraType::None;
  EvolutionLevel Level = EvolutionLevel::Bronze;
  int RespawnCost = 3;
  int EvolutionCostSilver = 5;
  int EvolutionCostGold = 10;
  SpellList Spells;
  core::StatusEffects StatusEffects;

  static std::span<const base::Field> DescribedFields();

  bool IsMovementBlocked() const { return std::ranges::any_of(StatusEffects, BlocksMovement, &StatusEffect::Type); }
  int EffectiveMobility() const;
  bool HasEscapeDash() const;
  bool HasDoubledDuelScore() const;
  bool HasDoubledMobility() const;
  bool CanResurrectNow() const { return IsKing || (CanResurrect && Level == EvolutionLevel::Gold); }
  int NextEvolutionCost() const { return Level == EvolutionLevel::Bronze ? EvolutionCostSilver : EvolutionCostGold; }

  // Spells usable now. The records belong to `Spells`, so they stay good until that list is edited.
  const SpellView& AvailableSpells() const { return Spells.Available(Level, StatusEffects); }
  const Spell* FindAvailableSpellById(std::optional<base::Name> spellId) const;
  bool Has(SpellTrait trait) const { return Spells.MayHave(trait) && AvailableSpells().Has(trait); }
  const Spell* First(SpellTrait trait) const { return Has(trait) ? &*SpellsWith(trait).begin() : nullptr; }
  SpellView::Selection SpellsWith(SpellTrait trait) const {
    return Spells.MayHave(trait) ? AvailableSpells().With(trait) : SpellView::Selection();
  }
  template <class Match>
  const Spell* FindAvailableSpell(Match match) const {
    for (const Spell& spell : AvailableSpells())
      if (match(spell)) return &spell;
    return nullptr;
  }
  template <class Match>
  bool HasAvailableSpell(Match match) const {
    return FindAvailableSpell(match) != nullptr;
  }

  bool HasEffect(StatusEffectType type) const { return FindEffect(type) != nullptr; }
  const StatusEffect* FindEffect(StatusEffectType type) const { return StatusEffects.Find(type); }
  int GetEffectValue(StatusEffectType type) const;  // the sum over all effects of that type
  bool RemoveEffects(StatusEffectType type) { return StatusEffects.Erase(type) > 0; }  // whether there were any

  void SetStartingLevel(EvolutionLevel level);

 private:
  static base::Name ClassicSkin();
};

// A catalogue champion reduced to its rule values.
struct PawnTemplate {
  base::Name Id;
  base::Name Name;
  PawnClass Class = PawnClass::Assassin;
  int Mobility = 0;
  int DuelScore = 0;
  int RespawnCost = 3;
  int EvolutionCostSilver = 5;
  int EvolutionCostGold = 10;
  bool IsKing = false;
  int EnergyDropOverride = -1;
  int ShieldPerTurn = 0;
  bool CanResurrect = false;
  bool IsAllyTargetable = true;
  SpellList Spells;
  FIELDS(PawnTemplate, Id, Name, Class, Mobility, DuelScore, RespawnCost, EvolutionCostSilver, EvolutionCostGold,
         IsKing, EnergyDropOverride, ShieldPerTurn, CanResurrect, IsAllyTargetable, Spells)

  Pawn CreatePawn(base::Name playerId, Position position) const;
};

}  // namespace core
