#pragma once
// The plan of this turn: a row for each pawn that may act, below a header with the pills and the energy.

#include "engine/ui/group.h"
#include "match/hud/game_hud.h"
#include "match/hud/plan/action_row.h"
#include "match/hud/plan/action_row_edit_fx.h"

namespace match {

class TurnIndicator : public HudPanel {
 public:
  Ref<Object> infoMoveParent;  // of the rows
  std::vector<Ref<ActionRow>> actionRows;
  Ref<ActionRowEditFx> rowEditFx;
  Ref<Object> headerActionsParent;  // of slots with a "Pill" each
  Ref<engine::Text> headerEnergyText;
  Ref<engine::Graphic> headerEnergyZone;
  Ref<engine::Button> showAllArrowsToggle;
  std::vector<float> turnIndicatorHeights{141, 208, 275};  // by the number of rows
  bool mobileHideTurnIndicatorOnSelect = true;             // whoever lays it out for phones switches this off
  FIELDS(TurnIndicator, infoMoveParent, actionRows, rowEditFx, headerActionsParent, headerEnergyText, headerEnergyZone,
         showAllArrowsToggle, turnIndicatorHeights, mobileHideTurnIndicatorOnSelect)

  // --- each frame ---
  void MarkEditedRow(GameManager& game);
  bool ConfigureTurnIndicatorForPuzzle(GameManager& game);  // whether it has another number of rows now
  void UpdateMobileTurnIndicatorVisibility();
  void FillTurnIndicatorRows(std::span<const core::GameAction> actions, const GameState& state, bool showCancel);
  void UpdateIndicatorRowHover(const GameManager& game);

  std::vector<Ref<Object>> HeaderPills() const;  // of the rows that there are
  Name TurnRowPawnId(int row) const;
  Object* ActionRowCancelRect(Name pawnId) const;
  float TurnIndicatorTop() const;  // in the space of its parent
  // One that only shows a plan; mirrored, it stands at the other edge of the screen.
  TurnIndicator* CloneTurnIndicator(bool mirrored) const;

  void Enabled() override;

 private:
  void DropHeader();
  int EditedActionRow(GameManager& game) const;
  void OnCancelRowClicked(int row);
  Name PawnUnderPointer() const;

  int _configuredRows = -1;
  Ref<engine::Group> _indicatorMobileGroup;
};

}  // namespace match
