/*
 * Tests the progress and rewards of the levels whose messages begin with td. A single player
 * reports wins, claims rewards and asks for what is pending, each by one message and the answer of
 * the type that belongs to it.
 */
#include <doctest/doctest.h>

#include "server/clients.h"

namespace {

struct Defender : Clients {
  TestClient& ann = Enter("Ann");

  int Win(const std::string& level, int difficulty) {
    Say(ann,
        Json::Object({{"action", "submitTDLevelProgress"}, {"levelId", level}, {"difficulty", difficulty}}).Write());
    // The best difficulty on record after this report, not the one reported; -1 when the level has
    // none.
    return static_cast<int>(Hear(ann, "tdProgressUpdated")["tdDifficulty"].Int());
  }
  Json Claim(const std::string& level, int tier) {
    Say(ann, Json::Object({{"action", "claimTDReward"}, {"levelId", level}, {"tier", tier}}).Write());
    return Hear(ann, "tdRewardClaimed");
  }
  Json Get(const std::string& action, std::string_view answer) {
    Say(ann, Json::Object({{"action", action}}).Write());
    return Hear(ann, answer);
  }
  std::string Pending() { return Get("getTDRewards", "tdRewardConfig")["pendingTDRewards"].Write(); }
};

}  // namespace

TEST_CASE("the hardest win counts, and only on levels and tiers that exist") {
  Defender player;
  CHECK(player.Win("td-level-1", 1) == 1);
  CHECK(player.Win("td-level-1", 0) == 1);
  // Difficulty 4 isn't counted, so the 1 stays.
  CHECK(player.Win("td-level-1", 4) == 1);
  CHECK(player.Win("td-level-2", -3) == -1);
  CHECK(player.Win("nowhere", 0) == -1);
  // Entries of a batch follow the same rule as single reports.
  player.Say(player.ann, R"({"action":"submitTDLevelProgressBatch",
                             "entries":[{"levelId":"td-level-1","difficulty":1},{"levelId":"td-level-2","difficulty":0}]})");
  CHECK(player.Hear(player.ann, "tdProgressSynced")["completedTDLevels"].Write() ==
        R"({"td-level-1":1,"td-level-2":0})");
  // A win opens its own tier and those below it: difficulty 1 gives #0 and #1.
  CHECK(player.Pending() == R"(["td-level-1#0","td-level-1#1","td-level-2#0"])");
}

TEST_CASE("the reward of a first win is given once, and all of it") {
  Defender player;
  CHECK(!player.Claim("td-level-1", 3)["claimed"].Bool());
  player.Win("td-level-1", 3);
  Json claim = player.Claim("td-level-1", 3);
  CHECK(claim["claimed"].Bool());
  CHECK(claim["goldEarned"].Int() == 250);
  // Hear discards what came earlier, so the inventory must arrive after the claim's answer.
  CHECK(player.Hear(player.ann, "inventoryResult").Write().find("border_corde") != std::string::npos);
  CHECK(player.Get("getChests", "chestList")["chests"].Items()[1]["chestId"].Text() == "epic");  // behind level 2's

  auto gold = player.Get("getProfile", "profileResult")["gold"].Int();
  CHECK(gold >= 250);
  player.Win("td-level-1", 3);
  CHECK(!player.Claim("td-level-1", 3)["claimed"].Bool());
  CHECK(player.Get("getProfile", "profileResult")["gold"].Int() == gold);
  // Only tier 3 was claimed; winning again doesn't bring it back.
  CHECK(player.Pending() == R"(["td-level-1#0","td-level-1#1","td-level-1#2"])");
}
