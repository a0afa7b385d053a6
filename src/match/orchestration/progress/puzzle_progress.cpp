/*
 * Stores solved puzzles, their best medals and the onboarding flag in the settings, and passes
 * wins on to the server. A win is written here first and submitted afterwards, so it counts on
 * this device before any answer. Answers come back through the On... methods and overwrite the
 * local values, even with a lower medal. An index of completed ids is kept beside the keys of the
 * single puzzles, so that a sync can also find and erase puzzles that the catalogue doesn't list.
 */
#include "match/orchestration/progress/puzzle_progress.h"

#include <algorithm>
#include <set>

#include "content/catalogues.h"
#include "net/account/account_channel.h"
#include "net/account/progress_channel.h"
#include "net/network_manager.h"

namespace match {
namespace {

constexpr std::string_view indexKey = "quenvale.local_completed_index", onboardingKey = "quenvale.has_seen_onboarding";
constexpr std::string_view seenByNobodyKey = "quenvale.has_seen_onboarding_without_account";

std::string CompleteKey(std::string_view puzzleId) { return "PuzzleComplete_" + std::string(puzzleId); }
std::string MedalKey(std::string_view puzzleId) { return "PuzzleMedal_" + std::string(puzzleId); }

}  // namespace

PuzzleProgress::PuzzleProgress(base::Storage& settings) : _settings(settings) {}

// --- on this device ---------------------------------------------------------------------------------------------

bool PuzzleProgress::IsPuzzleCompleted(std::string_view puzzleId) const {
  return !puzzleId.empty() && _settings.Int(CompleteKey(puzzleId)) == 1;
}

PuzzleMedal PuzzleProgress::GetBestMedal(std::string_view puzzleId) const {
  // The clamp keeps the cast within the medals whatever is stored: 7 reads as 3 and -1 as 0.
  return puzzleId.empty() ? PuzzleMedal::None
                          : static_cast<PuzzleMedal>(std::clamp(_settings.Int(MedalKey(puzzleId)), 0, 3));
}

void PuzzleProgress::SavePuzzleCompleted(const std::string& puzzleId) {
  if (puzzleId.empty()) return;
  _settings.SetInt(CompleteKey(puzzleId), 1);
  AddToIndex(puzzleId);
  _settings.Flush();
}

// Writes the medal as given, even over a better one. The caller compares first, as
// PuzzleFlow::KeepMedal does.
void PuzzleProgress::SaveBestMedal(const std::string& puzzleId, PuzzleMedal medal) {
  if (puzzleId.empty()) return;
  _settings.SetInt(MedalKey(puzzleId), static_cast<int>(medal));
  _settings.Flush();
}

PuzzleProgress::LocalCompletedIndex PuzzleProgress::LoadIndex() const {
  LocalCompletedIndex index;
  return base::ParseJson(_settings.Text(indexKey, "{}"), index) ? LocalCompletedIndex() : index;
}

void PuzzleProgress::SaveIndex(const LocalCompletedIndex& index) {
  _settings.SetText(indexKey, base::WriteJson(index));
}

void PuzzleProgress::AddToIndex(const std::string& puzzleId) {
  LocalCompletedIndex index = LoadIndex();
  if (std::find(index.ids.begin(), index.ids.end(), puzzleId) != index.ids.end()) return;
  index.ids.push_back(puzzleId);
  SaveIndex(index);
}

// --- to the server ----------------------------------------------------------------------------------------------

void PuzzleProgress::SyncPuzzleProgress(const std::string& puzzleId, PuzzleMedal medal) {
  net::NetworkManager::Instance().progress.SubmitPuzzleProgress(puzzleId, static_cast<int>(medal));
}

bool PuzzleProgress::HasSeenOnboarding() const { return _settings.Int(onboardingKey) == 1; }

void PuzzleProgress::MarkOnboardingSeen() {
  _settings.SetInt(onboardingKey, 1);
  // OnProgressReceived may set the onboarding flag back to 0 when an account's progress arrives.
  // This second key survives that, so what was seen while signed out can still be claimed after
  // signing in.
  if (ProgressOwner().empty()) _settings.SetInt(seenByNobodyKey, 1);
  _settings.Flush();
  net::NetworkManager::Instance().account.MarkOnboardingSeen();
}

bool PuzzleProgress::TakeOnboardingWithoutAccount() {
  // While nobody is signed in the marker stays, since there is no account to credit yet.
  if (ProgressOwner().empty() || !_settings.Has(seenByNobodyKey)) return false;
  _settings.Remove(seenByNobodyKey);
  _settings.Flush();
  return true;
}

void PuzzleProgress::MarkLessonCompleted(const std::string& lessonPuzzleId) {
  // No medal is stored here; the Gold goes to the server, and the local medal follows when
  // OnSinglePuzzleConfirmed or a sync brings it back.
  SavePuzzleCompleted(lessonPuzzleId);
  SyncPuzzleProgress(lessonPuzzleId, PuzzleMedal::Gold);
}

void PuzzleProgress::MarkTutorialSkipped() {
  SavePuzzleCompleted("tuto-base");
  SyncPuzzleProgress("tuto-base", PuzzleMedal::None);
}

// --- from the server --------------------------------------------------------------------------------------------

void PuzzleProgress::OnProgressReceived(const Progress& known, bool hasSeenOnboarding) {
  OnPuzzleProgressSynced(known);
  _settings.SetInt(onboardingKey, hasSeenOnboarding ? 1 : 0);
  _settings.Flush();
}

void PuzzleProgress::OnSinglePuzzleConfirmed(const std::string& puzzleId, int storedMedal) {
  if (puzzleId.empty()) return;
  _settings.SetInt(MedalKey(puzzleId), storedMedal);
  SavePuzzleCompleted(puzzleId);
}

// Makes the device match the given list. Candidates are the indexed ids, the ids in the list and
// the whole catalogue; those absent from the list lose both keys. With a and b indexed, d in the
// catalogue and {b:2, c:1} given, a and d are erased, b and c are written, and the new index is b,
// c. An empty list therefore clears everything.
void PuzzleProgress::OnPuzzleProgressSynced(const Progress& progress) {
  std::set<std::string> known;
  for (const std::string& id : LoadIndex().ids) known.insert(id);
  for (const auto& [id, medal] : progress) known.insert(id);
  for (const content::PuzzleListSO& list : content::Get().puzzleLists.lists)
    for (const content::PuzzleSO* puzzle : list.puzzles)
      if (puzzle) known.insert(puzzle->puzzleId.String());
  known.erase("");

  LocalCompletedIndex index;
  for (const std::string& id : known) {
    auto confirmed = progress.find(id);
    if (confirmed == progress.end()) {
      _settings.Remove(CompleteKey(id));
      _settings.Remove(MedalKey(id));
      continue;
    }
    _settings.SetInt(CompleteKey(id), 1);
    _settings.SetInt(MedalKey(id), confirmed->second);
    index.ids.push_back(id);
  }
  SaveIndex(index);
  _settings.Flush();
}

}  // namespace match
