#pragma once
// Reads out of a match what it adds to the achievements of its players: `RecordTurn` after every turn, in order and
// with the same tallies, then `RecordGameEnd` once.

#include "base/containers.h"
#include "core/achievements/achievement_tally.h"
#include "core/model/turn_result.h"

namespace core {

struct AchievementTurnAnalyzer {
  using Tallies = base::OrderedMap<AchievementTally, base::Name>;  // by player

  static void RecordTurn(const GameState& pre, const TurnResult& result, Tallies& tallies);
  static void RecordGameEnd(const GameState& final, Tallies& tallies);
  static AchievementTally& TallyFor(Tallies& tallies, base::Name playerId) { return tallies[playerId]; }

  // The champion that a pawn's template stands for, else "kyria_dog", "kyria_cat", "king" or the template itself.
  static std::string_view BaseTemplate(std::string_view pawnTemplate);
  static std::string_view CreditedChampion(
      std::string_view baseTemplate);  // creatures count for the one who calls them
};

}  // namespace core
