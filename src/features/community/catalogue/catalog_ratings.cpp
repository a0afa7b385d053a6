/*
 * Turns raw votes into the stars, marks, age and vote texts of a puzzle. RecomputeMeans has to run
 * whenever the list changes, because Stars, Difficulty and MarksLit pull each rating towards the
 * means it stores. The age functions use the server's clock and need no state.
 */
#include "features/community/catalogue/catalog_ratings.h"

#include <cmath>

#include "features/community/puzzle_social_util.h"
#include "features/community/puzzle_words.h"
#include "net/connection/server_clock.h"

namespace features {
namespace {

using core::PuzzleData, ui::Loc;

// Puzzles without votes or with a rating of 0 are left out, and each of the others weighs the same
// however many votes it has: 80, 40 and one unrated give 60. With none left the mean is 50.
float MeanOf(const PuzzleList& puzzles, float PuzzleData::*rating) {
  float sum = 0, count = 0;
  for (const PuzzleData& puzzle : puzzles)
    if (puzzle.RatingsCount >= 1 && puzzle.*rating > 0) {
      sum += puzzle.*rating;
      ++count;
    }
  return count > 0 ? sum / count : CatalogRatings::FallbackMean;
}

std::optional<std::int64_t> DaysSincePublication(const PuzzleData& puzzle) {
  auto when = PuzzleSocialUtil::TryParseUtc(PuzzleWords::PublicationDate(puzzle));
  if (!when) return std::nullopt;
  // Whole periods of 24 hours, not calendar days: 47 hours give 1. A publication date ahead of the
  // server's clock counts as 0.
  return std::max<std::int64_t>((net::ServerClock::NowUtc() - *when) / 86'400'000, 0);
}

}  // namespace

void CatalogRatings::RecomputeMeans(const PuzzleList& puzzles) {
  _interestMean = MeanOf(puzzles, &PuzzleData::RatingInterest);
  _difficultyMean = MeanOf(puzzles, &PuzzleData::RatingDifficulty);
}

// The prior acts as that many extra votes at the mean. A value of 90 from 2 votes, with prior 10
// and mean 50, gives (180 + 500) / 12, about 56.7; without votes the result is the mean itself.
// The prior must be above 0, or no votes would divide by zero.
float CatalogRatings::Bayes(float value, int votes, float prior, float mean) {
  auto weight = static_cast<float>(std::max(votes, 0));
  return (weight * value + prior * mean) / (weight + prior);
}

float CatalogRatings::Stars(const PuzzleData& puzzle) const {
  if (puzzle.RatingsCount < 1) return 0;
  float interest = Bayes(puzzle.RatingInterest, puzzle.RatingsCount, InterestPrior, _interestMean);
  return std::clamp(PuzzleSocialUtil::OutOfFive(interest), 0.0f, 5.0f);
}

float CatalogRatings::Difficulty(const PuzzleData& puzzle) const {
  return Bayes(puzzle.RatingDifficulty, puzzle.RatingsCount, DifficultyPrior, _difficultyMean);
}

int CatalogRatings::MarksLit(const PuzzleData& puzzle) const {
  if (puzzle.RatingsCount < 1) return 0;
  // Rounded up, so 2.1 out of five lights 3 marks, and a puzzle with votes lights at least one.
  return static_cast<int>(std::clamp(std::ceil(PuzzleSocialUtil::OutOfFive(Difficulty(puzzle))), 1.0f, 5.0f));
}

bool CatalogRatings::IsNew(const PuzzleData& puzzle) {
  auto days = DaysSincePublication(puzzle);
  // Still true until four full days have passed, as the days are rounded down. A puzzle without a
  // readable date is not new.
  return days && *days <= NewForDays;
}

std::string CatalogRatings::AgeText(const PuzzleData& puzzle) {
  auto days = DaysSincePublication(puzzle);
  if (!days) return "-";
  if (days == 0) return Loc::TOr("communitypz.age.today", "aujourd'hui");
  if (days == 1) return Loc::TOr("communitypz.age.yesterday", "hier");
  return Loc::TOr("communitypz.age.days", "il y a {0} j", *days);
}

std::string CatalogRatings::Votes(const PuzzleData& puzzle) {
  return PuzzleSocialUtil::PluralOr(puzzle.RatingsCount, "communitypz.votes", "{0} vote", "{0} votes");
}

}  // namespace features
