#pragma once
// The timed run through puzzles that get harder.

#include "base/event.h"
#include "net/connection/connection.h"
#include "net/wire/puzzle_records.h"

namespace core {
struct SprintPuzzleAttempt;
}

namespace net {

class SprintChannel {
 public:
  SprintChannel(Connection& server, Dispatcher& dispatcher);

  // The next puzzle of a run, with the result of the last one. The first answer names the run.
  void SendGetSprintPuzzle(const std::string& runId, const core::SprintPuzzleAttempt* result);
  void SendGetSprintPuzzle(int currentDifficulty, const std::vector<std::string>& alreadyPlayed);  // without a run
  void SendSubmitSprintResult(int score, int durationSeconds, const std::vector<core::SprintPuzzleAttempt>& attempts,
                              const std::string& runId = {});
  void SendGetSprintLeaderboard();

  const std::string& LastSprintRunId() const { return _lastRunId; }
  float LastSprintDifficulty() const { return _lastDifficulty; }

  base::Event<const base::Shared<core::PuzzleData>&, bool /*exhausted*/> OnSprintPuzzleReceived;
  base::Event<const SprintResultEvent&> OnSprintResultSaved;
  base::Event<const SprintLeaderboardEvent&> OnSprintLeaderboardReceived;
  base::Event<> OnSprintRefused;

 private:
  Connection& _server;
  std::string _lastRunId;
  float _lastDifficulty = 0;
};

}  // namespace net
