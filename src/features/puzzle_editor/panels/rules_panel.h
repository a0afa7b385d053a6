/*
 * Declares two editor parts that edit the same rules of a draft, and the row from which the
 * stepper variant is built. Each overrides `Wire` to connect its controls and `Refresh` to show
 * the draft in them.
 */
#pragma once
// The five numbers of a puzzle's rules: as steppers while no pawn is selected, or as the older fields for text.

#include "engine/ui/input_field.h"
#include "features/puzzle_editor/editor_part.h"

namespace features {

struct PuzzleRulesStepperRowView : Component {
  Ref<EditorStepper> stepper;
  Ref<Picture> icon;
  Ref<Object> subLabel;
  Ref<Button> resetButton;
  // `MayMiss` marks what a row can go without. A row that lacks its stepper is passed over by
  // `EachRow`.
  FIELDS(PuzzleRulesStepperRowView, stepper, (icon, MayMiss), (subLabel, MayMiss), (resetButton, MayMiss))
};

class PuzzleRulesPanelView : public EditorPart {
 public:
  Ref<PuzzleRulesStepperRowView> playerEnergyRow, enemyEnergyRow, energyTileRow, playerActionsRow, botActionsRow;
  FIELDS(PuzzleRulesPanelView, playerEnergyRow, enemyEnergyRow, energyTileRow, playerActionsRow, botActionsRow)

 private:
  void Wire() override;
  void Refresh() override;
  // Defined in the .cpp, so it can be used only there.
  template <class Visit>
  void EachRow(Visit visit) const;
};

class OlderRuleFields : public EditorPart {
 public:
  Ref<engine::InputField> playerStartEnergyInput, enemyStartEnergyInput, energyTileValueInput, actionsPerTurnInput,
      actionsPerTurnBotInput;
  FIELDS(OlderRuleFields, playerStartEnergyInput, enemyStartEnergyInput, energyTileValueInput, actionsPerTurnInput,
         actionsPerTurnBotInput)

 private:
  void Wire() override;
  void Refresh() override;
  // Gets the raw text at each change, so it has to cope with half-typed input.
  void Take(PuzzleRule rule, const std::string& typed);
  template <class Visit>
  void EachField(Visit visit) const;
};

}  // namespace features
