/*
 * Drives the puzzle panel from the events of the match and turns button clicks into calls on the
 * puzzle flow or the sprint. Started connects both sides, and from then on _stage decides what an
 * event may redraw: Refresh works only while a normal puzzle is being played, and a won or lost
 * one is rewritten by WriteAnew. A new puzzle goes through BindForCurrentPuzzle, which picks the
 * sprint view, the normal view or a hidden panel. The static NavSoundFrame lets code that starts a
 * puzzle silence the usual loading sound for that frame.
 */
#include "features/puzzles/play/puzzle_ui.h"

#include "engine/ui/layout.h"
#include "features/puzzles/campaign/kill_the_king_end.h"
#include "features/puzzles/campaign/kill_the_king_panel.h"
#include "features/puzzles/sprint/sprint_ascension_screen_so.h"
#include "match/end/match_end_screen.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"
#include "menu/lobby/matchmaking_session.h"
#include "ui/loc/localization_manager.h"
#include "ui/phone/root_space.h"
#include "ui/sound/ui_sfx.h"

namespace features {
namespace {

using match::GameManager, ui::Sounds;

// Buttons and handlers are only connected where there is an orchestrator.
GameManager& Game() { return GameManager::Instance(); }
match::PuzzleFlow& Puzzles() { return Game().puzzles(); }

}  // namespace

// Call this before starting the puzzle. OnPuzzleStartedHandler compares frame numbers, so it stays
// silent only if the start is reported in the same frame and after the number is written.
void PuzzleUI::StartWithSound(ui::SoundPicker sound) {
  NavSoundFrame = engine::Time().frame;
  ui::UiSfx::Replace(sound);
}

void PuzzleUI::Created() { HideForLesson(); }

// Stage::None makes Refresh return early, so a resolved turn or a new language does not fill in
// the hidden panel. Puzzles with hideInfoPanel take this path as well.
void PuzzleUI::HideForLesson() {
  _stage = Stage::None;
  SetActive(puzzlePanel, false);
  SetActive(listPuzzleModal, false);
  SetActive(listHudButton, false);
}

void PuzzleUI::Started() {
  WireButtons();
  match::PuzzleSprint& sprint = Game().sprint();
  WhileAlive(Puzzles().OnPuzzleStarted, &PuzzleUI::OnPuzzleStartedHandler);
  WhileAlive(Puzzles().OnPuzzleComplete, &PuzzleUI::OnPuzzleComplete);
  WhileAlive(Game().OnTurnResolved, &PuzzleUI::Refresh);
  WhileAlive(sprint.OnSprintComplete, &PuzzleUI::OnSprintCompleteHandler);
  // Only sets a flag; the running clock notices the change on a later frame and rewrites the line.
  WhileAlive(sprint.OnSprintPuzzleFailed, [this] { sprintDisplay->ShowFailure(); });
  WhileAlive(sprint.OnSprintAttemptsChanged, &PuzzleUI::OnSprintAttemptsChanged);
  WhileAlive(collapse->toggled, &PuzzleUI::Refresh);
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &PuzzleUI::WriteAnew);
  // Catches up with a puzzle that was already loaded before the handlers above were connected.
  BindForCurrentPuzzle();
}

void PuzzleUI::WireButtons() {
  for (const Ref<Button>& button : {inGameRestartButton, endPanels->normalRestartButton, endPanels->medalRestartButton})
    WhenClicked(button, *this, &PuzzleUI::OnRestart);
  for (const Ref<Button>& button : {navNextButton, endPanels->normalNextPuzzleButton})
    WhenClicked(button, *this, &PuzzleUI::OnNextPuzzle);
  for (const Ref<Button>& button : endPanels->backToListButtons) WhenClicked(button, *this, &PuzzleUI::ShowListModal);
  WhenClicked(navPreviousButton, *this, &PuzzleUI::OnPreviousPuzzle);
  WhenClicked(sprintDisplay->sprintRestartButton, *this, &PuzzleUI::StartSprint);
  if (listHudButton) WhenClicked(listHudButton->button, *this, &PuzzleUI::ShowListModal);
  // The window is optional, so connections that do not depend on it belong above this return.
  if (!listPuzzleModal) return;
  WhileAlive(listPuzzleModal->listChosen, &PuzzleUI::OnSelectPuzzleList);
  WhileAlive(listPuzzleModal->sprintChosen, &PuzzleUI::StartSprint);
}

// --- while a puzzle is played ---

void PuzzleUI::OnPuzzleStartedHandler() {
  if (engine::Time().frame != NavSoundFrame) ui::SoundManager::Sfx(&Sounds::puzzleLoaded);
  BindForCurrentPuzzle();
}

void PuzzleUI::BindForCurrentPuzzle() {
  const PuzzleSO* puzzle = Puzzles().CurrentPuzzle();
  if (!puzzle || !Game().IsPuzzleMode()) return;
  if (Game().IsPuzzleSprint()) return ShowInGameSprint();
  SetActive(speedButton, true);  // it stands outside the panel, and the end of the last puzzle hid it
  puzzle->hideInfoPanel ? HideForLesson() : ShowInGame();
}

void PuzzleUI::ShowInGame() {
  _stage = Stage::Playing;
  SetActive(puzzlePanel, true);
  collapse->SetupMobileOnce({inGameRestartButton, navPreviousButton, navNextButton});
  // Stops the sprint clock, which writes to the same text lines that Refresh is about to fill.
  sprintDisplay->Hide();
  endPanels->Hide();
  SetActive(inGameRestartButton, true);
  if (const PuzzleSO* puzzle = Puzzles().CurrentPuzzle(); puzzle->HasMedals())
    lines->UpdateStarFills(BestStarsOf(puzzle));
  Refresh();
}

void PuzzleUI::Refresh() {
  const PuzzleSO* puzzle = Puzzles().CurrentPuzzle();
  if (_stage != Stage::Playing || !puzzle) return;
  collapse->Apply(true);
  lines->ShowTitle(puzzle->LocalizedName());
  lines->Describe(*puzzle, Puzzles().PuzzleTurnCount(), Puzzles().OrbsCollected());
  // Has to follow Describe, which writes the very lines that are hidden here.
  if (collapse->MobileCollapsedNow()) lines->HideDetails();
  UpdateNavButtons();
  UpdatePuzzlePanelHeight();
}

void PuzzleUI::WriteAnew() {
  bool isOver = _stage == Stage::Won || _stage == Stage::Lost;
  // Stages other than won and lost go to Refresh, which does its own check and does nothing during
  // a sprint.
  if (!isOver || !Puzzles().CurrentPuzzle()) return Refresh();  // the editor has let go of the one that it tested
  UpdateNavButtons();
  endPanels->Write(PuzzleResult::Of(Puzzles(), _stage == Stage::Won));
}

void PuzzleUI::UpdateNavButtons() {
  const match::PuzzleFlow& puzzles = Puzzles();
  bool isInSprint = _stage == Stage::Sprint, hasRoom = !isInSprint && !collapse->MobileCollapsedNow();
  // A win counts at once through the stage; a puzzle solved earlier opens the way on even while it
  // is played again.
  bool isWon = _stage == Stage::Won || IsSolved(puzzles.CurrentPuzzle());
  SetActive(navPreviousButton, hasRoom && puzzles.HasPreviousPuzzle());
  SetActive(navNextButton, hasRoom && puzzles.HasNextPuzzle() && isWon);
  WidenNextButton();
  if (!listHudButton) return;
  // The sprint is tested first so that the current puzzle is not dereferenced there: StartSprint
  // can bring up the sprint view before a puzzle has arrived.
  if (isInSprint || puzzles.CurrentPuzzle()->hideInfoPanel) listHudButton->Hide();
  else listHudButton->Show(puzzles.CurrentPuzzleList(), puzzles.CurrentPuzzleIndex());
}

// A finger that misses a narrow one starts the solved puzzle again.
void PuzzleUI::WidenNextButton() {
  if (restartWidths.x <= 0 || !navNextButton || !navPreviousButton) return;
  bool isShared = IsActive(navNextButton) && !IsActive(endPanels->normalNextPuzzleButton);
  // The next button is wide only when it is active and the end panel's own next button is not.
  // With widths of 140 shared and 200 alone and a previous button of 60, sharing makes next and
  // restart 140 each and moves the restart by (60 - 140) / 2 = -40, half of what the next button
  // gained. Otherwise next goes back to 60 and restart to 200 at x = 0.
  float width = isShared ? restartWidths.x : restartWidths.y, narrow = navPreviousButton->transform().Size().x;
  SetSize(navNextButton, {isShared ? width : narrow, navNextButton->transform().Size().y});
  const Ref<Button>& restart = endPanels->medalRestartButton;
  for (Part middle : {Part(inGameRestartButton), Part(restart ? restart->object().Parent() : nullptr)}) {
    if (!middle) continue;
    SetSize(middle, {width, middle->transform().Size().y});
    ui::SetX(middle, isShared ? (narrow - width) / 2 : 0);
  }
}

void PuzzleUI::UpdatePuzzlePanelHeight() {
  if (!puzzlePanel) return;
  // A minimum, not a fixed height. With the default base of 250, a sprint of 11 attempts asks for
  // 300, while outside a sprint the extra is 0.
  puzzlePanel->GetOrAdd<engine::LayoutElement>().min.y =
      collapse->MobileCollapsedNow() ? collapse->mobileCollapsedHeight : panelBaseHeight + sprintDisplay->ExtraHeight();
}

// --- its end, and the way on ---

void PuzzleUI::OnPuzzleComplete(bool success) {
  menu::MatchmakingSession::Instance().NotifyIdleMoment();
  // Set before UpdateNavButtons and WriteAnew read it: the first needs it to offer the next puzzle
  // right after a win.
  _stage = success ? Stage::Won : Stage::Lost;
  collapse->Apply(false);
  UpdateNavButtons();
  lines->Hide();
  SetActive(inGameRestartButton, false);
  SetActive(speedButton, false);
  PuzzleResult result = PuzzleResult::Of(Puzzles(), success);
  KillTheKingEnd::Ways ways{FromEndScreen(&PuzzleUI::OnRestart), FromEndScreen(&PuzzleUI::OnNextPuzzle),
                            FromEndScreen(&PuzzleUI::ShowListModal)};
  // When the campaign's end screen accepts the result, the ordinary end panels stay out of it. The
  // three ways let its buttons come back to the handlers here.
  if (KillTheKingEnd::TryShow(result, Puzzles().CurrentPuzzleList(), ways)) return;
  if (!endPanels->HasStarResult()) lines->UpdateStarFills(result.stars);
  endPanels->Show(result);
  // Done again after Show, because the widths depend on whether the end panel's next button is
  // active.
  WidenNextButton();
}

std::function<void()> PuzzleUI::FromEndScreen(void (PuzzleUI::*action)()) {
  // The callback can outlive this component, so the reference is tested when it runs. The end
  // screen is hidden first, before the action opens a list or starts a puzzle.
  return [self = Ref<PuzzleUI>(this), action] {
    match::MatchEndScreen::Hide();
    if (self) std::invoke(action, *self);
  };
}

void PuzzleUI::OnRestart() {
  // In a sprint the failed flag chooses between retrying a lost puzzle and restarting one still in
  // play.
  if (Game().IsPuzzleSprint()) return RetrySprintPuzzle(sprintDisplay->HasFailed());
  StartWithSound(&Sounds::puzzleRetry);
  Puzzles().RestartPuzzle();
}

void PuzzleUI::OnNextPuzzle() {
  if (!Puzzles().HasNextPuzzle()) return;
  StartWithSound(&Sounds::puzzleNext);
  Puzzles().LoadNextPuzzle();
}

void PuzzleUI::OnPreviousPuzzle() {
  if (!Puzzles().HasPreviousPuzzle()) return;
  StartWithSound(&Sounds::puzzleNext);
  Puzzles().LoadPreviousPuzzle();
}

void PuzzleUI::ShowListModal() {
  // The training window gets the first chance and the campaign panel the second; the general list
  // is the fallback. A sprint goes straight to the general list.
  if (const PuzzleListSO* list = Puzzles().CurrentPuzzleList(); list && !Game().IsPuzzleSprint()) {
    int index = Puzzles().CurrentPuzzleIndex();
    if (PuzzleListWindows::training && PuzzleListWindows::training(*list, index)) return;
    if (KillTheKingPanel::TryShowLevel(*list, index)) return;
  }
  if (listPuzzleModal) listPuzzleModal->Show(FindPuzzleLists(puzzleLists));
}

void PuzzleUI::OnSelectPuzzleList(const PuzzleListSO& list) {
  // The sprint has to be left before the list starts, or BindForCurrentPuzzle would take the new
  // puzzle for one of the sprint.
  if (Game().IsPuzzleSprint()) Game().sprint().Leave();
  Puzzles().StartPuzzleList(list, match::PuzzleFlow::GetFirstUncompletedIndex(list));
}

// --- sprints ---

void PuzzleUI::StartSprint() {
  StartSprintOf(puzzleLists);
  if (Game().IsPuzzleSprint()) ShowInGameSprint();  // the server's first puzzle is still on its way
}

void PuzzleUI::ShowInGameSprint() {
  _stage = Stage::Sprint;
  SetActive(puzzlePanel, !SprintAscensionScreenSO::HasHud());
  collapse->Apply(false);
  endPanels->Hide();
  SetActive(inGameRestartButton, true);
  SetActive(speedButton, false);
  UpdateNavButtons();
  sprintDisplay->ShowRun();
  UpdatePuzzlePanelHeight();
}

void PuzzleUI::RetrySprintPuzzle(bool hasFailed) {
  StartWithSound(&Sounds::sprintRetry);
  match::PuzzleSprint& sprint = Game().sprint();
  hasFailed ? sprint.RetryCurrentSprintPuzzle() : sprint.RestartCurrentSprintPuzzle();
}

// The newest attempt is the last in the list. If it succeeded, a puzzle loaded in this same frame
// starts without the loading sound. The height follows because the 11th attempt opens another row
// of icons.
void PuzzleUI::OnSprintAttemptsChanged() {
  const auto& attempts = Game().sprint().SprintAttempts();
  if (!attempts.empty() && attempts.back().Success) NavSoundFrame = engine::Time().frame;  // success has its own
  sprintDisplay->RefreshInGameSequence();
  UpdatePuzzlePanelHeight();
}

void PuzzleUI::OnSprintCompleteHandler(int finalScore) {
  bool wasPlayed = !Game().sprint().SprintAttempts().empty();
  _stage = Stage::Sprint;
  // ShowInGameSprint hides the panel where the ascension HUD exists. With no attempts made, the
  // panel has to come back to say that no puzzle was available.
  if (!wasPlayed) SetActive(puzzlePanel, true);
  endPanels->Hide();
  SetActive(inGameRestartButton, false);
  UpdateNavButtons();
  sprintDisplay->ShowEnd(finalScore, wasPlayed);
  UpdatePuzzlePanelHeight();
}

}  // namespace features
