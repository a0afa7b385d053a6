#pragma once
// Lists of puzzles: the plain choice among them, and the one that is played.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "features/common.h"
#include "features/puzzles/play/puzzle_lists.h"
#include "ui/escape/escape_router.h"

namespace features {

// Lists that have a window of their own. Each opens it on that puzzle, or says that the list is not its own.
struct PuzzleListWindows {
  using TryShow = std::function<bool(const PuzzleListSO& list, int index)>;
  static inline TryShow training;
};

class PuzzleListWindow : public Component, public ui::Closable {
 public:
  Ref<Object> listPuzzleGrid;  // its first child is the model of an entry
  Ref<Button> buttonCloseListPuzzle;
  float modalFadeDuration = 0.2f;
  FIELDS(PuzzleListWindow, listPuzzleGrid, buttonCloseListPuzzle, modalFadeDuration)

  void Show(std::span<const PuzzleListSO* const> lists);
  void Hide();
  base::Event<const PuzzleListSO&> listChosen;
  base::Event<> sprintChosen;

  void Created() override;
  void CloseOnEscape() override { Hide(); }

 private:
  void AddEntry(std::string_view name, std::string_view label, std::function<void()> choose);
  Sequence FadeModal(bool isShown);

  engine::SequenceHandle _fade;
};

// Tells which list is played and how far; a short one gets a pip for each puzzle.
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
