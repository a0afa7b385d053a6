/*
 * Registers the component types of the pawn panels with the engine in one call, the columns and
 * hover first, then the sheets and revival panels.
 */
#include "match/hud/pawns/pawns_setup.h"

#include "match/hud/pawns/pastille.h"
#include "match/hud/pawns/pawn_hover.h"
#include "match/hud/pawns/pawn_sheets.h"

namespace match {

void RegisterPawnPanels() {
  engine::Register<Pastille, PastilleColumn, PastilleColumnFit, PawnColumns, PawnHover>();
  engine::Register<PawnSheets, PawnCard, PawnInfoPanel, EvolutionButtons, SpellPanel>();
  engine::Register<ReviveSlot, KingRevivePanel, LyeGaiaSpell3Panel>();
}

}  // namespace match
