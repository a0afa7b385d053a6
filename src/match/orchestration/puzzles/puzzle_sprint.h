#pragma once
// Five minutes to solve as many puzzles as possible, each a little harder than the last. The server picks them; without
// it they come from the lists of this device.

#include "core/model/server_records.h"
#include "match/orchestration/puzzles/puzzle_flow.h"

namespace net {
class NetworkManager;
}

namespace match {

class PuzzleSprint : public PuzzleFlow::Run {
 public:
  PuzzleSprint(MatchSession& match, PuzzleFlow& puzzles);

  float duration = 300, timeScale = 5;  // real seconds; of the turns that are played
  std::function<PuzzleLook(int score)> biomeAt;  // how the run looks from that score on

  void StartPuzzleSprint(std::span<const PuzzleListSO* const> lists, PuzzleLook look = {});
  void RetryCurrentSprintPuzzle();  // after a failure
  void RestartCurrentSprintPuzzle();  // in the middle; counts as a try
  void EndSprint();
  void Update();  // once a frame

  bool IsSprintMode() const { return _match.isPuzzleSprint; }
  int SprintScore() const { return _score; }
  int SprintCurrentIndex() const { return _index; }
  int SprintTargetDifficulty() const { return _targetDifficulty; }
  int SprintPuzzleTotal() const { return static_cast<int>(_pool.size()); }  // without the server
  const std::vector<core::SprintPuzzleAttempt>& SprintAttempts() const { return _attempts; }
  const PuzzleSO* SprintActivePuzzle() const { return _match.isPuzzleSprint ? _puzzle : nullptr; }
  static int GetSprintBestScore();

  float SprintTimeRemaining() const;
  float SprintElapsedSeconds() const { return duration - SprintTimeRemaining(); }
  bool IsSprintTimerExpired() const { return _match.isPuzzleSprint && SprintTimeRemaining() <= 0; }
  bool IsSprintTimerPaused() const { return _match.isPuzzleSprint && !_isTimerRunning; }
  void PauseSprintTimer();
  void ResumeSprintTimer();

  base::Event<> OnSprintStarting;
  base::Event<int /*score*/> OnSprintComplete;
  base::Event<> OnSprintPuzzleFailed;  // it may be tried again
  base::Event<> OnSprintAttemptsChanged;

  // For the flow of its puzzles.
  bool IsRunning() const override { return _match.isPuzzleSprint; }
  PuzzleLook Look() const override;
  float TimeScale() const override { return timeScale; }
  bool IsTimeOver() const override { return IsSprintTimerExpired(); }
  void End() override { EndSprint(); }
  void Take(bool isSolved) override;
  void Leave() override;

 private:
  static constexpr double AskAgainSeconds = 10, NotAsked = -AskAgainSeconds;
  void CountRun();  // as the best one, and for the leaderboard
  void Stop();
  void FillPool(std::span<const PuzzleListSO* const> lists);
  void Next();
  const content::TileTheme* ResolveTheme();
  void RequestNextSprintPuzzle();
  void TellOutage();
  void OnSprintPuzzleReceivedFromServer(const core::PuzzleData* data, bool isExhausted);
  void BeginSprintPuzzle(const PuzzleSO& puzzle, const std::string& puzzleId, int difficulty,
                         const std::string& author);

  MatchSession& _match;
  PuzzleFlow& _puzzles;
  PuzzleLook _look;
  const content::TileTheme* _lastResolvedTheme = nullptr;
  bool _isOnline = false, _isTimerRunning = false;
  bool _isSolved = false;  // the active puzzle: the next one is on its way
  double _askedAt = 0;  // for that one
  double _toldAt = NotAsked;
  double _elapsed = 0, _resumedAt = 0, _puzzleBeganAt = 0;
  int _score = 0, _index = 0, _targetDifficulty = 0;
  std::string _runId;
  std::vector<const PuzzleSO*> _pool;
  std::vector<core::SprintPuzzleAttempt> _attempts;
  const PuzzleSO* _puzzle = nullptr;
  std::unique_ptr<PuzzleSO> _received;  // the one that plays, from the server
};

}  // namespace match
