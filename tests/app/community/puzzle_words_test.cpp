/*
 * Checks the texts and numbers shown beside puzzles: ages, scores, objectives, and the order and
 * summary of comments. The cases sit close to the limits where a wording or a star changes. The
 * first test needs a running game for its language, which it switches at the end; the other two
 * work on plain data.
 */
#include "features/community/puzzle_words.h"

#include "app/community/in_community.h"
#include "base/date.h"
#include "engine/text/rich_text.h"
#include "features/community/comments/puzzle_comments_panel.h"
#include "features/community/comments/puzzle_comments_window.h"

using namespace features;
using Util = PuzzleSocialUtil;

namespace {

// Fractions of a minute survive, because the cast comes after the multiplication: 59.9 becomes
// 3,594,000 ms.
std::string MinutesAgo(double minutes) {
  return base::IsoText(base::UtcMilliseconds() - static_cast<std::int64_t>(minutes * 60'000));
}

}  // namespace

TEST_CASE("ages, counts and scores are worded for the player's language") {
  RunningGame game;
  // Ages are cut and not rounded, so 59.9 minutes are still 59. From 48 hours on days are counted,
  // and a time slightly ahead reads as now.
  for (auto [minutes, text] : {std::pair(-0.1, "à l'instant"),
                               {59.9, "il y a 59 min"},
                               {60, "il y a 1 h"},
                               {47.9 * 60, "hier"},
                               {48 * 60, "il y a 2 j"}})
    CHECK(Util::AgeText(MinutesAgo(minutes)) == text);
  CHECK(Util::AgeText("soon").empty());
  CHECK(PuzzleCommentsPanel::FormatWhen("2020-03-05T12:00:00Z", "") == "05/03/2020");
  // A puzzle stops being new at 96 hours, which is four days.
  CHECK(CatalogRatings::IsNew({.PublishedAt = MinutesAgo(95 * 60)}));
  CHECK_FALSE(CatalogRatings::IsNew({.PublishedAt = MinutesAgo(96 * 60)}));
  CHECK(CatalogRatings::AgeText({}) == "-");
  CHECK((Util::DifficultyLevel(25) == 1 && Util::DifficultyLevel(84.9f) == 3));
  // The second number is the star, counted from 0, and its fill goes in halves: 2.25 leaves a
  // quarter for star 2, which rounds to 0, while 2.75 fills it and 3.3 gives star 3 a half.
  CHECK((Util::StarFill(2.25f, 2) == 0 && Util::StarFill(2.75f, 2) == 1 && Util::StarFill(3.3f, 3) == 0.5f));
  // The emoji, the outer spaces and the invisible variation selector go; the plain heart stays.
  CHECK(Util::StripEmoji(" \U0001F600 ♥\uFE0F ") == "♥");
  // The text itself is escaped, so that a typed tag can't act inside the colour tags.
  CHECK(PuzzleWords::Highlight("<b>", ui::Rgb(0xF0CF7A)) == "<color=#F0CF7A>" + engine::EscapeRich("<b>") + "</color>");

  using enum core::PuzzleWinConditionType;
  CHECK(PuzzleWords::ObjectiveText({.WinConditions = {}, .TurnLimit = 2}) == "Tuer le roi en 2 tours");
  CHECK(PuzzleWords::ObjectiveText({.WinConditions = {{SurviveNTurns}}, .TurnLimit = 5}) == "Survivre 5 tours");
  CHECK(PuzzleWords::ObjectiveText({.WinConditions = {{CollectNOrbs}}, .TurnLimit = 1}) ==
        "Ramasser 1 point d'énergie (1 tour max)");

  // Zero takes the singular in French and the plural in English, and the decimal sign changes with
  // the language too.
  CHECK(Util::FormatDecimal(3.46f) + PuzzleWords::Turns(0) == "3,50 tour");
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::English);
  CHECK(Util::FormatDecimal(3.46f) + PuzzleWords::Turns(0) == "3.50 turns");
}

TEST_CASE("few votes stay near the mean of the list") {
  CatalogRatings ratings;
  core::PuzzleData liked{.RatingsCount = 3, .RatingInterest = 90}, hard{.RatingsCount = 1, .RatingDifficulty = 100};
  // An interest of 90 out of 100 would be 4.5 of 5 stars, but three votes pull it just part of the
  // way from the default mean.
  CHECK(ratings.Stars(liked) == doctest::Approx(2.96).epsilon(0.002));
  CHECK(ratings.MarksLit(hard) == 3);
  ratings.RecomputeMeans({liked, hard, {.RatingInterest = 10}});
  // The mean is now 90 itself, so nothing pulls it down. The interest of 10 doesn't count, as that
  // puzzle has no votes.
  CHECK(ratings.Stars(liked) == doctest::Approx(4.5));
  CHECK(ratings.MarksLit(hard) == 5);
  // Without votes the result is 0, not the mean.
  CHECK((ratings.Stars({}) == 0 && ratings.MarksLit({}) == 0));
}

TEST_CASE("comments are sorted by date or interest, and summed up where the puzzle isn't known") {
  using Window = PuzzleCommentsWindow;
  Window::Comments comments{{.username = "a", .interest = 80, .ratedAt = "2024-01-01"},
                            {.username = "b", .difficulty = 50},
                            {.username = "c", .interest = 60, .ratedAt = "2024-01-02"},
                            {.username = "d", .interest = 100, .ratedAt = "2024-01-02"}};
  auto order = [&](Window::Sort sort) {
    return base::Join(Window::Sorted(comments, sort), "", &net::PuzzleCommentInfo::username);
  };
  CHECK(order(Window::Sort::Recent) == "cbda");
  // The comment without an interest comes last in both directions, so turning the order round
  // doesn't bring b to the front.
  CHECK(order(Window::Sort::Best) == "dacb");
  CHECK(order(Window::Sort::Worst) == "cadb");
  PuzzleRatingSummary summary = Window::Summary(nullptr, comments);
  // Each mean leaves out comments without that score: (80 + 60 + 100) / 3 = 80 for interest, and b
  // alone gives the difficulty. The votes are the three with an interest, not the four comments.
  CHECK((summary.interest == 80 && summary.difficulty == 50 && summary.votes == 3));
  core::PuzzleData known{.RatingsCount = 12, .RatingInterest = 40};
  // A known puzzle brings its own count, which goes before what the comments add up to.
  CHECK(Window::Summary(&known, comments).votes == 12);
}
