/*
 * Checks the achievement catalogue as data, then the ways to look things up in it and the small
 * classes that count towards it. Stat names tie these together: a tally collects numbers under
 * them, the catalogue finds achievements by them, and NewlyReached turns totals into the names of
 * levels. Champion challenges have a separate ladder, computed from a base number.
 */
#include <doctest/doctest.h>

#include "base/text.h"
#include "core/achievements/achievement_tally.h"
#include "core/achievements/champion_challenges.h"

using namespace core;
using Catalog = AchievementCatalog;

TEST_CASE("the achievements are all there, each level with a name of its own") {
  std::map<std::string_view, int> tiers;
  Catalog::Ids ids, apis, stats;
  int steam = 0, reported = 0;
  for (const AchievementDef& def : Catalog::All()) {
    CAPTURE(def.Id);
    CHECK(ids.insert(def.Id).second);
    // Tested both ways: a champion's achievement must name a real champion, and one of another
    // category must not.
    CHECK((def.Category == "champion") == Catalog::Game::IsChampion(def.Champion));
    CHECK(Catalog::Find(def.Id) == &def);
    stats.insert(def.Stat);
    CHECK(def.Hidden == (def.Category == "secrets"));
    reported += def.ClientReported;
    // Starting at zero makes the first threshold at least 1, so that a total of nothing reaches no
    // level. The later ones must rise strictly.
    std::int64_t before = 0;
    for (const AchievementLevel& level : def.Levels) {
      // The set is shared by all achievements, so a level's name must differ from those of other
      // achievements as well.
      CHECK(apis.insert(level.Api).second);
      CHECK(level.Threshold > before);
      before = level.Threshold;
      ++tiers[level.Tier];
      steam += level.Steam;
    }
  }
  CHECK(ids.size() >= 132);
  CHECK(apis.size() >= 488);
  // Achievements may share a stat, as two do with "td_won", so there can be fewer stats than ids.
  CHECK(stats.size() >= 130);
  for (auto [tier, atLeast] : std::initializer_list<std::pair<std::string_view, int>>{
           {"bronze", 113}, {"argent", 133}, {"or", 124}, {"legende", 105}, {"secret", 12}, {"enfer", 1}})
    CHECK(tiers[tier] >= atLeast);
  // The lookups above would add a missing tier to the map, but its count of zero fails there. Six
  // entries therefore mean that there is no seventh tier.
  CHECK(tiers.size() == 6);
  CHECK(steam >= 106);
  CHECK(reported >= 5);
  CHECK(Catalog::All().front().Id == "WELCOME");
  CHECK(Catalog::All().back().Category == "secrets");
}

TEST_CASE("levels are found by their names") {
  auto describe = [](std::string_view api) {
    Catalog::LevelPlace place = Catalog::TryFindLevel(api);
    if (!place) return std::string("none");
    const AchievementLevel& level = place.def->Levels[place.index];
    return base::Format("{0} {1} {2} {3} {4}", place.def->Id, level.Threshold, level.Tier, level.Stars,
                        level.StarGroup);
  };
  CHECK(describe("KTK_PUZZLES_10") == "KTK_PUZZLES 10 argent 3 0");
  CHECK(describe("NARKUSS_KILLS_100") == "NARKUSS_KILLS 100 or 1 1");
  CHECK(describe("WELCOME") == "WELCOME 1 bronze 0 0");
  CHECK(describe("EMOTES_ALL") == "EMOTES 9 legende 3 0");
  // LEVEL is the id of an achievement and not the name of one of its levels, so it is not found
  // here, though Find knows it below.
  CHECK(describe("LEVEL") == "none");
  CHECK(Catalog::Find("") == nullptr);
  CHECK(Catalog::ForStat("td_won").size() == 2);
  CHECK(Catalog::ForStat("kills.huz")[0]->Id == "HUZ_KILLS");
  CHECK(Catalog::ForStat("ev.SECRET_FARM_CHOIR")[0]->ClientReported);
  CHECK(Catalog::ForStat("wins").empty());
  int reached[] = {9, 10, 50, 1000};
  // Each value is overwritten by the number of its level: 9 reaches none, 10 the first, 50 the
  // third and 1000 the fifth.
  for (int& value : reached) value = Catalog::Find("LEVEL")->LevelFor(value);
  CHECK(std::vector(reached, reached + 4) == std::vector{0, 1, 3, 5});
}

TEST_CASE("levels are reached, with fewer champions where some are hidden") {
  auto reached = [](const StatTotals& stats, const Catalog::Ids& unlocked = {}, const Catalog::Ids& hidden = {}) {
    return base::Join(Catalog::NewlyReached(stats, unlocked, hidden), " ");
  };
  CHECK(reached({}) == "");
  CHECK(reached({{"td_won", 0}}) == "");
  CHECK(reached({{"td_won", 3}}) == "TD_FIRST TD_ALL");
  // Levels unlocked earlier are left out of the answer, although the total still reaches them.
  CHECK(reached({{"td_won", 3}}, {"TD_FIRST"}) == "TD_ALL");
  CHECK(reached({{"champions_owned", 10}}) == "STABLE_5 STABLE_8");
  // Ten champions are too few for STABLE_11 and STABLE_ALL as long as all can be had. Hiding two
  // lowers both thresholds to within reach of ten.
  CHECK(reached({{"champions_owned", 10}}, {}, {"huz", "joel"}) == "STABLE_5 STABLE_8 STABLE_11 STABLE_ALL");
  // A hidden name that is no champion's lowers nothing. The answer does not follow the order of
  // the totals either, as ORBS_100 comes first.
  CHECK(reached({{"champions_owned", 10}, {"orbs", 100}}, {}, {"nobody"}) == "ORBS_100 STABLE_5 STABLE_8");
  Catalog::Ids all(Catalog::Game::Champions.begin(), Catalog::Game::Champions.end());
  CHECK(reached({{"tuto_champ_done", 1}}, {}, all) == "TUTO_CHAMP_1 TUTO_CHAMP_3 TUTO_CHAMP_7 TUTO_CHAMP_ALL");
}

TEST_CASE("a tally adds, raises and flags") {
  AchievementTally tally;
  tally.Inc("orbs", 0);
  CHECK(tally.IsEmpty());
  tally.Inc("orbs", 5);
  tally.Inc("orbs", -5);
  CHECK_FALSE(tally.IsEmpty());
  tally.Raise("elo_max", 3);
  tally.Raise("elo_max", 2);
  tally.Raise("low", -4);
  tally.Flag("SECRET_FLAWLESS");
  // A flag is kept among the raised values under "ev." and its name, where Get does not look.
  CHECK(tally.Get("ev.SECRET_FLAWLESS") == 0);
  // The lower 2 does not replace 3, while -4 is kept, as a first value is not measured against
  // zero.
  CHECK(tally.Max == StatTotals{{"elo_max", 3}, {"low", -4}, {"ev.SECRET_FLAWLESS", 1}});
}

TEST_CASE("three challenges for each champion, on a ladder of ten tiers") {
  // Required and not just checked, because the loop divides by three to find the champion:
  // challenges 3, 4 and 5 belong to champion 1.
  REQUIRE(ChampionChallenges::All.size() == 3 * Catalog::Game::Champions.size());
  for (std::size_t i = 0; i < ChampionChallenges::All.size(); ++i)
    CHECK(ChampionChallenges::All[i].Champion == Catalog::Game::Champions[i / 3]);
  CHECK(ChampionChallenges::All[0].Key() == "ch.narkuss.banana_kills");
  CHECK(ChampionChallenges::All[0].LocKey() == "eternal.narkuss.banana_kills");
  CHECK(base::Join(ChampionChallenges::For("kyria"), " ", &ChampionChallengeDef::Stat) ==
        "cat_paralyzed dog_kills charge_king");
  CHECK(ChampionChallenges::For("Kyria").empty());
  // With base 3 the first tier is at 3, the second at 9, the ninth at 300 and the tenth at 450. So
  // 449 is on tier 9 with 450 to come, and from 450 on the next threshold is -1, for none. Below
  // the first tier, also for negative values, tier and current threshold are 0.
  struct {
    std::int64_t value, base;
    int tier;
    std::int64_t next, current;
  } cases[] = {{0, 3, 0, 3, 0},       {3, 3, 1, 9, 3}, {449, 3, 9, 450, 300}, {450, 3, 10, -1, 450},
               {900, 3, 10, -1, 450}, {2, 1, 1, 3, 1}, {-5, 1, 0, 1, 0}};
  for (const auto& [value, base, tier, next, current] : cases) {
    CAPTURE(value);
    CHECK(ChampionChallenges::TierOf(value, base) == tier);
    CHECK(ChampionChallenges::NextThreshold(value, base) == next);
    CHECK(ChampionChallenges::CurrentThreshold(value, base) == current);
  }
}
