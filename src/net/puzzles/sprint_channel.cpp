/*
 * Asks for the puzzles of a sprint, hands in its result and turns the answers into events. A
 * received puzzle also leaves its run id and difficulty in the channel, where the caller can read
 * them for the next request. With a run, the next request carries that id and the result of the
 * last attempt; without one, it carries the difficulty and the puzzles already played.
 */
#include "net/puzzles/sprint_channel.h"

#include "base/log.h"
#include "base/text.h"
#include "core/model/server_records.h"
#include "net/connection/dispatcher.h"

namespace net {
namespace {

// What the server needs of the last attempt, in keys of its own.
struct LastResult {
  // `SendGetSprintPuzzle` fills these by position, so a change of their order or number must be
  // made there too.
  std::string puzzleId;
  bool success;
  int attempts;
  float solveSeconds;
  FIELDS(LastResult, puzzleId, success, attempts, solveSeconds)
};

}  // namespace

SprintChannel::SprintChannel(Connection& server, Dispatcher& dispatcher) : _server(server) {
  dispatcher.On<SprintPuzzle>([this](const SprintPuzzle& next) {
    base::LogInfo(base::Format("[Sprint] Puzzle received: {0} (exhausted={1})",
                               next.puzzle ? next.puzzle->PuzzleId : "<none>", next.exhausted));
    // Both are stored before the event is raised, so a listener that asks for the next puzzle
    // straight away reads the values of this answer. They are also overwritten when the answer
    // holds no puzzle.
    _lastRunId = next.runId;
    _lastDifficulty = next.sprintDifficulty;
    OnSprintPuzzleReceived.Raise(next.puzzle, next.exhausted);
  });
  dispatcher.On<SprintResultSaved>([this](const SprintResultSaved& run) {
    base::LogInfo(base::Format("[Sprint] Result saved: score={0}, newBest={1}, rank={2}/{3}, xp={4}", run.score,
                               run.newBest, run.rank, run.totalPlayers, run.xpEarned));
    // The event object is a temporary. A listener that needs it after the call must copy it.
    OnSprintResultSaved.Raise({.Score = run.score,
                               .NewBest = run.newBest,
                               .Rank = run.rank,
                               .TotalPlayers = run.totalPlayers,
                               .Slice = run.leaderboardSlice,
                               .XpEarned = run.xpEarned});
  });
  dispatcher.On<SprintLeaderboard>([this](const SprintLeaderboard& board) {
    base::LogInfo(base::Format("[Sprint] Leaderboard received: rank={0}/{1}", board.rank, board.totalPlayers));
    OnSprintLeaderboardReceived.Raise(
        {.Rank = board.rank, .TotalPlayers = board.totalPlayers, .Slice = board.leaderboardSlice});
  });
  dispatcher.On<SprintError>([this](const SprintError& error) {
    base::LogWarning("[Sprint] Error: " + error.message);
    // An error that allows another try is only logged. Listeners hear of a refusal just when
    // trying again is pointless.
    if (!error.mayTryAgain) OnSprintRefused.Raise();
  });
}

void SprintChannel::SendGetSprintPuzzle(const std::string& runId, const core::SprintPuzzleAttempt* result) {
  // Stays empty when there is no last attempt, as at the start of a run. Otherwise the four values
  // are copied, so `result` is read only during this call.
  std::optional<LastResult> last;
  if (result) last = {result->PuzzleId, result->Success, result->Attempts, result->SolveSeconds};
  _server.SendMessage("getSprintPuzzle", {{"runId", runId}, {"result", last}});
}

void SprintChannel::SendGetSprintPuzzle(int currentDifficulty, const std::vector<std::string>& alreadyPlayed) {
  // The same message name as with a run; only the fields differ, so the two sets of keys must not
  // be mixed up.
  _server.SendMessage("getSprintPuzzle", {{"currentDifficulty", currentDifficulty}, {"alreadyPlayed", alreadyPlayed}});
}

void SprintChannel::SendSubmitSprintResult(int score, int durationSeconds,
                                           const std::vector<core::SprintPuzzleAttempt>& attempts,
                                           const std::string& runId) {
  _server.SendMessage(
      "submitSprintResult",
      {{"score", score}, {"durationSeconds", durationSeconds}, {"attempts", attempts}, {"runId", runId}});
}

void SprintChannel::SendGetSprintLeaderboard() { _server.SendMessage("getSprintLeaderboard"); }

}  // namespace net
