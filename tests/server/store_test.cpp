/*
 * Tests what survives in the store when the disk is full, records are broken, the format is old or
 * too new, or another process holds the file. Most cases let one server write a StoreFile, close
 * it at the end of a block, change the file through server::Store or SQLite, and then start a new
 * server on it. The blocks matter, as they end one owner of the file before the next opens it.
 * Each StoreFile is declared first and so removed last, after everything that uses it.
 */
#include "server/store.h"

#include <fcntl.h>
#include <signal.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "base/files.h"
#include "core/model/puzzle_data.h"
#include "duel_clients.h"
#include "net/wire/social_records.h"
#include "server/match/duel.h"
#include "server/pool/tokens.h"
#include "server/upgrade.h"
#include "store_file.h"

namespace {

// As a full disk does it: no file grows any more.
struct FullDisk {
  // The limit holds for the whole process, so it has to be put back for the cases that follow.
  rlimit before{};
  FullDisk() {
    // By default this signal ends a process that writes past the limit. Ignored, the write fails
    // with an error that the server can handle.
    signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before);
    // Only the soft limit drops to 0. The hard one stays, since without it an ordinary process
    // couldn't raise the limit again.
    rlimit full{.rlim_cur = 0, .rlim_max = before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
};

// Stores the turns inside the duel's own record, as format 0 did, so that a test can write such a
// record.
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
  // Forgets earlier answers first, so that the second attempt isn't judged by the refusal of the
  // first.
  auto rename = [&](const char* name) {
    ann.heard.clear();
    clients.Say(ann, R"({"action":"setUsername","username":")" + std::string(name) + "\"}");
    return clients.Hear(ann, "usernameResult");
  };
  {
    FullDisk disk;
    Json refusal = rename("Bea");
    // The field has to be there and be false: a missing one must not pass for a refusal.
    CHECK(refusal["success"].Exists());
    CHECK_FALSE(refusal["success"].Bool(true));
    CHECK(refusal["mayTryAgain"].Bool());
    CHECK(refusal["error"].Text().starts_with("Le serveur n'a pas pu"));
    clients.Say(ann, R"({"action":"setLanguage","language":"de"})");
    clients.Say(ann, R"({"action":"getProfile"})");
    // The name that couldn't be saved must not show in memory either. Once the limit is lifted,
    // the same server accepts the same name.
    CHECK(clients.Hear(ann, "profileResult")["username"].Text() == "Ann");
  }
  CHECK(rename("Bea")["success"].Bool());
}

TEST_CASE("on a full disk a duel goes on, by way of a new connection") {
  StoreFile file;
  DuelClients clients(file.Settings());
  auto [ann, bob] = clients.Pair();
  // Declared after the clients, so it goes first at the end of the case, and the server closes
  // with a disk that works again.
  FullDisk disk;
  for (TestClient* client : {ann, bob}) {
    // Both players connect again after each plan, as the server breaks connections off when it
    // can't save. The turn is played all the same: both resume at turn 1.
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
  TestClient eve;
  {
    DuelClients clients(file.Settings());
    token = clients.Pair().first->idToken;
    eve = clients.Enter("Eve");
    TestClient &cleo = clients.Enter("Cleo"), &dan = clients.Enter("Dan");
    clients.Say(cleo, R"({"action":"joinGame"})");
    clients.Say(dan, R"({"action":"joinGame"})");
    REQUIRE(clients.Hear(dan, "gameStart").Exists());
  }
  std::string duel, puzzle;
  {
    // Overwrites one record of several kinds with a value of the wrong type: a duel, a puzzle, an
    // account, a tally and a puzzle's owner. The second duel is the one spoiled, as Ann's, the
    // first, is resumed below.
    server::Store store(file.path);
    REQUIRE(store.Ids("duel").size() == 2);
    duel = store.Ids("duel")[1];
    puzzle = store.Ids("puzzle in the catalogue")[0];
    store.Save("duel", duel, std::vector<int>{5});
    store.Save("puzzle", puzzle, 5);
    store.Save("account", eve.userId, 5);
    std::string next = store.Ids("puzzle in the catalogue")[1];
    store.Save("tally of a puzzle", next, std::string("?"));
    store.Save("user", store.Load<core::PuzzleData>("puzzle", next)->OwnerId, 5);
  }
  Clients clients(file.Settings());
  CHECK(clients.logged.Has("stored duel \"" + duel + "\""));
  // Eve is turned away with 503 instead of getting a new, empty account in place of the unreadable
  // one.
  CHECK(clients.Connect(eve) == 503);
  TestClient& ann = clients.Return(token);
  clients.Say(ann, R"({"action":"resumeGame"})");
  CHECK(clients.Hear(ann, "gameResume")["found"].Bool());
  clients.Say(ann, R"({"action":"getPublicPuzzles"})");
  CHECK(clients.Hear(ann, "publicPuzzles")["puzzles"].Size() > 5);
  CHECK(clients.logged.Has("stored puzzle \"" + puzzle + "\""));
}

TEST_CASE("a duel goes on with all its turns, also from a store of format 0") {
  StoreFile file;
  std::string token, gameId;
  {
    DuelClients clients(file.Settings());
    auto [ann, bob] = clients.Pair();
    for (int turn : {0, 1})
      for (TestClient* client : {ann, bob}) clients.Ready(*client, turn);
    token = ann->idToken, gameId = clients.gameId;
  }
  // Empty on purpose: the rest of the case then runs with the store as the server left it.
  SUBCASE("from this one") {}
  SUBCASE("from format 0, where the duel holds its turns") {
    server::Store store(file.path);
    OldDuel duel = store.Load<OldDuel>("duel", gameId).value();
    // Turns the store back into format 0. The turns are copied into the duel before KeepNewest
    // with 0 deletes their own records, and the version is set last.
    duel.turns = store.LoadAll<server::Plans>("turn of " + gameId);
    store.Save("duel", gameId, duel);
    store.KeepNewest("turn of " + gameId, 0);
    store.SetVersion(0);
  }
  DuelClients clients(file.Settings());
  // This new set of clients hasn't seen the duel begin, so it has to be given the game's id.
  clients.gameId = gameId;
  TestClient& ann = clients.Return(token);
  clients.Do(ann, "forfeitGame");
  clients.Do(ann, "getReplay");
  CHECK(clients.Hear(ann, "replayData")["replay"]["turns"].Size() == 2);
  clients.Say(ann, R"({"action":"getMatchHistory"})");
  CHECK(clients.Hear(ann, "matchHistory")["matches"][0]["TurnCount"].Int() == 2);
}

TEST_CASE("a store of format 0 opens with all that it held") {
  StoreFile file;
  // The path is relative, so the tests have to run from the root of the source tree.
  std::string records = base::ReadFile("tests/server/old_store.sql").value();
  sqlite3* old = nullptr;
  REQUIRE(sqlite3_open(file.path.c_str(), &old) == SQLITE_OK);
  REQUIRE(sqlite3_exec(old, records.c_str(), nullptr, nullptr, nullptr) == SQLITE_OK);
  sqlite3_close(old);
  {
    Clients clients(file.Settings());
    CHECK(clients.logged.Has("left out: stored user \"broken\""));
    // Nobody has entered on this server, so the token for the stored user "ann" is written here,
    // with the key that the test server reads tokens with.
    server::Claims claims{.sub = "ann", .exp = 2'000'000'000, .token_use = "id"};
    TestClient& ann = clients.Return(server::Tokens("key").Write(claims));
    // Sends the puzzle and the friend along with every action, so that one helper serves them all.
    auto told = [&](std::string_view action, std::string_view answer) {
      ann.heard.clear();
      clients.Say(ann, Json::Object({{"action", action}, {"puzzleId", "zebra"}, {"friendUserId", "bob"}}).Write());
      return clients.Hear(ann, answer);
    };
    Json profile = told("getProfile", "profileResult");
    // The inner brackets are needed, as doctest can't take apart an expression with && in it.
    CHECK((profile["gold"].Int() == 70 && profile["completedPuzzles"].Write() == R"({"off3":2})"));
    CHECK(told("getFriendsList", "friendsList")["friends"][0]["avatarId"].Text() == "owl");
    CHECK(told("getChatHistory", "chatHistory")["messages"][0]["content"].Text() == "far  apart");
    for (auto [action, answer] : {std::pair("getMyPuzzles", "myPuzzles"), {"getPublicPuzzles", "publicPuzzles"}})
      CHECK(told(action, answer)["puzzles"][0]["DisplayName"].Text() == "Zebra");
    Json comments = told("getPuzzleComments", "puzzleComments")["comments"];
    CHECK((comments.Size() == 1 && comments[0]["comment"].Text() == "far apart"));
    CHECK(comments[0]["username"].Text() == "Bob");
  }
  server::Store store(file.path);
  // Opening moved the turns out of the duel into records of their own. The broken user was left
  // out but not deleted.
  CHECK(store.Ids("turn of duel").size() == 2);
  CHECK(store.Has("user", "broken"));
}

TEST_CASE("a store that a later server has written stays as it is, and who opens it is told") {
  StoreFile file;
  // The Store itself takes any version; it is OpenStore that refuses. Each temporary closes the
  // file at the end of its statement.
  server::Store(file.path).SetVersion(1000);
  CHECK_THROWS_WITH(server::OpenStore(file.path), doctest::Contains("a later version of the server has written it"));
  CHECK(server::Store(file.path).Version() == 1000);
}

TEST_CASE("a store serves one server at a time, and who can't have it is told why") {
  StoreFile file;
  server::Store store(file.path);
  int answer[2];
  REQUIRE(pipe(answer) == 0);
  // A second process is needed, as the refusal names the process that holds the store: here the
  // parent.
  pid_t other = fork();
  if (other == 0) {
    std::string why = "nothing is wrong";
    try {
      server::Store second(file.path);
    } catch (const std::exception& error) { why = error.what(); }
    // _exit skips destructors and doctest's own ending. A normal exit could run them in the child
    // too, on what belongs to the parent.
    _exit(write(answer[1], why.data(), why.size()) < 0);
  }
  char said[500] = {};
  CHECK(read(answer[0], said, sizeof said - 1) > 0);
  waitpid(other, nullptr, 0);
  for (int end : answer) close(end);
  CHECK(std::string(said) == "store " + file.path + ": it belongs to process " + std::to_string(getpid()) +
                                 "; end that, or choose another file");

  StoreFile damaged;
  // The path is made from the process id, so without the suffix both would name the same file.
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
  // Keeps the first page, with SQLite's header, and spoils all the others. The file still passes
  // for a database, so the problem reported differs from that of the 5000 x's above.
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
    for (int i = 0; TestClient * client : {&ann, &bob}) tokens[i] = client->idToken, friends[i++] = client->userId;
    // The smaller id comes first, so both friends lead to the same chat.
    chat = "chat of " + std::min(ann.userId, bob.userId) + " and " + std::max(ann.userId, bob.userId);
  }
  {
    server::Store store(file.path);
    // One transaction for all 3000 messages instead of one for each.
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
  // Messages 0 to 2999 and the new "hello" make 3001. Keeping 2000 drops the oldest 1001, which
  // are 0 to 1000.
  CHECK(kept[0] == "1001");
}
