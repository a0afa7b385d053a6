#pragma once
// What the puzzle opponent is given, and the switches of its judgement.

#include <vector>

#include "core/model/puzzle_data.h"

namespace core {

struct PuzzleAIConfig {
  int actionsPerTurn = 0;  // how many of its pawns may act in one turn
  int aiMaxEvaluations = 0;
  std::vector<PuzzleWinRuleData> winConditions;
  base::Name humanPlayerId = "player1";
};

struct PuzzleAISettings {
  bool KingRoomTerm = true;            // the king likes free tiles and distance
  bool AllyTargetedSpells = true;      // ally-only spells are aimed at allies
  bool AllyCanVacate = true;           // an ally that can walk does not hold a summon's tile
  bool DelayedSpellDodge = true;       // the human is expected to step out of delayed spells
  bool KingFleeOptions = true;         // and to run with the king
  bool PassiveWorstCase = true;        // a human who does nothing else may be the worst case, too
  bool ImmobilizeByTarget = true;      // holding a king is worth more than holding a summon
  bool PinnedKingInReachDoubled = true;
  bool SummonOntoEnemy = true;         // summons may be called onto enemies that they beat
  float SummonImmobilizeValue = 100;
};

}  // namespace core
