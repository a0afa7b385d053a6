#pragma once
// What the panel says of the puzzle at hand: name, story, objective, turn, and what the medals ask for.

#include "engine/text/text.h"
#include "features/common.h"
#include "features/puzzles/play/puzzle_lists.h"

namespace features {

class PuzzleInfoLines : public Component {
 public:
  Ref<Text> titleText;
  Ref<Text> descriptionText;  // also takes the lines that have no text of their own
  Ref<Text> objectiveText, turnsText, medalsText;
  Ref<Object> goldFill, silverFill, bronzeFill;
  FIELDS(PuzzleInfoLines, titleText, descriptionText, objectiveText, turnsText, medalsText, goldFill, silverFill,
         bronzeFill)

  void ShowTitle(std::string_view title);
  void Describe(const PuzzleSO& puzzle, int turnsPlayed, int orbsCollected);
  void ShowOnly(std::string_view description);
  void UpdateStarFills(int stars);
  void HideDetails();  // all but title, objective and what the medals ask for
  void Hide();

 private:
  void WarnOfLastTurn(const PuzzleSO& puzzle, int turnsPlayed);

  bool _lastTurnWarned = false;
};

}  // namespace features
