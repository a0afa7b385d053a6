/*
 * Checks the rules by which achievements are named, announced, sorted and measured. Lists are
 * built from Series entries and go through AchievementSelection, whose order is read back as a
 * line of ids. A selection refers to the entries of its view, so the view has to live as long, and
 * later changes to it show. Level and value are set separately, which lets a test make them
 * disagree.
 */
#include <doctest/doctest.h>

#include "base/text.h"
#include "features/achievements/achievement_text.h"
#include "features/achievements/tab/achievement_order.h"
#include "features/achievements/toast/achievement_notices.h"

using namespace features;

namespace {

net::AchievementEntry Series(std::string id, int level, std::int64_t value, std::string champion = "",
                             std::vector<std::int64_t> thresholds = {10, 50, 100}) {
  net::AchievementEntry entry{.id = std::move(id), .champion = std::move(champion), .level = level, .value = value};
  for (std::int64_t threshold : thresholds) entry.levels.push_back({.threshold = threshold});
  return entry;
}

std::string IdsOf(const AchievementSelection& some) {
  return base::Join(some.entries, " ", &net::AchievementEntry::id);
}

}  // namespace

TEST_CASE("an api is split by its spelling, but the catalogue knows better") {
  using Level = AchievementText::Level;
  // A number at the end is the level, ALL gives 0, and no such ending gives 1. _7 has nothing
  // before its number and so stays whole.
  for (auto [api, level] : {std::pair{"KTK_PUZZLES_10", Level{"KTK_PUZZLES", 10}},
                            {"STABLE_ALL", {"STABLE", 0}},
                            {"FIRST_GAME", {"FIRST_GAME", 1}},
                            {"_7", {"_7", 1}},
                            {"", {"", 0}}})
    CHECK_MESSAGE(AchievementText::SplitApi(api) == level, std::string(api));
  CHECK(AchievementText::Identify("GOB_BOOM_3") == Level{"GOB_BOOM_3", 1});
  CHECK(AchievementText::Identify("STABLE_ALL") == Level{"STABLE", 12});
  CHECK(AchievementText::Identify("NEWER_25") == Level{"NEWER", 25});
}

TEST_CASE("each achievement is announced once, and the one that matters most comes first") {
  // Of the three DUELS only the highest level is told, and WELCOME, which names no series, is left
  // out: eleven unlocks make eight notices.
  std::vector<net::AchievementUnlock> unlocks{
      {"NEWER", "NEWER_1", 1},   {"DUELS", "DUELS_25", 2},           {"DUELS", "DUELS_50", 3},
      {"", "WELCOME", 1},        {"DUELS", "DUELS_10", 1},           {"ORBS", "ORBS_5000", 4},
      {"ELO", "ELO_500", 5},     {"CROWNED", "CROWNED", 1},          {"REVIVE", "REVIVE_100", 6},
      {"TD_HELL", "TD_HELL", 1}, {"SECRET_BLITZ", "SECRET_BLITZ", 1}};
  auto api = [](const AchievementNotice& notice) { return notice.unlock.api; };
  CHECK(base::Join(AchievementNotice::Rank(unlocks), " ", api) ==
        "SECRET_BLITZ TD_HELL CROWNED ELO_500 REVIVE_100 ORBS_5000 DUELS_50 NEWER_1");
}

TEST_CASE("the closest goals come first, finished ones behind them, secrets last") {
  // near has 45 of 50 and leads; a and b tie at 1 of 10 and go by id. secret has 9 of 10 and still
  // comes last, because it is hidden.
  net::AchievementsView view{.achievements = {Series("secret", 0, 9), Series("full", 3, 100), Series("b", 0, 1),
                                              Series("near", 1, 45), Series("a", 0, 1)}};
  view.achievements[0].hidden = true;
  AchievementSelection all = AchievementSelection::Of(view).SortClosest();
  CHECK(IdsOf(all) == "near a b full secret");
  CHECK(IdsOf(all.Passing(AchievementFilter::InProgress)) == "near a b secret");
  CHECK(IdsOf(all.Passing(AchievementFilter::Done)) == "near full");
  CHECK((all.Unlocked() == 2 && all.LevelsReached() == 4 && all.Levels() == 15));
}

TEST_CASE("champions stand in the catalogue's order, and the one closest to a level is chosen") {
  net::AchievementsView view{.achievements = {Series("1", 0, 0, "zed"), Series("2", 0, 0, "huz"),
                                              Series("3", 0, 1, "abe", {1}), Series("4", 0, 0, "jeel")}};
  AchievementSelection all = AchievementSelection::Of(view);
  // wakz has no entry and drops out; abe and zed are not in the given order and follow by name.
  std::vector<std::string> order = all.ChampionOrder({"jeel", "wakz", "huz"});
  CHECK(base::Join(order, " ") == "jeel huz abe zed");
  CHECK(all.ClosestChampion(order) == "jeel");
  view.achievements[1].value = 2;
  CHECK(all.ClosestChampion(order) == "huz");
}

TEST_CASE("every level has an equal part of the track") {
  // Level 1 of 3 and half the way from 10 to 50: (1 + 0.5) / 3.
  CHECK(TrackShare(Series("", 1, 30)) == doctest::Approx(0.5));
  // 70 is beyond 50, but the level is still 1, so its part is full and no more: (1 + 1) / 3.
  CHECK(TrackShare(Series("", 1, 70)) == doctest::Approx(2. / 3));
  CHECK(TrackShare(Series("", 3, 100)) == 1);
  CHECK(TrackShare(Series("", 0, 1, "", {1})) == 0);
  CHECK(TrackShare(Series("", 0, 5, "", {})) == 0);
}
