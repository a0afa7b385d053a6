#include "server/store.h"

#include <fcntl.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "base/files.h"
#include "core/model/puzzle_data.h"
#include "duel_clients.h"
#include "net/wire/social_records.h"
#include "server/match/duel.h"
#include "store_file.h"

namespace {

// As a full disk does it: no file grows any more.
struct FullDisk {
  rlimit before{};
  FullDisk() {
    signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before);
    rlimit full{.rlim_cur = 0, .rlim_max = before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
};

struct OldUser : server::User {
  server::Medals completedPuzzles;
  FIELDS_AFTER(User, OldUser, completedPuzzles)
};

struct OldDuel : server::Duel {
  FIELDS_AFTER(Duel, OldDuel, turns)
};

struct Nothing {
  std::vector<std::string> seats;  // of the wrong kind
  FIELDS(Nothing, seats)
};

}  // namespace

TEST_CASE("on a full disk the server stays, and says that it can't save") {
  StoreFile file;
  Clients clients(file.Settings());
  TestClient& ann = clients.Enter("Ann");
  auto rename = [&](const char* name) {
    ann.heard.clear();
    clients.Say(ann, R"({"action":"setUsername","username":")" + std::string(name) + "\"}");
    return clients.Hear(ann, "usernameResult");
  };
  {
    FullDisk disk;
    Json refusal = rename("Bea");
    CHECK(refusal["success"].Exists());
    CHECK_FALSE(refusal["success"].Bool(true));
    CHECK(refusal["mayTryAgain"].Bool());
    CHECK(refusal["error"].Text().starts_with("Le serveur n'a pas pu"));
    clients.Say(ann, R"({"action":"setLanguage","language":"de"})");
    clients.Say(ann, R"({"action":"getProfile"})");
    CHECK(clients.Hear(ann, "profileResult")["username"].Text() == "Ann");
  }
  CHECK(rename("Bea")["success"].Bool());
}

TEST_CASE("on a full disk a duel goes on, by way of a new connection") {
  StoreFile file;
  DuelClients clients(file.Settings());
  auto [ann, bob] = clients.Pair();
  FullDisk disk;
  for (TestClient* client : {ann, bob}) {
    clients.Ready(*client, 0);
    clients.Connect(*ann);
    clients.Connect(*bob);
  }
  CHECK(clients.odd[0].kind == server::Packet::Kind::BreakOff);
  for (TestClient* client : {ann, bob}) {
    clients.Say(*client, R"({"action":"resumeGame"})");
    CHECK(StateIn(clients.Hear(*client, "gameResume")["state"]).TurnNumber == 1);
  }
}

TEST_CASE("a broken record is left out and named; the others are there") {
  StoreFile file;
  std::string token;
  {
    DuelClients clients(file.Settings());
    token = clients.Pair().first->idToken;
    TestClient &cleo = clients.Enter("Cleo"), &dan = clients.Enter("Dan");
    clients.Say(cleo, R"({"action":"joinGame"})");
    clients.Say(dan, R"({"action":"joinGame"})");
    REQUIRE(clients.Hear(dan, "gameStart").Exists());
  }
  std::string duel, puzzle;
  {
    server::Store store(file.path);
    REQUIRE(store.Ids("duel").size() == 2);
    duel = store.Ids("duel")[1];
    puzzle = store.Ids("puzzle in the catalogue")[0];
    store.Save("duel", duel, std::vector<int>{5});
    store.Save("puzzle", puzzle, 5);
    std::string next = store.Ids("puzzle in the catalogue")[1];
    store.Save("tally of a puzzle", next, std::string("?"));
    store.Save("user", store.Load<core::PuzzleData>("puzzle", next)->OwnerId, 5);
  }
  Clients clients(file.Settings());
  CHECK(clients.logged.Has("stored duel \"" + duel + "\""));
  TestClient& ann = clients.Return(token);
  clients.Say(ann, R"({"action":"resumeGame"})");
  CHECK(clients.Hear(ann, "gameResume")["found"].Bool());
  clients.Say(ann, R"({"action":"getPublicPuzzles"})");
  CHECK(clients.Hear(ann, "publicPuzzles")["puzzles"].Size() > 5);
  CHECK(clients.logged.Has("stored puzzle \"" + puzzle + "\""));
}

TEST_CASE("line separators in comments that older servers have kept are told as spaces") {
  StoreFile file;
  std::string token, puzzle;
  {
    Clients clients(file.Settings());
    token = clients.Enter("Ann").idToken;
  }
  {
    server::Store store(file.path);
    puzzle = store.Ids("puzzle in the catalogue")[0];
    std::string solvers = "completion of " + puzzle;
    for (const std::string& solver : store.Ids(solvers)) {
      auto said = store.Load<core::PuzzleCompletionRecord>(solvers, solver).value();
      if (!said.RatedComment.empty()) said.RatedComment = "far\u2028\u2029apart";
      store.Save(solvers, solver, said);
    }
  }
  Clients clients(file.Settings());
  TestClient& ann = clients.Return(token);
  clients.Say(ann, Json::Object({{"action", "getPuzzleComments"}, {"puzzleId", puzzle}}).Write());
  Json comments = clients.Hear(ann, "puzzleComments")["comments"];
  REQUIRE(comments.Size() > 0);
  CHECK(comments.Items()[0]["comment"].Text() == "far  apart");
}

TEST_CASE("a duel goes on with all its turns, and what older servers have left is read") {
  StoreFile file;
  std::string token, userId, gameId;
  {
    DuelClients clients(file.Settings());
    auto [ann, bob] = clients.Pair();
    for (int turn : {0, 1})
      for (TestClient* client : {ann, bob}) clients.Ready(*client, turn);
    token = ann->idToken, userId = ann->userId, gameId = clients.gameId;
  }
  int medals = 0;
  SUBCASE("from this one") {}
  SUBCASE("from an older one, which kept medals and turns in records with everything else") {
    medals = 1;
    server::Store store(file.path);
    OldUser user = store.Load<OldUser>("user", userId).value();
    user.completedPuzzles["off3"] = 2;
    user.completedPuzzles[std::string(64, '\1')] = 3;
    store.Save("user", userId, user);
    OldDuel duel = store.Load<OldDuel>("duel", gameId).value();
    duel.turns = store.LoadAll<server::Plans>("turn of " + gameId);
    store.Save("duel", gameId, duel);
    for (const std::string& kind : {std::string("medals"), std::string("player card"), "turn of " + gameId})
      store.KeepNewest(kind, 0);
  }
  DuelClients clients(file.Settings());
  clients.gameId = gameId;
  TestClient& ann = clients.Return(token);
  clients.Say(ann, R"({"action":"getProfile"})");
  CHECK(clients.Hear(ann, "profileResult")["completedPuzzles"].Size() == medals);
  clients.Do(ann, "forfeitGame");
  clients.Do(ann, "getReplay");
  CHECK(clients.Hear(ann, "replayData")["replay"]["turns"].Size() == 2);
  clients.Say(ann, R"({"action":"getMatchHistory"})");
  CHECK(clients.Hear(ann, "matchHistory")["matches"][0]["TurnCount"].Int() == 2);
}

TEST_CASE("a store serves one server at a time, and who can't have it is told why") {
  StoreFile file;
  server::Store store(file.path);
  int answer[2];
  REQUIRE(pipe(answer) == 0);
  pid_t other = fork();
  if (other == 0) {
    std::string why = "nothing is wrong";
    try {
      server::Store second(file.path);
    } catch (const std::exception& error) { why = error.what(); }
    _exit(write(answer[1], why.data(), why.size()) < 0);
  }
  char said[500] = {};
  CHECK(read(answer[0], said, sizeof said - 1) > 0);
  waitpid(other, nullptr, 0);
  for (int end : answer) close(end);
  CHECK(std::string(said) == "store " + file.path + ": it belongs to process " + std::to_string(getpid()) +
                                 "; end that, or choose another file");

  StoreFile damaged;
  damaged.path += "-damaged";
  base::WriteFile(damaged.path, std::string(5000, 'x'));
  auto advice = [&](const std::string& problem) {
    return "store " + damaged.path + ": it is damaged (" + problem +
           "); put a copy in its place, or move it away to begin anew";
  };
  CHECK_THROWS_WITH(server::Store(damaged.path), advice("file is not a database").c_str());
  damaged.Remove();

  constexpr std::size_t page = 4096;
  { server::Store(damaged.path).Save("user", "Ann", std::string(10 * page, 'x')); }
  std::string bytes = base::ReadFile(damaged.path).value();
  base::WriteFile(damaged.path, bytes.substr(0, page) + std::string(bytes.size() - page, 'x'));
  CHECK_THROWS_WITH(server::Store(damaged.path).Ids("user"), advice("database disk image is malformed").c_str());
  damaged.Remove();
}

TEST_CASE("a chat keeps its newest messages") {
  StoreFile file;
  std::string chat, tokens[2], friends[2];
  {
    Clients clients(file.Settings());
    TestClient &ann = clients.Enter("Ann"), &bob = clients.Enter("Bob");
    clients.server.Command("friends Ann Bob");
    for (int i = 0; TestClient* client : {&ann, &bob}) tokens[i] = client->idToken, friends[i++] = client->userId;
    chat = "chat of " + std::min(ann.userId, bob.userId) + " and " + std::max(ann.userId, bob.userId);
  }
  {
    server::Store store(file.path);
    store.Begin();
    for (int i = 0; i < 3000; ++i) store.Save(chat, std::to_string(i), net::ChatMessageInfo{std::to_string(i)});
    store.Commit();
  }
  {
    Clients clients(file.Settings());
    clients.Say(clients.Return(tokens[0]),
                R"({"action":"sendChatMessage","content":"hello","friendUserId":")" + friends[1] + "\"}");
  }
  std::vector<std::string> kept = server::Store(file.path).Ids(chat);
  REQUIRE(kept.size() == 2000);
  CHECK(kept[0] == "1001");
}
