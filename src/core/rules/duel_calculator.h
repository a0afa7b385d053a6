#pragma once
// Who is stronger, and what a duel of two pawns comes to. Changes nothing.

#include "core/model/pawn.h"

namespace core {

struct DuelResult {
  std::optional<base::Name> WinnerId;  // absent when both die
  bool BothDied = false;
  int Pawn1Score = 0;
  int Pawn2Score = 0;
};

struct DuelCalculator {
  static constexpr int winAllDuelsScore = 99;
  static int GetEffectiveDuelScore(const Pawn& pawn);
  static int GetDuelStrength(const Pawn& pawn);  // the same, or the score above for a pawn that wins all duels
  static DuelResult ResolveDuel(const Pawn& pawn1, const Pawn& pawn2);
};

}  // namespace core
