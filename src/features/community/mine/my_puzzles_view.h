/*
 * Holds what the window's code draws with: references to the parts of a row and of the window, the
 * colours, and the cache of thumbnails. The view is built in layers, the shared list view first,
 * then the colours, then the window's own parts, so code that needs only colours can take the
 * middle layer. PuzzleThumbnails does so, and keeps a reference to it for as long as it lives.
 */
#pragma once
// The parts of the window with the player's own puzzles. A box is one panel, with its fill and its border.

#include <map>
#include <memory>

#include "features/community/lists/puzzle_list_view.h"

namespace features {

// One row of the list, made from rowTemplate. The side button serves both for hiding and for
// deleting, which is why it has an icon and a separate text for the confirmation.
struct MyPuzzlesRowView : Component {
  Ref<engine::RawPicture> thumbnail;
  Ref<Text> titleText, subText, statusText, commentsCountText, sideConfirmText;
  Ref<Object> statusFill;
  Ref<Button> commentsButton, duplicateButton, sideButton;
  Ref<Picture> sideIcon;
  FIELDS(MyPuzzlesRowView, thumbnail, titleText, subText, statusFill, statusText, commentsButton, commentsCountText,
         duplicateButton, sideButton, sideIcon, sideConfirmText)
};

// The palette stands between the shared list view and the window's parts. The values here are
// defaults, and each colour and width is also named in the field list below, where a new one
// belongs too.
struct MyPuzzlesColors : PuzzleListView {
  static constexpr Color Faint = ui::Rgb(0x8A93C0), Coral = ui::Rgb(0xFF9C8A);

  Color tabCountSelectedText = Gold, tabCountIdleText = Faint;
  Color sideIdleFill = Well, hideBorder = Edge, hideIconColor = Pale;
  Color deleteBorder = ui::Rgb(0x7A2A33), deleteIconColor = Coral;
  Color confirmFill = ui::Rgb(0xAA2830), confirmBorder = Coral, confirmText;
  // The side button has two widths, as the confirmation shows words where an icon stood.
  float sideWidth = 40, confirmWidth = 124;
  Color draftText = ui::Rgb(0xC9CFE8), draftBorder = ui::Rgb(0x6F78A8), draftFill = ui::Rgb(0x1A2350);
  Color testText = ui::Rgb(0x9CC2FF), testBorder = ui::Rgb(0x4D8CFA), testFill = ui::Rgb(0x12254F);
  Color validText = Gold, validBorder = Brass, validFill = Amber;
  Color hiddenText = Faint, hiddenBorder = Edge, hiddenFill = Well;
  Color refusedText = Coral, refusedBorder = ui::Rgb(0xE25555), refusedFill = ui::Rgb(0x3A1420);
  Color hintGoldFill = Umber, hintGoldBorder = Brass, hintGoldText = Gold;
  Color hintNeutralFill = Well, hintNeutralBorder = Edge, hintNeutralText = Quiet;
  Color thumbnailGap = ui::Rgb(0x080E24);
  FIELDS_AFTER(PuzzleListView, MyPuzzlesColors, tabCountSelectedText, tabCountIdleText, sideIdleFill, hideBorder,
               hideIconColor, deleteBorder, deleteIconColor, confirmFill, confirmBorder, confirmText, sideWidth,
               confirmWidth, draftText, draftBorder, draftFill, testText, testBorder, testFill, validText, validBorder,
               validFill, hiddenText, hiddenBorder, hiddenFill, refusedText, refusedBorder, refusedFill, hintGoldFill,
               hintGoldBorder, hintGoldText, hintNeutralFill, hintNeutralBorder, hintNeutralText, thumbnailGap)

  MyPuzzlesColors() { maxCellSize = 44; }
  // PuzzleBoxColors takes fill, border and text in this order, the reverse of the declarations
  // above; swapped colours would still compile.
  PuzzleBoxColors Valid() const { return {validFill, validBorder, validText}; }
  // Shared by the rejected and the withdrawn status, which differ only in their words.
  PuzzleBoxColors Refused() const { return {refusedFill, refusedBorder, refusedText}; }
};

struct MyPuzzlesView : MyPuzzlesColors {
  Ref<Button> backButton, notificationsButton, emptyCreateButton, primaryButton, duplicateButton;
  Ref<Object> notificationsBadge, listFooter, previewStatusFill, hintBox;
  Ref<Text> notificationsBadgeText, previewStatusText, hintText, noteText, primaryLabel;
  std::vector<Ref<Object>> filledOnly;  // what speaks of a list that is there
  // Matched to StatusTab by position, so their order has to be that of the enum.
  std::vector<Ref<MyPuzzlesTabView>> tabs;
  // Two lists of texts for the figures in the preview, labels apart from values.
  std::vector<Ref<Text>> statLabels, statValues;
  Ref<MyPuzzlesRowView> rowTemplate;
  Ref<Sprite> hideIcon, deleteIcon;
  FIELDS_AFTER(MyPuzzlesColors, MyPuzzlesView, backButton, notificationsButton, notificationsBadge,
               notificationsBadgeText, filledOnly, tabs, rowTemplate, listFooter, emptyCreateButton, previewStatusFill,
               previewStatusText, statLabels, statValues, hintBox, hintText, noteText, primaryButton, primaryLabel,
               duplicateButton, hideIcon, deleteIcon)

  void ShowStatus(Part pill, Ref<Text> label, core::PuzzleStatus status) const;
};

// Boards of a few pixels, for rows. Each is drawn again only when its puzzle has changed.
class PuzzleThumbnails {
 public:
  // A cell and its gap take 7 pixels, so a board 8 cells wide gives an image of 57 with the
  // closing gap.
  static constexpr int ThumbCellPx = 6, ThumbGapPx = 1;

  // Keeps a reference, not a copy, so the colours must outlive this object.
  explicit PuzzleThumbnails(const MyPuzzlesColors& colors) : _colors(colors) {}
  Ref<engine::Texture> Thumbnail(const core::PuzzleData& puzzle, PuzzleCast cast);  // none without a size or an id

 private:
  // A texture with the date and status it was drawn for. The map owns it through the pointer, and
  // callers of Thumbnail get only a reference, so the picture lives no longer than its entry or
  // the next redraw.
  struct Drawn {
    std::pair<core::DateText, core::PuzzleStatus> stamp;
    std::unique_ptr<engine::Texture> texture;
  };
  engine::Image Draw(const core::PuzzleData& puzzle, PuzzleCast cast) const;
  Color UnitColor(const PuzzleUnitMap::Unit& unit, PuzzleCast cast) const;

  const MyPuzzlesColors& _colors;
  // By puzzle id. Entries stay when their puzzle leaves the list, so one that comes back unchanged
  // needs no drawing.
  std::map<std::string, Drawn> _thumbs;
};

}  // namespace features
