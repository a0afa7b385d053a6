#pragma once
// What the board shows of the pawns that the player's attention is on.

#include "content/pawns/pawn_so.h"
#include "match/hud/hud_focus.h"

namespace match {

struct ActionIconInfo;
class BoardRenderer;

ActionIconInfo PreviewIconOf(const content::SpellSO& spell);

// Of the hovered pawn, else of the selected one.
void UpdatePawnOutline(BoardRenderer& board, const HudFocus& focus, Color enemyColor);
// Over those that have plans: over all, or only over those in focus.
void RefreshActionPreviewIcons(BoardRenderer& board, const HudFocus& focus, bool showsAll);
void ClearActionPreviewIcons(BoardRenderer& board, const HudFocus& focus);

}  // namespace match
