#pragma once
// How the draft names and shows a champion.

#include "content/pawns/pawn_so.h"
#include "menu/common.h"

namespace menu {

using Champion = const content::PawnSO*;

Champion FindChampion(base::Name pawnId);
std::string NameOf(Champion champion);   // its id, if it has no name
std::string ClassOf(Champion champion);
Ref<Sprite> PortraitOf(Champion champion);

}  // namespace menu
