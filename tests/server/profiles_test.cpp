#include "base/text.h"
#include "duel_clients.h"
#include "net/wire/profile_records.h"
#include "server/store.h"
#include "store_file.h"

namespace {

struct ProfileClients : DuelClients {
  net::PlayerProfileAnswer ProfileOf(TestClient& asker, const std::string& userId = "") {
    Say(asker, R"({"action":"getPlayerProfile","userId":")" + userId + "\"}");
    net::PlayerProfileAnswer answer;
    REQUIRE(!base::ReadJson(Hear(asker, "playerProfile"), answer));
    return answer;
  }
  net::MatchHistoryPage HistoryOf(TestClient& asker, const std::string& keys = R"("lastKey":null)") {
    Say(asker, R"({"action":"getMatchHistory",)" + keys + "}");
    net::MatchHistoryPage page;
    REQUIRE(!base::ReadJson(Hear(asker, "matchHistory"), page));
    return page;
  }
  void Duel(const std::string& players, const std::string& annsOutcome) {
    REQUIRE(server.Command("duel " + players) == "ok");
    REQUIRE(server.Command("end Ann " + annsOutcome) == "ok");
  }
};

}  // namespace

TEST_CASE("a profile is told to anybody, under its real id") {
  ProfileClients all;
  TestClient &ann = all.Enter("Ann"), &bob = all.Enter("Bob");
  auto own = all.ProfileOf(ann).profile.value();
  CHECK((own.userId == ann.userId && own.isSelf && own.games == 0 && own.rank == 0));
  CHECK(own.createdAt.starts_with("2023-11-14"));
  all.Drop(bob);
  auto others = all.ProfileOf(ann, bob.userId).profile.value();
  CHECK((others.username == "Bob" && !others.isSelf && !others.online && others.throneChampions));
  CHECK(!all.ProfileOf(ann, "nobody").found);
}

TEST_CASE("results add up to form and streaks") {
  ProfileClients all;
  TestClient &ann = all.Enter("Ann"), &bob = all.Enter("Bob");
  for (const char* outcome : {"win", "win", "draw", "loss", "win"}) all.Duel("Ann Bob", outcome);
  auto profile = all.ProfileOf(ann).profile.value();
  CHECK(base::Join(profile.form, "") == "WLDWW");
  CHECK((profile.games == 5 && profile.wins == 3 && profile.bestStreak == 2 && profile.currentStreak == 1));
  CHECK((profile.champions.at(0).games == 5 && profile.champions[0].draws == 1 && profile.champions[0].losses == 1));
  CHECK(profile.eloSeries.empty());
  CHECK(base::Join(all.ProfileOf(bob).profile->form, "") == "LWDLL");
}

TEST_CASE("a history comes in pages, the latest first, and ends without an empty one") {
  ProfileClients all;
  TestClient& ann = all.Enter("Ann");
  for (int i = 0; i < 4; ++i) all.Duel("Ann bot", i == 3 ? "win" : "loss");
  auto first = all.HistoryOf(ann, R"("filter":"casual","limit":2)");
  CHECK((first.userId == ann.userId && first.filter == "casual" && first.matches.size() == 2));
  CHECK((first.matches[0].Won() && first.matches[0].VsBot && !first.matches[1].Won()));
  auto second = all.HistoryOf(ann, R"("limit":2,"lastKey":")" + first.lastKey + "\"");
  CHECK((second.matches.size() == 2 && second.matches[0].SortKey == "2" && second.lastKey.empty()));
  CHECK(all.HistoryOf(ann, R"("filter":"ranked")").matches.empty());
  CHECK(all.HistoryOf(ann, R"("lastKey":"2147483647")").matches.size() == 4);
}

TEST_CASE("both players of a duel find it from their own side") {
  ProfileClients all;
  TestClient &ann = all.Enter("Ann"), &bob = all.Enter("Bob");
  REQUIRE(all.server.Command("past Ann 3 Bob") == "ok");
  auto page = all.HistoryOf(ann, R"("filter":"ranked")");
  const net::MatchHistoryEntry& hers = page.matches.at(0);
  const net::MatchHistoryEntry his = all.HistoryOf(bob, R"("filter":"ranked")").matches.at(0);
  CHECK((hers.GameId == his.GameId && hers.OpponentName == "Bob" && page.opponentAvatars.contains(bob.userId)));
  CHECK((hers.MyPawns == his.OpponentPawns && hers.MyKills == his.OpponentKills));
  REQUIRE(std::ssize(hers.Momentum) == hers.TurnCount + 1);
  CHECK(std::ranges::equal(hers.Momentum, his.Momentum, {}, std::negate()));
  CHECK(hers.PawnStats.size() == 2 * hers.MyPawns.size());

  auto profile = all.ProfileOf(ann).profile.value();
  CHECK((hers.EloAfter == profile.eloRating && profile.eloSeries.back().elo == profile.eloRating));
  CHECK((profile.eloSeries.size() == page.matches.size() + 1 && profile.rank > 0 && profile.totalRanked == 2));
  CHECK(std::ranges::any_of(profile.champions, [](const auto& one) { return one.eternals.contains("casts"); }));
  all.Say(ann, R"({"action":"getReplay","gameId":")" + hers.GameId + "\"}");
  CHECK(all.Hear(ann, "replayData")["replay"].Exists());
}

TEST_CASE("a page of the history ends early after endless duels") {
  StoreFile file;
  std::string token;
  {
    Clients clients(file.Settings());
    token = clients.Enter("Ann").idToken;
    clients.server.Command("past Ann 4 bot");
  }
  {
    server::Store store(file.path);
    for (const std::string& id : store.Ids("match")) {
      auto match = store.Load<core::MatchRecord>("match", id).value();
      match.TurnCount = 3000;
      store.Save("match", id, match);
    }
  }
  Clients clients(file.Settings());
  TestClient& ann = clients.Return(token);
  clients.Say(ann, R"({"action":"getMatchHistory"})");
  Json page = clients.Hear(ann, "matchHistory");
  CHECK(page["matches"].Size() == 2);
  clients.Say(ann, Json::Object({{"action", "getMatchHistory"}, {"lastKey", page["lastKey"]}}).Write());
  Json last = clients.Hear(ann, "matchHistory");
  CHECK((last["matches"].Size() == 2 && last["lastKey"].Text().empty()));
}
