/*
 * Works out who may be put in a puzzle team, from a table built once out of the pawn database. The
 * constructor passes each spell to Require, which keeps one parent and level per summoned
 * creature; the queries then look a creature up with Find and compare the entry with the team they
 * are given. A pawn without an entry is no summon and needs no parent. The database is held by
 * reference, so it must outlive this object.
 */
#include "features/puzzle_editor/draft/summon_rules.h"

#include "base/text.h"
#include "content/tower_defence/td_pawns.h"
#include "ui/loc/loc.h"

namespace features {

using content::PawnSO, content::SpellSO, core::PuzzlePawnData;

namespace {

base::Name ResolveSpellSummonId(const SpellSO& spell) { return spell.SummonPawnId.value_or(base::Name()); }

}  // namespace

// Everybody gives the king first, so on equal levels he comes before any other parent of the same
// creature.
SummonRules::SummonRules(const content::PawnDatabase& pawns) : _pawns(pawns) {
  for (const PawnSO* parent : Everybody())
    for (const SpellSO& spell : parent->spells) Require(*parent, spell);
}

std::vector<const PawnSO*> SummonRules::Everybody() const {
  std::vector<const PawnSO*> all{_pawns.kingPawn};
  all.insert(all.end(), _pawns.allPawns.begin(), _pawns.allPawns.end());
  std::erase(all, nullptr);
  return all;
}

// Of several who summon the same creature, the first to learn it is its parent.
void SummonRules::Require(const PawnSO& parent, const SpellSO& spell) {
  Requirement requirement{ResolveSpellSummonId(spell).String(), parent.pawnId.String(), spell.RequiredLevel};
  // An empty id means that the spell summons nothing, so it gets no entry.
  if (requirement.summonId.empty()) return;
  auto known = std::ranges::find(_summonRequirements, requirement.summonId, &Requirement::summonId);
  // The lowest level wins, and a tie leaves the earlier entry. If one parent learns the spell at
  // level 3 and a later one at level 2, the later one replaces it; at level 3 it would not.
  if (known == _summonRequirements.end()) _summonRequirements.push_back(requirement);
  else if (requirement.level < known->level) *known = requirement;
}

// The pointer leads into _summonRequirements, which grows only during construction, so it stays
// good for the queries.
const SummonRules::Requirement* SummonRules::Find(std::string_view summonId) const {
  auto found = std::ranges::find(_summonRequirements, summonId, &Requirement::summonId);
  return found == _summonRequirements.end() ? nullptr : &*found;
}

// One and the same pawn must meet all three conditions: a dead parent of high level and a living
// one of too low a level do not add up.
bool SummonRules::IsSummonParentSatisfied(const Requirement& requirement, const PuzzleTeam& team) {
  return std::ranges::any_of(team, [&](const PuzzlePawnData& pawn) {
    return pawn.PawnId == requirement.parentId && !pawn.StartsDead && pawn.Level >= requirement.level;
  });
}

bool SummonRules::IsPawnAvailable(std::string_view pawnId, const PuzzleTeam& team) const {
  if (pawnId.empty() || pawnId.starts_with(content::TdPawnPrefix) || (isHidden && isHidden(pawnId))) return false;
  const Requirement* requirement = Find(pawnId);
  return !requirement || IsSummonParentSatisfied(*requirement, team);
}

std::vector<std::string> SummonRules::AllAvailablePawnIds(const PuzzleTeam& team) const {
  std::vector<std::string> ids;
  // The king may also be listed in allPawns; the count keeps his id from appearing twice.
  for (const PawnSO* pawn : Everybody())
    if (std::string id = pawn->pawnId.String(); IsPawnAvailable(id, team) && std::ranges::count(ids, id) == 0)
      ids.push_back(id);
  return ids;
}

// Gives 1 or 2, never 0: without a living parent the answer is still 1, and taking the orphan away
// is left to the first loop of RemoveOrphansInList. Only the first living parent in the team is
// asked, and any of its spells learnt by its level may grant the second summon.
int SummonRules::GetSummonMaxCount(std::string_view summonId, const PuzzleTeam& team) const {
  const Requirement* requirement = Find(summonId);
  if (!requirement) return 1;
  auto parent = std::ranges::find_if(
      team, [&](const PuzzlePawnData& pawn) { return pawn.PawnId == requirement->parentId && !pawn.StartsDead; });
  if (parent == team.end()) return 1;
  auto grantsAnother = [&](const SpellSO& spell) {
    return spell.GrantsExtraSummon && spell.RequiredLevel <= parent->Level;
  };
  return std::ranges::any_of(ResolvePawnSO(parent->PawnId)->spells, grantsAnother) ? 2 : 1;
}

void SummonRules::RemoveOrphansInList(PuzzleTeam& team) const {
  // Going backwards by index means that an erase shifts only pawns already looked at. The limits
  // come afterwards, so they count just the summons that remain.
  for (auto i = std::ssize(team); i-- > 0;) {
    auto pawn = team.begin() + i;
    const Requirement* requirement = Find(pawn->PawnId);
    if (requirement && !IsSummonParentSatisfied(*requirement, team)) team.erase(pawn);
  }
  for (const Requirement& requirement : _summonRequirements)
    KeepNewest(team, requirement.summonId, GetSummonMaxCount(requirement.summonId, team));
}

// Erases from the front, so the order of the list stands for age: of three with a count of 2, the
// first goes. pawnId must not view a string inside the team, because erasing moves those strings.
void SummonRules::KeepNewest(PuzzleTeam& team, std::string_view pawnId, int count) {
  while (std::ranges::count(team, pawnId, &PuzzlePawnData::PawnId) > count)
    team.erase(std::ranges::find(team, pawnId, &PuzzlePawnData::PawnId));
}

const PawnSO* SummonRules::ResolvePawnSO(std::string_view pawnId) const {
  base::Name id = base::Name::Find(pawnId);
  if (!id) return nullptr;
  return _pawns.kingPawn && _pawns.kingPawn->pawnId == id ? _pawns.kingPawn.Get() : _pawns.GetPawnById(id);
}

bool SummonRules::IsKing(std::string_view pawnId) const {
  const PawnSO* pawn = ResolvePawnSO(pawnId);
  return pawn && pawn->isKing;
}

// The king's title comes before any name of his own; a pawn that is unknown or unnamed shows its
// raw id.
std::string SummonRules::PawnDisplayName(std::string_view pawnId) const {
  if (IsKing(pawnId)) return ui::Loc::TOr("puzzleeditor.board.king", "Roi");
  const PawnSO* pawn = ResolvePawnSO(pawnId);
  return pawn && !pawn->displayName.empty() ? pawn->LocalizedName() : std::string(pawnId);
}

std::string SummonRules::SummonShortLabel(std::string_view pawnId) {
  if (pawnId.empty()) return "?";
  // Keeps what follows the last underscore, unless nothing does: "summon_skeleton" becomes "Skel",
  // while "imp_" stays whole and becomes "Imp_".
  if (std::size_t last = pawnId.rfind('_'); last != pawnId.npos && last + 1 < pawnId.size())
    pawnId.remove_prefix(last + 1);
  return base::UpperFirst(base::Lower(base::CutToUtf16(pawnId, 4)));
}

}  // namespace features
