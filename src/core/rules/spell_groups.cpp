// Spells of one order and one caster level: none of them may win by standing first in a list.
#include "core/model/spell.h"
#include "core/rules/action_validator.h"
#include "core/rules/spells.h"

namespace core {
namespace {

// --- does the order matter? -----------------------------------------------------------------------------

void TryInOrder(const Turn& turn, TurnResult& scratch, std::initializer_list<const SpellEntry*> order) {
  scratch.NewState = turn.state;
  Turn trial = turn.Trial(scratch);
  for (const SpellEntry* entry : order) {
    SpellEntry tried = *entry;
    tried.caster = &trial.state.RequirePawn(entry->caster->Id);
    ExecuteSingleSpellEntry(trial, tried);
  }
}

// The same effects, whatever their order and source.
bool HaveEqualEffects(const Pawn& a, const Pawn& b) {
  return std::ranges::is_permutation(
      a.StatusEffects, b.StatusEffects, [](const StatusEffect& x, const StatusEffect& y) {
        return x.Type == y.Type && x.RemainingTurns == y.RemainingTurns && x.Value == y.Value;
      });
}

// Only pawns count, not energy, marks or what lies on tiles.
bool HaveEqualPawns(const GameState& a, const GameState& b) {
  return std::equal(a.Pawns.begin(), a.Pawns.end(), b.Pawns.begin(), b.Pawns.end(), [](const Pawn& x, const Pawn& y) {
    return x.Id == y.Id && x.Position == y.Position && x.Health == y.Health && x.IsAlive == y.IsAlive &&
           x.Shield == y.Shield && HaveEqualEffects(x, y);
  });
}

// --- all at once ----------------------------------------------------------------------------------------

bool ResolvesAlone(const Spell& spell) {
  return spell.Delay >= 1 || spell.EvolvesOnCast || spell.KillsCasterOnImpact || spell.KillsCasterEndOfTurn ||
         spell.DestroysEnergyTiles || spell.RemovesEffectOnSelf || spell.EnergyCost >= 1;
}

// Who can't cast now is left out. Casts that can't share a group run at once, before it.
SpellEntries Prepare(Turn& turn, std::span<const SpellEntry> entries) {
  SpellEntries prepared;
  for (SpellEntry entry : entries) {
    if (!entry.IsImpact()) {
      entry.spell = entry.caster->FindAvailableSpellById(entry.action->SpellId);
      if (IsKeptFromCasting(turn, *entry.caster) || !entry.spell) continue;
      if (!ActionValidator::IsWithinSpellRange(*entry.spell, entry.caster->Position, entry.Target())) continue;
      if (ResolvesAlone(*entry.spell)) {
        ExecuteSingleSpellEntry(turn, entry);
        continue;
      }
    }
    prepared.push_back(entry);
  }
  return prepared;
}

bool IsDisplacement(const SpellCast& cast) { return !cast.isImpact && cast.spell.Type == SpellType::Displacement; }

// Displacements first, on one and the same board; then dashes and swaps, one after the other.
void MoveAll(std::span<SpellCast> group, int groupId) {
  base::SmallList<SpellCast*, 8> displacements;
  for (SpellCast& cast : group)
    if (IsDisplacement(cast)) displacements.push_back(&cast);
  ExecuteDisplacementsSimultaneous({displacements.data(), displacements.size()});
  for (SpellCast& cast : group) {
    if (cast.isImpact) continue;
    if (!IsDisplacement(cast)) ExecuteMovementOnly(cast);
    TellCast(cast, GroupPart{groupId, true});
  }
}

// An impact has no more than its hits here: its caster doesn't die of it, and no energy tile breaks.
void StrikeAll(std::span<SpellCast> group, int groupId) {
  for (SpellCast& cast : group) {
    if (cast.isImpact) {
      ExecuteSpell(cast);
      TellImpact(cast);
    } else if (cast.spell.Type != SpellType::Displacement && cast.spell.Type != SpellType::Swap) {
      ExecuteEffectsOnly(cast);
      TellCast(cast, GroupPart{groupId, false});
    }
  }
}

}  // namespace

void TrySimulateAndExecute(Turn& turn, const SpellEntry& first, const SpellEntry& second) {
  auto& [inOrder, reversed] = turn.memory.trials;
  TryInOrder(turn, inOrder, {&first, &second});
  TryInOrder(turn, reversed, {&second, &first});
  if (!HaveEqualPawns(inOrder.NewState, reversed.NewState))
    return ExecutePhasedSimultaneous(turn, std::array{first, second});
  ExecuteSingleSpellEntry(turn, first);
  ExecuteSingleSpellEntry(turn, second);
}

void ExecutePhasedSimultaneous(Turn& turn, std::span<const SpellEntry> entries) {
  int groupId = turn.eventOrder;
  SpellEntries prepared = Prepare(turn, entries);
  if (prepared.size() < 2) {
    for (const SpellEntry& entry : prepared) ExecuteSingleSpellEntry(turn, entry);
    return;
  }
  std::vector<SpellCast> group;
  group.reserve(prepared.size());
  for (const SpellEntry& entry : prepared)
    group.push_back({turn, *entry.caster, *entry.spell, entry.Target(), entry.IsImpact()});
  MoveAll(group, groupId);
  StrikeAll(group, groupId);
}

}  // namespace core
