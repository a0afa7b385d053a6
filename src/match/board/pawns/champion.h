#pragma once
// Which record of the catalogue a pawn on a board was made from.

#include "content/pawns/pawn_so.h"
#include "match/common.h"

namespace match {

// None for a pawn that the catalogue doesn't know. Kings, shadows and summoned creatures have theirs, too.
const content::PawnSO* GetPawnSO(const Pawn& pawn);

// "narkuss" of "p1_narkuss_0", "ice_queen" of "p1_ice_queen".
std::string_view ChampionIdOf(Name pawnId);

}  // namespace match
