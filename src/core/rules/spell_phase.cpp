// Which spells of a turn resolve in which order, and which of them together.
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/list_sort.h"
#include "core/rules/spells.h"

namespace core {
namespace {

const Spell* FindSpell(const Pawn* caster, std::optional<base::Name> spellId) {
  return caster && spellId ? caster->Spells.Find(*spellId) : nullptr;
}

void CountDownDelayedSpells(Turn& turn) {
  turn.log("[Bomb] ExecuteSpells PreDuel: ", turn.state.PendingDelayedSpells.size(), " pending delayed spells");
  for (PendingDelayedSpell& pending : turn.state.PendingDelayedSpells) {
    --pending.TurnsRemaining;
    turn.log("[Bomb] ", pending.CasterId, ":", pending.SpellId, " TurnsRemaining=", pending.TurnsRemaining);
    // A spell counted down from 3 to 2 tells a tick; one that reaches 0 tells none, since it is
    // now due.
    if (pending.TurnsRemaining < 1) continue;
    turn.Emit([&] {
      const Pawn* caster = turn.state.FindPawn(pending.CasterId);
      const Spell* spell = FindSpell(caster, pending.SpellId);
      // If the spell can't be found the delay is given as 3, and without the caster the position
      // kept in the pending entry is used.
      return DelayedSpellTickEvent{.CasterId = pending.CasterId,
                                   .SpellId = pending.SpellId,
                                   .NewTurnsRemaining = pending.TurnsRemaining,
                                   .OriginalDelay = spell ? spell->Delay : 3,
                                   .CasterPosition = caster ? caster->Position : pending.CasterPosition};
    });
  }
}

// An impact without a caster or in the phase of the auras never comes due.
std::optional<SpellEntry> FindDueImpact(GameState& state, const PendingDelayedSpell& pending, SpellDuelPhase phase) {
  if (pending.TurnsRemaining >= 1) return std::nullopt;
  Pawn* caster = state.FindPawn(pending.CasterId);
  const Spell* spell = FindSpell(caster, pending.SpellId);
  if (!spell || spell->ImpactDuelPhase != phase) return std::nullopt;
  // The null action is what marks the entry as an impact. The pending spell is copied, so the
  // entry doesn't depend on the list it came from.
  return SpellEntry{spell->ImpactResolutionOrder, caster, spell, nullptr, pending};
}

SpellEntries CollectEntries(Turn& turn, SpellDuelPhase phase) {
  SpellEntries entries;
  for (const auto& [action, caster] : turn.casts) {
    if (turn.memory.IsConsumed(*action)) continue;
    const Spell* spell = FindSpell(caster, action->SpellId);
    if (spell && spell->DuelPhase == phase) entries.push_back({spell->ResolutionOrder, caster, spell, action, {}});
  }
  for (const PendingDelayedSpell& pending : turn.state.PendingDelayedSpells)
    if (auto impact = FindDueImpact(turn.state, pending, phase)) entries.push_back(*impact);
  return entries;
}

// --- entries of one rank --------------------------------------------------------------------------------

// The longest runs of neighbours with the same key, one after the other.
template <class KeyOf, class Use>
void ForEachRun(std::span<SpellEntry> entries, KeyOf keyOf, Use use) {
  // Equal keys must already lie side by side, so callers sort first: orders 1, 1, 2 give a run of
  // two and a run of one. Without entries nothing is called.
  for (std::size_t from = 0, to; from < entries.size(); from = to) {
    for (to = from + 1; to < entries.size() && keyOf(entries[to]) == keyOf(entries[from]);) ++to;
    use(entries.subspan(from, to - from));
  }
}

// True when the entries are casts of one spell id by pawns of one owner, and that owner isn't the
// first pawn itself; such casts run one by one without a trial. Needs at least one entry, and a
// single impact makes it false.
bool IsSameSpellSamePlayerGroup(std::span<const SpellEntry> entries) {
  const SpellEntry& first = entries[0];
  auto isSameSpell = [&](const SpellEntry& entry) { return !entry.IsImpact() && entry.spell->Id == first.spell->Id; };
  if (!first.spell->Id || !std::ranges::all_of(entries, isSameSpell)) return false;
  std::string_view id = first.caster->Id.Text(), owner = OwnerOf(first.caster->Id);
  auto isSameOwner = [owner](const SpellEntry& entry) { return OwnerOf(entry.caster->Id) == owner; };
  return !owner.empty() && owner != id && std::ranges::all_of(entries, isSameOwner);
}

bool IsDisplacementEntry(const SpellEntry& entry) {
  return !entry.IsImpact() && entry.spell->Type == SpellType::Displacement;
}

void ExecuteSameRank(Turn& turn, std::span<const SpellEntry> entries) {
  if (entries.size() == 1 || IsSameSpellSamePlayerGroup(entries)) {
    for (const SpellEntry& entry : entries) ExecuteSingleSpellEntry(turn, entry);
    return;
  }
  // Two casts go to the trial unless both are displacements. Two displacements, a pair with an
  // impact in it, and larger groups resolve together.
  bool isPairOfCasts = entries.size() == 2 && !entries[0].IsImpact() && !entries[1].IsImpact();
  bool areDisplacements = std::ranges::all_of(entries, IsDisplacementEntry);
  if (isPairOfCasts && !areDisplacements) TrySimulateAndExecute(turn, entries[0], entries[1]);
  else ExecutePhasedSimultaneous(turn, entries);
}

// Of one order, the higher level of the caster comes first.
void ExecuteSpellGroup(Turn& turn, std::span<SpellEntry> group) {
  // Low keys sort first, so the level is negated: levels 3 and 5 become -3 and -5, and 5 goes
  // first. The cast to int keeps the result signed.
  auto level = [](const SpellEntry& entry) { return -static_cast<int>(entry.caster->Level); };
  ListSort(group, level);
  ForEachRun(group, level, [&](std::span<SpellEntry> run) { ExecuteSameRank(turn, run); });
}

}  // namespace

void ExecuteSpells(Turn& turn, SpellDuelPhase phase) {
  // Counting belongs to this phase alone and comes before the collecting, so a spell that reaches
  // 0 here can already strike in this phase.
  if (phase == SpellDuelPhase::PreDuel) CountDownDelayedSpells(turn);
  // The entries are fixed before the first one runs; a caster who is stunned or displaced in
  // between is still listed and has to be caught at execution.
  SpellEntries entries = CollectEntries(turn, phase);
  auto order = [](const SpellEntry& entry) { return entry.order; };
  ListSort(std::span(entries), order);
  ForEachRun(std::span(entries), order, [&](std::span<SpellEntry> group) { ExecuteSpellGroup(turn, group); });
  // The same test as in the collecting: due impacts of this phase go, while due ones of another
  // phase stay in the list.
  std::erase_if(turn.state.PendingDelayedSpells, [&](const PendingDelayedSpell& pending) {
    return FindDueImpact(turn.state, pending, phase).has_value();
  });
}

}  // namespace core
