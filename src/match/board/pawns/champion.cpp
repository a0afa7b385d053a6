#include "match/board/pawns/champion.h"

#include "base/text.h"
#include "content/catalogues.h"

namespace match {
namespace {

const content::PawnSO* FindSummoned(const content::PawnDatabase& pawns, Name championId) {
  for (const content::PawnSO* champion : pawns.allPawns)
    for (const content::SpellSO& spell : champion->spells)
      if (spell.summonPawnSO && spell.summonPawnSO->pawnId == championId) return spell.summonPawnSO;
  return nullptr;
}

}  // namespace

std::string_view ChampionIdOf(Name pawnId) {
  std::string_view id = pawnId.Text();
  std::size_t first = id.find('_'), last = id.rfind('_');
  if (first == id.npos) return id;
  bool hasIndex = last != first && base::ParseNumber<int>(id.substr(last + 1));
  return id.substr(first + 1, hasIndex ? last - first - 1 : id.npos);
}

const content::PawnSO* GetPawnSO(const Pawn& pawn) {
  const content::PawnDatabase& pawns = content::Get().pawns;
  if (pawn.IsKing && pawns.kingPawn) return pawns.kingPawn;
  if (pawn.IsShadow && pawn.SummonOwnerPawnId)
    if (auto* caster = pawns.GetPawnById(Name::Find(ChampionIdOf(*pawn.SummonOwnerPawnId)))) return caster;
  Name championId = Name::Find(ChampionIdOf(pawn.Id));
  const content::PawnSO* summoned = pawn.IsSummon ? FindSummoned(pawns, championId) : nullptr;
  return summoned ? summoned : pawns.GetPawnById(championId);
}

}  // namespace match
