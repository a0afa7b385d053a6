#pragma once
// What the catalogue says of a pawn on the board, for the panels that show it.

#include "content/pawns/pawn_so.h"
#include "engine/ui/picture.h"
#include "match/common.h"

namespace match {

// Panels ask this one: it also knows pawns by an id that the board can't read.
const content::PawnSO* FindPawnSO(const Pawn& pawn);
std::string ChampionName(const Pawn& pawn);  // in the player's language
const content::SpellSO* FindSpellSO(const Pawn& pawn, Name spellId);

// One entry for each authored spell. An upgrade takes the place of its base once it is unlocked; its own stays empty.
std::vector<const content::SpellSO*> GetAllSpellSOs(const Pawn& pawn);
// What stands for a kind of enemy: its first spell that is cast, else its first one.
const content::SpellSO* SignatureSpell(const Pawn& pawn);

// Those of a player that are neither king nor summon, the fallen too.
bool IsChampionOf(const Pawn& pawn, Name playerId);

void ShowPortrait(Ref<engine::Picture> picture, const Pawn& pawn);  // without one the picture stays as it is
void ShowLevel(Ref<Object> pips, EvolutionLevel level);             // as many of its children

}  // namespace match
