/*
 * Turns a match state into the sorted rows of the spells' order. Pawns are grouped by champion,
 * the best pawn of a group decides which spells are listed, and SpellRows adds rows for each spell
 * by the level of its owners. A row gets its section and a sort number, by which the whole list is
 * sorted at the end. The entries point to pawns inside the given state, so they are valid only
 * while it lives.
 */
#include "match/hud/resolution/spell_order.h"

#include "base/containers.h"
#include "match/board/pawns/champion.h"
#include "match/hud/pawns/champions.h"

namespace match {
namespace {

using content::SpellSO, core::SpellDuelPhase;
using Pawns = std::vector<const Pawn*>;

// Both sides' pawns of one champion together, in the order in which the champions first appear.
base::OrderedMap<Pawns> GroupByChampion(const GameState& state) {
  base::OrderedMap<Pawns> groups;
  // Summoned pawns get no rows of their own. Kings of both sides share one group whatever their
  // Id.
  for (const Pawn& pawn : state.Pawns)
    if (!pawn.IsSummon) groups[pawn.IsKing ? "_king" : ChampionIdOf(pawn.Id)].push_back(&pawn);
  return groups;
}

// An upgrade that the best of the pawns has stands in the place of its spell, and nowhere else.
std::vector<const SpellSO*> ResolveUpgradedSpells(const Pawns& pawns) {
  std::vector<const SpellSO*> resolved;
  // A group is created with its first pawn, so max never sees an empty list. Among equal levels
  // the first pawn wins. Empty slots and repeated Ids are skipped.
  for (const SpellSO* spell : GetAllSpellSOs(*std::ranges::max(pawns, {}, &Pawn::Level)))
    if (spell && std::ranges::count(resolved, spell->Id, &SpellSO::Id) == 0) resolved.push_back(spell);
  return resolved;
}

// Takes the list by value, so the caller's stays whole and can be filtered again.
template <class Test>
Pawns Those(Pawns pawns, Test test) {
  std::erase_if(pawns, std::not_fn(test));
  return pawns;
}

class SpellRows {
 public:
  SpellRows(const GameState& state, Name localPlayerId, const SpellSO& spell, std::vector<SpellRowEntry>& entries)
      : _state(state), _localPlayerId(localPlayerId), _spell(spell), _entries(entries) {}

  // Of one spell the higher levels go first, and those who can't cast it yet come last.
  void AddFor(const Pawns& pawns) {
    Pawns unlocked = Those(pawns, [this](const Pawn* pawn) { return pawn->Level >= _spell.RequiredLevel; });
    Pawns locked = Those(pawns, [this](const Pawn* pawn) { return pawn->Level < _spell.RequiredLevel; });
    // Each level gets rows of its own; a level that nobody has adds none.
    for (EvolutionLevel level : {EvolutionLevel::Gold, EvolutionLevel::Silver, EvolutionLevel::Bronze})
      AddPhaseEntries(Those(unlocked, [level](const Pawn* pawn) { return pawn->Level == level; }), false,
                      -static_cast<int>(level));
    // Locked owners share one row whatever their level. It goes after the unlocked ones, or gets a
    // tie break of 0 if there are none.
    AddPhaseEntries(locked, true, unlocked.empty() ? 0 : 1);
  }

 private:
  void AddPhaseEntries(const Pawns& pawns, bool isLocked, int tieBreak) {
    if (pawns.empty()) return;
    SpellRowEntry row{.SpellId = _spell.Id, .Icon = _spell.icon, .IsLocked = isLocked, .SortOrder = tieBreak};
    for (const Pawn* pawn : pawns) {
      // A reference to the row's pointer, so the assignment below fills the row. The first pawn of
      // each side stands for all its pawns in this group.
      const Pawn*& owner = pawn->PlayerId == _localPlayerId ? row.LocalOwner : row.RemoteOwner;
      if (!owner) owner = pawn;
    }
    bool isAura = _spell.DuelPhase == SpellDuelPhase::Aura;
    // One group can yield several rows: a delayed spell that also works as an aura gets cast,
    // impact and aura. A passive one gets no cast row. Each Add function takes a copy, so the
    // flags of one row don't leak into the next.
    if (isAura) AddAura(row);
    else if (!_spell.IsPassive) AddCast(row);
    if (_spell.Delay >= 1) AddImpact(row);
    if (_spell.AppearsInAuraPhase && !isAura) AddAura(row);
  }

  void AddCast(SpellRowEntry row) {
    Add(std::move(row), SectionOf(_spell.DuelPhase), _spell.ResolutionOrder, _spell.LocalizedCastDescription());
  }

  void AddImpact(SpellRowEntry row) {
    row.IsImpact = true;
    Add(std::move(row), SectionOf(_spell.ImpactDuelPhase), _spell.ImpactResolutionOrder,
        _spell.LocalizedImpactDescription());
  }

  void AddAura(SpellRowEntry row) {
    row.IsAura = true;
    Add(std::move(row), PhaseSection::Aura, _spell.AuraResolutionOrder, _spell.LocalizedAuraDescription());
  }

  void Add(SpellRowEntry row, PhaseSection section, int order, std::string description) {
    row.Section = section;
    // SortOrder already holds the tie break, and the factor keeps it within its order. At order 4
    // a level numbered 2 gives 38 and a locked row 41, both before the 48 of that level at order
    // 5.
    row.SortOrder += 10 * order;
    // Reads IsAura, so AddAura has to set it before calling Add.
    row.LocalDead = IsDead(row.LocalOwner, row.IsAura);
    row.RemoteDead = IsDead(row.RemoteOwner, row.IsAura);
    row.TooltipTitle = _spell.LocalizedName();
    row.TooltipDescription = description.empty() ? _spell.LocalizedDescription() : std::move(description);
    _entries.push_back(std::move(row));
  }

  static PhaseSection SectionOf(SpellDuelPhase phase) {
    // Whatever isn't PreDuel counts as PostDuel. Aura rows name their section themselves.
    return phase == SpellDuelPhase::PreDuel ? PhaseSection::PreDuel : PhaseSection::PostDuel;
  }

  // The aura of a summoning spell is that of its creature.
  bool IsDead(const Pawn* owner, bool isAura) const {
    if (!owner) return false;
    // Without a creature, or for a cast or impact, the owner's own life decides. Otherwise it is
    // enough that the owner's player has the creature among his pawns, even if the caster is dead.
    if (!isAura || !_spell.SummonPawnId || !*_spell.SummonPawnId) return !owner->IsAlive;
    for (const Pawn& pawn : _state.GetPlayerPawns(owner->PlayerId))
      if (pawn.IsSummon && *_spell.SummonPawnId == ChampionIdOf(pawn.Id)) return false;
    return true;
  }

  const GameState& _state;
  const Name _localPlayerId;
  const SpellSO& _spell;
  std::vector<SpellRowEntry>& _entries;
};

}  // namespace

std::vector<SpellRowEntry> BuildSpellOrder(const GameState& state, Name localPlayerId) {
  std::vector<SpellRowEntry> entries;
  for (const auto& [championId, pawns] : GroupByChampion(state))
    for (const SpellSO* spell : ResolveUpgradedSpells(pawns))
      SpellRows(state, localPlayerId, *spell, entries).AddFor(pawns);
  // Sections follow the order of the PhaseSection values. Being stable, the sort leaves equal rows
  // in the order of their champions and spells.
  std::ranges::stable_sort(entries, {}, [](const SpellRowEntry& row) { return std::pair(row.Section, row.SortOrder); });
  return entries;
}

}  // namespace match
