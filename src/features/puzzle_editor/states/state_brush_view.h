#pragma once
// The tab of states: one is chosen and then given to pawns on the board by a press, or dragged onto one. Below stand
// the pawns that carry any.

#include "engine/ui/panel.h"
#include "features/puzzle_editor/editor_part.h"
#include "features/puzzle_editor/states/state_settings_view.h"

namespace features {

struct PuzzleStateBrushItem : EditorHandle {
  Ref<engine::Panel> background;  // with the border
  Ref<Picture> icon;
  FIELDS(PuzzleStateBrushItem, background, icon)
};

struct PuzzleStateBoardRowView : Component {
  Ref<Button> button;
  Ref<Graphic> teamDot;
  Ref<Text> nameText;
  std::vector<Ref<Picture>> icons;
  FIELDS(PuzzleStateBoardRowView, button, teamDot, nameText, icons)
};

class PuzzleStateBrushView : public EditorPart {
 public:
  Ref<Object> grid, boardHeader, boardList;
  Ref<PuzzleStateBrushItem> itemTemplate;
  Ref<PuzzleStateSettingsView> selectedCard;
  Ref<PuzzleStateBoardRowView> boardRowTemplate;
  FIELDS(PuzzleStateBrushView, grid, boardHeader, boardList, itemTemplate, selectedCard, boardRowTemplate)

 private:
  void Wire() override;
  void AddItem(core::StatusEffectType type);
  void SelectBrush(core::StatusEffectType type);  // the chosen one again: none
  void Refresh() override;
  void RefreshStatesBoardList();
  void AddBoardRow(PuzzlePawnSlot slot);

  std::vector<std::pair<Ref<PuzzleStateBrushItem>, core::StatusEffectType>> _brushItems;
};

Color EditorTeamColor(bool isPlayer);

}  // namespace features
