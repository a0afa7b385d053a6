/*
 * Stores the hardest difficulty won on each tower defence level, with an index of level ids and
 * the account they belong to. Local wins and lists from the server are merged by taking the higher
 * value, while the confirmation of a single level may lower it. Before a list is merged, the
 * levels of a different account are erased, which the index makes possible.
 */
#include "match/orchestration/progress/td_progress.h"

#include <algorithm>

#include "base/text.h"
#include "content/tower_defence/td_level_rules.h"
#include "net/account/progress_channel.h"
#include "net/network_manager.h"

namespace match {
namespace {

constexpr std::string_view levelsKey = "quenvale.td_local_index", ownerKey = "quenvale.td_local_owner";

std::string KeyOf(std::string_view levelId) { return "TDLevelMaxDiff_" + std::string(levelId); }

}  // namespace

TDProgress::TDProgress(base::Storage& settings) : _settings(settings) {}

int TDProgress::GetTDLevelMaxDifficulty(std::string_view levelId) const {
  // The default of -1 tells a level without a win from one won at difficulty 0, and
  // IsTDLevelCompleted relies on that.
  return levelId.empty() ? -1 : _settings.Int(KeyOf(levelId), -1);
}

bool TDProgress::IsTDDifficultyUnlocked(std::string_view levelId, TDDifficulty difficulty) const {
  return difficulty <= content::HighestOpenDifficulty(GetTDLevelMaxDifficulty(levelId));
}

int TDProgress::GetFirstUncompletedTDLevelIndex(const content::TDCourseSO& course) const {
  auto isOpen = [this](const content::TDLevelSO& level) { return !IsTDLevelCompleted(level.levelId.Text()); };
  auto open = std::find_if(course.levels.begin(), course.levels.end(), isOpen);
  int index = static_cast<int>(open - course.levels.begin());
  // With five levels all won, the search ends at 5 and is cut to 4. An empty course gives 0, which
  // is no valid index, so callers must check for levels first.
  return std::max(0, std::min(index, static_cast<int>(course.levels.size()) - 1));
}

// Overwrites without comparing, so callers that want the maximum work it out beforehand. The id
// joins the index once, and flushing is left to the caller.
void TDProgress::Keep(const std::string& levelId, int difficulty) {
  _settings.SetInt(KeyOf(levelId), difficulty);
  std::string index = _settings.Text(levelsKey);
  for (std::string_view known : base::Split(index, "|"))
    if (known == levelId) return;
  _settings.SetText(levelsKey, index.empty() ? levelId : index + "|" + levelId);
}

void TDProgress::SaveTDLevelCompleted(const std::string& levelId, TDDifficulty difficulty) {
  if (levelId.empty()) return;
  Keep(levelId, std::max(static_cast<int>(difficulty), GetTDLevelMaxDifficulty(levelId)));
  _settings.Flush();
}

void TDProgress::SyncTDProgress(const std::string& levelId, TDDifficulty difficulty) {
  net::NetworkManager::Instance().progress.SubmitTDLevelProgress(levelId, static_cast<int>(difficulty));
}

// The server's word counts, also when it stored less.
void TDProgress::OnTDLevelProgressConfirmed(const std::string& levelId, int storedDifficulty) {
  if (levelId.empty()) return;
  if (storedDifficulty >= 0) Keep(levelId, storedDifficulty);
  _settings.Flush();
}

void TDProgress::AdoptTDProgress(const Progress& known) {
  // Must come before the merge, or the maximum would mix in the wins of the former account.
  ForgetOtherAccount();
  for (const auto& [id, difficulty] : known)
    if (!id.empty()) Keep(id, std::max(difficulty, GetTDLevelMaxDifficulty(id)));
  _settings.Flush();
}

void TDProgress::ForgetOtherAccount() {
  std::string owner = ProgressOwner();
  if (owner.empty()) return;
  // With no owner stored, the default equals the current one, so levels won before signing in pass
  // to this account.
  if (_settings.Text(ownerKey, owner) != owner) {
    std::string index = _settings.Text(levelsKey);
    for (std::string_view id : base::Split(index, "|")) _settings.Remove(KeyOf(id));
    _settings.Remove(levelsKey);
  }
  _settings.SetText(ownerKey, owner);
}

}  // namespace match
