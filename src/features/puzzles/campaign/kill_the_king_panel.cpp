/*
 * Runs the campaign window: it finds the campaign's list, opens the window on a level and keeps
 * its parts up to date. Select redraws the texts, the path and the level pane, while RefreshTrack
 * redraws the reward track, which also depends on the server's record. Stars are read anew from
 * the medals on each refresh, so the state kept here is just the selected index and the record.
 * Clicks wired in Built lead back to Select, Solve, the main menu or a claim.
 */
#include "features/puzzles/campaign/kill_the_king_panel.h"

#include "base/log.h"
#include "content/catalogues.h"
#include "features/puzzles/play/puzzle_lists.h"
#include "features/puzzles/sprint/sprint_lobby_controller.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

// Nothing is left to do on the board of a finished level.
void KillTheKingView::CloseOnEscape() {
  // Over a finished level the menu button is invoked, so escape takes the same way out as a click
  // on it; elsewhere the window is just hidden.
  const core::GameState* state = match::GameManager::Instance().CurrentState();
  bool isOverFinishedLevel = state && state->Phase == core::GamePhase::Finished;
  if (isOverFinishedLevel && menuButton) menuButton->Invoke();
  else SetActive(*this, false);
}

// Dereferences Levels(), so it may be called only while there is a campaign.
static CampaignStars Stars() { return CampaignStars::Of(*KillTheKingPanel::Levels()); }

const PuzzleListSO* KillTheKingPanel::Levels() {
  const PuzzleListSO* list = IsAvailable() ? content::Get().FindPuzzleList(KillTheKingScreenSO::Load()->list) : nullptr;
  // An empty list counts as no campaign. Select relies on this, as its clamp would otherwise have
  // an upper bound of -1.
  return list && !list->puzzles.empty() ? list : nullptr;
}

bool KillTheKingPanel::TryShowFromMenu() {
  // The -1 asks Show to choose the level itself.
  if (Levels()) Instance().Show(-1);
  return Levels();
}

bool KillTheKingPanel::TryShowLevel(const PuzzleListSO& list, int index) {
  if (Handles(&list)) Instance().Show(index);
  return Handles(&list);
}

void KillTheKingPanel::Created() {
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &KillTheKingPanel::RefreshAll);
  WhileAlive(_record.received, &KillTheKingPanel::WarnIfOrderDiffers);
  WhileAlive(_record.changed, &KillTheKingPanel::RefreshTrack);
}

// --- the server's record ---

void KillTheKingPanel::RequestCampaign() {
  if (Levels()) _record.Request(*this, KillTheKingScreenSO::Load()->campaignId);
}

// Dereferences the cached campaign, so it has to run once one is there, as when the record raises
// received.
void KillTheKingPanel::WarnIfOrderDiffers() {
  const net::PuzzleCampaignInfo& campaign = *_record.Cached();
  std::vector<std::string> own;
  for (const PuzzleSO* level : Levels()->puzzles) own.push_back(level ? level->puzzleId.String() : "");
  // The comparison depends on order: the same ids in another sequence also give the warning. A
  // null level became an empty id above, which keeps the other positions aligned.
  if (!campaign.found || own == campaign.puzzleIds) return;
  base::LogWarning("[KillTheKing] La campagne '" + campaign.campaignId +
                   "' de l'admin ne suit pas la liste du jeu : ses paliers ne seront pas payes comme prevu.\njeu   : " +
                   base::Join(own, ", ") + "\nadmin : " + base::Join(campaign.puzzleIds, ", "));
}

// --- the window ---

void KillTheKingPanel::Show(int index) {
  // Opening comes first because Select and RefreshTrack do nothing without an open view. The track
  // is drawn at once from the record as it stands, and again when the record raises changed.
  KillTheKingView* view = Open();
  if (!view) return;
  RequestCampaign();
  // A negative index becomes the first level without a star, or the last level when all have one.
  Select(index >= 0 ? index : Stars().NextToPlay());
  RefreshTrack();
  // Scrolls to _selected and not to index, which may have been -1 or out of range.
  if (view->sky) view->sky->ScrollToLevel(_selected, false);
}

void KillTheKingPanel::Built(KillTheKingView& view) {
  // A template may lack the pane, the path or the track, so each is checked before its events are
  // wired.
  WhenClicked(view.menuButton, *this, &KillTheKingPanel::GoToMainMenu);
  WhenClicked(view.currentButton, *this, &KillTheKingPanel::GoToCurrentLevel);
  if (view.pane) WhenClicked(view.pane->solveButton, *this, &KillTheKingPanel::Solve);
  if (view.sky) WhileAlive(view.sky->levelClicked, &KillTheKingPanel::Select);
  if (view.trackRoot) WhileAlive(view.trackRoot->claimClicked, [this](int stars) { _record.ClaimMilestone(stars); });
}

void KillTheKingPanel::RefreshAll() {
  Select(_selected);
  RefreshTrack();
}

void KillTheKingPanel::Select(int index) {
  KillTheKingView* view = OpenView();
  if (!view) return;
  CampaignStars stars = Stars();
  // An index outside the list is brought to its nearest end: 40 in a list of 12 gives 11. A locked
  // level can be selected; Solve is what refuses to start it.
  _selected = std::clamp(index, 0, stars.Count() - 1);
  SetText(view->titleText, Loc::TOr("ktk.title", "KILL THE KING"));
  SetText(view->menuButtonText, Loc::TOr("ktk.back_menu", "MENU PRINCIPAL"));
  SetText(view->starTotalText,
          base::Format("{0} <color=#8a93bb><size=75%>/ {1}</size></color>", stars.TotalStars(), stars.MaxStars()));
  SetText(view->currentButtonText,
          Loc::TOr("ktk.go_current", "Aller au niveau en cours ({0})", stars.NextToPlay() + 1));
  if (view->sky) view->sky->Show(*Levels(), stars, _selected);
  if (view->pane) view->pane->Show(Levels()->puzzles[_selected], stars, _selected);
}

void KillTheKingPanel::RefreshTrack() {
  // The end screen also requests the record, so a change can arrive while no window is open.
  if (IsOpen() && OpenView()->trackRoot) OpenView()->trackRoot->Show(_record, Stars().TotalStars());
}

void KillTheKingPanel::GoToCurrentLevel() {
  Select(Stars().NextToPlay());
  if (OpenView()->sky) OpenView()->sky->ScrollToLevel(_selected, true);
}

void KillTheKingPanel::Solve() {
  // Checks the medals again at the click instead of relying on the button's state.
  if (!Stars().IsUnlocked(_selected)) return;
  Hide();
  PlayPuzzleList(*Levels(), _selected);
}

void KillTheKingPanel::GoToMainMenu() {
  Hide();
  // Opened from the main menu, the window only needs hiding; in another scene the player has to be
  // taken there.
  if (engine::ActiveScene() != "MainMenu") LeaveForMainMenu();
}

}  // namespace features
