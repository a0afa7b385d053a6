/*
 * Keeps the sprint card current and hands a finished run to the panel. Events during the run
 * mostly just mark the card as stale; Frame then redraws its texts and icons once, while the clock
 * is refreshed on every frame that shows the card. The standing is copied when a sprint starts,
 * and OnSprintComplete adds the attempts and score to that copy. The card itself is spawned by the
 * first Frame that needs it.
 */
#include "features/puzzles/sprint/sprint_ascension_hud.h"

#include "content/catalogues.h"
#include "features/puzzles/play/puzzle_ui.h"
#include "features/puzzles/sprint/sprint_ascension_panel.h"
#include "features/puzzles/sprint/sprint_lobby_controller.h"
#include "match/end/screen/parts.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace features {

using match::GameManager, ui::Loc;

// --- the card ---

void SprintAscensionHudView::ShowClock(float remaining, bool isPaused) {
  // The text is set only when the whole second changes: going from 59.9 to 59.1 leaves it alone.
  if (int second = static_cast<int>(remaining); std::exchange(_shownSecond, second) != second)
    SetText(clockText, SprintClockText(remaining));
  SetColor(clockText, isPaused ? pausedColor : clockColor);
  match::SetBar(timeBarFill, remaining / FullBarSeconds);
  SetColor(timeBarFill, isPaused ? pausedColor : barColor);
}

void SprintAscensionHudView::ShowRun(int score, Attempts attempts, const std::string& progress, bool hasFailed) {
  SetText(titleText, Loc::TOr("code.puzzleui.puzzle_sprint", "Sprint de puzzle"));
  SetText(scoreText, Loc::T("sprint.score", score));
  ShowPuzzle(attempts, progress);
  SetActive(failMessage, hasFailed);
  SetText(failText, Loc::TOr("sprintasc.failed", "Raté. Même puzzle, recommence."));
  SetText(retryLabel, Loc::TOr("sprintasc.retry_puzzle", "Réessayer le puzzle"));
  SetColor(retryBackground, hasFailed ? retryFailedColor : retryColor);
  for (const Ref<Graphic>& accent : retryAccents)
    SetColor(accent, hasFailed ? retryFailedAccentColor : retryAccentColor);
  RefreshSequence(attempts, hasFailed);
}

void SprintAscensionHudView::ShowPuzzle(Attempts attempts, const std::string& progress) {
  // The list includes the puzzle being played, so its size is that puzzle's number, counted from
  // 1.
  SetText(metaText, attempts.empty() ? "" : Loc::TOr("sprintasc.puzzle_n", "Puzzle {0}", attempts.size()));
  SetActive(objectiveText, !attempts.empty());
  if (attempts.empty()) return SetActive(objectiveIcon, false);
  const core::SprintPuzzleAttempt& puzzle = attempts.back();
  std::vector<std::string> parts{"<b>" + SprintAscensionScreenSO::ObjectiveName(puzzle.Objective) + progress + "</b>"};
  if (puzzle.Turns > 0) parts.push_back(ui::LocFormat::Plural(puzzle.Turns, "sprintasc.to_finish_in"));
  // No-break spaces keep the words of the try together when the line wraps.
  parts.push_back(base::Replace(Loc::TOr("sprintasc.try_n", "essai {0}", puzzle.Attempts), " ", "\u00A0"));
  SetText(objectiveText, base::Join(parts, " · "));
  match::ShowSprite(objectiveIcon, SprintAscensionScreenSO::Load()->ObjectiveIcon(puzzle.Objective));
}

void SprintAscensionHudView::RefreshSequence(Attempts attempts, bool hasFailed) {
  if (!sequenceHost) return;
  // The oldest icons are left out: 14 attempts with a maximum of 10 hide the first 4 and show
  // "+4". A maximum below 1 hides none.
  int hidden = maxSequenceIcons >= 1 ? std::max(0, static_cast<int>(attempts.size()) - maxSequenceIcons) : 0;
  // The counter is the host's first child and has to survive the clearing.
  sequenceHost->ClearChildren(moreText ? 1 : 0);
  match::ShowLine(moreText, hidden > 0 ? "+" + std::to_string(hidden) : "");
  for (const core::SprintPuzzleAttempt& attempt : attempts.subspan(hidden)) {
    Object* icon = SprintSequenceIcon::Add(sequenceIconPrefab, sequenceHost, attempt);
    // The last attempt is recognised by its address, which works because the loop goes by
    // reference over the same memory as attempts. Only an unsolved last one is dimmed.
    if (!icon || &attempt != &attempts.back() || attempt.Success) continue;
    match::SetOpacity(icon, 0.45f);
    if (!hasFailed) icon->Get<SprintSequenceIcon>()->ShowAsPlayed();
  }
}

// --- following the sprint ---

// Of the first objective, and what else has to be met.
static std::string Progress(const match::PuzzleFlow& puzzles) {
  const PuzzleSO* puzzle = puzzles.CurrentPuzzle();
  if (!puzzle) return {};
  std::string progress;
  for (const content::PuzzleWinRule& rule : puzzle->winConditions) {
    // ShowPuzzle already writes the first objective's name, so just the further ones are named
    // here. One of four orbs collected under the first rule gives " (1/4)", and a second rule then
    // adds " + " and its name.
    if (&rule != &puzzle->winConditions[0])
      progress += " + " + SprintAscensionScreenSO::ObjectiveName(static_cast<int>(rule.Condition));
    if (rule.Condition == content::PuzzleWinCondition::CollectNOrbs)
      progress += base::Format(" ({0}/{1})", puzzles.OrbsCollected(), rule.TargetValue);
  }
  return progress;
}

static match::PuzzleLook LookOfFloor(int floor) {
  const AscensionBiome* biome = SprintAscensionScreenSO::PuzzleBiomeAt(floor);
  // Without a biome the floor gets a default PuzzleLook.
  if (!biome) return {};
  return {content::Get().FindTheme(biome->gameTheme), biome->gameEnvironment};
}

void SprintAscensionHud::Started() {
  GameManager& game = GameManager::Instance();
  match::PuzzleSprint& sprint = game.sprint();
  sprint.biomeAt = &LookOfFloor;
  WhileAlive(sprint.OnSprintStarting, &SprintAscensionHud::NotifySprintStarting);
  WhileAlive(sprint.OnSprintComplete, &SprintAscensionHud::OnSprintComplete);
  WhileAlive(sprint.OnSprintPuzzleFailed, [this] { SetFailed(true); });
  WhileAlive(game.puzzles().OnPuzzleStarted, [this] { SetFailed(false); });
  WhileAlive(sprint.OnSprintAttemptsChanged, [this] { _isStale = true; });
  WhileAlive(game.OnTurnResolved, [this] { _isStale = true; });
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] { _isStale = true; });
}

void SprintAscensionHud::NotifySprintStarting() {
  // Taken before the run can change anything, since prevBest, prevRank and prevSlice must describe
  // the moment it began.
  _baseline = SprintAscensionPanel::Instance().Baseline();
  SetFailed(false);
}

void SprintAscensionHud::SetFailed(bool hasFailed) {
  _failed = hasFailed;
  _isStale = true;
}

bool SprintAscensionHud::Build() {
  // The card is built once. A failed attempt leaves _view empty, so the next Frame that wants the
  // card tries again.
  if (_view) return true;
  Ref<SprintAscensionScreenSO> screen = SprintAscensionScreenSO::Load();
  if (!screen || !screen->hudPrefab) return false;
  Object* card =
      Spawn(engine::IsPhone() && screen->hudPrefabMobile ? screen->hudPrefabMobile : screen->hudPrefab, object());
  _view = card ? card->Get<SprintAscensionHudView>() : nullptr;
  // _failed is read at the click, not when the card is built, so the button follows the current
  // state.
  if (_view) WhenClicked(_view->retryButton, *this, [this] { PuzzleUI::RetrySprintPuzzle(_failed); });
  return static_cast<bool>(_view);
}

void SprintAscensionHud::Frame() {
  GameManager& game = GameManager::Instance();
  // Build stands last so that nothing is spawned outside a sprint or while the panel is open.
  bool isWanted = game.IsPuzzleSprint() && !SprintAscensionPanel::IsOpen() && Build();
  SetActive(_view, isWanted);
  if (!isWanted) return;
  const match::PuzzleSprint& sprint = game.sprint();
  Tick(sprint.SprintTimeRemaining(), sprint.IsSprintTimerPaused());
  _view->ShowClock(sprint.SprintTimeRemaining(), sprint.IsSprintTimerPaused());
  // The flag is cleared only when the card is shown; changes that arrive while it is hidden are
  // drawn on its return.
  if (std::exchange(_isStale, false))
    _view->ShowRun(sprint.SprintScore(), sprint.SprintAttempts(), Progress(game.puzzles()), _failed);
}

// Each of the last ten seconds is heard once.
void SprintAscensionHud::Tick(float remaining, bool isPaused) {
  // Rounding up makes 9.2 count as 10, and 0 falls outside the range.
  int second = static_cast<int>(std::ceil(remaining));
  // Forgetting the second outside the range lets the next countdown sound from its start. While
  // paused the remembered second stays as it is, so one not yet heard still sounds afterwards.
  if (second < 1 || second > 10) _lastTickSecond = -1;
  else if (!isPaused && std::exchange(_lastTickSecond, second) != second)
    ui::SoundManager::Sfx(&ui::Sounds::sprintTick);
}

void SprintAscensionHud::OnSprintComplete(int score) {
  // A copy, so the baseline itself stays free of this run's attempts and score.
  FinishedSprint run = _baseline;
  run.attempts = GameManager::Instance().sprint().SprintAttempts();
  run.score = score;
  // A sprint that ends without an attempt opens no end window.
  if (!run.attempts.empty()) SprintAscensionPanel::TryShowEnd(std::move(run), &RestartSprint, &LeaveForMainMenu);
}

void SprintAscensionHud::RestartSprint() {
  if (auto* lobby = engine::World::Current().Find<SprintLobbyController>()) lobby->StartSprintNow();
  else StartSprintOf({});
}

}  // namespace features
