#pragma once
// Ratings as the catalogue shows them: the fewer votes a puzzle has, the nearer it stands to the mean of the list.

#include "features/community/lists/puzzle_choice.h"

namespace features {

class CatalogRatings {
 public:
  static constexpr float InterestPrior = 10, DifficultyPrior = 8, FallbackMean = 50;
  static constexpr int NewForDays = 3;

  void RecomputeMeans(const PuzzleList& puzzles);
  float Stars(const core::PuzzleData& puzzle) const;       // 0 to 5; none without votes
  float Difficulty(const core::PuzzleData& puzzle) const;  // 0 to 100
  int MarksLit(const core::PuzzleData& puzzle) const;      // 1 to 5; none without votes

  static float Bayes(float value, int votes, float prior, float mean);
  static bool IsNew(const core::PuzzleData& puzzle);
  static std::string AgeText(const core::PuzzleData& puzzle);
  static std::string Votes(const core::PuzzleData& puzzle);

 private:
  float _interestMean = FallbackMean, _difficultyMean = FallbackMean;
};

}  // namespace features
