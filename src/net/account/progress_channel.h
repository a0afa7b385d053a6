#pragma once
// The player's progress in puzzles and solo tower defence: what the server knows, and the wins on their way to it.
// Those stay on this device until the server has confirmed them.

#include "base/event.h"
#include "net/account/pending_wins.h"

namespace net {

class ProgressChannel {
 public:
  using Entries = std::vector<std::pair<std::string, int>>;

  ProgressChannel(const Sender& sender, Dispatcher& dispatcher);

  const Progress& CachedCompletedPuzzles() const { return _puzzles; }    // medals, on the server
  const Progress& CachedCompletedTDLevels() const { return _tdLevels; }  // the hardest difficulties won, likewise
  Progress WonPuzzles() const { return _puzzleWins.MergedInto(_puzzles); }
  Progress WonTDLevels() const { return _tdWins.MergedInto(_tdLevels); }

  void SubmitPuzzleProgress(const std::string& puzzleId, int medal) { _puzzleWins.Send(puzzleId, medal); }
  void SubmitTDLevelProgress(const std::string& levelId, int difficulty) { _tdWins.Send(levelId, difficulty); }
  void SubmitPuzzleProgressBatch(const Entries& entries);
  void SubmitTDLevelProgressBatch(const Entries& entries);

  // For the handler of a profile, which raises the events itself.
  void TakePuzzles(const Progress& puzzles);
  void TakeTDLevels(const Progress& levels);

  void Forget() { _puzzles = _tdLevels = {}; }  // the player has left

  // All that the player has won, whether or not the server has it.
  base::Event<const Progress&, bool /*hasSeenOnboarding*/> OnProgressReceived;  // with a profile, like the next
  base::Event<const Progress&> OnTDProgressReceived, OnPuzzleProgressSynced, OnTDProgressSynced;
  base::Event<const std::string& /*puzzleId*/, int /*medal*/> OnPuzzleProgressUpdated;
  base::Event<const std::string& /*levelId*/, int /*difficulty*/> OnTDLevelProgressUpdated;

 private:
  struct PuzzleWin {
    std::string puzzleId;
    int medal = 0;
    std::string userId;
    const std::string& Id() const { return puzzleId; }
    int Value() const { return medal; }
    FIELDS(PuzzleWin, puzzleId, medal, userId)
  };
  struct TDWin {
    std::string levelId;
    int difficulty = 0;
    std::string userId;
    const std::string& Id() const { return levelId; }
    int Value() const { return difficulty; }
    FIELDS(TDWin, levelId, difficulty, userId)
  };

  Connection& _server;
  Progress _puzzles;
  Progress _tdLevels;
  PendingWins<PuzzleWin> _puzzleWins;
  PendingWins<TDWin> _tdWins;
};

}  // namespace net
