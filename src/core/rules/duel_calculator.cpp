/*
 * Computes how strong a pawn is in a duel and settles a duel of two, leaving both untouched. The
 * strength is the effective score, or a fixed 99 for a pawn that wins all duels.
 */
#include "core/rules/duel_calculator.h"

namespace core {

int DuelCalculator::GetEffectiveDuelScore(const Pawn& pawn) {
  int score = pawn.DuelScore + pawn.GetEffectValue(StatusEffectType::DuelBonus) -
              pawn.GetEffectValue(StatusEffectType::DuelMalus);
  // Doubled last, so a score of 3 with bonus 2 and malus 1 gives 8.
  return pawn.HasDoubledDuelScore() ? score * 2 : score;
}

int DuelCalculator::GetDuelStrength(const Pawn& pawn) {
  return pawn.HasEffect(StatusEffectType::WinAllDuels) ? winAllDuelsScore : GetEffectiveDuelScore(pawn);
}

DuelResult DuelCalculator::ResolveDuel(const Pawn& pawn1, const Pawn& pawn2) {
  DuelResult result{.Pawn1Score = GetDuelStrength(pawn1), .Pawn2Score = GetDuelStrength(pawn2)};
  bool firstWinsAll = pawn1.HasEffect(StatusEffectType::WinAllDuels);
  bool secondWinsAll = pawn2.HasEffect(StatusEffectType::WinAllDuels);
  // Against a pawn without the effect it beats any score, even a higher one.
  bool isSettled = firstWinsAll != secondWinsAll;
  // Two pawns that both win all duels meet here with 99 each and both die.
  result.BothDied = !isSettled && result.Pawn1Score == result.Pawn2Score;
  if (result.BothDied) return result;
  bool firstWins = isSettled ? firstWinsAll : result.Pawn1Score > result.Pawn2Score;
  result.WinnerId = firstWins ? pawn1.Id : pawn2.Id;
  return result;
}

}  // namespace core
