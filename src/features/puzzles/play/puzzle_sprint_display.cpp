#include "features/puzzles/play/puzzle_sprint_display.h"

#include "base/log.h"
#include "engine/objects/world.h"
#include "features/puzzles/sprint/sprint_ascension_screen_so.h"
#include "features/puzzles/sprint/sprint_lobby_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"
#include "net/network_manager.h"
#include "net/puzzles/sprint_channel.h"
#include "ui/loc/loc.h"

namespace features {

using match::GameManager, ui::Loc, ui::LocFormat;

static bool IsReplaced() {
  return SprintAscensionScreenSO::HasHud();
}

void PuzzleSprintDisplay::Started() {
  WhenClicked(sprintShowLeaderboardButton, *this, &PuzzleSprintDisplay::OnShowSprintLeaderboard);
  WhileAlive(net::NetworkManager::Instance().sprint.OnSprintResultSaved, &PuzzleSprintDisplay::OnSprintResultSaved);
}

void PuzzleSprintDisplay::Hide() {
  _clock.Stop();
  _sprintPuzzleFailed = false;
  _sprintFinalScore.reset();
  for (Part part : {Part(sprintTimerText), Part(sprintRestartButton), Part(sprintShowLeaderboardButton),
                    Part(sprintInGameSequenceContainer)})
    SetActive(part, false);
}

void PuzzleSprintDisplay::ShowRun() {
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
  int rows = (static_cast<int>(game.sprint().SprintAttempts().size()) - 1) / SequencePerHeightStep;
  return static_cast<float>(rows) * PuzzlePanelHeightStep;
}

void PuzzleSprintDisplay::ShowEnd(int finalScore, bool wasPlayed) {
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
  std::string rank = result.Rank >= 1 ? Loc::T("sprint.rank_suffix", LocFormat::Ordinal(result.Rank)) : "";
  if (result.NewBest) rank += Loc::T("sprint.new_record");
  std::string xp = result.XpEarned >= 1 ? base::Format("\n+{0} XP", result.XpEarned) : "";
  lines->ShowOnly(Loc::T("code.puzzleui.resultat_final_0_1_2", *_sprintFinalScore, rank, xp));
}

void PuzzleSprintDisplay::OnShowSprintLeaderboard() {
  if (auto* lobby = world().Find<SprintLobbyController>())
    lobby->ShowLeaderboard();
  else
    base::LogWarning("[PuzzleUI] OnShowSprintLeaderboard: no SprintLobbyController in scene.");
}

}  // namespace features
