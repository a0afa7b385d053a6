/*
 * Plays puzzles, a test play and a sprint through a whole game, and keeps medals in step with a
 * server. PuzzleRoom enters a turn of the written solution through the ordinary planning, submits
 * it, and waits until the turn has been counted and resolved. The last case needs no board: it
 * drives PuzzleProgress with a client whose messages are read and answered by hand.
 */
#include "content/catalogues.h"
#include "match/orchestration/arena.h"
#include "match/orchestration/crowd.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"
#include "match/orchestration/solo/staged_match.h"
#include "net/account/progress_channel.h"
#include "net/client.h"

using namespace match;

namespace {

struct PuzzleRoom : Arena {
  const PuzzleSO& puzzle = *content::Get().FindPuzzle("tuto-base");
  // Empty until the puzzle is complete, then whether it was solved.
  std::optional<bool> outcome;
  int completed = 0;
  PuzzleRoom() {
    // The medal lives in the stored settings, so one earned in an earlier case would otherwise
    // count in this one.
    base::StoredSettings().Remove("PuzzleMedal_tuto-base");
    game->WhileAlive(game->puzzles().OnPuzzleComplete, [this](bool isSolved) { outcome = isSolved; });
  }
  // Translates the turn against the current state, so the turn before it must have ended.
  void PlaySolutionTurn(std::size_t turn) {
    for (const core::GameAction& action :
         content::PuzzleMatch::ToPlan(puzzle.solution[turn], "player1", *game->CurrentState()).Actions)
      Plan(action);
    REQUIRE(game->planning().SubmitTurn());
  }
  // Call it right after submitting: it remembers the count at that moment and would wait for yet
  // another turn if this one were already counted. A change of the count in either direction ends
  // the wait.
  void Wait() {
    int turn = game->puzzles().PuzzleTurnCount();
    RunUntil([&] { return game->puzzles().PuzzleTurnCount() != turn && !game->IsResolving; });
    Run(0.1f);
  }
};

}  // namespace

TEST_CASE("a puzzle is solved by its solution, which earns a medal") {
  PuzzleRoom room;
  room.game->puzzles().LoadPuzzle(room.puzzle);
  REQUIRE(room.game->IsPuzzleMode());
  for (std::size_t turn = 0; turn < room.puzzle.solution.size(); ++turn) {
    CHECK_FALSE(room.outcome);
    room.PlaySolutionTurn(turn);
    room.Wait();
  }
  CHECK(room.outcome == true);
  CHECK(room.game->TurnSubmitted);  // there is no next turn
  CHECK(PuzzleProgress().IsPuzzleCompleted("tuto-base"));
  CHECK(PuzzleProgress().GetBestMedal("tuto-base") == room.game->puzzles().LastPuzzleMedal);

  // A restart opens planning again and counts the turns from 0.
  room.game->puzzles().RestartPuzzle();
  CHECK_FALSE(room.game->TurnSubmitted);
  CHECK(room.game->puzzles().PuzzleTurnCount() == 0);
}

TEST_CASE("the crowd idles while the player thinks, and nearly all of it cheers the best solution") {
  // Records what the game asks of the crowd; happy keeps the last share that was told to cheer.
  struct Stands : Crowd {
    bool isIdle = false;
    float happy = 0;
    void StartIdling() override { isIdle = true; }
    void StopIdling() override { isIdle = false; }
    void Cheer(float share) override { happy = share; }
  };
  PuzzleRoom room;
  auto& stands = room.game->world().Create("Stands").Add<Stands>();
  room.game->puzzles().LoadPuzzle(room.puzzle);
  for (std::size_t turn = 0; turn < room.puzzle.solution.size(); ++turn) {
    CHECK(stands.isIdle);
    room.PlaySolutionTurn(turn);
    // Idling must end with the submission itself, before a frame has run.
    CHECK_FALSE(stands.isIdle);
    room.Wait();
  }
  CHECK_FALSE(stands.isIdle);
  CHECK(stands.happy >= 0.75f);
}

TEST_CASE("a puzzle whose opponent is called off begins anew") {
  PuzzleRoom room;
  room.game->puzzles().LoadPuzzle(*content::Get().FindPuzzle("tutoRoi1"));
  // Cancels the search as soon as it begins, so the submitted turn gets no answer and the puzzle
  // has to start over.
  room.game->puzzles().opponent.onSearchBegins = [&room] { room.game->puzzles().opponent.Cancel(); };
  int started = 0;
  // Connected after the puzzle was loaded, so what is counted is the new beginning.
  room.game->WhileAlive(room.game->puzzles().OnPuzzleStarted, [&started] { ++started; });
  REQUIRE(room.game->planning().SubmitTurn());
  room.RunUntil([&] { return started > 0; });
  CHECK_FALSE(room.game->TurnSubmitted);
}

TEST_CASE("a test play that is left in the middle of a turn leaves nothing behind") {
  PuzzleRoom room;
  PuzzleFlow& puzzles = room.game->puzzles();
  puzzles.IsPuzzleSolutionRecording = true;
  puzzles.LoadPuzzle(room.puzzle);
  room.PlaySolutionTurn(0);
  // The time scale belongs to the engine and not to the match, so leaving in the middle of a turn
  // has to set it back to 1.
  engine::SetTimeScale(3);
  room.game->staged().EnterPuzzleEditMode();
  // Gives an unfinished turn two seconds in which it could still bring its state back.
  room.Run(2);
  CHECK_FALSE(room.game->CurrentState());
  CHECK_FALSE(puzzles.CurrentPuzzle());
  CHECK_FALSE(puzzles.IsPuzzleSolutionRecording);
  CHECK(engine::TimeScale() == 1);
}

TEST_CASE("a sprint goes from puzzle to puzzle until its time is over") {
  // Sprint time follows this clock and not the frames, so the solving below uses up none of the
  // 300 seconds.
  base::FakeClock clock{1'700'000'000'000};
  PuzzleRoom room;
  const PuzzleListSO list{.puzzles = {&room.puzzle, &room.puzzle, &room.puzzle}};
  const PuzzleListSO* lists[] = {&list};
  PuzzleSprint& sprint = room.game->sprint();
  std::optional<int> score;
  room.game->WhileAlive(sprint.OnSprintComplete, [&score](int reached) { score = reached; });
  sprint.StartPuzzleSprint(lists);
  CHECK(sprint.SprintTimeRemaining() == 300);
  for (std::size_t turn = 0; turn < room.puzzle.solution.size(); ++turn) {
    room.PlaySolutionTurn(turn);
    // After the last turn the sprint goes on to another puzzle with a turn count of its own, so
    // the score is waited for instead.
    if (turn + 1 < room.puzzle.solution.size()) room.Wait();
  }
  room.RunUntil([&] { return sprint.SprintScore() == 1; });
  CHECK(sprint.SprintTargetDifficulty() == 2);
  // One attempt for the solved puzzle and one for the puzzle that has just begun.
  CHECK(sprint.SprintAttempts().size() == 2);
  CHECK_FALSE(room.game->TurnSubmitted);  // the next one can be played
  clock.Advance(301);
  // Moving the clock past 300 seconds ends nothing by itself; a frame has to notice it.
  room.Run(0.1f);
  CHECK(score == 1);
  CHECK(room.game->IsPuzzlePlayLocked);
}

TEST_CASE("solved puzzles reach the server sooner or later, and only for their player") {
  Client server;
  PuzzleProgress progress(server.settings);
  server.network->progress.OnProgressReceived.Connect(
      [&](const auto& known, bool hasSeen) { progress.OnProgressReceived(known, hasSeen); });
  progress.SavePuzzleCompleted("a");
  progress.SyncPuzzleProgress("a", PuzzleMedal::Gold);
  CHECK(server.Sent().find("submitPuzzleProgress") != std::string::npos);

  // The server knows a lower medal for "a", 1 against Gold, which is sent as 3. The better one is
  // kept, and "b" is taken over from the server.
  server.Hear(R"({"type": "profileResult", "completedPuzzles": {"a": 1, "b": 2}})");  // "a" is not stored yet
  CHECK(progress.GetBestMedal("a") == PuzzleMedal::Gold);
  CHECK(progress.IsPuzzleCompleted("b"));

  // What is still waiting to be sent belongs to "me", so it must neither go out under another name
  // nor show as solved there.
  server.signIn.user = "somebody";
  server.ComeBack();
  CHECK(server.Sent().find("submitPuzzleProgress") == std::string::npos);
  server.Hear(R"({"type": "profileResult"})");
  CHECK_FALSE(progress.IsPuzzleCompleted("a"));

  server.signIn.user = "me";
  server.ComeBack();
  // Still unconfirmed, so the medal goes out again when its player returns.
  CHECK(server.Sent().find(R"("submitPuzzleProgress","puzzleId":"a","medal":3)") != std::string::npos);
  server.Hear(R"({"type": "puzzleProgressUpdated", "puzzleId": "a", "medal": 3})");
  server.ComeBack();
  CHECK(server.Sent().find("submitPuzzleProgress") == std::string::npos);  // confirmed
}
