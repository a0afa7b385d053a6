/*
 * Keeps the training window's choice as three indexes, entry, tutorial and puzzle, and passes it
 * to the view together with the state of the rewards. Clicks come back from the view as indexes,
 * change the choice and redraw the parts that depend on it. Server answers reach _rewards even
 * while the window is closed; the refresh methods then return early, and Show draws the result
 * later. A tutorial index means something only within its entry, and a puzzle index only within
 * its tutorial, so they are set in that order.
 */
#include "features/training/champion_training_panel.h"

#include "base/maths.h"
#include "content/device/device_platform.h"
#include "engine/objects/world.h"
#include "features/puzzles/play/puzzle_lists.h"
#include "features/training/champion_training_view.h"
#include "match/match_scene.h"
#include "match/orchestration/game_manager.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"
#include "ui/widgets/scene_transition.h"

namespace features {

using Catalog = ChampionTutorialCatalogSO;
using net::NetworkManager;

content::Layouts ChampionTrainingPanel::Look() {
  // The catalogue is tested first because Entries reads it without a test.
  if (!Catalog::Load() || Entries().empty()) return {};
  return content::Layouts::Of(&Catalog::panelPrefab, &Catalog::panelPrefabMobile);
}

bool ChampionTrainingPanel::Handles(const PuzzleListSO* list) {
  return HasCatalog() && Catalog::Load()->Contains(list);
}

void ChampionTrainingPanel::Created() {
  _goesWithScene = true;
  net::PuzzleChannel& puzzles = NetworkManager::Instance().puzzles;
  WhileAlive(puzzles.OnPuzzleCampaign, &ChampionTrainingPanel::OnCampaignReceived);
  WhileAlive(puzzles.OnPuzzleMilestoneClaimed, &ChampionTrainingPanel::OnMilestoneClaimed);
  // Texts are set while drawing, so a new language needs everything drawn again.
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &ChampionTrainingPanel::RefreshAll);
}

// --- the window ---

void ChampionTrainingPanel::Built() {
  WhenClicked(_view->menuButton, *this, &ChampionTrainingPanel::GoToMainMenu);
  // A template may lack the preview or the reward box, and then has no such button.
  if (_view->preview) WhenClicked(_view->preview->solveButton, *this, &ChampionTrainingPanel::Solve);
  if (_view->rewardBox) WhenClicked(_view->rewardBox->claimButton, *this, &ChampionTrainingPanel::Claim);
  WhileAlive(_view->entryClicked, &ChampionTrainingPanel::SelectEntry);
  WhileAlive(_view->tabClicked, &ChampionTrainingPanel::SelectTab);
  WhileAlive(_view->puzzleClicked, &ChampionTrainingPanel::SelectPuzzle);
}

// Opens on the given list if a visible entry holds it, and otherwise on the earlier choice or a
// fresh one.
void ChampionTrainingPanel::Show(const PuzzleListSO* focusList, int focusIndex) {
  if (!Open()) return;
  ui::AskServer(_view, [this] {
    _rewards.AskAnew();
    // On the first opening this may run before an entry is chosen; RefreshAll below draws the
    // rewards then.
    if (_hasSelection) RefreshRewards();
  });
  if (!TryFocus(focusList, focusIndex)) ChooseSelection();
  _hasSelection = true;
  SetActive(_view->menuButton, match::InMatch());
  RefreshAll();
}

// Gives nothing while the window is closed or the part is hidden, so callers must expect null.
Object* ChampionTrainingPanel::TutorialRect(std::string_view part) const {
  if (!IsOpen()) return nullptr;
  const char* path = part == "champions" ? "Window/Body/Champions"
                     : part == "puzzles" ? "Window/Body/Puzzles"
                                         : "Window";
  Object* found = part == "reward" ? Part(_view->rewardBox).Get() : _view->object().Find(path);
  return IsActive(found) ? found : nullptr;
}

void ChampionTrainingPanel::RefreshAll() {
  RefreshRewards();
  RefreshPuzzles();
}

void ChampionTrainingPanel::RefreshPuzzles() {
  if (!IsOpen()) return;
  _view->ShowPuzzles(CurrentEntry(), _tutoIdx, _puzzleIdx);
  if (_view->preview) _view->preview->Show(CurrentEntry(), CurrentList(), _puzzleIdx);
}

void ChampionTrainingPanel::RefreshRewards() {
  if (!IsOpen()) return;
  _view->ShowGrid(Entries(), _entryIdx, _rewards);
  if (_view->rewardBox) _view->rewardBox->Show(_rewards.RewardOf(CurrentList().list), _rewards.IsClaiming());
}

// --- choosing ---

bool ChampionTrainingPanel::TryFocus(const PuzzleListSO* list, int index) {
  auto holds = [&](const TrainingEntry& entry) { return entry.IndexOf(list) >= 0 && entry.IsVisible(); };
  // The current entry is kept if it holds the list, so a list shared by several champions does not
  // move the choice.
  if (!_hasSelection || !holds(CurrentEntry())) {
    auto holder = std::ranges::find_if(Entries(), holds);
    if (holder == Entries().end()) return false;
    _entryIdx = static_cast<int>(holder - Entries().begin());
  }
  _tutoIdx = CurrentEntry().IndexOf(list);
  // The default of -1 becomes 0, and 9 in a list of 5 becomes 4.
  _puzzleIdx = base::Clamp(index, 0, CurrentList().Count() - 1);
  _autoPicked = false;
  return true;
}

void ChampionTrainingPanel::ChooseSelection() {
  // A choice from an earlier visit stays as long as its entry is visible; its puzzle still moves
  // on to the first playable one.
  if (!_hasSelection || !CurrentEntry().IsVisible()) {
    std::vector<int> order = _rewards.DisplayOrder(Entries());
    ChooseEntry(order.empty() ? 0 : order.front());
    _autoPicked = true;
  }
  _puzzleIdx = CurrentList().FirstPlayableIndex();
}

// The order matters: CurrentEntry reads _entryIdx, and CurrentList reads _tutoIdx as well.
void ChampionTrainingPanel::ChooseEntry(int index) {
  _entryIdx = index;
  _tutoIdx = CurrentEntry().FirstIncompleteTutorial();
  _puzzleIdx = CurrentList().FirstPlayableIndex();
}

void ChampionTrainingPanel::SelectEntry(int index) {
  // Even a click on the entry already shown counts as a choice, and stops rewards from moving it.
  _autoPicked = false;
  if (index == _entryIdx) return;
  ChooseEntry(index);
  RefreshAll();
}

void ChampionTrainingPanel::SelectTab(int index) {
  _autoPicked = false;
  // The exchange gives the former tab, so a click on the open one changes nothing and keeps the
  // puzzle.
  if (std::exchange(_tutoIdx, index) == index) return;
  _puzzleIdx = CurrentList().FirstPlayableIndex();
  RefreshAll();
}

void ChampionTrainingPanel::SelectPuzzle(int index) {
  _autoPicked = false;
  // Tiles and rewards do not depend on the puzzle, so they are not redrawn.
  if (std::exchange(_puzzleIdx, index) != index) RefreshPuzzles();
}

void ChampionTrainingPanel::Solve() {
  if (!CurrentList().IsUnlocked(_puzzleIdx)) return;
  Hide();
  PlayPuzzleList(*CurrentList().list, _puzzleIdx);
}

void ChampionTrainingPanel::GoToMainMenu() {
  Hide();
  // Opened from the menu, the window just closes; over a match, the match is left too.
  if (match::InMatch()) match::GameManager::Instance().ReturnToMainMenu();
}

// --- rewards ---

// It listens while it is closed, too: a chest that was claimed a moment before has to be fetched all the same.
void ChampionTrainingPanel::Claim() {
  _rewards.Claim(CurrentList().list);
  // Redrawn at once, so the box can show that a claim is under way.
  RefreshRewards();
}

void ChampionTrainingPanel::OnCampaignReceived(const net::PuzzleCampaignInfo& info) {
  if (info.campaignId.empty()) return;
  _rewards.Take(info);
  if (!IsOpen()) return;
  std::vector<int> order = _rewards.DisplayOrder(Entries());
  // The choice moves only if nobody made it and another entry now leads with a reward waiting.
  // With entry 0 picked by itself and an order of 3, 0, 1, it goes to 3 if that one has a reward.
  // _autoPicked stays set, so a later answer may move it again.
  if (!_autoPicked || order.empty() || order[0] == _entryIdx || !_rewards.EntryHasPendingReward(Entries()[order[0]]))
    return RefreshRewards();
  ChooseEntry(order[0]);
  RefreshAll();
}

void ChampionTrainingPanel::OnMilestoneClaimed(const net::PuzzleMilestoneClaimed& claim) {
  _rewards.TakeClaim(claim);
  RefreshRewards();
}

}  // namespace features
