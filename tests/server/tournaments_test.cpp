/*
 * Tests tournaments on two levels. The first cases work on a Tournament in memory: Drawn fills and
 * draws it, PlayOut settles whatever DrawConclusions calls ready until the tournament stops
 * running, and Ranks turns the outcome into text. The later cases talk to a server through
 * Entrants, whose helpers send a player's messages or give server commands for the tournament
 * named in id. There a test sets id first, then registers, starts, hears the call to a match and
 * visits its lobby. Time passes through Wait, in milliseconds.
 */
#include <filesystem>
#include <set>

#include "base/random.h"
#include "base/text.h"
#include "duel_clients.h"
#include "server/tournaments/course.h"
#include "server/tournaments/tables.h"

namespace {

using server::Pairing, server::Tournament;

// The entrants get the ids "1", "2" and so on, with ratings falling from 99, so that a smaller
// number means a better player. FavouriteWins and the expected ranks rest on this. With three
// players the ratings are 99, 98 and 97. The draw comes after the last entrant is in.
Tournament Drawn(net::TournamentSummaryInfo terms, int players) {
  Tournament tournament{.terms = std::move(terms)};
  for (int i = 1; i <= players; ++i) {
    server::Entrant& entrant = tournament.entrants.emplace_back();
    entrant.userId = std::to_string(i);
    entrant.rating = 100 - i;
  }
  Draw(tournament);
  return tournament;
}

// Settles a whole tournament by handing each ready match to play, which has to count a result for
// it. A play that counted nothing would be offered the same match without end.
template <class Play>
void PlayOut(Tournament& tournament, Play play) {
  // DrawConclusions runs once before the first check and again after each pass, since the results
  // of one pass decide which matches are ready in the next. IsRunning is asked after that call, so
  // the pass that settles the last match also ends the loop.
  for (auto ready = DrawConclusions(tournament); tournament.IsRunning(); ready = DrawConclusions(tournament)) {
    // A tournament that still runs with nothing to play would loop here for good, so it fails at
    // once.
    REQUIRE_FALSE(ready.empty());
    std::set<std::string> busy;
    for (const std::string& id : ready) {
      Pairing& match = *tournament.FindMatch(id);
      // A player can't sit in two matches of one pass. The second insert of an id returns false,
      // which also catches a match that pairs somebody with himself.
      REQUIRE((busy.insert(match.p1).second && busy.insert(match.p2).second));
      play(match);
    }
  }
}

// The ids are compared as numbers, because as text "10" would come before "9" and the tenth seed
// would beat the ninth. It counts one game, so a match of several games relies on PlayOut to offer
// it again.
void FavouriteWins(Pairing& match) {
  server::CountGame(match, std::stoi(match.p1) < std::stoi(match.p2) ? match.p1 : match.p2, false);
}

// Gives the places in the order of the entrants. A place held alone is one number, a shared one a
// range: 1 to 1 gives "1", 3 to 4 gives "3-4".
std::string Ranks(const Tournament& tournament) {
  return base::Join(tournament.entrants, " ", [](const server::Entrant& one) {
    return base::Format(one.finalRank == one.finalRankTo ? "{0}" : "{0}-{1}", one.finalRank, one.finalRankTo);
  });
}

struct Entrants : DuelClients {
  using DuelClients::DuelClients;
  // The tournament that Register, Visit, Detail and Command address. Tests assign it anew to move
  // to another tournament, so it must be right before each of these calls.
  std::string id;

  // With joins false the player withdraws. The answer is the same kind of message in both
  // directions, and a refusal carries its reason under "error".
  Json Register(TestClient& client, const std::string& password = "", bool joins = true) {
    Say(client,
        Json::Object(
            {{"action", "tournamentRegistration"}, {"tournamentId", id}, {"register", joins}, {"password", password}})
            .Write());
    return Hear(client, "tournamentRegistration");
  }
  // Really registers the player when nothing stands against it. An empty result therefore means
  // that he is in from now on.
  std::string Refusal(TestClient& client, const std::string& password = "") {
    return std::string(Register(client, password)["error"].Text());
  }
  void Visit(TestClient& client, const std::string& matchId, const std::string& op) {
    Say(client,
        Json::Object({{"action", "tournamentLobby"}, {"tournamentId", id}, {"matchId", matchId}, {"op", op}}).Write());
  }
  Json Detail(TestClient& client) {
    Say(client, R"({"action":"getTournament","tournamentId":")" + id + "\"}");
    return Hear(client, "tournamentDetail")["detail"];
  }
  // Puts the id between the name and the rest: Command("advance", "1 Ann") sends
  // "tournament-advance", the id, then "1 Ann". The Wait(0) comes before a test reads the messages
  // that this brings about.
  void Command(const std::string& name, const std::string& more = "") {
    REQUIRE(server.Command("tournament-" + name + " " + id + " " + more) == "ok");
    Wait(0);
  }
  std::string Called(TestClient& client) {
    Json ready = Hear(client, "tournamentMatchReady");
    REQUIRE(ready.Exists());
    return std::string(ready["lobby"]["match"]["matchId"].Text());
  }
  // Plays one game of a match from its call to its result. The order matters: the call supplies
  // the match id, being ready brings the game about, and only then is there a game for the command
  // to end. The outcome is given from the view of name, so name has to be the client's own player.
  std::string Play(TestClient& client, const std::string& name, const std::string& outcome) {
    Visit(client, Called(client), "ready");
    REQUIRE(server.Command("end " + name + " " + outcome) == "ok");
    Wait(0);
    return Outcome(client);
  }
  std::string Outcome(TestClient& client) {
    return std::string(Hear(client, "tournamentMatchResult")["result"]["outcome"].Text());
  }
  // Of four places, with bots on the others that meet before the final.
  std::pair<TestClient*, TestClient*> FinalOfTwo() {
    TestClient &ann = Enter("Ann"), &bob = Enter("Bob");
    id = server.Command("tournament express");
    Register(ann);
    Register(bob);
    Command("start");
    // Tells whether Ann and Bob are drawn against each other. It counts on bots being present and
    // the two humans not yet. A human against a bot then has unequal flags, while two humans, or
    // two bots, have equal ones. Among four places equal flags mean that the humans share a match.
    bool meet = false;
    Json detail = Detail(ann);
    for (const Json& match : detail["matches"].Items())
      meet |= match["present1"].Bool() == match["present2"].Bool() && match["status"].Text() == "lobby";
    if (!meet) {
      // Each of them has a bot to beat in round 1. Taking both past it leaves them to meet in the
      // final.
      Command("advance", "1 Ann");
      Command("advance", "1 Bob");
    }
    Say(ann, R"({"action":"getTournaments"})");
    matchId = Hear(ann, "tournamentList")["activeLobby"]["match"]["matchId"].Text();
    // Drops what Bob has heard so far, so that a later Hear can't pick up a message from before
    // this match.
    bob.heard.clear();
    return {&ann, &bob};
  }
  // The match that Ann and Bob play against each other, empty until FinalOfTwo has found it.
  std::string matchId;
};

}  // namespace

// Places are shared where players went out at the same stage. With five players the top three
// seeds skip the first round and only 4 meets 5, so 5 is last alone while 3 and 4 lose in the
// semi-finals: "1 2 3-4 3-4 5". Four players in three Swiss rounds all meet, with 3, 2, 1 and 0
// wins, so no place is shared.
TEST_CASE("where the favourite always wins, each format ranks by seed as far as it can tell") {
  struct Case {
    net::TournamentSummaryInfo terms;
    int players;
    std::string ranks;
  } cases[] = {
      {{}, 2, "1 2"},
      {{}, 5, "1 2 3-4 3-4 5"},
      {{}, 8, "1 2 3-4 3-4 5-8 5-8 5-8 5-8"},
      {{.loserBracket = true}, 3, "1 2 3"},
      {{.loserBracket = true}, 8, "1 2 3 4 5-6 5-6 7-8 7-8"},
      {{.groupStage = true}, 8, "1 2 3-4 3-4 5-6 5-6 7-8 7-8"},
      {{.format = "swiss", .swissRounds = 3}, 4, "1 2 3 4"},
  };
  for (const Case& one : cases) {
    Tournament tournament = Drawn(one.terms, one.players);
    PlayOut(tournament, FavouriteWins);
    CHECK(Ranks(tournament) == one.ranks);
  }
}

// Runs each of the four formats with 2 to 13 players, 48 tournaments in all. That they end is
// shown by PlayOut coming back; the ranks are then checked for their range alone, as chance
// decides who wins.
TEST_CASE("every format comes to an end with any number of players, whoever wins or stays away") {
  const net::TournamentSummaryInfo formats[] = {{},
                                                {.loserBracket = true, .bo = {.lowerFinal = 3}},
                                                {.loserBracket = true, .groupStage = true},
                                                {.format = "swiss", .swissRounds = 4}};
  // The fixed seed gives the same results on each run, so a failure can be repeated.
  base::Random random(3);
  for (const auto& terms : formats)
    for (int players = 2; players <= 13; ++players) {
      Tournament tournament = Drawn(terms, players);
      PlayOut(tournament, [&](Pairing& match) {
        // In about one match of eight neither player turns up, which leaves the next round without
        // a winner to place.
        if (random.Below(8) == 0) CountDoubleForfeit(tournament, match);
        else server::CountGame(match, random.Below(2) ? match.p1 : match.p2, false);
      });
      for (const server::Entrant& one : tournament.entrants)
        CHECK((1 <= one.finalRank && one.finalRank <= one.finalRankTo && one.finalRankTo <= players));
    }
}

TEST_CASE("Swiss rounds bring no rematch and no second bye") {
  Tournament tournament = Drawn({.format = "swiss", .swissRounds = 4}, 7);
  PlayOut(tournament, FavouriteWins);
  std::set<std::pair<std::string, std::string>> met;
  // The two ids are put in order first, so that 3 against 5 and 5 against 3 count as the same
  // meeting.
  for (const Pairing& match : tournament.matches) CHECK(met.insert(std::minmax(match.p1, match.p2)).second);
  // Seven players make three pairs and one bye in a round, so four rounds give 4 x 4 = 16 entries.
  // Pairs alone would be 12, so the byes are among the matches too and a second one for the same
  // player would fail the insert above.
  CHECK(met.size() == 16);
  CHECK(SwissStandings(tournament)[0].wins == 4);
}

// The second player of the final comes from the loser bracket. In the upset he wins that match,
// but the replay has another stage, so FavouriteWins settles it for the top seed. That is why the
// ranks are the same in both runs.
TEST_CASE("the grand final is played again only when the unbeaten player loses it") {
  for (bool isUpset : {false, true}) {
    Tournament tournament = Drawn({.loserBracket = true}, 4);
    PlayOut(tournament, [&](Pairing& match) {
      if (isUpset && match.stage == "final") server::CountGame(match, match.p2, false);
      else FavouriteWins(match);
    });
    // The replay is in the list of matches either way, as the last one, and is marked as skipped
    // when the first final has decided.
    CHECK(tournament.matches.back().skipped == !isUpset);
    CHECK(Ranks(tournament) == "1 2 3 4");
  }
}

// With four players round 2 is the final. When both stay away they share place 2, and place 1
// stays empty.
TEST_CASE("nobody wins a tournament by missing its final") {
  Tournament tournament = Drawn({}, 4);
  PlayOut(tournament, [&](Pairing& match) {
    if (match.round == 2) CountDoubleForfeit(tournament, match);
    else FavouriteWins(match);
  });
  CHECK(Ranks(tournament) == "2 2 3-4 3-4");
}

TEST_CASE_FIXTURE(Entrants, "a registration is refused too early, too late, without room, and for two at a time") {
  TestClient& ann = Enter("Ann");
  Say(ann, R"({"action":"getTournaments"})");
  CHECK(Hear(ann, "tournamentList")["tournaments"].Size() == 5);
  id = "groups-1";
  CHECK(Refusal(ann) == "registrationNotOpen");
  id = "none";
  CHECK(Refusal(ann) == "tournamentNotFound");
  id = server.Command("tournament cup");
  Command("enter", "bot 8");
  CHECK(Refusal(ann) == "full");
  Command("start");
  // The tournament is still full, but once it has started that it is closed is the answer that
  // counts.
  CHECK(Refusal(ann) == "registrationClosed");

  std::string first = id = server.Command("tournament swiss");
  CHECK(Register(ann)["summary"]["registered"].Bool());
  std::string second = id = server.Command("tournament double");
  // The refusal names the tournament that is in the way, after the colon. Once Ann has withdrawn
  // from that one, the same request goes through.
  CHECK(Refusal(ann) == "overlap:Ronde des Neiges");
  id = first;
  CHECK_FALSE(Register(ann, "", false)["summary"]["registered"].Bool());
  id = second;
  CHECK(Refusal(ann) == "");
  Command("start");
  // Ann is registered already, so repeating the request gives no error even after the start, where
  // a newcomer would hear registrationClosed.
  CHECK(Refusal(ann) == "");  // as who hasn't heard the answer
  id = first;
  // Withdrawing again from a tournament that she has left already succeeds as well.
  CHECK(Register(ann, "", false)["success"].Bool());
}

TEST_CASE_FIXTURE(Entrants, "a private tournament wants its password, and makes who guesses wait") {
  TestClient& ann = Enter("Ann");
  id = server.Command("tournament cup");
  Command("password", "open sesame");
  CHECK(Detail(ann).Write().find("sesame") == std::string::npos);
  CHECK(Refusal(ann) == "passwordRequired");
  for (int i = 0; i < 4; ++i) CHECK(Refusal(ann, "barley") == "wrongPassword");
  // The fifth wrong guess is answered with a wait of 30 seconds. During it even the right password
  // is refused: after 10 seconds 20 are left, and that attempt doesn't start the wait anew, since
  // 20 seconds later the password is accepted.
  CHECK(Refusal(ann, "barley") == "tooManyAttempts:30");
  Wait(10'000);
  CHECK(Refusal(ann, "open sesame") == "tooManyAttempts:20");
  Wait(20'000);
  CHECK(Refusal(ann, "open sesame") == "");
}

TEST_CASE_FIXTURE(Entrants, "a player goes through the bracket and a series to the prize") {
  TestClient& ann = Enter("Ann");
  // The 60 is the time to the start in seconds. Nobody gives the start command here; the wait
  // below brings it.
  id = server.Command("tournament cup 60");
  Register(ann);
  Wait(60'000);
  CHECK(Hear(ann, "tournamentStarted")["name"].Text() == "Coupe des Ridoz");
  for (int round = 1; round <= 2; ++round) {
    CHECK(Play(ann, "Ann", "win") == "advanced");
    Wait(45'000);
  }
  // The final is a series for two wins. The loss makes it 0:1, the draw changes nothing, and the
  // wins lead over 1:1 to 2:1. The two rounds before were decided by a single game.
  CHECK(Play(ann, "Ann", "loss") == "gameLost");
  CHECK(Play(ann, "Ann", "draw") == "gameDraw");
  CHECK(Play(ann, "Ann", "win") == "gameWon");
  CHECK(Play(ann, "Ann", "win") == "champion");
  CHECK(Hear(ann, "inventoryResult").Write().find("border_gladiateur") != std::string::npos);
  Json end = Hear(ann, "tournamentFinished");
  CHECK(end["rank"].Write() == "1");
  CHECK(end["gold"].Write() == "1000");
  Say(ann, R"({"action":"getChests"})");
  CHECK(Hear(ann, "chestList").Write().find("tournament") != std::string::npos);
}

TEST_CASE_FIXTURE(Entrants, "the lobby of a match shows the opponent as the tournament does") {
  TestClient& ann = Enter("Ann");
  id = server.Command("tournament express");
  Register(ann);
  Command("start");
  Json lobby = Hear(ann, "tournamentMatchReady")["lobby"];
  // Ann may be on either side of the match, so the opponent is whichever side doesn't bear her id.
  Json opponent = lobby[lobby["p1"]["userId"].Text() == ann.userId ? "p2" : "p1"], detail = Detail(ann);
  auto isHe = [&](const Json& one) { return one["userId"].Text() == opponent["userId"].Text(); };
  for (const Json& entrant : detail["players"].Items())
    if (isHe(entrant)) CHECK(entrant["avatarId"].Text() == opponent["avatarId"].Text());
  // Two empty avatars would be equal as well, so the comparison above says something only if there
  // is one.
  CHECK(opponent["avatarId"].Text() != "");
}

// Each subcase runs from the top with a new fixture and its own final.
TEST_CASE_FIXTURE(Entrants, "at the deadline who is there plays, and who is not has lost") {
  auto [ann, bob] = FinalOfTwo();
  SUBCASE("both are there") {
    // They join but don't say that they are ready. Being there when the time is up is enough for
    // the game to start.
    Visit(*ann, matchId, "join");
    Visit(*bob, matchId, "join");
    Wait(300'000);
    Json start = Hear(*bob, "gameStart");
    CHECK(start["tournament"]["you"].Text() == bob->userId);
    CHECK(StateIn(start["state"]).TournamentId == base::Name(id));
  }
  SUBCASE("one was ready, but has lost his connection") {
    // His word that he is ready doesn't outlast the connection: at the deadline he counts as
    // absent, and Ann wins by forfeit.
    Visit(*bob, matchId, "ready");
    Drop(*bob);
    Visit(*ann, matchId, "ready");
    Wait(300'000);
    Json result = Hear(*ann, "tournamentMatchResult")["result"];
    CHECK(result["match"]["winnerId"].Text() == ann->userId);
    CHECK(result["lastGameForfeit"].Bool());
  }
  SUBCASE("nobody comes, and nobody earns anything") {
    Wait(400'000);
    CHECK(Hear(*ann, "tournamentMatchResult")["result"]["match"]["doubleForfeit"].Bool());
    CHECK(Hear(*ann, "tournamentFinished")["xp"].Write() == "0");
  }
}

TEST_CASE_FIXTURE(Entrants,
                  "strangers watch a tournament's game, casters cast it, and neither speaks for its players") {
  auto [ann, bob] = FinalOfTwo();
  TestClient &cleo = Enter("Cleo"), &dan = Enter("Dan");
  Command("caster", "Cleo");
  Visit(dan, matchId, "ready");
  CHECK(Hear(dan, "tournamentLobbyError")["error"].Text() == "notYourMatch");
  Visit(*ann, matchId, "ready");
  Visit(*bob, matchId, "ready");
  Start(*ann);
  for (TestClient* watcher : {&cleo, &dan}) {
    Do(*watcher, "spectateGame");
    CHECK(Hear(*watcher, "spectateStart")["caster"].Bool() == (watcher == &cleo));
  }
  // Having asked for the lobby, Dan also hears when it changes. The answer itself is cleared away,
  // so the state read at the end must be the one sent when Bob won.
  Visit(dan, matchId, "info");
  dan.heard.clear();
  server.Command("end Bob win");
  Wait(0);
  CHECK(Hear(dan, "tournamentLobbyState")["lobby"]["match"]["winnerId"].Text() == bob->userId);
}

TEST_CASE("a tournament goes on after a restart of the server, and who was away hears of its end once") {
  std::filesystem::path file = std::filesystem::temp_directory_path() / ("tournament-" + base::NewUuid());
  server::Settings settings = Clients::Defaults();
  settings.store = file;
  std::string token, id;
  {
    // The first server has to be gone before the second opens the same store, hence the two
    // blocks. What passes between them is the file and Ann's token.
    Entrants before(settings);
    TestClient& ann = before.Enter("Ann");
    token = ann.idToken;
    id = before.id = before.server.Command("tournament express");
    before.Register(ann);
    before.Command("start");
  }
  {
    Entrants after(settings);
    // Ann is away during her match and loses it. In a tournament of four that leaves her on place
    // 3.
    after.Wait(400'000);
    TestClient& ann = after.Return(token);
    for (bool isFirst : {true, false}) {
      after.Say(ann, R"({"action":"getTournaments"})");
      // The second request must bring no such message. A Json that holds nothing writes the same
      // text as the missing rank.
      CHECK(after.Hear(ann, "tournamentFinished")["rank"].Write() == (isFirst ? "3" : Json().Write()));
    }
  }
  // The store is an SQLite database, which may leave these two files beside it. Removing one that
  // doesn't exist does no harm.
  for (const char* suffix : {"", "-wal", "-shm"}) std::filesystem::remove(file.string() + suffix);
}
