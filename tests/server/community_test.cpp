/*
 * Tests the puzzles that players make, from draft through publishing, rating and reports to the
 * catalogue. Most cases run on the fixture Community, whose two players talk to a server in JSON:
 * Ann is the author and Bob the other player. Its helpers send one action each and hand back the
 * last answer, which Outcome boils down to one word to compare. Two cases go without clients: one
 * drives the shelf and its store directly, the other plays the puzzles of the catalogue through
 * the match engine.
 */
#include <set>

#include "clients.h"
#include "content/catalogues.h"
#include "content/puzzles/puzzle_data_converter.h"
#include "content/puzzles/puzzle_match.h"
#include "content/puzzles/puzzle_opponent.h"
#include "server/players/users.h"
#include "server/puzzles/puzzle_fixtures.h"
#include "server/puzzles/puzzle_shelf.h"
#include "server/store.h"
#include "small_puzzle.h"

namespace {

using core::PuzzleData;

struct Community : Clients {
  // The base class with its server is complete before these initialisers run, so both players can
  // sign up here. Each test case gets a fixture of its own.
  TestClient& ann = Enter("Ann");
  TestClient& bob = Enter("Bob");

  // The accent in the name matters: a test below searches for it without one.
  static PuzzleData Made(const std::string& id = "mine") { return SmallPuzzle(id, "Zèbre " + id); }
  // The last thing that the server says to it, achievements aside.
  Json Do(TestClient& who, std::string_view action, std::string keys = R"("puzzleId":"mine")") {
    // Throws away whatever is still unheard. A test that wants a message sent on the server's own
    // account must hear it before the next Do.
    who.heard.clear();
    Say(who, "{\"action\":\"" + std::string(action) + "\"," + keys + "}");
    // These may arrive behind the real answer, and back() would then return the wrong message.
    std::erase_if(who.heard, [](const Json& said) { return said["type"].Text() == "achievementsUnlocked"; });
    REQUIRE(!who.heard.empty());
    return who.heard.back();
  }
  Json Save(TestClient& who, const PuzzleData& puzzle) {
    return Do(who, "submitPuzzle", "\"puzzle\":" + base::WriteJson(puzzle));
  }
  void Publish() {
    Save(ann, Made());
    REQUIRE(Outcome(Do(ann, "publishPuzzle")) == "puzzlePublished");
  }
  Json Win(TestClient& who, int turns) {
    // The turns are left at their defaults; there are just as many of them as the number claimed.
    std::string plans = base::WriteJson(std::vector<core::PuzzleSolutionTurnData>(static_cast<std::size_t>(turns)));
    return Do(who, "submitPuzzleCompletion",
              R"("puzzleId":"mine","turns":)" + std::to_string(turns) + ",\"solution\":" + plans);
  }
  Json Rate(TestClient& who, int interest, const std::string& comment = "") {
    // The comment goes into the JSON unescaped, so it must not contain quotes or backslashes.
    return Do(who, "submitPuzzleRating",
              R"("puzzleId":"mine","difficulty":40,"interest":)" + std::to_string(interest) + ",\"comment\":\"" +
                  comment + "\"");
  }
  std::vector<PuzzleData> Catalogue(TestClient& who, const std::string& keys) {
    std::vector<PuzzleData> puzzles;
    // ReadJson returns an error if there is one, so the negation demands that reading succeeded.
    REQUIRE(!base::ReadJson(Do(who, "getPublicPuzzles", keys)["puzzles"], puzzles));
    return puzzles;
  }
  PuzzleData Seen(TestClient& who) {
    PuzzleData puzzle;
    REQUIRE(!base::ReadJson(Do(who, "getPuzzle")["puzzle"], puzzle));
    return puzzle;
  }
  static std::string Outcome(const Json& answer) {
    // Refusals share the type puzzleError and differ in their code; other answers are told apart
    // by type.
    return std::string(answer[answer["type"].Text() == "puzzleError" ? "code" : "type"].Text());
  }
};

}  // namespace

TEST_CASE_FIXTURE(Community, "a draft is its author's alone, and the server says whose it is and how it stands") {
  PuzzleData boastful = Made();
  // Three claims that an author can't make: another owner, a status and a number of ratings. The
  // draft comes back with Ann as owner, as a Draft, with no ratings.
  boastful.OwnerId = bob.userId;
  boastful.Status = core::PuzzleStatus::Validated;
  boastful.RatingsCount = 99;
  CHECK(Outcome(Save(ann, boastful)) == "puzzleSubmitted");
  PuzzleData kept = Seen(ann);
  CHECK(kept.OwnerUsername == "Ann");
  CHECK(kept.Status == core::PuzzleStatus::Draft);
  CHECK(kept.RatingsCount == 0);
  // Saving under an id that is taken says forbidden, while the actions below answer Bob as if
  // there were no such puzzle.
  CHECK(Outcome(Save(bob, Made())) == "forbidden");
  for (auto action : {"getPuzzle", "publishPuzzle", "deletePuzzle", "duplicatePuzzle", "getPuzzleComments"})
    CHECK(Outcome(Do(bob, action)) == "not_found");
}

TEST_CASE_FIXTURE(Community, "puzzles out of bounds aren't saved, and unfinished ones aren't published") {
  // Each case pairs the expected refusal with a change that spoils an otherwise good puzzle. The
  // first no_solution case has a plan of 4 turns against a limit of 3, the second no plan at all.
  std::pair<std::string, void (*)(PuzzleData&)> cases[] = {
      {"invalid", [](PuzzleData& puzzle) { puzzle.Tiles.pop_back(); }},
      {"invalid",
       [](PuzzleData& puzzle) {
         puzzle.PlayerPawns[0].Position = {3, 0};
       }},
      {"invalid", [](PuzzleData& puzzle) { puzzle.PlayerPawns[0].StatusEffects = {{.Value = 100}}; }},
      {"invalid", [](PuzzleData& puzzle) { puzzle.BestSolution.resize(51); }},
      {"invalid",
       [](PuzzleData& puzzle) {
         puzzle.PlayerPawns.resize(256, {"sakor", {0, 0}, core::EvolutionLevel::Bronze, true});
       }},
      {"invalid", [](PuzzleData& puzzle) { puzzle.WinConditions[0].TargetPawnRef.assign(65, 'x'); }},
      {"invalid", [](PuzzleData& puzzle) { puzzle.BestSolution[0].Actions = {{.SpellId = std::string(65, 'x')}}; }},
      {"invalid",
       [](PuzzleData& puzzle) {
         // That makes 3'200 effects. Ten such pawns, with 320, are accepted in the test of long
         // pages below.
         puzzle.PlayerPawns.resize(
             100, {"sakor", {0, 0}, core::EvolutionLevel::Bronze, true, std::vector<core::PuzzleStatusEffectData>(32)});
       }},
      {"unplayable", [](PuzzleData& puzzle) { puzzle.EnemyPawns[0].PawnId = "wakz"; }},
      {"unplayable", [](PuzzleData& puzzle) { puzzle.Tiles[0] = core::TileType::Hole; }},
      {"unplayable", [](PuzzleData& puzzle) { puzzle.DisplayName = " "; }},
      {"no_solution", [](PuzzleData& puzzle) { puzzle.BestSolution.resize(4), puzzle.TurnLimit = 3; }},
      {"no_solution", [](PuzzleData& puzzle) { puzzle.BestSolution.clear(); }}};
  for (auto& [refusal, spoil] : cases) {
    PuzzleData puzzle = Made();
    spoil(puzzle);
    std::string saved = Outcome(Save(ann, puzzle));
    // A refusal to save is compared as it is; only a puzzle that was saved goes on to be
    // published. All cases use the same id, each draft overwriting the one before.
    CHECK((saved == "puzzleSubmitted" ? Outcome(Do(ann, "publishPuzzle")) : saved) == refusal);
  }
  // Replaces the last spoilt draft with a good one, so that being muted is the sole reason left to
  // refuse it.
  Save(ann, Made());
  server.Command("mute Ann on");
  Json refusal = Do(ann, "publishPuzzle");
  CHECK(Outcome(refusal) == "muted");
  CHECK(refusal["action"].Text() == "publishPuzzle");
}

TEST_CASE_FIXTURE(Community, "an author has room for a hundred puzzles, and for fifty in the catalogue") {
  for (int i = 0; i < 100; ++i) {
    Wait(1'000);
    std::string id = "puzzle-" + std::to_string(i);
    CHECK(Outcome(Save(ann, Made(id))) == "puzzleSubmitted");
    std::string published = Outcome(Do(ann, "publishPuzzle", "\"puzzleId\":\"" + id + "\""));
    // Puzzles 0 to 49 fill the catalogue's share; 50 to 99 are still saved, but stay drafts.
    CHECK(published == (i < 50 ? "puzzlePublished" : "too_many"));
  }
  // New puzzles and copies are both refused at a hundred. Saving an existing draft again needs no
  // new room, and puzzle-99 is one, since it was never published.
  CHECK(Outcome(Save(ann, Made())) == "too_many");
  CHECK(Outcome(Do(ann, "duplicatePuzzle", R"("puzzleId":"puzzle-3")")) == "too_many");
  CHECK(Outcome(Save(ann, Made("puzzle-99"))) == "puzzleSubmitted");
}

TEST_CASE_FIXTURE(Community, "a published puzzle is locked and keeps its solution to itself until it is hidden") {
  Publish();
  CHECK(Outcome(Save(ann, Made())) == "locked");
  CHECK(Seen(bob).BestSolution.empty());
  // The length of the solution remains visible although its turns are withheld.
  CHECK(Seen(bob).BestSolutionTurns == 3);
  CHECK(Outcome(Do(bob, "hidePuzzle")) == "forbidden");
  // The copy has its own id and isn't in the catalogue. It is the one puzzle that Ann has left at
  // the end, after the original is deleted.
  CHECK(Do(ann, "duplicatePuzzle")["puzzle"]["PuzzleId"].Text() != "mine");
  CHECK(Catalogue(bob, R"("search":"zebre")").size() == 1);
  CHECK(Outcome(Do(ann, "hidePuzzle")) == "puzzleHidden");
  CHECK(Catalogue(bob, R"("search":"zebre")").empty());
  CHECK(Outcome(Do(ann, "deletePuzzle")) == "puzzleDeleted");
  CHECK(Do(ann, "getMyPuzzles")["puzzles"].Size() == 1);
}

TEST_CASE_FIXTURE(Community, "who has solved a puzzle rates it, and five pleased players validate it") {
  Publish();
  CHECK(Outcome(Rate(bob, 80)) == "not_solved");
  CHECK(Win(ann, 3)["ratingBlockedReason"].Text() == "own_puzzle");
  CHECK(Outcome(Rate(ann, 80)) == "own_puzzle");
  // The author's own plan takes 3 turns, so Bob sets a record only with 2.
  CHECK(!Win(bob, 3)["newRecord"].Bool());
  Json better = Win(bob, 2);
  CHECK(better["newRecord"].Bool());
  CHECK(!better["firstCompletion"].Bool());
  CHECK(better["recordHolder"].Text() == "Bob");
  CHECK(Outcome(Rate(bob, 101)) == "invalid");
  Rate(bob, 90, "Joli");
  // Replaces his first rating, so it is 10 and not 90 that counts in the average below.
  Rate(bob, 10, "Joli");
  CHECK(Seen(bob).YouRated);
  CHECK(Seen(bob).YourBestTurns == 2);
  // The search matches the author's name, but Bob has solved the puzzle, so hideSolved leaves
  // nothing.
  CHECK(Catalogue(bob, R"("search":"Ann","hideSolved":true)").empty());
  for (auto name : {"Cleo", "Dan", "Eve", "Finn"}) {
    TestClient& other = Enter(name);
    Win(other, 4);
    Rate(other, 40);
  }
  // Bob's 10 and four times 40 make 170, by five 34, which isn't enough. His 15 further down makes
  // 175, so 35, and validates the puzzle.
  CHECK(Seen(ann).RatingInterest == 34);
  CHECK(Seen(ann).Status == core::PuzzleStatus::Published);
  server.Command("mute Bob on");
  // Being muted refuses a new comment. The same rating passes when it repeats the comment that is
  // already there.
  CHECK(Outcome(Rate(bob, 15, "Nul")) == "muted");
  Rate(bob, 15, "Joli");
  CHECK(Seen(ann).Status == core::PuzzleStatus::Validated);
  CHECK(Do(ann, "getPuzzleComments")["comments"].Size() == 1);

  Json mail = Do(ann, "getPuzzleNotifications", R"("limit":1)");
  // One for the comment and one for the validation: rating again with the same comment adds no
  // notification.
  CHECK(mail["unreadCount"].Write() == "2");
  CHECK(mail["notifications"].Items()[0]["type"].Text() == "PuzzleValidated");
  // The newest comes first, so the cursor of the first page leads to the older notification about
  // the comment.
  mail = Do(ann, "getPuzzleNotifications", "\"beforeNotifId\":" + mail["nextCursor"].Write());
  CHECK(mail["notifications"].Items()[0]["body"].Text() == "« Zèbre mine » : Joli");
  Do(ann, "markPuzzleNotificationsRead");
  CHECK(Do(ann, "getPuzzleNotifications")["notifications"].Items()[1]["read"].Bool());
}

TEST_CASE_FIXTURE(Community, "notifications are kept for thirty days, read or not") {
  // Goes past Wait, whose int would overflow: 29 days are 2'505'600'000 milliseconds. The 64-bit
  // parameter keeps the product in range.
  auto pass = [&](std::int64_t days) { server.Advance(days * 24 * 60 * 60'000); };
  auto kept = [&] {
    Json mail = Do(ann, "getPuzzleNotifications");
    CHECK(mail["unreadCount"].Int() == static_cast<int>(mail["notifications"].Size()));
    return mail["notifications"].Size();
  };
  Publish();
  Win(bob, 3);
  Rate(bob, 20, "Joli");
  pass(29);
  // A changed comment notifies again. On day 29 both notifications are there, on day 31 only this
  // one, and on day 60 it is 31 days old and gone as well.
  Rate(bob, 20, "Toujours joli");
  CHECK(kept() == 2);
  pass(2);
  CHECK(kept() == 1);
  pass(29);
  CHECK(kept() == 0);
}

TEST_CASE_FIXTURE(Community, "puzzles and comments are reported in their own words, and moderators take puzzles out") {
  Publish();
  Win(bob, 3);
  Rate(bob, 20, "Nul");
  auto report = [&](TestClient& who, const std::string& keys) {
    return Do(who, "reportContent", R"("reason":"spam","puzzleId":"mine",)" + keys)["success"].Bool();
  };
  CHECK(report(bob, R"("kind":"puzzle")"));
  CHECK(report(ann, R"("kind":"comment","targetUserId":")" + bob.userId + "\""));
  // Ann has commented on nothing, and the report after this one doesn't say whose comment it
  // means. A comment is found by its puzzle and its author.
  CHECK(!report(bob, R"("kind":"comment","targetUserId":")" + ann.userId + "\""));
  CHECK(!report(bob, R"("kind":"comment")"));
  // The list quotes the comment itself, not just who wrote it.
  CHECK(server.Command("reports").find("\"Nul\"") != std::string::npos);

  CHECK(server.Command("puzzle mine reject Copie") == "ok");
  // Command doesn't deliver, so this fetches the notification for Ann's queue. It has to be heard
  // here, before a Do clears it.
  Wait(0);
  CHECK(Hear(ann, "puzzleNotification")["notification"]["type"].Text() == "PuzzleRejected");
  CHECK(Outcome(Do(bob, "getPuzzle")) == "not_found");
  server.Command("puzzle mine restore");
  CHECK(Seen(bob).Status == core::PuzzleStatus::Published);
}

TEST_CASE_FIXTURE(Community, "a puzzle that its author has hidden stays hidden when moderators restore it") {
  Publish();
  Do(ann, "hidePuzzle");
  // Restoring undoes the verdicts of moderators but not the author's own decision.
  for (auto verdict : {"reject", "withdraw", "restore"})
    CHECK(server.Command(std::string("puzzle mine ") + verdict) == "ok");
  CHECK(Seen(ann).Status == core::PuzzleStatus::Hidden);
  CHECK(!Seen(ann).IsPublic);
}

TEST_CASE_FIXTURE(Community, "the catalogue sorts, filters and turns pages") {
  // Nothing was published here: these checks work on the puzzles that the server's catalogue
  // starts with.
  auto hard = Catalogue(bob, R"("sort":"hard")");
  CHECK(std::ranges::is_sorted(hard, std::greater(), &PuzzleData::RatingDifficulty));
  CHECK(std::ranges::all_of(hard, [](const PuzzleData& puzzle) { return puzzle.RatingsCount >= 3; }));
  std::size_t all = Catalogue(bob, R"("sort":"trending")").size();
  // Each of these has to narrow the list without emptying it; a filter that is ignored would find
  // as many as there are in all.
  for (auto keys : {R"("sort":"hard")", R"("sort":"gems")", R"("maxTurns":1)", R"("pawnIds":["jeel"])",
                    R"("statusFilter":"Validated")"}) {
    CAPTURE(keys);
    std::size_t found = Catalogue(bob, keys).size();
    CHECK((found > 0 && found < all));
  }
  server.Command("puzzles Ann 8");
  Json first = Do(ann, "getMyPuzzles", R"("limit":5)");
  server.Command("puzzles Ann 1");  // stands before all others
  // The cursor marks a place in the list and not a count. Of eight puzzles 5 have been shown and 3
  // follow; skipping 5 of the nine there are now would give 4, one of them for the second time.
  Json second = Do(ann, "getMyPuzzles", "\"limit\":5,\"cursor\":" + first["nextCursor"].Write());
  CHECK(!first["appendToList"].Bool());
  CHECK(second["appendToList"].Bool());
  CHECK(second["puzzles"].Size() == 3);
  CHECK(second["nextCursor"].Text().empty());
}

TEST_CASE_FIXTURE(Community, "long puzzles come on short pages, and endless searches find nothing") {
  PuzzleData longOne = Made();
  longOne.PlayerPawns.resize(
      10, {"sakor", {0, 0}, core::EvolutionLevel::Bronze, true, std::vector<core::PuzzleStatusEffectData>(32)});
  std::set<std::string> found;
  for (const char* id : {"a", "b", "c", "d", "e", "f", "g", "h"}) {
    longOne.PuzzleId = id;
    REQUIRE(Outcome(Save(ann, longOne)) == "puzzleSubmitted");
    REQUIRE(Outcome(Do(ann, "publishPuzzle", R"("puzzleId":")" + std::string(id) + "\"")) == "puzzlePublished");
  }
  int pages = 0;
  // Starts with an empty cursor, which asks for the first page, and ends when a page brings no
  // text as its next cursor.
  for (Json page = Json::Object({{"nextCursor", ""}}); page["nextCursor"].IsText(); ++pages) {
    page = Do(bob, "getPublicPuzzles", R"("search":"Zèbre","limit":50,"cursor":)" + page["nextCursor"].Write());
    for (const Json& puzzle : page["puzzles"].Items()) found.emplace(puzzle["PuzzleId"].Text());
  }
  // The set counts a puzzle once even if pages overlapped, so this shows that none is lost. A
  // limit of 50 would hold all eight, so more than one page means that size cuts them short.
  CHECK(found.size() == 8);
  CHECK(pages > 1);
  for (const char* list : {"getPublicPuzzles", "getMyPuzzles"})
    CHECK(Outcome(Do(ann, list, R"("search":")" + std::string(100'000, 'x') + "\"")) == "invalid");
}

TEST_CASE("a puzzle trends while it is played, and the catalogue shows what the store has kept") {
  server::Store store(":memory:");
  server::Users users(store);
  server::PuzzleShelf shelf(store, users);
  auto play = [&](const std::string& id, int wins, const char* date) {
    PuzzleData puzzle = Community::Made(id);
    puzzle.Status = core::PuzzleStatus::Published;
    // Each win is by a different player, so none replaces another.
    for (int i = 0; i < wins; ++i) shelf.Keep(puzzle, core::PuzzleCompletionRecord{id, std::to_string(i), 3, date});
    shelf.Keep(puzzle);
  };
  play("once", 1, "2026-03-10T00:00:00Z");
  // After them 20 wins weigh 20 / 8 = 2.5 and the 7 of the next puzzle 0.875, on either side of
  // the single fresh win, which weighs 1.
  play("often", 20, "2026-03-01T00:00:00Z");  // nine days are three half-lives
  play("seldom", 7, "2026-03-01T00:00:00Z");
  play("never", 0, "");
  shelf.Settle();
  // Comes after Settle, so Forget drops it, and it is missing from the order at the end.
  play("undone", 0, "");
  shelf.Forget();
  shelf.Settle();
  std::vector<server::PuzzleCover> trending = shelf.Catalogue();
  // Sorted here, so the test doesn't depend on the order in which the shelf lists its covers.
  std::ranges::sort(trending, std::greater(), &server::PuzzleCover::trend);
  std::string order;
  for (const server::PuzzleCover& puzzle : trending) order += puzzle.puzzleId + " ";
  CHECK(order == "often once seldom never ");
}

TEST_CASE_FIXTURE(Community, "the catalogue follows its puzzles and the names of their authors") {
  auto author = [&] {
    // Searches by title, so that the puzzle is found whatever its author is called at the moment.
    auto found = Catalogue(bob, R"("search":"Zèbre")");
    return found.empty() ? "nobody" : found[0].OwnerUsername;
  };
  CHECK(author() == "nobody");
  Publish();
  CHECK(author() == "Ann");
  CHECK(server.Command("rename Ann Zoe") == "ok");
  CHECK(author() == "Zoe");
  Do(ann, "hidePuzzle");
  CHECK(author() == "nobody");
}

// Left out of ordinary runs; doctest runs it when told not to skip.
TEST_CASE("every puzzle that the catalogue starts with is solved by its plan" * doctest::skip()) {
  using content::PuzzleDataConverter;
  for (const server::PuzzleFixture& fixture : server::ReadPuzzleFixtures("assets/server")) {
    CAPTURE(fixture.displayName);
    // Goes from fixture to record and from there to the playable puzzle, so both conversions are
    // tested on the way.
    PuzzleData record = PuzzleDataConverter::FromPuzzleSO(&fixture, "").value();
    content::PuzzleSO puzzle = PuzzleDataConverter::ToPuzzleSO(&record, &content::Get().pawns).value();
    content::PuzzleMatch match(puzzle);
    content::PuzzleOpponent opponent(puzzle, match.State());
    auto outcome = content::PuzzleOutcome::Undecided;
    for (const auto& turn : fixture.solution) {
      auto plan = content::PuzzleMatch::ToPlan(turn, "player1", match.State());
      // Both sides plan on the state before the turn, and the opponent sees the new state only
      // after it. Nothing stops the loop at a win: the outcome of the last turn counts, and an
      // empty solution stays Undecided.
      outcome = match.Play(plan, opponent.Plan(match.State(), plan, match.TurnCount()));
      opponent.SeeTurn(match.State());
    }
    CHECK(outcome == content::PuzzleOutcome::Won);
  }
}
