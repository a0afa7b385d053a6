#pragma once
// What the catalogue and the player's own puzzles both show: a search, a list, and the board of the chosen puzzle.
// Labels that never change are the template's own business.

#include "engine/ui/input_field.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_view.h"
#include "features/community/board/plain_board.h"
#include "features/community/board/puzzle_board_preview.h"
#include "features/community/lists/puzzle_choice.h"
#include "features/community/puzzle_social_util.h"
#include "ui/escape/escape_router.h"
#include "ui/style/rgb.h"

namespace features {

struct PuzzleListView : ui::ClosableView {
  static constexpr Color Gold = ui::Rgb(0xF0CF7A), Brass = ui::Rgb(0xD4A64F), Edge = ui::Rgb(0x37427A);
  static constexpr Color Well = ui::Rgb(0x0F1640), Chosen = ui::Rgb(0x16205C), Pale = ui::Rgb(0xD6DDF2);
  static constexpr Color Quiet = ui::Rgb(0xA9B4D6), Amber = ui::Rgb(0x34280C), Umber = ui::Rgb(0x2E2610);

  Ref<Button> createButton, searchClearButton;
  Ref<engine::InputField> searchField;
  Ref<engine::ScrollView> listScroll, wordsScroll;  // the second: what somebody wrote about the chosen puzzle
  Ref<Object> listContent, emptyBox, previewContent, boardArea, boardFrame;
  Ref<Text> emptyTitleText, emptyBodyText, previewTitleText, previewMetaText;
  Ref<engine::Grid> boardGrid;
  Ref<CommunityCatalogCellView> cellTemplate;
  Ref<PuzzleBoardPreview> boardPreview;  // without one the board is a grid of cells

  Color tabSelectedBackground = Chosen, tabSelectedBorder = Gold, tabSelectedText = Gold;
  Color tabIdleBackground = ui::Rgb(0x2B2D42), tabIdleBorder = Edge, tabIdleText = Pale;
  Color searchIdleBorder = Edge, searchActiveBorder = Gold, highlightText = Gold;
  Color rowBackground = Well, rowBorder = ui::Rgb(0x223268);
  Color rowSelectedBackground = ui::Rgb(0x1C2A63), rowSelectedBorder = Gold;
  Color cellLight = ui::Rgb(0x2C3F85), cellDark = ui::Rgb(0x233370);
  Color cellHole = ui::Rgb(0x080E24), cellEnergy = ui::Rgb(0x5A4716);
  Color playerRing = ui::Rgb(0x4D8CFA), enemyRing = ui::Rgb(0xF25252);
  Color playerCrown = ui::Rgb(0x7FB0FF), enemyCrown = ui::Rgb(0xFF8A8A);
  float boardSpacing = 3, boardPadding = 8, maxCellSize = 48;

  FIELDS_AFTER(ui::ClosableView, PuzzleListView, createButton, searchField, searchClearButton, listScroll, listContent,
               emptyBox, emptyTitleText, emptyBodyText, previewContent, previewTitleText, previewMetaText, wordsScroll,
               boardArea, boardFrame, boardGrid, cellTemplate, (boardPreview, MayMiss), tabSelectedBackground,
               tabSelectedBorder, tabSelectedText, tabIdleBackground, tabIdleBorder, tabIdleText, searchIdleBorder,
               searchActiveBorder, highlightText, rowBackground, rowBorder, rowSelectedBackground, rowSelectedBorder,
               cellLight, cellDark, cellHole, cellEnergy, playerRing, enemyRing, playerCrown, enemyCrown, boardSpacing,
               boardPadding, maxCellSize)

  PuzzleBoxColors TabColors(bool isSelected) const;
  void PaintRow(Part row, bool isSelected) const;
  Color TileColor(const core::PuzzleData& puzzle, core::Position tile) const;
  std::string Highlight(std::string_view plain) const;

  void ShowEmptyTexts(const std::string& title, const std::string& body = {}) const;
  template <class Row>
  void ScrollToChosen(const PuzzleChoice& choice, const PuzzleList& puzzles, const ReusedViews<Row>& rows) const {
    engine::RebuildLayout(listContent);
    for (std::size_t i = 0; i < rows.Count(); ++i)
      if (choice.Is(puzzles[i])) listScroll->ScrollTo(rows[i]);
  }
  bool IsListLongerThanItsFrame() const;
  bool IsAtEndOfList() const;
  static void ShowBadge(Part badge, Ref<Text> label, int count);
};

// The search field over a list. It waits until the player pauses.
class PuzzleSearchBox {
 public:
  static constexpr float SearchDebounceSec = 0.35f;
  // The text is trimmed. Who types or submits the same text again may want another try.
  using Search = std::function<void(const std::string& text, bool mayRetry)>;

  PuzzleSearchBox(PuzzleListView& view, Search search);
  void Frame();
  void Cancel() { _searchAt.reset(); }
  void RefreshBorder();

 private:
  void Apply(bool mayRetry);

  PuzzleListView& _view;
  Search _search;
  std::optional<double> _searchAt;
};

}  // namespace features
