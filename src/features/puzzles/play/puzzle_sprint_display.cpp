/*
 * Writes what the puzzle panel says, either about a single puzzle or about a sprint. For a sprint,
 * ShowRun starts a coroutine that polls the GameManager frame by frame and hands one line of text
 * to PuzzleInfoLines. ShowEnd stops it and puts the final score there, and a later network event
 * completes that line with rank and XP. The failed flag and the optional final score carry the
 * state between these calls, and Hide clears both. The timer and the row of icons stay hidden
 * where the ascension screen has a HUD.
 */
#include "features/puzzles/play/puzzle_sprint_display.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/objects/world.h"
#include "features/puzzles/play/objective_text.h"
#include "features/puzzles/sprint/sprint_ascension_screen_so.h"
#include "features/puzzles/sprint/sprint_lobby_controller.h"
#include "match/end/screen/parts.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"
#include "net/network_manager.h"
#include "net/puzzles/sprint_channel.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace features {

using match::GameManager, match::ShowLine, ui::Loc, ui::LocFormat;

// The break goes in only between two non-empty parts, so an absent objective or turn count leaves
// no blank line.
static void AddLine(std::string& block, const std::string& line) {
  if (!block.empty() && !line.empty()) block += '\n';
  block += line;
}

void PuzzleInfoLines::ShowTitle(std::string_view title) {
  ShowLine(titleText, LocFormat::KeepPunctuation(std::string(title)));
}

void PuzzleInfoLines::Describe(const PuzzleSO& puzzle, int turnsPlayed, int orbsCollected) {
  std::string description = puzzle.LocalizedDescription(), objective, turns, medals;
  if (!puzzle.winConditions.empty()) objective = Loc::T("hud.puzzle.objective", ObjectiveParts(puzzle, orbsCollected));
  if (puzzle.turnLimit > 0) turns = Loc::T("code.puzzleui.tour_0_1", turnsPlayed + 1, puzzle.turnLimit);
  bool areAllTheSame = puzzle.goldNbTurns == puzzle.bronzeNbTurns && puzzle.silverNbTurns == puzzle.bronzeNbTurns;
  if (puzzle.HasMedals() && !areAllTheSame)
    medals = Loc::T("hud.puzzle.medals", puzzle.goldNbTurns, puzzle.silverNbTurns, puzzle.bronzeNbTurns);
  WarnOfLastTurn(puzzle, turnsPlayed);

  // The order matters: medals join the turns before the turns join the description. With none of
  // the three widgets present, the description ends with objective, turns and medals, one below
  // the other.
  if (!medalsText) AddLine(turns, medals);
  if (!objectiveText) AddLine(description, objective);
  if (!turnsText) AddLine(description, turns);
  ShowLine(descriptionText, LocFormat::KeepPunctuation(description));
  ShowLine(objectiveText, LocFormat::KeepPunctuation(objective));
  ShowLine(turnsText, turns);
  ShowLine(medalsText, medals);
}

// Describe can run several times in one turn, so the flag lets the sound play once and falls back
// when the turn is no longer the last. With a limit of 3 it plays at turnsPlayed 2. A limit of 1
// is skipped, as its first turn is already its last.
void PuzzleInfoLines::WarnOfLastTurn(const PuzzleSO& puzzle, int turnsPlayed) {
  if (puzzle.turnLimit <= 1) return;
  bool isLast = puzzle.turnLimit == turnsPlayed + 1;
  if (isLast && !_lastTurnWarned) ui::SoundManager::Sfx(&ui::Sounds::puzzleLastTurn);
  _lastTurnWarned = isLast;
}

void PuzzleInfoLines::ShowOnly(std::string_view description) {
  ShowLine(descriptionText, description);
  for (const Ref<Text>& line : {objectiveText, turnsText, medalsText}) SetActive(line, false);
}

void PuzzleInfoLines::UpdateStarFills(int stars) {
  SetActive(goldFill, stars >= 3);
  SetActive(silverFill, stars >= 2);
  SetActive(bronzeFill, stars >= 1);
}

void PuzzleInfoLines::HideDetails() {
  for (const Ref<Text>& line : {descriptionText, turnsText}) SetActive(line, false);
}

void PuzzleInfoLines::Hide() {
  ShowOnly({});
  SetActive(titleText, false);
}

// Returns null without a model. A model that lacks a SprintSequenceIcon is still spawned and
// returned, only with nothing bound to it.
Object* SprintSequenceIcon::Add(Ref<engine::Template> model, Part host, const core::SprintPuzzleAttempt& attempt) {
  Object* made = model ? engine::Spawn(model, host) : nullptr;
  if (auto* icon = made ? made->Get<SprintSequenceIcon>() : nullptr)
    icon->Bind(attempt.Success, attempt.Difficulty, attempt.Attempts);
  return made;
}

void SprintSequenceIcon::Bind(bool success, int difficulty, int attempts) {
  SetSprite(icon, success ? successSprite : failSprite);
  SetColor(icon, success ? successIconColor : failIconColor);
  SetColor(background, success ? successColor : failColor);
  SetText(difficultyText, base::Format("{0} ({1})", difficulty, attempts));
  SetColor(difficultyText, success ? successColor : failColor);
}

void SprintSequenceIcon::ShowAsPlayed() {
  SetSprite(icon, playedSprite);
  SetColor(background, playedColor);
  SetText(difficultyText, "");
}

std::string SprintClockText(float remainingSeconds) {
  // The cast drops the fraction: 125.9 becomes 125 and reads "2:05".
  int seconds = static_cast<int>(remainingSeconds);
  return base::Format("{0}:{1:00}", seconds / 60, seconds % 60);
}

static bool IsReplaced() { return SprintAscensionScreenSO::HasHud(); }

void PuzzleSprintDisplay::Started() {
  WhenClicked(sprintShowLeaderboardButton, *this, &PuzzleSprintDisplay::OnShowSprintLeaderboard);
  WhileAlive(net::NetworkManager::Instance().sprint.OnSprintResultSaved, &PuzzleSprintDisplay::OnSprintResultSaved);
}

// Clearing the final score also makes OnSprintResultSaved ignore a result that arrives after the
// panel has moved on.
void PuzzleSprintDisplay::Hide() {
  _clock.Stop();
  _sprintPuzzleFailed = false;
  _sprintFinalScore.reset();
  for (Part part : {Part(sprintTimerText), Part(sprintRestartButton), Part(sprintShowLeaderboardButton),
                    Part(sprintInGameSequenceContainer)})
    SetActive(part, false);
}

void PuzzleSprintDisplay::ShowRun() {
  // Hide comes first because it drops the failed flag of the previous try and stops the old clock,
  // so Restart must follow it.
  Hide();
  lines->ShowTitle(Loc::T("code.puzzleui.puzzle_sprint"));
  SetActive(sprintTimerText, !IsReplaced());
  RefreshInGameSequence();
  _clock.Restart(*this, RunClock());
}

Sequence PuzzleSprintDisplay::RunClock() {
  std::array<int, 4> shown{-1};
  for (GameManager& game = GameManager::Instance(); game.IsPuzzleSprint(); co_await engine::NextFrame()) {
    float remaining = game.sprint().SprintTimeRemaining();
    std::array now{static_cast<int>(remaining), game.sprint().SprintScore(), game.puzzles().PuzzleTurnCount(),
                   static_cast<int>(_sprintPuzzleFailed)};
    // Text is rebuilt only when the whole second, the score, the turn count or the failed flag
    // changes. The continue still reaches the co_await in the loop's step, so a skipped pass waits
    // for the next frame too.
    if (std::exchange(shown, now) == now) continue;
    SetText(sprintTimerText, SprintClockText(remaining));
    lines->ShowOnly(SprintLine());
  }
}

std::string PuzzleSprintDisplay::SprintLine() const {
  GameManager& game = GameManager::Instance();
  int score = game.sprint().SprintScore();
  const PuzzleSO* puzzle = game.puzzles().CurrentPuzzle();
  if (_sprintPuzzleFailed) return Loc::T("code.puzzleui.score_0_puzzle_echoue", score);
  if (!puzzle || puzzle->turnLimit < 1) return Loc::T("sprint.score", score);
  // The clamp keeps the count at 0 when the turns played go past the limit.
  int left = std::max(puzzle->turnLimit - game.puzzles().PuzzleTurnCount(), 0);
  return Loc::T("sprint.score_with_turns", score, LocFormat::Plural(left, "sprint.turns_left"));
}

void PuzzleSprintDisplay::RefreshInGameSequence() {
  SetActive(sprintInGameSequenceContainer, !IsReplaced());
  if (!sprintInGameSequenceContainer || IsReplaced()) return;
  sprintInGameSequenceContainer->ClearChildren();
  for (const core::SprintPuzzleAttempt& attempt : GameManager::Instance().sprint().SprintAttempts())
    SprintSequenceIcon::Add(sprintSequenceIconPrefab, sprintInGameSequenceContainer, attempt);
}

float PuzzleSprintDisplay::ExtraHeight() const {
  GameManager& game = GameManager::Instance();
  if (IsReplaced() || !(game.IsPuzzleSprint() || _sprintFinalScore)) return 0;
  // Ten icons fit in the base height: 10 attempts give 9 / 10 = 0 extra rows, 11 give 1 and so 50
  // more. The cast to int precedes the subtraction, so an empty list gives -1 / 10 = 0 instead of
  // wrapping around.
  int rows = (static_cast<int>(game.sprint().SprintAttempts().size()) - 1) / SequencePerHeightStep;
  return static_cast<float>(rows) * PuzzlePanelHeightStep;
}

void PuzzleSprintDisplay::ShowEnd(int finalScore, bool wasPlayed) {
  // The clock must stop first: while the game still counts as a sprint, RunClock could write its
  // score line over the result.
  _clock.Stop();
  _sprintPuzzleFailed = false;
  _sprintFinalScore = finalScore;
  SetActive(sprintTimerText, false);
  lines->ShowTitle(Loc::T("code.puzzleui.puzzle_sprint"));
  lines->ShowOnly(wasPlayed ? Loc::T("code.puzzleui.resultat_final_0", finalScore)
                            : Loc::T("code.puzzleui.aucun_puzzle_disponible_nreessaye_plus_tar"));
  SetActive(sprintRestartButton, true);
  SetActive(sprintShowLeaderboardButton, wasPlayed);
}

void PuzzleSprintDisplay::OnSprintResultSaved(const net::SprintResultEvent& result) {
  if (!_sprintFinalScore) return;
  // A rank or XP below 1 is left out, and a new best adds its note even without a rank. The
  // finished line replaces the one from ShowEnd.
  std::string rank = result.Rank >= 1 ? Loc::T("sprint.rank_suffix", LocFormat::Ordinal(result.Rank)) : "";
  if (result.NewBest) rank += Loc::T("sprint.new_record");
  std::string xp = result.XpEarned >= 1 ? base::Format("\n+{0} XP", result.XpEarned) : "";
  lines->ShowOnly(Loc::T("code.puzzleui.resultat_final_0_1_2", *_sprintFinalScore, rank, xp));
}

void PuzzleSprintDisplay::OnShowSprintLeaderboard() {
  if (auto* lobby = world().Find<SprintLobbyController>()) lobby->ShowLeaderboard();
  else base::LogWarning("[PuzzleUI] OnShowSprintLeaderboard: no SprintLobbyController in scene.");
}

}  // namespace features
