/*
 * Looks up pawns, spells and skins in the catalogue and makes match pawns from them. Searches by
 * id go through a lookup over `allPawns`, which has to be cleared when that list changes; the
 * others walk the list. The king is kept apart from it, so a method that should cover him has to
 * ask for him separately. Links in the list may be empty and are skipped.
 */
#include "content/pawns/pawn_database.h"

#include "base/log.h"
#include "content/pawns/starters.h"

namespace content {
namespace {

// Stands in when the catalogue has no king, so that CreateKing can always return one.
core::Pawn FallbackKing(base::Name playerId, core::Position position) {
  core::Pawn king;
  king.Id = playerId.String() + "_king";
  king.Name = "King";
  king.PlayerId = playerId;
  king.Class = core::PawnClass::Combattant;
  king.IsKing = true;
  king.Position = position;
  king.Mobility = 2;
  king.DuelScore = 3;
  king.Health = 3;
  king.Spells = {core::Spell{.Id = "king_strike", .Name = "Royal Strike", .Range = 2}};
  return king;
}

template <class Matches>
const SpellSO* FindSpell(const PawnSO* pawn, Matches matches) {
  if (pawn)
    for (const SpellSO& spell : pawn->spells)
      if (matches(spell)) return &spell;
  return nullptr;
}
// Searches pawn by pawn with the overload above, and the first match in list order wins.
template <class Matches>
const SpellSO* FindSpell(const std::vector<Link<PawnSO>>& pawns, Matches matches) {
  for (const PawnSO* pawn : pawns)
    if (const SpellSO* spell = FindSpell(pawn, matches)) return spell;
  return nullptr;
}

}  // namespace

const PawnSO* PawnDatabase::GetPawnById(base::Name pawnId) const {
  return _pawnLookup.Find(pawnId, allPawns, &PawnSO::pawnId);
}

void PawnDatabase::Register(const PawnSO* pawn) {
  if (!pawn || GetPawnById(pawn->pawnId)) return;
  allPawns.push_back(pawn);
  // The check for a known pawn has just used the lookup, which must not outlive the longer list.
  RefreshLookup();
}

std::vector<const PawnSO*> PawnDatabase::Champions() const {
  std::vector<const PawnSO*> champions;
  // A pawn that some listed pawn's spell summons is left out. The king's spells are not asked.
  for (const auto& pawn : allPawns)
    if (pawn && !pawn->isKing && pawn->showInCollection && !GetSpellSOBySummonPawnId(pawn->pawnId))
      champions.push_back(&*pawn);
  return champions;
}

const PawnSO* PawnDatabase::GetPawnByName(std::string_view name) const {
  for (const PawnSO* pawn : allPawns)
    if (pawn && pawn->displayName == name) return pawn;
  return nullptr;
}

const SpellSO* PawnDatabase::GetSpellSOById(base::Name spellId) const {
  auto matches = [spellId](const SpellSO& spell) { return spell.Id == spellId; };
  const SpellSO* spell = FindSpell(allPawns, matches);
  // The king comes second, so a listed pawn's spell wins if both use the same id.
  return spell ? spell : FindSpell(kingPawn, matches);
}

const SpellSO* PawnDatabase::GetSpellSOBySummonPawnId(base::Name summonPawnId) const {
  return FindSpell(allPawns, [summonPawnId](const SpellSO& spell) { return spell.SummonPawnId == summonPawnId; });
}

const SkinSO* PawnDatabase::FindAnimatedBySplash(SpriteId splash) const {
  const SkinSO* found = nullptr;
  auto look = [&](const PawnSO* pawn) {
    if (pawn)
      for (const SkinSO& skin : pawn->skinAssets)
        if (skin.animatedSplash && skin.splashArt == splash) found = &skin;
  };
  // Without this, an empty picture would match animated skins that have no splash art.
  if (!splash) return nullptr;
  for (const PawnSO* pawn : allPawns) look(pawn);
  look(kingPawn);
  return found;
}

std::vector<core::PawnTemplate> PawnDatabase::GetAllPawnTemplates() const {
  std::vector<core::PawnTemplate> templates;
  for (const PawnSO* pawn : allPawns)
    if (pawn) templates.push_back(pawn->ToTemplate());
  return templates;
}

std::optional<core::Pawn> PawnDatabase::CreatePawn(base::Name pawnId, base::Name playerId,
                                                   core::Position position) const {
  if (const PawnSO* pawn = GetPawnById(pawnId)) return pawn->ToPawnModel(playerId, position);
  base::LogError("Pawn not found: " + pawnId.String());
  return std::nullopt;
}

core::Pawn PawnDatabase::CreateKing(base::Name playerId, core::Position position, base::Name skinId) const {
  // The built-in king has no skins, so `skinId` has no effect on him.
  return kingPawn ? kingPawn->ToPawnModel(playerId, position, skinId) : FallbackKing(playerId, position);
}

std::vector<core::Pawn> PawnDatabase::GetStarterPawnsForPlayer(base::Name playerId, bool isPlayer1) const {
  // The sides face each other along X: player 1 has its king at (1, 4) and its front at X 2, the
  // other player has (8, 4) and X 7.
  int home = isPlayer1 ? 1 : 8, front = isPlayer1 ? 2 : 7;
  const core::Position places[std::size(StarterPawnIds)] = {{home, 2}, {home, 6}, {front, 3}, {front, 5}, {home, 5}};

  std::vector<core::Pawn> pawns{CreateKing(playerId, {home, 4})};
  for (std::size_t i = 0; i < std::size(places); ++i) {
    const PawnSO* champion = GetPawnById(StarterPawnIds[i]);
    // Place and number both follow the index, so a missing champion leaves a gap and the others
    // keep their tiles and ids. SetUpMatch closes such gaps on the board.
    if (!champion) continue;
    core::Pawn& pawn = pawns.emplace_back(champion->ToPawnModel(playerId, places[i]));
    pawn.Id = pawn.Id.String() + "_" + std::to_string(i);
  }
  return pawns;
}

}  // namespace content
