#pragma once
// The hardest difficulty that the player won on each level of solo tower defence. Kept on this device for one account
// at a time, and on the server.

#include "content/tower_defence/td_course_so.h"
#include "match/orchestration/progress/progress.h"

namespace match {

using content::TDDifficulty;

class TDProgress {
 public:
  using Progress = std::map<std::string, int>;  // difficulties by level
  explicit TDProgress(base::Storage& settings = base::StoredSettings());

  int GetTDLevelMaxDifficulty(std::string_view levelId) const;  // -1: never won
  bool IsTDLevelCompleted(std::string_view levelId) const { return GetTDLevelMaxDifficulty(levelId) >= 0; }
  bool IsTDDifficultyUnlocked(std::string_view levelId, TDDifficulty difficulty) const;
  int GetFirstUncompletedTDLevelIndex(const content::TDCourseSO& course) const;  // else the last one
  void SaveTDLevelCompleted(const std::string& levelId, TDDifficulty difficulty);
  static void SyncTDProgress(const std::string& levelId, TDDifficulty difficulty);

  void OnTDLevelProgressConfirmed(const std::string& levelId, int storedDifficulty);
  void AdoptTDProgress(const Progress& known);  // to the server, and the wins on their way to it

 private:
  void Keep(const std::string& levelId, int difficulty);
  void ForgetOtherAccount();

  base::Storage& _settings;
};

}  // namespace match
