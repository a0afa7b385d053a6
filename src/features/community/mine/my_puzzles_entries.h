#pragma once
// How an author sees a puzzle of his own: as a row of his list, and in the pane beside it.

#include "features/community/mine/my_puzzles_view.h"

namespace features {

class MyPuzzlesRowFiller {
 public:
  static bool CanHide(const core::PuzzleData& puzzle);

  explicit MyPuzzlesRowFiller(const MyPuzzlesView& view) : _view(view) {}
  void FillRow(MyPuzzlesRowView& row, const core::PuzzleData& puzzle, PuzzleCast cast, bool isConfirming);

 private:
  std::string SubLine(const core::PuzzleData& puzzle) const;
  std::string DraftLine(const core::PuzzleData& puzzle) const;
  void FillSideButton(MyPuzzlesRowView& row, bool hides, bool isConfirming) const;

  const MyPuzzlesView& _view;
  PuzzleThumbnails _thumbnails{_view};
};

class MyPuzzlesPreview {
 public:
  explicit MyPuzzlesPreview(MyPuzzlesView& view) : _view(view) {}
  void RenderPreview(const core::PuzzleData& puzzle, PuzzleCast cast, bool isLocked);

  PreviewedBoard& Board() { return _board; }

 private:
  void RenderStats(const core::PuzzleData& puzzle);
  void RenderHint(const core::PuzzleData& puzzle);

  MyPuzzlesView& _view;
  PreviewedBoard _board{_view, {360, 220}};
};

}  // namespace features
