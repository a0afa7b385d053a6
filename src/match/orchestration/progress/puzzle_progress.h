#pragma once
// Which puzzles the player has solved, and how well. Kept on this device and on the server.

#include "core/model/puzzle_data.h"
#include "match/orchestration/progress/pending_wins.h"

namespace match {

using core::PuzzleMedal;

struct PendingPuzzleSyncEntry {
  std::string puzzleId;
  int medal = 0;
  std::string userId;
  std::string& Id() { return puzzleId; }
  int& Value() { return medal; }
  FIELDS(PendingPuzzleSyncEntry, puzzleId, medal, userId)
};

class PuzzleProgress {
 public:
  using Progress = std::map<std::string, int>;  // medals by puzzle
  explicit PuzzleProgress(base::Storage& settings = base::StoredSettings());

  bool IsPuzzleCompleted(std::string_view puzzleId) const;
  PuzzleMedal GetBestMedal(std::string_view puzzleId) const;
  void SavePuzzleCompleted(const std::string& puzzleId);
  void SaveBestMedal(const std::string& puzzleId, PuzzleMedal medal);
  void SyncPuzzleProgress(const std::string& puzzleId, PuzzleMedal medal);  // tells the server, now or later

  bool HasSeenOnboarding() const;
  void MarkOnboardingSeen();
  bool TakeOnboardingWithoutAccount();  // whether it was seen before anybody had signed in; true once
  void MarkLessonCompleted(const std::string& lessonPuzzleId);
  void MarkTutorialSkipped();

  // What the server says. Progress that neither it nor the queue knows is forgotten.
  void OnProgressReceived(const Progress& server, bool hasSeenOnboarding);
  void OnPuzzleProgressSynced(const Progress& merged);
  void OnSinglePuzzleConfirmed(const std::string& puzzleId, int storedMedal);

 private:
  struct LocalCompletedIndex {
    std::vector<std::string> ids;
    FIELDS(LocalCompletedIndex, ids)
  };
  LocalCompletedIndex LoadIndex() const;
  void SaveIndex(const LocalCompletedIndex& index);
  void AddToIndex(const std::string& puzzleId);
  void AdoptServerProgress(const Progress& progress);

  base::Storage& _settings;
  PendingWins<PendingPuzzleSyncEntry> _pending;
};

}  // namespace match
