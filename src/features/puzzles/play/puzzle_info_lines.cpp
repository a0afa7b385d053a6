/*
 * Turns a puzzle and the progress in it into the panel's lines of text. Describe builds each line
 * apart, folds those without a text of their own into a neighbour, and only then shows them;
 * ShowOnly and Hide switch the same texts off again. What is kept between calls is whether the
 * last turn has been announced.
 */
#include "features/puzzles/play/puzzle_info_lines.h"

#include "features/puzzles/play/objective_text.h"
#include "match/end/screen/parts.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace features {

using match::ShowLine, ui::Loc, ui::LocFormat;

// The break goes in only between two parts that both have words, so an absent line leaves no empty
// row.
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
  // The turn under way is named, not those finished: with 2 played of 5 it says 3 and 5.
  if (puzzle.turnLimit > 0) turns = Loc::T("code.puzzleui.tour_0_1", turnsPlayed + 1, puzzle.turnLimit);
  if (puzzle.HasMedals())
    medals = Loc::T("hud.puzzle.medals", puzzle.goldNbTurns, puzzle.silverNbTurns, puzzle.bronzeNbTurns);
  WarnOfLastTurn(puzzle, turnsPlayed);

  // The order matters: medals join the turns before the turns may join the description, so with
  // neither text present both still reach it.
  if (!medalsText) AddLine(turns, medals);
  if (!objectiveText) AddLine(description, objective);
  if (!turnsText) AddLine(description, turns);
  ShowLine(descriptionText, LocFormat::KeepPunctuation(description));
  ShowLine(objectiveText, LocFormat::KeepPunctuation(objective));
  ShowLine(turnsText, turns);
  ShowLine(medalsText, medals);
}

void PuzzleInfoLines::WarnOfLastTurn(const PuzzleSO& puzzle, int turnsPlayed) {
  if (puzzle.turnLimit <= 1) return;
  // With a limit of 5 this holds once 4 turns are played. The flag keeps further calls in that
  // turn silent, and any other turn clears it, so a new attempt warns again.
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

}  // namespace features
