/*
 * Runs the course window: it holds the chosen course, level and tier, passes them to the view, and
 * turns the view's clicks into new choices, claims or a match. Choice() puts the three indices
 * together for everything that draws or plays, so they must be valid before it is called. Server
 * answers go into _rewards first and reach the view by a refresh.
 */
#include "features/tower_defence/td_course_panel.h"

#include <algorithm>

#include "content/catalogues.h"
#include "features/tower_defence/courses.h"
#include "features/tower_defence/td_course_view.h"
#include "net/economy/economy_channel.h"
#include "net/network_manager.h"
#include "ui/connection/outage.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"

namespace features {

using net::NetworkManager;

// Ids that the catalogue does not know and courses without levels are left out. ChooseLevel counts
// on that, as its clamp needs at least one level.
std::vector<const TDCourseSO*> TDCoursePanel::Courses() {
  std::vector<const TDCourseSO*> offered;
  if (Ref<TDCourseScreenSO> screen = TDCourseScreenSO::Load())
    for (base::Name id : screen->courses)
      if (const TDCourseSO* course = content::Get().FindCourse(id); course && !course->levels.empty())
        offered.push_back(course);
  return offered;
}

content::Layouts TDCoursePanel::Look() {
  if (Courses().empty()) return {};
  return content::Layouts::Of(&TDCourseScreenSO::panelPrefab, &TDCourseScreenSO::mobilePanelPrefab);
}

void TDCoursePanel::Created() {
  _goesWithScene = true;
  net::EconomyChannel& economy = NetworkManager::Instance().economy;
  // Subscribed here and not in Built, so an answer is kept even if the window is closed when it
  // comes. RefreshAll then draws nothing.
  WhileAlive(economy.OnTDRewardConfig, [this](const auto& rewards, const auto& pending) {
    _rewards.Replace(rewards, pending);
    RefreshAll();
  });
  WhileAlive(economy.OnTDRewardClaimed, &TDCoursePanel::OnRewardClaimed);
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &TDCoursePanel::RefreshAll);
}

// --- the window ---

void TDCoursePanel::Built() {
  if (engine::IsPhone() && !_view->rewardRows.empty())
    TDRewardsListFit::Install(*_view->rewardRows[0]->object().Parent(), _view->playButton);
  WhenClicked(_view->playButton, *this, &TDCoursePanel::Play);
  WhileAlive(_view->courseClicked, &TDCoursePanel::SelectCourse);
  WhileAlive(_view->levelClicked, &TDCoursePanel::SelectLevel);
  WhileAlive(_view->tierClicked, &TDCoursePanel::SelectTier);
  // The view tells just the tier; the level is the one chosen at the time of the click.
  WhileAlive(_view->claimClicked, [this](int tier) { Claim(Choice().Level().level.levelId.String(), tier); });
}

void TDCoursePanel::Show() {
  _courses = Courses();
  if (!Open()) return;
  // The list may have become shorter since the last time. Choice() reads _courses at this index,
  // so it is corrected before any use; an empty list would give -1.
  _courseIdx = std::min(_courseIdx, static_cast<int>(_courses.size()) - 1);
  ui::AskServer(_view, [] { NetworkManager::Instance().economy.GetTDRewards(); });
  // Opening again keeps the level if the course still has it. At first _levelIdx is -1, and the
  // first level to win is taken.
  ChooseLevel(HasChoice() && _levelIdx < Choice().LevelCount() ? _levelIdx : FirstLevelToWin(Choice().course));
}

void TDCoursePanel::RefreshAll() {
  if (IsOpen()) _view->ShowCourse(_courses, Choice(), _rewards);
}

// --- choosing ---

void TDCoursePanel::ChooseLevel(int index) {
  // Stored before the tier is worked out, because Choice() reads it. In a course of 5 levels,
  // index 6 becomes 4.
  _levelIdx = std::clamp(index, 0, Choice().LevelCount() - 1);
  // Each newly chosen level starts at its hardest open tier, whatever tier was chosen before.
  _tier = Choice().Level().HighestUnlockedTier();
  RefreshAll();
}

void TDCoursePanel::SelectCourse(int index) {
  // A click on the current course is ignored, which keeps the level chosen in it.
  if (index < 0 || index == _courseIdx || index >= std::ssize(_courses)) return;
  _courseIdx = index;
  ChooseLevel(FirstLevelToWin(Choice().course));
}

void TDCoursePanel::SelectLevel(int index) {
  if (HasChoice() && index != _levelIdx) ChooseLevel(index);
}

void TDCoursePanel::SelectTier(int tier) {
  if (!HasChoice() || tier == _tier || !Choice().Level().IsTierUnlocked(tier)) return;
  _tier = tier;
  _view->ShowLevel(Choice(), _rewards);
}

void TDCoursePanel::Play() {
  // ChooseLevel sets a tier in locked levels too, so the lock has to be tested here.
  if (!HasChoice() || !Choice().Level().IsTierUnlocked(_tier)) return;
  Hide();
  PlayLevel(Choice().course, _levelIdx, _tier);
}

// --- rewards ---

void TDCoursePanel::Claim(const std::string& levelId, int tier) {
  // The connection is tested first, so that no claim is marked as under way without a request
  // being sent.
  if (!ui::CheckOnline() || !_rewards.BeginClaim(levelId, tier)) return;
  NetworkManager::Instance().economy.ClaimTDReward(levelId, tier);
  // Drawn again at once, so that the claim shows as under way while the answer is awaited.
  if (IsOpen()) _view->ShowLevel(Choice(), _rewards);
}

void TDCoursePanel::OnRewardClaimed(const net::TDRewardClaimed& claim) {
  _rewards.EndClaim(claim.levelId, claim.tier);
  // A granted reward with chests changes the player's chests, so their list is asked for again.
  if (claim.claimed && claim.chestCount > 0) NetworkManager::Instance().economy.GetChests();
  RefreshAll();
}

}  // namespace features
