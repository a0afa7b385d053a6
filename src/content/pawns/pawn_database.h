#pragma once
// The catalogue of champions and the king: lookups, and the pawns that a match starts with.

#include "content/lookup.h"
#include "content/pawns/pawn_so.h"

namespace content {

class PawnDatabase {
 public:
  Link<PawnSO> kingPawn;
  std::vector<Link<PawnSO>> allPawns;  // in the order in which screens show them; tower defence adds its enemies
  FIELDS(PawnDatabase, kingPawn, allPawns)

  const PawnSO* GetPawnById(base::Name pawnId) const;
  std::vector<const PawnSO*> Champions() const;              // of the collection, and nobody's summons
  const PawnSO* GetPawnByName(std::string_view name) const;  // as authored
  const SpellSO* GetSpellSOById(base::Name spellId) const;   // the king's too
  const SpellSO* GetSpellSOBySummonPawnId(base::Name summonPawnId) const;
  void Register(const PawnSO* pawn);                         // an enemy of tower defence, unless it is known
  void RefreshLookup() { _pawnLookup.Clear(); }  // after a change of `allPawns`

  // The skin whose animated splash replaces this picture. Of two the later one counts.
  const SkinSO* FindAnimatedBySplash(SpriteId splash) const;

  std::vector<core::PawnTemplate> GetAllPawnTemplates() const;
  std::optional<core::Pawn> CreatePawn(base::Name pawnId, base::Name playerId, core::Position position) const;
  core::Pawn CreateKing(base::Name playerId, core::Position position, base::Name skinId = {}) const;
  std::vector<core::Pawn> GetStarterPawnsForPlayer(base::Name playerId, bool isPlayer1) const;

 private:
  Lookup<PawnSO> _pawnLookup;
};

}  // namespace content
