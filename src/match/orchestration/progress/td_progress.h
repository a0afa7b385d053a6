#pragma once
// The hardest difficulty that the player won on each level of solo tower defence. Kept on this device for one account at
// a time, and on the server.

#include "content/tower_defence/td_course_so.h"
#include "match/orchestration/progress/pending_wins.h"

namespace match {

using content::TDDifficulty;

struct PendingTDEntry {
  std::string levelId;
  int difficulty = 0;
  std::string userId;
  std::string& Id() { return levelId; }
  int& Value() { return difficulty; }
  FIELDS(PendingTDEntry, levelId, difficulty, userId)
};

class TDProgress {
 public:
  using Progress = std::map<std::string, int>;  // difficulties by level
  explicit TDProgress(base::Storage& settings = base::StoredSettings());

  int GetTDLevelMaxDifficulty(std::string_view levelId) const;  // -1: never won
  bool IsTDLevelCompleted(std::string_view levelId) const { return GetTDLevelMaxDifficulty(levelId) >= 0; }
  bool IsTDDifficultyUnlocked(std::string_view levelId, TDDifficulty difficulty) const;
  int GetFirstUncompletedTDLevelIndex(const content::TDCourseSO& course) const;  // else the last one
  void SaveTDLevelCompleted(const std::string& levelId, TDDifficulty difficulty);
  void SyncTDProgress(const std::string& levelId, TDDifficulty difficulty);

  // What the server says.
  void OnTDProgressReceived(const Progress& server);
  void OnTDLevelProgressConfirmed(const std::string& levelId, int storedDifficulty);
  void AdoptTDProgress(const Progress& progress);

 private:
  void Keep(const std::string& levelId, int difficulty);
  void ForgetOtherAccount();

  base::Storage& _settings;
  PendingWins<PendingTDEntry> _pending;
};

}  // namespace match
