#pragma once
// How the visuals of a spell fit in among tiles, pawns and badges.

#include "content/spells/spell_visual.h"
#include "match/playback/stage.h"

namespace match::playback {

int ComputeVisualSortingOrder(int pawnSortingOrder, content::SpellVisualPlane plane);
void ApplyVisualTint(Object& visual, Color tint);  // white: as it is
// For a visual of several pieces that stand before and behind the pawn of the tile: their names say where.
void ApplyPerChildPositionSorting(const Stage& stage, Object& visual, Position tile);
// A visual in front of pawns hides their badges unless they step aside.
void DuckEffectsUnderVisual(const Stage& stage, content::SpellVisualPlane plane, Position tile, float seconds);

}  // namespace match::playback
