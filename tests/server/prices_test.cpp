// What each message costs where accounts hold all that the server lets them keep, beside the same message among
// ordinary ones. It takes a minute:
//
//   build/release/server_test -ns -tc="prices*"

#include <time.h>

#include <cstdio>
#include <ranges>

#include "core/model/server_records.h"
#include "duel_clients.h"
#include "small_puzzle.h"

namespace {

constexpr int longestPrice = 50;  // milliseconds of the processor

// Runs act once and returns the time that this thread spent computing; time asleep doesn't count.
// Seconds and nanoseconds are joined as milliseconds: 1 s and 500'000'000 ns give 1'000 + 500 =
// 1'500.
double ProcessorMilliseconds(const auto& act) {
  auto now = [] {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);  // bots think on other threads
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
  };
  double before = now();
  act();
  return now() - before;
}

// How much a Market is filled with. The numbers are wishes: the methods below cut them to bounds
// of their own, so a million for each simply means as much as there is room for.
struct Amounts {
  int players, each;  // of the things that somebody may have; more than the server takes are refused
  // Only the last match is played for this many turns, the others for one each.
  int matches, turns;
};

// Ann and Bob have all that they can have, and so have their friends.
struct Market : DuelClients {
  TestClient *ann = &Enter("Ann"), *bob = &Enter("Bob");
  std::vector<TestClient*> crowd;
  std::string puzzleId, finishedGame, lastMessage, tournament;
  int turn = 0;

  // Static, because it is called for the base's constructor, before there is a Market. With
  // thinksAtOnce off it suits the clock above, which counts the calling thread alone.
  static server::Settings Thoughtful() {
    server::Settings settings = Defaults();
    settings.thinksAtOnce = false;
    return settings;
  }

  // The order matters: the crowd must be there before anybody befriends it or comments, and
  // puzzles and friendship must exist before they are commented on and chatted over.
  explicit Market(const Amounts& most) : DuelClients(Thoughtful()) {
    PlayMatches(most.matches, most.turns);  // while they have no friends who would hear of each
    server.Command("crowd " + std::to_string(most.players));
    for (int i = 0; i < most.players; ++i) crowd.push_back(&Enter("Climber" + std::to_string(i)));
    std::string anns;
    for (TestClient* player : {ann, bob}) {
      GatherMedals(*player, most.each);
      MakePuzzles(*player, most.each);
      GatherFriends(*player);
      // MakePuzzles overwrites puzzleId, so Ann's is kept aside before Bob's turn. Afterwards
      // puzzleId is Bob's, and that is the one that Message uses.
      if (player == ann) anns = puzzleId;
    }
    // Takes six of the crowd by index without a check, so players must be at least 6.
    for (TestClient* player : {ann, bob, crowd[0], crowd[1], crowd[2], crowd[3], crowd[4], crowd[5]})
      AskEverybody(*player);
    server.Command("friends Ann Bob");
    for (const std::string& puzzle : {anns, puzzleId}) Comment(puzzle, most.each);
    Chat(most.each);
    tournament = server.Command("tournament cup");
  }

  // Sends one message and returns the answer of the given type. Callers that don't need the answer
  // pass an empty type and drop the result.
  Json Ask(TestClient& who, std::string_view answer, std::string_view action, std::vector<Json::Member> keys) {
    // At 40 milliseconds apart nobody sends more than 25 messages in a second, which keeps the
    // thousands sent here below the rate at which a client is shown out.
    server.Advance(40);
    // Otherwise an older answer of the same type could be taken for this one, and the heap of
    // unread ones would grow with each call.
    who.heard.clear();
    keys.insert(keys.begin(), {"action", action});
    Say(who, Json::Object(std::move(keys)).Write());
    return Hear(who, answer);
  }

  // Ids of signs that take most room.
  static Json Medals(int from, int count) {
    std::vector<Json> medals;
    for (int i = from; i < from + count; ++i)
      medals.push_back(Json::Object({{"puzzleId", std::to_string(100'000 + i) + std::string(58, i % 2 ? '\1' : 'x')},
                                     {"medal", 3},
                                     {"levelId", "?"},
                                     {"difficulty", 1}}));
    return Json::Array(std::move(medals));
  }
  // Sends batches of up to 500 with ids that don't repeat. For 10 that is one batch of 10; for a
  // million it ends at 12'000, after 24 full ones.
  void GatherMedals(TestClient& who, int most) {
    constexpr int atOnce = 500;
    for (int i = 0; i < std::min(most, 12'000); i += atOnce)
      Ask(who, "", "submitPuzzleProgressBatch", {{"entries", Medals(i, std::min(most - i, atOnce))}});
  }

  static core::PuzzleData Puzzle(bool isLong) {
    core::PuzzleData puzzle = SmallPuzzle("", "Zebra");
    // 30'720 bytes of JSON, for the pawns and for the solution separately. Each list grows until
    // it reaches this, so it may go beyond by less than one element.
    constexpr std::size_t longest = 30 << 10;
    core::PuzzlePawnData fallen{"sakor", {0, 0}, core::EvolutionLevel::Bronze, true};
    // Ten effects in each pawn, so that the weight lies in nested records and not just in the
    // number of pawns.
    fallen.StatusEffects.resize(10);
    core::PuzzleSolutionActionData step{.PawnId = std::string(60, 'x')};
    while (isLong && base::WriteJson(puzzle.PlayerPawns).size() < longest) puzzle.PlayerPawns.push_back(fallen);
    while (isLong && base::WriteJson(puzzle.BestSolution).size() < longest)
      puzzle.BestSolution.emplace_back().Actions.assign(10, step);
    return puzzle;
  }
  // Submits the same puzzle again and again, a long one if more than 100 are wanted, until enough
  // are made or the server stops answering.
  void MakePuzzles(TestClient& who, int most) {
    Json puzzle = *Json::Parse(base::WriteJson(Puzzle(most > 100)));
    for (int i = 0; i < most; ++i) {
      Json made = Ask(who, "puzzleSubmitted", "submitPuzzle", {{"puzzle", puzzle}});
      if (!made.Exists()) break;
      // A puzzle that isn't published leaves the id as it was, so puzzleId names the latest one
      // that is public.
      if (Ask(who, "puzzlePublished", "publishPuzzle", {{"puzzleId", made["puzzleId"]}}).Exists())
        puzzleId = made["puzzleId"].Text();
    }
    // Comments and most measured messages about puzzles use this id; without it they would be
    // priced for finding nothing.
    REQUIRE(!puzzleId.empty());
  }

  // Each of the crowd asks and who accepts at once, so the friendship is complete before the next
  // request.
  void GatherFriends(TestClient& who) {
    for (TestClient* other : crowd) {
      Ask(*other, "", "sendFriendRequest", {{"targetUserId", who.userId}});
      Ask(who, "", "respondFriendRequest", {{"fromUserId", other->userId}, {"accept", true}});
    }
  }
  // Walks through the whole ranking and sends a request to everybody in it. These stay unanswered,
  // unlike those in GatherFriends, so they pile up as open requests.
  void AskEverybody(TestClient& who) {
    // Step and count are both 50, so no place is left out or asked twice. The empty page behind
    // the last place ends the loop.
    for (int place = 0;; place += 50) {
      Json page = Ask(who, "rankingPage", "getRanking", {{"requestId", 1}, {"offset", place}, {"count", 50}});
      if (page["entries"].Size() == 0) break;
      for (const Json& entry : page["entries"].Items()) {
        Ask(who, "", "sendFriendRequest", {{"targetUserId", entry["userId"]}});
        // With the 40 milliseconds in Ask this keeps the requests of one player below ten a
        // minute.
        server.Advance(6'000);
      }
    }
  }

  // Each player sends the puzzle's completion first and then up to five comments. With 300 players
  // the bound of 1'200 is reached after 240 of them; the other 60 only complete the puzzle.
  void Comment(const std::string& puzzleId, int most) {
    int said = 0;
    for (TestClient* player : crowd) {
      Ask(*player, "", "submitPuzzleCompletion", {{"puzzleId", puzzleId}, {"turns", 3}});
      for (int i = 0; i < 5 && said < std::min(most, 1'200); ++i, ++said)
        Ask(*player, "", "submitPuzzleRating",
            {{"puzzleId", puzzleId},
             {"difficulty", 50},
             {"interest", 50},
             {"comment", std::to_string(said) + std::string(490, 'x')}});
    }
  }
  void Chat(int most) {
    // Each round replaces lastMessage, so in the end it is the id of the newest message, which
    // Message then offers as messageId.
    for (int i = 0; i < std::min(most, 2'500); ++i)
      lastMessage = Ask(*bob, "chatMessageSent", "sendChatMessage",
                        {{"friendUserId", ann->userId}, {"content", std::string(500, 'x')}})["messageId"]
                        .Text();
  }

  void BeginDuel(int turns) {
    for (TestClient* player : {ann, bob}) player->heard.clear();
    REQUIRE(server.Command("duel Ann Bob") == "ok");
    Wait(0);
    Start(*ann);
    // PlayTurn counts turn up itself, so the loop has no step of its own. turn starts at 0 even if
    // no turn is played.
    for (turn = 0; turn < turns;) PlayTurn();
  }
  void PlayTurn() {
    Wait(150);
    // Ann's pawn goes to x = 2 in even turns and to x = 3 in odd ones. Going to and fro, it never
    // runs out of board, however long the duel is.
    Step(*ann, turn, "wakz", {turn % 2 ? 3 : 2, 2});
    for (TestClient* player : {ann, bob}) Ready(*player, turn);
    ++turn;
  }
  void PlayMatches(int matches, int turns) {
    constexpr int longestReplay = 200;
    for (int i = 0; i < matches; ++i) {
      // With 3 matches and 20 turns the matches last 1, 1 and 20 turns. With 1'000 and 500 the
      // last one is cut to 200.
      BeginDuel(i + 1 < matches ? 1 : std::min(turns, longestReplay));
      // Overwritten each time, so the last and longest match remains, and getReplay is priced with
      // it.
      finishedGame = gameId;
      Do(*ann, "forfeitGame");
    }
  }

  // With all keys that any message may want; those that it doesn't know are passed over.
  std::string Message(const std::string& action) {
    // A replay needs a match that is over, while the other actions are about the one that is
    // running.
    Json all = Json::Object({{"action", action}, {"gameId", action == "getReplay" ? finishedGame : gameId}});
    for (const char* key : {"userId", "targetUserId", "friendUserId", "fromUserId", "aroundUserId", "targetPlayerId"})
      all.Set(key, bob->userId);
    std::vector<Json> players;
    for (TestClient* player : crowd)
      if (players.size() < 20) players.push_back(player->userId);
    // The comment has a running number, so that no two measured messages carry the same one.
    for (const auto& [key, value] :
         std::initializer_list<Json::Member>{{"puzzleId", puzzleId},
                                             {"username", "Bob"},
                                             {"messageId", lastMessage},
                                             {"tournamentId", tournament},
                                             {"campaignId", "kill_the_king"},
                                             {"limit", 50},
                                             {"count", 50},
                                             {"filter", "tournament"},
                                             {"turns", 3},
                                             {"difficulty", 50},
                                             {"interest", 50},
                                             {"comment", "Well " + std::to_string(++_asked)},
                                             {"content", "Hello"},
                                             {"medal", 3},
                                             {"userIds", Json::Array(players)},
                                             {"puzzle", *Json::Parse(base::WriteJson(Puzzle(false)))},
                                             {"turnNumber", turn},
                                             {"requestId", "req_1"},
                                             {"kind", "comment"},
                                             {"reason", "spam"},
                                             {"language", "de"},
                                             {"Register", true},
                                             {"op", "info"},
                                             {"gameMode", "Duel"},
                                             {"accept", true},
                                             {"clientVersion", "9.0.0"},
                                             {"speed", 1},
                                             {"event", "bench"}})
      all.Set(key, value);
    // Replaces nothing from the list above: only batch actions get entries, and they get 500, as
    // many as GatherMedals sends at once.
    if (action.ends_with("Batch")) all.Set("entries", Medals(0, 500));
    if (action == "getRanking")
      for (const char* key : {"requestId", "aroundUserId"}) all.Set(key, nullptr);  // so it tells all that it can
    return all.Write();
  }

  // So that each message finds what it is about: a lobby without a match.
  void GoToLobby() {
    // The match has to end first. Leaving before creating gives every measurement a fresh lobby,
    // whatever the previous message did to the old one.
    server.Command("end Ann draw");
    for (const char* action : {"leaveLobby", "createLobby"}) Ask(*ann, "", action, {});
  }
  double PriceOf(const std::string& action) {
    // A second of quiet on the server's clock, so that earlier messages don't use up what this
    // client may send.
    server.Advance(1'000);
    for (TestClient* player : {ann, bob}) Say(*player, R"({"action":"ping"})");
    // Messages measured before may have moved the match on. Without the true turn, Message and
    // Ready would speak of one that is past.
    if (Json running = Ask(*ann, "gameResume", "resumeGame", {}); running["found"].Bool())
      turn = StateIn(running["state"]).TurnNumber;
    if (action == "ready") Ready(*bob, turn);  // so that it ends the turn
    return PriceOf(*ann, Message(action));
  }
  // Of the longest piece of work that it brings about: others are heard in between.
  double PriceOf(const TestClient& who, const std::string& message) {
    // Takes the dearest of 21 pieces: the message itself and 20 steps of 20 milliseconds, which
    // catch work put off for up to 400.
    double price = ProcessorMilliseconds([&] { server.Receive(who.id, message); });
    // Looks before time moves on, so an answer that comes only during the later steps counts as
    // none.
    isAnswered = !server.Take().empty();
    for (int i = 0; i < 20; ++i) price = std::max(price, ProcessorMilliseconds([&] { server.Advance(20); }));
    // Thrown away, so that it isn't taken for an answer to the next message.
    server.Take();
    return price;
  }
  // Belongs to the latest PriceOf and is overwritten by the next, so it must be read in between.
  bool isAnswered = false;

 private:
  int _asked = 0;
};

}  // namespace

// Measures every known action twice, once within a duel and once in a lobby, on an ordinary and on
// a full server. An action that is cheap in one state is thus still judged by the other.
TEST_CASE("prices of all messages, among players who keep all that they can" * doctest::skip()) {
  constexpr int longestDuel = 500;
  Market ordinary({.players = 7, .each = 10, .matches = 3, .turns = 20});
  Market full({.players = 300, .each = 1'000'000, .matches = 1'000, .turns = longestDuel});
  struct Price {
    double ordinary = 0, full = 0;
    bool isAnswered = false;
  };
  std::map<std::string, Price> prices;
  auto measure = [&](const std::string& action) {
    // The dearer of both passes is kept, and one answer from the full server in either of them is
    // enough.
    Price& price = prices[action];
    price.ordinary = std::max(price.ordinary, ordinary.PriceOf(action));
    price.full = std::max(price.full, full.PriceOf(action));
    price.isAnswered = price.isAnswered || full.isAnswered;
  };
  ordinary.BeginDuel(20);
  full.BeginDuel(longestDuel);
  // These two would end the duel that the other actions need. forfeitGame follows when all are
  // done; debugForceResult is measured only in the second pass.
  for (const std::string& action : full.KnownActions())
    if (action != "forfeitGame" && action != "debugForceResult") measure(action);
  measure("forfeitGame");
  for (const std::string& action : full.KnownActions()) {
    for (Market* market : {&ordinary, &full}) market->GoToLobby();
    measure(action);
  }

  std::printf("%-32s %9s %9s\n", "milliseconds of the processor", "ordinary", "full");
  for (const auto& [action, price] : prices) {
    std::printf("%-32s %9.2f %9.2f%s\n", action.c_str(), price.ordinary, price.full,
                price.isAnswered ? "" : "  (no answer)");
    // Only the full server is held to the bound; the ordinary price is printed for comparison.
    CHECK_MESSAGE(price.full < longestPrice, action);
  }
}

TEST_CASE("prices that many guests can raise together, each within his own bounds" * doctest::skip()) {
  Market town({.players = 300, .each = 1, .matches = 1, .turns = 1});
  // The last of the crowd is neither an author nor a voter, for those are taken from the front: 0
  // to 20 write and 21 to 26 vote.
  TestClient& guest = *town.crowd.back();
  auto price = [&](const std::string& what, const TestClient& who, const std::string& message) {
    double milliseconds = town.PriceOf(who, message);
    std::printf("%-60s %9.2f\n", what.c_str(), milliseconds);
    CHECK_MESSAGE(milliseconds < longestPrice, what);
  };

  // 21 authors with 50 puzzles each make 1'050, which is more than the 1'000 that the sprint below
  // has to get through.
  constexpr int authors = 21, each = 50, voters = 6;
  core::PuzzleData puzzle = town.Puzzle(false);
  while (puzzle.DisplayName.size() < 70) puzzle.DisplayName += "é";
  std::vector<std::string> puzzles;
  for (int i = 0; i < authors * each; ++i) {
    TestClient& author = *town.crowd[static_cast<std::size_t>(i % authors)];
    Json made =
        town.Ask(author, "puzzleSubmitted", "submitPuzzle", {{"puzzle", *Json::Parse(base::WriteJson(puzzle))}});
    town.Ask(author, "puzzlePublished", "publishPuzzle", {{"puzzleId", made["puzzleId"]}});
    puzzles.emplace_back(made["puzzleId"].Text());
    // Each voter completes a puzzle before rating it. As all six do so with every puzzle, the
    // first of them, crowd[authors], has solved all 1'050.
    for (int voter = 0; voter < voters; ++voter) {
      TestClient& who = *town.crowd[static_cast<std::size_t>(authors + voter)];
      town.Ask(who, "", "submitPuzzleCompletion", {{"puzzleId", puzzles.back()}, {"turns", 3}});
      town.Ask(who, "", "submitPuzzleRating", {{"puzzleId", puzzles.back()}, {"difficulty", 50}, {"interest", 90}});
    }
  }
  // size counts bytes and é takes two of them in UTF-8, so the text has 249 letters.
  std::string accents;
  while (accents.size() < 498) accents += "é";
  std::string among = " among " + std::to_string(puzzles.size()) + " puzzles";
  auto search = [](const std::string& text, std::string_view more = "") {
    return R"({"action":"getPublicPuzzles","sort":"popular","search":")" + text + "\"" + std::string(more) + "}";
  };
  price("a search for many accents" + among, guest, search(accents));
  price("a search for one" + among, guest, search("é"));
  // Asked by a voter who has solved every puzzle made above, so that hideSolved has the most to
  // sift out.
  price("a search for unsolved ones" + among, *town.crowd[authors], search("é", R"(,"hideSolved":true)"));

  std::string runId, attempts, last;
  double dearest = 0;
  int solved = 0;
  // Each round reports the previous puzzle as solved and gets the next, until none is left. The
  // break comes before the count and the list grow, so solved is exactly the number of attempts.
  for (;; ++solved) {
    town.server.Advance(40);
    // The first request has no puzzle to report, so its result is null, and its runId is still
    // empty; the server's answer brings the id.
    std::string result = last.empty() ? "null" : R"({"success":true,"puzzleId":")" + last + "\"}";
    std::string ask = R"({"action":"getSprintPuzzle","runId":")" + runId + R"(","result":)" + result + "}";
    guest.heard.clear();
    dearest = std::max(dearest, ProcessorMilliseconds([&] { town.Say(guest, ask); }));
    Json next = town.Hear(guest, "sprintPuzzle");
    runId = next["runId"].Text();
    last = next["puzzle"]["PuzzleId"].Text();
    if (next["exhausted"].Bool()) break;
    attempts += (solved ? "," : "") + base::WriteJson(core::SprintPuzzleAttempt{.PuzzleId = last, .Success = true});
  }
  REQUIRE(solved > 1'000);
  std::printf("%-60s %9.2f\n", "the dearest puzzle of a sprint", dearest);
  CHECK(dearest < longestPrice);
  // Reads runId when it is called, after the loop, so both results below are for the run just
  // played.
  auto end = [&](int score, const std::string& all) {
    return R"({"action":"submitSprintResult","runId":")" + runId + R"(","score":)" + std::to_string(score) +
           R"(,"attempts":[)" + all + "]}";
  };
  // Both messages carry the same full list of attempts; only the score differs, 1 against the true
  // count.
  price("a sprint through " + std::to_string(solved) + " puzzles, with a wrong score", guest, end(1, attempts));
  price("the same, with the right one", guest, end(solved, attempts));

  constexpr int abandoned = 3'000, at = 10;
  // Ten players share the 3'000 matches, 300 for each. Every one is begun against a bot and
  // forfeited before the same player begins another.
  for (int i = 0; i < abandoned; ++i) {
    TestClient& who = *town.crowd[static_cast<std::size_t>(i % at)];
    REQUIRE(town.server.Command("duel Climber" + std::to_string(i % at) + " bot") == "ok");
    town.Wait(10);
    town.Start(who);
    town.Do(who, "forfeitGame");
  }
  among = " among " + std::to_string(abandoned) + " abandoned matches";
  // Ann joins before Bob, so that his message finds her waiting and is the one priced with an
  // opponent.
  price("beginning a match" + among, *town.ann, R"({"action":"joinGame"})");
  price("with its opponent" + among, *town.bob, R"({"action":"joinGame"})");
  price("a list of friends" + among, *town.ann, R"({"action":"getFriendsList"})");
}

// Whoever knows our records fills a list with as many empty ones as go into a message.
TEST_CASE("prices of the longest messages" * doctest::skip()) {
  Market town({.players = 7, .each = 1, .matches = 1, .turns = 1});
  // A match must be running, because each message below carries its gameId.
  town.BeginDuel(1);
  // Repeats with as often as the limit allows, then drops the last comma to keep the JSON valid.
  // The result is 2 to 4 bytes shorter than longestMessage when with has 3, so the server can't
  // refuse it for its length.
  auto filled = [](std::string before, std::string_view with, const std::string& after) {
    while (before.size() + with.size() + after.size() < server::Server::longestMessage) before += with;
    return before.substr(0, before.size() - 1) + after;
  };
  // Sorted from the dearest down, so the first ten are the ones to print and the first is the one
  // to check. Messages of equal price share an entry, which doesn't change the highest.
  std::map<double, std::string, std::greater<>> prices;
  // Tries every action with every list, whether or not the action reads it. The second half of
  // each pair closes just the brackets that the first has opened, and the message itself.
  for (const std::string& action : town.KnownActions())
    for (const auto& [key, after] :
         std::initializer_list<std::pair<std::string, std::string>>{{R"("attempts":[)", "]}"},
                                                                    {R"("entries":[)", "]}"},
                                                                    {R"("playerActions":{"Actions":[)", "]}}"},
                                                                    {R"("puzzle":{"PlayerPawns":[)", "]}}"},
                                                                    {R"("puzzle":{"BestSolution":[)", "]}}"},
                                                                    {R"("puzzle":{"WinConditions":[)", "]}}"},
                                                                    {R"("solution":[)", "]}"},
                                                                    {R"("solution":[{"Actions":[)", "]}]}"}}) {
      town.server.Advance(1'000);
      std::string message =
          filled(R"({"action":")" + action + R"(","gameId":")" + town.gameId + "\"," + key, "{},", after);
      prices[town.PriceOf(*town.ann, message)] = action + " " + key;
    }
  for (const auto& [price, message] : prices | std::views::take(10))
    std::printf("%-60s %9.2f\n", message.c_str(), price);
  CHECK(prices.begin()->first < longestPrice);
}
