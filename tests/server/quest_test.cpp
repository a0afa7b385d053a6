#include "duel_clients.h"
#include "server/quests/quest_book.h"

namespace {

Json QuestOf(Clients& clients, TestClient& client, std::string_view templateId) {
  clients.Wait(0);
  clients.Types(client);
  clients.Say(client, R"({"action":"getQuests"})");
  Json answer = clients.Hear(client, "questsResult");
  for (const Json& quest : answer["quests"].Items())
    if (quest["TemplateId"].Text() == templateId) return quest;
  FAIL("no such quest");
  return {};
}

Json Claim(Clients& clients, TestClient& client, const Json& quest) {
  clients.Say(client, Json::Object({{"action", "claimQuestReward"}, {"questKey", quest["QuestKey"]}}).Write());
  return clients.Hear(client, "questClaimResult");
}

}  // namespace

TEST_CASE("a quest pays once, and only when it is complete; the balances follow later") {
  Clients clients;
  TestClient& ann = clients.Enter("Ann");
  clients.server.Command("quest Ann PLAY_GAMES 1");
  Json quest = QuestOf(clients, ann, "daily_play"), refusal = Claim(clients, ann, quest);
  CHECK(quest["Progress"].Write() == "1");
  CHECK(!refusal["success"].Bool());

  clients.server.Command("quest Ann PLAY_GAMES 5");
  Json paid = Claim(clients, ann, quest);
  CHECK(paid["success"].Bool());
  CHECK(paid["gold"].Int() == refusal["gold"].Int() + 40);
  CHECK(clients.Types(ann) == "");
  clients.Wait(1500);
  CHECK(clients.Hear(ann, "currencyResult")["gold"].Int() == paid["gold"].Int());

  CHECK(!Claim(clients, ann, quest)["success"].Bool());
  CHECK(QuestOf(clients, ann, "daily_play")["Claimed"].Bool());
}

TEST_CASE("quests pay experience and chests too") {
  Clients clients;
  TestClient& ann = clients.Enter("Ann");
  clients.server.Command("quest Ann PLAY_TURNS 25");
  clients.server.Command("quest Ann WIN_GAMES 7");
  Claim(clients, ann, QuestOf(clients, ann, "daily_turns"));
  CHECK(clients.Hear(ann, "xpGained")["xpEarned"].Int() == 30);
  Claim(clients, ann, QuestOf(clients, ann, "weekly_win"));
  clients.Say(ann, R"({"action":"getChests"})");
  CHECK(clients.Hear(ann, "chestList").Write().find("\"quest\"") != std::string::npos);
}

TEST_CASE("what was earned and not claimed in time is paid when the player next looks, once") {
  Clients clients;
  TestClient& ann = clients.Enter("Ann");
  clients.server.Command("quest Ann PLAY_GAMES 15");
  int gold = Claim(clients, ann, QuestOf(clients, ann, "daily_play"))["gold"].Int();
  clients.server.Command("forward 691200000");  // eight days
  clients.Types(ann);
  clients.Say(ann, R"({"action":"getQuests"})");
  CHECK(clients.Hear(ann, "questClaimResult")["gold"].Int() == gold + 300);  // the week's; the day's was claimed
  CHECK(clients.Hear(ann, "questsResult").Write().find("\"Claimed\":true") == std::string::npos);
  CHECK(!QuestOf(clients, ann, "weekly_play")["Progress"].Int());
  CHECK(clients.Types(ann) == "");
}

TEST_CASE("a claim that comes after midnight is paid, and everybody's days are his own") {
  Clients clients;
  TestClient &ann = clients.Enter("Ann"), &bob = clients.Enter("Bob");
  auto forward = [&](int days) { clients.server.Command("forward " + std::to_string(days * 86'400'000)); };
  clients.server.Command("quest Ann PLAY_GAMES 2");
  forward(1);
  for (const char* name : {"Ann", "Bob"}) clients.server.Command("quest " + std::string(name) + " PLAY_GAMES 2");
  Json anns = QuestOf(clients, ann, "daily_play"), bobs = QuestOf(clients, bob, "daily_play");
  int gold = Claim(clients, ann, anns)["gold"].Int();
  int bobsGold = Claim(clients, bob, Json::Object({{"QuestKey", "none"}}))["gold"].Int();
  CHECK(gold == bobsGold + 80);  // for yesterday, too
  forward(3);
  clients.server.Command("quest Bob PLAY_GAMES 2");
  Json late = Claim(clients, bob, bobs);
  CHECK(late["success"].Bool());
  CHECK(late["questKey"].Text() == bobs["QuestKey"].Text());
  CHECK(late["gold"].Int() == bobsGold + 40);
  CHECK_FALSE(Claim(clients, bob, bobs)["success"].Bool());
  CHECK(Claim(clients, bob, QuestOf(clients, bob, "daily_play"))["gold"].Int() == bobsGold + 80);
  CHECK(Claim(clients, ann, anns)["gold"].Int() == gold);
}

TEST_CASE("a new day brings new daily quests, a Monday new weekly ones") {
  constexpr std::int64_t tuesdayEvening = 1'700'000'000'000, day = 86'400'000;
  server::QuestTemplate play{.id = "play", .condition = "PLAY_GAMES", .text = {{"fr", "Joue"}, {"de", "Spiele"}}};
  server::Quests quests{{{play}}, {{play}}};
  server::User user{.language = "de"};
  auto bookAfter = [&](int days) { return server::QuestBook(user, quests, tuesdayEvening + days * day); };
  auto completed = bookAfter(0).Advance({{"PLAY_GAMES", 1}});
  REQUIRE(completed.size() == 2);
  CHECK(completed[0].displayName == "Spiele");
  CHECK(bookAfter(0).Advance({{"PLAY_GAMES", 1}}).empty());
  CHECK(!bookAfter(1).Claim(completed[0].questKey));
  CHECK(bookAfter(5).List()[1].Progress == 1);
  CHECK(bookAfter(6).List()[1].Progress == 0);
}

TEST_CASE("a duel counts for quests once a turn was played, and its rewards name those that it completes") {
  for (int turns : {0, 1}) {
    DuelClients clients;
    auto [ann, bob] = clients.Pair();
    if (turns)
      for (TestClient* player : {ann, bob}) clients.Ready(*player, 0);
    clients.Do(*bob, "forfeitGame");
    Json completed = clients.Hear(*ann, "matchRewards")["completedQuests"];
    REQUIRE(completed.Size() == turns);
    if (turns) CHECK(completed.Items()[0]["displayName"].Text() == "Gagne une partie");
    CHECK(QuestOf(clients, *ann, "daily_turns")["Progress"].Int() == turns);
  }
}
