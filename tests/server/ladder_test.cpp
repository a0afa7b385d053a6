/*
 * Checks ranks, pages and seasons by setting ratings through server commands and reading the
 * answers as clients. LadderClients joins request and answer in one call: Page and OwnProfile read
 * theirs into typed records, while Ladder and Claim return plain JSON. A player gets onto the
 * ladder here by a rating command, so the cases set ratings before they look at ranks. The last
 * case starts a second server on the store of the first.
 */
#include <filesystem>

#include "base/random.h"
#include "base/text.h"
#include "clients.h"
#include "net/wire/profile_records.h"
#include "net/wire/ranking_records.h"

namespace {

struct LadderClients : Clients {
  using Clients::Clients;
  void Do(const std::string& command) { REQUIRE(server.Command(command) == "ok"); }
  Json Ladder(TestClient& asker) {
    Say(asker, R"({"action":"getRanking"})");
    return Hear(asker, "rankingResult");
  }
  net::RankingPageInfo Page(TestClient& asker, const std::string& keys) {
    // keys is pasted in behind a comma and may not be empty, or the JSON would end in a stray
    // comma.
    Say(asker, R"({"action":"getRanking","requestId":7,)" + keys + "}");
    net::RankingPageInfo page;
    REQUIRE(!base::ReadJson(Hear(asker, "rankingPage"), page));
    CHECK(page.requestId == 7);
    return page;
  }
  Json Claim(TestClient& asker, const std::string& seasonId) {
    Say(asker, R"({"action":"claimSeasonReward","seasonId":")" + seasonId + "\"}");
    return Hear(asker, "seasonRewardClaimed");
  }
  net::PlayerProfileInfo OwnProfile(TestClient& asker) {
    Say(asker, R"({"action":"getPlayerProfile"})");
    net::PlayerProfileAnswer answer;
    REQUIRE(!base::ReadJson(Hear(asker, "playerProfile"), answer));
    return answer.profile.value();
  }
};

std::string RanksOf(const net::RankingPageInfo& page) {
  return page.entries.empty() ? "" : base::Format("{0}-{1}", page.entries.front().rank, page.entries.back().rank);
}

}  // namespace

TEST_CASE("the ladder holds those who have played ranked, and no two share a rank") {
  LadderClients all;
  TestClient &ann = all.Enter("Ann"), &bob = all.Enter("Bob"), &cleo = all.Enter("Cleo");
  all.Do("rating Bob 120");
  Json ladder = all.Ladder(ann);
  CHECK((ladder["playerRank"].Int() == 0 && ladder["aroundPlayer"].Size() == 0 && ladder["totalPlayers"].Int() == 1));
  CHECK((ladder["onlineCount"].Int() == 3 && ladder["season"]["myTierIndex"].Int(-1) == -1));

  all.Do("rating Ann 120");
  all.Do("rating Cleo 121");
  CHECK(all.Ladder(cleo)["playerRank"].Int() == 1);
  // Ann and Bob share 120 behind Cleo's 121. Which of them is second isn't fixed, but the ranks 2
  // and 3 have to be used once each, so the sum is 5.
  CHECK(all.Ladder(ann)["playerRank"].Int() + all.Ladder(bob)["playerRank"].Int() == 2 + 3);
  CHECK(all.Ladder(bob)["season"]["myTierIndex"].Int() == 1);
  CHECK(all.OwnProfile(bob).rank == all.Ladder(bob)["playerRank"].Int());

  all.Drop(cleo);
  all.Say(ann, R"({"action":"getRanking","onlineOnly":true})");
  CHECK(all.Hear(ann, "onlineCount")["onlineCount"].Int() == 2);
}

TEST_CASE("pages of the ladder stay within it") {
  LadderClients all;
  TestClient& ann = all.Enter("Ann");
  all.Do("crowd 59");
  all.Do("rating Ann 1");
  // There are 60 players, with Ann last. An offset of 50 leaves 10 of the 25 asked for; -4 counts
  // as 0 and 9999 is cut to 50; 2147483647 plus 25 exceeds a 32-bit int and must still give an
  // empty page. Around Ann come the 12 ranks above her and her own.
  const std::pair<std::string, std::string> cases[] = {
      {R"("offset":0,"count":9)", "1-9"},      {R"("offset":50,"count":25)", "51-60"},
      {R"("offset":-4,"count":9999)", "1-50"}, {R"("offset":2147483647,"count":25)", ""},
      {R"("offset":3,"count":-1)", ""},        {R"("aroundUserId":")" + ann.userId + "\"", "48-60"},
      {R"("aroundUserId":"nobody")", ""},      {R"("search":"  ")", ""}};
  for (const auto& [keys, ranks] : cases) CHECK_MESSAGE(RanksOf(all.Page(ann, keys)) == ranks, keys);
  net::RankingPageInfo found = all.Page(ann, R"("search":"aNN")");
  CHECK((found.mode == "search" && found.totalPlayers == 60 && found.entries.at(0).userId == ann.userId));
}

TEST_CASE("a closed season pays once, to its player, and takes ratings halfway back") {
  LadderClients all;
  TestClient &ann = all.Enter("Ann"), &bob = all.Enter("Bob");
  all.Do("rating Ann 300");
  all.Do("season-close 60");
  Json ladder = all.Ladder(ann);
  REQUIRE(ladder["seasonRewards"].Size() == 1);
  CHECK((ladder["season"]["name"].Text() == "Saison 2" && !ladder["season"]["started"].Bool()));
  CHECK(ladder["topPlayers"].Items()[0]["rankedWins"].Int() == 1);
  net::PlayerProfileInfo profile = all.OwnProfile(ann);
  // Halfway from 300 to the starting 100 is 200; the closed season keeps its 300 in the profile's
  // list.
  CHECK((profile.eloRating == 200 && profile.seasonWins == 0 && profile.eloSeries.back().elo == 200));
  CHECK((profile.seasons.at(0).eloRating == 300 && profile.seasons[0].wins == 1 && profile.seasons[0].rank == 1));

  CHECK(!all.Claim(bob, "season-1")["success"].Bool());
  CHECK(!all.Claim(ann, "season-2")["success"].Bool());
  Json claim = all.Claim(ann, "season-1");
  CHECK((claim["success"].Bool() && claim["gold"].Int() == 3000));
  CHECK(all.Types(ann) == "inventoryResult xpGained levelUp currencyResult chestList ");
  CHECK(!all.Claim(ann, "season-1")["success"].Bool());
  CHECK(all.Ladder(ann)["seasonRewards"].Size() == 0);
}

TEST_CASE("a season whose end the server slept through closes when it starts") {
  server::Settings settings = Clients::Defaults();
  std::filesystem::path folder = std::filesystem::temp_directory_path() / ("quenvale-" + base::NewUuid());
  settings.store = (folder / "store.db").string();
  {
    LadderClients before(settings);
    before.Enter("Ann");
    before.Do("rating Ann 300");
  }
  *settings.startTime += std::int64_t{29} * 24 * 3'600'000;
  // The clock now starts 29 days later. That is 2,505,600,000 ms, more than a 32-bit int holds,
  // hence the int64_t at the front of the product. The first server was destroyed with its block,
  // before this one opens the same store.
  LadderClients after(settings);
  TestClient& bob = after.Enter("Bob");
  Json ladder = after.Ladder(bob);
  CHECK(ladder["season"]["seasonId"].Text() == "season-2");
  // Ann's 300 has already gone halfway back, though she hasn't connected since.
  CHECK(ladder["topPlayers"].Items()[0]["eloRating"].Int() == 200);
  std::filesystem::remove_all(folder);
}
