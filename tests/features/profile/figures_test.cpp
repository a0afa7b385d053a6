/*
 * Checks the figures that a profile shows: win rates, the rating curve, the momentum of a match,
 * its key moments and its length. Dates are counted from one fixed now, which is also handed to
 * the rating curve, so the results do not depend on the day of the run. Both curves place their
 * points in shares of the drawing, hence the fractions.
 */
#include <doctest/doctest.h>

#include "base/date.h"
#include "features/profile/history/past_match.h"
#include "features/profile/history/profile_momentum.h"
#include "features/profile/overview/profile_rating_graph.h"
#include "features/profile/profile_style.h"

using namespace features;

namespace {

constexpr std::int64_t now = 1'900'000'000'000, day = 86'400'000;

std::string DaysAgo(int days) { return base::IsoText(now - days * day); }

}  // namespace

TEST_CASE("win rates round a half to the even neighbour") {
  CHECK(ProfileStyle::WinRate(7, 8) == 88);
  CHECK(ProfileStyle::WinRate(1, 8) == 12);
  CHECK(ProfileStyle::WinRate(3, 0) == 0);
}

TEST_CASE("a flat rating curve gets room above and below") {
  net::PlayerProfileInfo profile{.eloSeries = {{DaysAgo(3), 1000}, {DaysAgo(2), 1004}, {DaysAgo(1), 1002}}};
  RatingCurve curve = RatingCurve::Of(profile, RatingCurve::Season, now);
  REQUIRE(curve.points.size() == 3);
  // The ratings span 4 and get 15 of room on each side, 34 in all, so 1000 lies 15 above the
  // bottom.
  CHECK(curve.points[0].y == doctest::Approx(15.0 / 34));
  CHECK((curve.points[1].x == 0.5f && curve.change == 2));
}

TEST_CASE("the rating curve shows its period, and the ends of seasons within it") {
  net::PlayerProfileInfo profile;
  for (int days : {50, 30, 20, 12, 8, 2}) profile.eloSeries.push_back({DaysAgo(days), 200 - days});
  profile.seasons = {{.sealedAt = DaysAgo(10)}, {.sealedAt = "never"}, {.sealedAt = DaysAgo(40)}};
  // Points stand at equal distances, whatever days lie between them. The fortnight keeps 12, 8 and
  // 2; the season that ended 10 days ago lies halfway between the first two, at 0.5 of 2 steps,
  // which is 0.25. The week holds one point, too few for a curve.
  const struct {
    RatingCurve::Range range;
    std::size_t points;
    std::vector<float> seasonEnds;
  } cases[] = {{RatingCurve::Week, 0, {}},
               {RatingCurve::Fortnight, 3, {0.25f}},
               {RatingCurve::Season, 2, {}},
               {RatingCurve::SinceLastSeason, 5, {0.625f}},
               {RatingCurve::Always, 6, {0.1f, 0.7f}}};
  for (const auto& one : cases) {
    CAPTURE(one.range);
    RatingCurve curve = RatingCurve::Of(profile, one.range, now);
    CHECK(curve.points.size() == one.points);
    CHECK(curve.seasonEnds == one.seasonEnds);
  }
}

TEST_CASE("the swing of a match is its first largest jump, if that is large enough") {
  // The swing is the index of the value after the jump, or 0 for none. High values weigh less: 8,
  // 9, 10 has no swing, and in 0, 3, 2, 10 the last climb loses to the first.
  const struct {
    std::vector<float> momentum;
    std::size_t swing;
  } cases[] = {{{0, 0}, 0},    {{0, 2, -3}, 2}, {{0, 1, 1, 0}, 1}, {{0, 0.29f}, 0},
               {{0, 0.3f}, 1}, {{8, 9, 10}, 0}, {{0, 3, 2, 10}, 1}};
  for (const auto& one : cases) CHECK(MomentumCurve::Of(one.momentum, 0).swing == one.swing);

  MomentumCurve curve = MomentumCurve::Of(std::vector<float>{0, 2, -3}, 12);
  // 0.5 is the middle, and the largest amount, 3, fills 0.45 to either side: 0.5 + 0.45 * 2 / 3.
  CHECK(curve.points[1].y == doctest::Approx(0.8));
  CHECK(curve.points[2].y == doctest::Approx(0.05));
  CHECK(curve.TurnOf(curve.swing) == 12);
  CHECK(MomentumCurve::Of(std::vector<float>(9), 0).turns == 8);
}

TEST_CASE("the five weightiest moments are told in their order; of equal ones the earlier") {
  // Of the two Revives the one in turn 3 stays, of the two Evolves the one to level 3.
  auto told = KeyMoments::MostImportant({{.Turn = 9, .Kind = "Kill", .Target = "king"},
                                         {.Turn = 1, .Kind = "Summon"},
                                         {.Turn = 2, .Kind = "Evolve", .Level = 2},
                                         {.Turn = 7, .Kind = "Revive"},
                                         {.Turn = 3, .Kind = "Revive"},
                                         {.Turn = 4, .Kind = "Hook"},
                                         {.Turn = 5, .Kind = "Evolve", .Level = 3},
                                         {.Turn = 6, .Kind = "Death"},
                                         {.Turn = 8, .Kind = "Kill"}});
  CHECK(base::Join(told, "", [](const auto& moment) { return std::to_string(moment.Turn); }) == "35689");
  CHECK(KeyMoments::GoodForMe({.Kind = "Death", .ActorMine = false, .TargetMine = false}));
  CHECK(!KeyMoments::GoodForMe({.Kind = "Revive", .ActorMine = true, .TargetMine = false}));
}

TEST_CASE("a match lasts whole minutes, one at least") {
  // Half a minute would round to 0 and is raised to 1; 2.5 goes to 2 and 3.5 to 4, the even
  // neighbours.
  for (auto [seconds, minutes] : {std::pair(30, 1), {150, 2}, {210, 4}})
    CHECK(PastMatch::Minutes({.StartedAt = base::IsoText(now), .EndedAt = base::IsoText(now + seconds * 1000)}) ==
          minutes);
}
