/*
 * Declares the pane that describes one level and the rows that list its medals. The widgets and
 * colours are fields that a template can fill in, and Show is the single public way to change what
 * the pane displays. It passes the level and its open state on to private helpers, which bind one
 * row per medal.
 */
#pragma once
// The chosen level of the campaign: its board, what it asks for, the player's record, and the way into it.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "features/common.h"
#include "features/community/board/puzzle_board_preview.h"
#include "features/puzzles/campaign/campaign_stars.h"
#include "ui/style/rgb.h"

namespace features {

// One medal with the number of turns it asks for. It keeps no state of its own: Bind sets
// everything again, so a row can be reused for another level.
struct KtkMedalRowView : Component {
  Ref<Graphic> background, border;
  Ref<Text> label, ownedTagText;
  Ref<Object> ownedTag;
  // Each pair holds the usual colour and the one for an owned medal, except the label's, which
  // depends on whether the level is open.
  Color backgroundColor = ui::Rgb(0x17234C), backgroundOwnedColor = ui::Rgb(0x243372);
  Color borderColor = ui::Rgb(0x253468), borderOwnedColor = ui::Rgb(0xF1C84B);
  Color labelColor = ui::Rgb(0xE9E4D4), labelLockedColor = ui::Rgb(0x6C749A);
  FIELDS(KtkMedalRowView, background, border, label, ownedTagText, ownedTag, backgroundColor, backgroundOwnedColor,
         borderColor, borderOwnedColor, labelColor, labelLockedColor)

  void Bind(int stars, int turns, bool isOpen, bool isOwned);
};

// Holds no level between calls, so Show has to be called again after the stars or the language
// change.
class KtkLevelPane : public Component {
 public:
  Ref<Text> levelTagText, levelTitleText, objectiveText, recordText;
  Ref<PuzzleBoardPreview> boardPreview;
  Ref<Picture> illustration;  // in its place, for templates without one
  Ref<Object> illustrationLock;
  std::vector<Ref<KtkMedalRowView>> medalRows;  // from gold down
  Ref<Button> solveButton;
  Ref<Text> solveLabel;
  Ref<Object> solveGlow;
  FIELDS(KtkLevelPane, levelTagText, levelTitleText, objectiveText, recordText, boardPreview, illustration,
         illustrationLock, medalRows, solveButton, solveLabel, solveGlow)

  void Show(const PuzzleSO* level, const CampaignStars& stars, int index);

 private:
  void ShowBoard(const PuzzleSO* level);
  // Here stars is the player's best on the level, whereas in a row's Bind it is the medal that the
  // row stands for.
  void ShowMedals(const PuzzleSO* level, int stars, bool isOpen);
  void ShowSolveButton(bool isOpen);
};

}  // namespace features
