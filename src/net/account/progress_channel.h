#pragma once
// The player's progress in puzzles and solo tower defence, as the server knows it.

#include "base/event.h"
#include "net/connection/connection.h"
#include "net/wire/account_records.h"

namespace net {

class ProgressChannel {
 public:
  using Entries = std::vector<std::pair<std::string, int>>;

  ProgressChannel(Connection& server, Dispatcher& dispatcher);

  const Progress& CachedCompletedPuzzles() const { return _puzzles; }    // medals
  const Progress& CachedCompletedTDLevels() const { return _tdLevels; }  // the hardest difficulties won

  void SubmitPuzzleProgress(const std::string& puzzleId, int medal);
  void SubmitTDLevelProgress(const std::string& levelId, int difficulty);
  void SubmitPuzzleProgressBatch(const Entries& entries);
  void SubmitTDLevelProgressBatch(const Entries& entries);

  // For the handler of a profile, which raises the events itself.
  void TakePuzzles(const Progress& puzzles) { _puzzles = puzzles; }
  void TakeTDLevels(const Progress& levels) { _tdLevels = levels; }

  void Forget() { _puzzles = _tdLevels = {}; }  // the player has left

  base::Event<const Progress&, bool /*hasSeenOnboarding*/> OnProgressReceived;  // with a profile, like the next
  base::Event<const Progress&> OnTDProgressReceived;
  base::Event<const std::string& /*puzzleId*/, int /*medal*/> OnPuzzleProgressUpdated;
  base::Event<const Progress&> OnPuzzleProgressSynced;
  base::Event<const std::string& /*levelId*/, int /*difficulty*/> OnTDLevelProgressUpdated;
  base::Event<const Progress&> OnTDProgressSynced;

 private:
  Connection& _server;
  Progress _puzzles;
  Progress _tdLevels;
};

}  // namespace net
