/*
 * Finds a pawn's catalogue record, mostly by the champion's name within its id.
 */
#include "match/board/pawns/champion.h"

#include "base/text.h"
#include "content/catalogues.h"

namespace match {

std::string_view ChampionIdOf(Name pawnId) {
  std::string_view id = pawnId.Text();
  std::size_t first = id.find('_'), last = id.rfind('_');
  if (first == id.npos) return id;
  // The last part is cut off only if it is a number: "p1_narkuss_0" has its underscores at 2 and
  // 10, which leaves 7 letters, while "queen" in "p1_ice_queen" stays.
  bool hasIndex = last != first && base::ParseNumber<int>(id.substr(last + 1));
  return id.substr(first + 1, hasIndex ? last - first - 1 : id.npos);
}

const content::PawnSO* GetPawnSO(const Pawn& pawn) {
  const content::PawnDatabase& pawns = content::Get().pawns;
  if (pawn.IsKing && pawns.kingPawn) return pawns.kingPawn;
  // A shadow takes its caster's record; if there is none, its own id is tried below.
  if (pawn.IsShadow && pawn.SummonOwnerPawnId)
    if (auto* caster = pawns.GetPawnById(Name::Find(ChampionIdOf(*pawn.SummonOwnerPawnId)))) return caster;
  Name championId = Name::Find(ChampionIdOf(pawn.Id));
  if (auto* summoning = pawn.IsSummon ? pawns.GetSpellSOBySummonPawnId(championId) : nullptr)
    return summoning->summonPawnSO;
  return pawns.GetPawnById(championId);
}

}  // namespace match
