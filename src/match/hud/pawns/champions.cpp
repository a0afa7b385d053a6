/*
 * Finds the catalogue entry behind a pawn on the board and draws from it what panels show: name,
 * spells, portrait. Every lookup goes through FindPawnSO, so a pawn without an entry gives null,
 * an empty list, its own name or an unchanged picture. The spells returned are pointers into the
 * entry's own list, not copies.
 */
#include "match/hud/pawns/champions.h"

#include <algorithm>

#include "content/catalogues.h"
#include "content/device/art.h"
#include "match/board/pawns/champion.h"

namespace match {

using content::PawnSO, content::SpellSO;

const PawnSO* FindPawnSO(const Pawn& pawn) {
  if (const PawnSO* champion = GetPawnSO(pawn)) return champion;
  // A champion's own id may end in a number, and an index may be a word.
  const content::PawnDatabase& pawns = content::Get().pawns;
  // The part up to the first underscore is dropped; without one, find gives npos, and npos + 1 is
  // 0, so nothing is cut.
  std::string_view id = pawn.Id.Text();
  id.remove_prefix(id.find('_') + 1);
  const PawnSO* whole = pawns.GetPawnById(Name::Find(id));
  // The longer id goes first: "blue_golem_2" is looked up as "golem_2" and only then as "golem".
  // The other way round, a champion whose own id ends in a number could be taken for another.
  return whole ? whole : pawns.GetPawnById(Name::Find(id.substr(0, id.rfind('_'))));
}

std::string ChampionName(const Pawn& pawn) {
  const PawnSO* champion = FindPawnSO(pawn);
  return champion ? champion->LocalizedName() : pawn.Name.String();
}

const SpellSO* FindSpellSO(const Pawn& pawn, Name spellId) {
  const PawnSO* champion = FindPawnSO(pawn);
  if (!champion) return nullptr;
  auto found = std::ranges::find(champion->spells, spellId, &SpellSO::Id);
  return found == champion->spells.end() ? nullptr : &*found;
}

std::vector<const SpellSO*> GetAllSpellSOs(const Pawn& pawn) {
  std::vector<const SpellSO*> slots;
  const PawnSO* champion = FindPawnSO(pawn);
  if (!champion) return slots;
  for (const SpellSO& spell : champion->spells) {
    // With spells A and B, where B upgrades A, the slots are {A, null} until the pawn's level
    // reaches B's RequiredLevel, then {B, null}. The null keeps each index equal to the authored
    // one.
    bool isUpgrade = std::ranges::count(champion->spells, spell.Id, &SpellSO::UpgradedBySpellId) > 0;
    const SpellSO* upgrade = FindSpellSO(pawn, spell.UpgradedBySpellId.value_or(Name()));
    bool isReplaced = upgrade && upgrade->RequiredLevel <= pawn.Level;
    slots.push_back(isUpgrade ? nullptr : isReplaced ? upgrade : &spell);
  }
  return slots;
}

const SpellSO* SignatureSpell(const Pawn& pawn) {
  const PawnSO* champion = FindPawnSO(pawn);
  if (!champion || champion->spells.empty()) return nullptr;
  // Projecting on IsPassive and looking for false finds the first spell that is not passive.
  auto cast = std::ranges::find(champion->spells, false, &SpellSO::IsPassive);
  return cast == champion->spells.end() ? &champion->spells.front() : &*cast;
}

bool IsChampionOf(const Pawn& pawn, Name playerId) {
  return pawn.PlayerId == playerId && !pawn.IsKing && !pawn.IsSummon;
}

void ShowPortrait(Ref<engine::Picture> picture, const Pawn& pawn) {
  const PawnSO* champion = FindPawnSO(pawn);
  if (!champion) return;
  if (auto portrait = content::Load(champion->GetPortrait(pawn.Level, pawn.SkinId))) SetSprite(picture, portrait);
}

void ShowLevel(Ref<Object> pips, EvolutionLevel level) {
  if (!pips) return;
  // A level with the value 2 turns on children 0 and 1 and turns off the rest.
  for (Object* pip : pips->Children()) pip->SetActive(pip->SiblingIndex() < static_cast<std::size_t>(level));
}

}  // namespace match
