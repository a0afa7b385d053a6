#pragma once
// The plain choice among lists of puzzles and the sprint.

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

}  // namespace features
