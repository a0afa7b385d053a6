// Spells of one order and one caster level: none of them may win by standing first in a list.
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
  return std::ranges::is_permutation(a.StatusEffects, b.StatusEffects, [](const StatusEffect& x, const StatusEffect& y) {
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

struct PreparedSpell {
  const SpellEntry* entry;
  SpellCast cast;
  Position origin;  // of the caster
};

bool ResolvesAlone(const Spell& spell) {
  return spell.Delay >= 1 || spell.EvolvesOnCast || spell.KillsCasterOnImpact || spell.KillsCasterEndOfTurn ||
         spell.DestroysEnergyTiles || spell.RemovesEffectOnSelf || spell.EnergyCost >= 1;
}

// Casts that can't share a group run at once, before it.
std::vector<PreparedSpell> Prepare(Turn& turn, std::span<const SpellEntry> entries) {
  std::vector<PreparedSpell> prepared;
  auto add = [&](const SpellEntry& entry, const Spell& spell, Position target) {
    SpellCast cast{turn, *entry.caster, spell, target, entry.IsImpact()};
    prepared.push_back({&entry, std::move(cast), {}});
  };
  for (const SpellEntry& entry : entries) {
    if (entry.IsImpact()) {
      add(entry, *entry.spell, entry.pending.TargetPosition);
      continue;
    }
    Position target = entry.action->TargetPosition;
    const Spell* spell = entry.caster->FindAvailableSpellById(entry.action->SpellId);
    if (IsKeptFromCasting(turn, *entry.caster) || !spell) continue;
    if (!ActionValidator::IsWithinSpellRange(*spell, entry.caster->Position, target)) continue;
    ResolvesAlone(*spell) ? ExecuteSingleSpellEntry(turn, entry) : add(entry, *spell, target);
  }
  for (PreparedSpell& spell : prepared) spell.origin = spell.cast.caster.Position;
  return prepared;
}

bool IsDisplacement(const SpellCast& cast) { return !cast.isImpact && cast.spell.Type == SpellType::Displacement; }

void TellCast(const PreparedSpell& prepared, const std::string& groupId, bool isMovementPhase) {
  const SpellCast& cast = prepared.cast;
  bool dashes = isMovementPhase && cast.spell.CasterMovesToTarget;
  cast.turn.Emit([&] {
    return SpellCastEvent{.CasterId = cast.caster.Id,
                          .SpellId = cast.spell.Id,
                          .TargetPosition = cast.target,
                          .AffectedTiles = cast.area,
                          .CasterPosition = IsDisplacement(cast) ? prepared.origin : cast.caster.Position,
                          .DashFromPosition = dashes ? std::optional(prepared.origin) : std::nullopt,
                          .SpellAreaHeight = cast.spell.AreaHeight,
                          .SimultaneousGroupId = groupId,
                          .IsSimultaneousMovementPhase = isMovementPhase};
  });
}

// Displacements first, on one and the same board; then dashes and swaps, one after the other.
void MoveAll(std::span<PreparedSpell> group, const std::string& groupId) {
  std::vector<SpellCast*> displacements;
  for (PreparedSpell& prepared : group)
    if (IsDisplacement(prepared.cast)) displacements.push_back(&prepared.cast);
  ExecuteDisplacementsSimultaneous(displacements);
  for (PreparedSpell& prepared : group) {
    SpellCast& cast = prepared.cast;
    if (cast.isImpact) continue;
    if (!IsDisplacement(cast)) ExecuteMovementOnly(cast);
    TellCast(prepared, groupId, true);
    TellEffects(cast);
  }
}

// An impact has no more than its hits here: its caster doesn't die of it, and no energy tile breaks.
void StrikeAll(std::span<PreparedSpell> group, const std::string& groupId) {
  for (PreparedSpell& prepared : group) {
    SpellCast& cast = prepared.cast;
    if (cast.isImpact) {
      ExecuteSpell(cast);
      TellImpact(cast);
    } else if (cast.spell.Type != SpellType::Displacement && cast.spell.Type != SpellType::Swap) {
      ExecuteEffectsOnly(cast);
      TellCast(prepared, groupId, false);
      TellEffects(cast);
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
  std::string groupId = "simul_" + std::to_string(turn.eventOrder);
  std::vector<PreparedSpell> group = Prepare(turn, entries);
  if (group.size() < 2) {
    for (PreparedSpell& prepared : group) ExecuteSingleSpellEntry(turn, *prepared.entry);
    return;
  }
  MoveAll(group, groupId);
  StrikeAll(group, groupId);
}

}  // namespace core
