#include "net/puzzles/sprint_channel.h"

#include "base/log.h"
#include "base/text.h"
#include "core/model/server_records.h"
#include "net/connection/dispatcher.h"

namespace net {
namespace {

// What the server needs of the last attempt, in keys of its own.
struct LastResult {
  std::string puzzleId;
  bool success;
  int attempts;
  float solveSeconds;
  FIELDS(LastResult, puzzleId, success, attempts, solveSeconds)
};

}  // namespace

SprintChannel::SprintChannel(Connection& server, Dispatcher& dispatcher) : _server(server) {
  dispatcher.On("sprintPuzzle", [this](const ServerMessage& message) {
    base::LogInfo(base::Format("[Sprint] Puzzle received: {0} (exhausted={1})",
                               message.puzzle ? message.puzzle->PuzzleId : "<none>", message.exhausted));
    _lastRunId = OrEmpty(message.runId);
    _lastDifficulty = message.sprintDifficulty;
    OnSprintPuzzleReceived.Raise(message.puzzle, message.exhausted);
  });
  dispatcher.On("sprintResultSaved", [this](const ServerMessage& message) {
    base::LogInfo(base::Format("[Sprint] Result saved: score={0}, newBest={1}, rank={2}/{3}, xp={4}", message.score,
                               message.newBest, message.rank, message.totalPlayers, message.xpEarned));
    OnSprintResultSaved.Raise({message.score, message.newBest, message.rank, message.totalPlayers,
                               OrEmpty(message.leaderboardSlice), message.xpEarned});
  });
  dispatcher.On("sprintLeaderboard", [this](const ServerMessage& message) {
    base::LogInfo(base::Format("[Sprint] Leaderboard received: rank={0}/{1}", message.rank, message.totalPlayers));
    OnSprintLeaderboardReceived.Raise({message.rank, message.totalPlayers, OrEmpty(message.leaderboardSlice)});
  });
  dispatcher.On("sprintError",
                [](const ServerMessage& message) { base::LogWarning("[Sprint] Error: " + OrEmpty(message.message)); });
}

void SprintChannel::SendGetSprintPuzzle(const std::string& runId, const core::SprintPuzzleAttempt* result) {
  std::optional<LastResult> last;
  if (result) last = {result->PuzzleId, result->Success, result->Attempts, result->SolveSeconds};
  _server.SendMessage("getSprintPuzzle", {{"runId", runId}, {"result", last}});
}

void SprintChannel::SendGetSprintPuzzle(int currentDifficulty, const std::vector<std::string>& alreadyPlayed) {
  _server.SendMessage("getSprintPuzzle", {{"currentDifficulty", currentDifficulty}, {"alreadyPlayed", alreadyPlayed}});
}

void SprintChannel::SendSubmitSprintResult(int score, int durationSeconds,
                                           const std::vector<core::SprintPuzzleAttempt>& attempts,
                                           const std::string& runId) {
  _server.SendMessage(
      "submitSprintResult",
      {{"score", score}, {"durationSeconds", durationSeconds}, {"attempts", attempts}, {"runId", runId}});
}

void SprintChannel::SendGetSprintLeaderboard() {
  _server.SendMessage("getSprintLeaderboard");
}

}  // namespace net
