#pragma once
// Tells which list is played and how far; a short one gets a pip for each puzzle.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "features/common.h"
#include "features/puzzles/play/puzzle_lists.h"

namespace features {

class PuzzleListHudButton : public Component {
 public:
  Ref<Button> button;
  Ref<Text> kickerText, valueText;
  Ref<Object> pipsRoot;
  Ref<Graphic> pipTemplate;
  Color pipDone{0.9137255f, 0.76862746f, 0.41568628f, 1}, pipCurrent{0.36862746f, 0.8784314f, 1, 1};
  Color pipTodo{0.22745098f, 0.26666668f, 0.47058824f, 1};
  int maxPips = 24;
  FIELDS(PuzzleListHudButton, button, kickerText, valueText, pipsRoot, pipTemplate, pipDone, pipCurrent, pipTodo,
         maxPips)

  void Show(const PuzzleListSO* list, int index);
  void Hide() { SetActive(*this, false); }

 private:
  void ShowPips(const PuzzleListSO& list, int index);
  void LayoutPips(int count);
  void LayoutTwoRows(int count, float side, float gap);

  std::vector<Ref<Graphic>> _pips;
};

}  // namespace features
