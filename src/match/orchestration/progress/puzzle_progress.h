#pragma once
// Which puzzles the player has solved, and how well. Kept on this device and on the server.

#include "core/model/puzzle_data.h"
#include "match/orchestration/progress/progress.h"

namespace match {

using core::PuzzleMedal;

class PuzzleProgress {
 public:
  using Progress = std::map<std::string, int>;  // medals by puzzle
  explicit PuzzleProgress(base::Storage& settings = base::StoredSettings());

  bool IsPuzzleCompleted(std::string_view puzzleId) const;
  PuzzleMedal GetBestMedal(std::string_view puzzleId) const;
  void SavePuzzleCompleted(const std::string& puzzleId);
  void SaveBestMedal(const std::string& puzzleId, PuzzleMedal medal);
  static void SyncPuzzleProgress(const std::string& puzzleId, PuzzleMedal medal);  // tells the server, now or later

  bool HasSeenOnboarding() const;
  void MarkOnboardingSeen();
  bool TakeOnboardingWithoutAccount();  // whether it was seen before anybody had signed in; true once
  void MarkLessonCompleted(const std::string& lessonPuzzleId);
  void MarkTutorialSkipped();

  // What the server says, and the wins on their way to it. Other progress is forgotten.
  void OnProgressReceived(const Progress& known, bool hasSeenOnboarding);
  void OnPuzzleProgressSynced(const Progress& known);
  void OnSinglePuzzleConfirmed(const std::string& puzzleId, int storedMedal);

 private:
  struct LocalCompletedIndex {
    std::vector<std::string> ids;
    FIELDS(LocalCompletedIndex, ids)
  };
  LocalCompletedIndex LoadIndex() const;
  void SaveIndex(const LocalCompletedIndex& index);
  void AddToIndex(const std::string& puzzleId);

  base::Storage& _settings;
};

}  // namespace match
