/*
 * Tests sprint runs, the sprint leaderboard and the rewards of puzzle campaigns by sending the
 * server raw JSON. A Sprinter carries a run from one message to the next: it sends the result of
 * one puzzle, receives another, and notes what it was handed, which the tests then use to build
 * honest and false submissions. The campaign tests send medals first and then claim the tier that
 * those medals reach.
 */
#include <set>

#include "base/text.h"
#include "server/clients.h"

using base::Format;

namespace {

// Holds references only, so the Clients must outlive it. `handedOut` has one entry per answer that
// brought a puzzle, and a repeated answer therefore adds the same id twice.
struct Sprinter {
  Clients& clients;
  TestClient& player;
  std::string runId;
  std::vector<std::string> handedOut;

  // The first call sends no run id and takes over the one that the server answers with; later
  // calls continue that run. Doubled braces are Format's way of writing a single one. An exhausted
  // run adds nothing to `handedOut`.
  Json Ask(const std::string& result = "null") {
    clients.Wait(100);
    clients.Say(player, Format(R"({{"action":"getSprintPuzzle","runId":"{0}","result":{1}}})", runId, result));
    Json answer = clients.Hear(player, "sprintPuzzle");
    runId = answer["runId"].Text();
    if (!answer["exhausted"].Bool()) handedOut.emplace_back(answer["puzzle"]["PuzzleId"].Text());
    return answer;
  }
  // Reports the puzzle at this place in `handedOut` as solved and so asks for the next. The index
  // must be one that was already handed out.
  Json Solve(std::size_t index) { return Ask(Format(R"({{"puzzleId":"{0}","success":true}})", handedOut[index])); }
  // Marks each id as solved and leaves the answer unread, as some tests expect an error and others
  // a saved result.
  void Submit(int score, const std::vector<std::string>& solved) {
    std::string attempts = base::Join(
        solved, ",", [](const std::string& id) { return Format(R"({{"PuzzleId":"{0}","Success":true}})", id); });
    clients.Say(player, Format(R"({{"action":"submitSprintResult","runId":"{0}","score":{1},"attempts":[{2}]}})", runId,
                               score, attempts));
  }
};

}  // namespace

TEST_CASE("a run gets harder, never repeats a puzzle, and ends when there are no more") {
  Clients clients;
  Sprinter ann{clients, clients.Enter("Ann")};
  std::vector<double> difficulties;
  for (Json next = ann.Ask(); !next["exhausted"].Bool(); next = ann.Solve(ann.handedOut.size() - 1))
    difficulties.push_back(next["sprintDifficulty"].Number());
  // Must hold before the next line may read place 24.
  REQUIRE(difficulties.size() >= 40);
  CHECK(difficulties[24] >= difficulties[0] + 25);
  CHECK(std::set(ann.handedOut.begin(), ann.handedOut.end()).size() == ann.handedOut.size());
}

TEST_CASE("a run scores once, and only with the puzzles that it was handed") {
  Clients clients;
  Sprinter ann{clients, clients.Enter("Ann")};
  ann.Ask();
  ann.Solve(0);
  ann.Solve(0);  // the answer was lost
  CHECK(ann.handedOut[2] == ann.handedOut[1]);

  const std::string first = ann.handedOut[0];
  // Three false claims: one puzzle counted twice, one never handed out, and more attempts than the
  // run had puzzles. Each gets a single error, and the run can still go on afterwards.
  for (const auto& [score, solved] : std::initializer_list<std::pair<int, std::vector<std::string>>>{
           {2, {first, first}}, {2, {first, "invented"}}, {1, {first, "more", "than he had"}}}) {
    ann.Submit(score, solved);
    CHECK(clients.Types(ann.player) == "sprintError ");
  }
  // The list is p0 p1 p1 by now. Solving places 2 to 5 adds p2 to p5, seven entries in all.
  // Without the repeated p1 and the unsolved p5, five solved puzzles are left for a score of 5.
  for (std::size_t last = 2; last < 6; ++last) ann.Solve(last);
  std::vector<std::string> solved = ann.handedOut;
  solved.erase(solved.begin() + 2);
  solved.pop_back();
  ann.Submit(5, solved);
  Json saved = clients.Hear(ann.player, "sprintResultSaved");
  CHECK(saved["newBest"].Bool());
  CHECK(saved["rank"].Int() == 1);
  CHECK(saved["xpEarned"].Int() == 1);  // for five floors
  clients.Types(ann.player);
  ann.Submit(5, solved);  // the answer was lost
  CHECK(clients.Types(ann.player) == "sprintResultSaved ");
  // p5 was still open, but the saved result has ended the run, so no further puzzle comes.
  CHECK(ann.Solve(6)["exhausted"].Bool());
}

TEST_CASE("the leaderboard has the first, the tenth, and those around the player") {
  Clients clients;
  TestClient* seventeenth = nullptr;
  for (int rank = 1; rank <= 22; ++rank) {
    TestClient& player = clients.Enter(Format("Climber{0}", rank));
    // Scores fall from 49 to 28, so rank and number agree without ties: Climber17 has 33.
    clients.server.Command(Format("sprint Climber{0} {1}", rank, 50 - rank));
    if (rank == 17) seventeenth = &player;
  }
  clients.Say(*seventeenth, R"({"action":"getSprintLeaderboard"})");
  Json board = clients.Hear(*seventeenth, "sprintLeaderboard");
  CHECK(board["rank"].Int() == 17);
  CHECK(board["totalPlayers"].Int() == 22);
  // Besides the first and the tenth come five places above the player, his own, and three below.
  // Ranks 21 and 22 exist and are left out.
  CHECK(base::Join(board["leaderboardSlice"].Items(), " ", [](const Json& row) {
          return std::to_string(row["Rank"].Int());
        }) == "1 10 12 13 14 15 16 17 18 19 20");
}

TEST_CASE("a tier of a campaign is paid once, when the best medals reach it") {
  Clients clients;
  TestClient& ann = clients.Enter("Ann");
  auto win = [&](const char* id, int medal) {
    clients.Say(ann, Format(R"({{"action":"submitPuzzleProgress","puzzleId":"{0}","medal":{1}}})", id, medal));
    return clients.Hear(ann, "puzzleProgressUpdated")["medal"].Int();
  };
  auto claim = [&](int stars) {
    clients.Say(ann, Format(R"({{"action":"claimPuzzleMilestone","campaignId":"kill_the_king","stars":{0}}})", stars));
    return clients.Hear(ann, "puzzleMilestoneClaimed");
  };
  auto record = [&](const char* id) {
    clients.Say(ann, Format(R"({{"action":"getPuzzleCampaign","campaignId":"{0}"}})", id));
    return clients.Hear(ann, "puzzleCampaign");
  };
  CHECK(win("off3", 2) == 2);
  // A worse medal doesn't lower the best one, and below a medal of 99 counts as 3.
  CHECK(win("off3", 1) == 2);
  CHECK(win("tutoRoi1", 99) == 3);  // of another list
  // The id holds a control character, so the entry is dropped and only the two puzzles from above
  // are listed.
  clients.Say(ann, R"({"action":"submitPuzzleProgressBatch","entries":[{"puzzleId":"no\u0001id","medal":3}]})");
  CHECK(clients.Hear(ann, "puzzleProgressSynced")["completedPuzzles"].Size() == 2);
  // The medal 2 of off3 is all that counts here, since tutoRoi1 belongs elsewhere. Medal 1 for
  // off2 then makes 2 + 1 = 3, and the tier can be claimed.
  CHECK(!claim(3)["claimed"].Bool());
  win("off2", 1);
  CHECK(record("kill_the_king")["pendingMilestones"].Write() == "[3]");
  CHECK(claim(3)["goldEarned"].Int() == 100);
  CHECK(!claim(3)["claimed"].Bool());
  CHECK(record("kill_the_king")["claimedMilestones"].Write() == "[3]");
  CHECK(!record("nothing")["found"].Bool());
}

TEST_CASE("the chest of the lessons says where it comes from") {
  Clients clients;
  TestClient& ann = clients.Enter("Ann");
  // Seven lessons with one medal each give exactly the 7 stars that the claim needs.
  for (const char* lesson : {"select", "revive", "duel", "orbs", "order", "states", "mirror"})
    clients.Say(ann, Format(R"({{"action":"submitPuzzleProgress","puzzleId":"lesson-{0}","medal":1}})", lesson));
  clients.Say(ann, R"({"action":"claimPuzzleMilestone","campaignId":"lecons_arene","stars":7})");
  CHECK(clients.Hear(ann, "puzzleMilestoneClaimed")["claimed"].Bool());
  clients.Say(ann, R"({"action":"getChests"})");
  auto chests = clients.Hear(ann, "chestList")["chests"].Items();
  CHECK(base::Join(chests, " ", [](const Json& chest) { return std::string(chest["source"].Text()); }) ==
        "level lessons");
}
