/*
 * Ties the five rule numbers of the draft to two alternative sets of controls. In both, a change
 * goes to the session through `SetRule`, and the session's `edited` signal runs `Refresh`, which
 * reads the draft back into the controls. The computer's actions per turn are the special case:
 * they may be inherited, and both parts then show them differently.
 */
#include "features/puzzle_editor/panels/rules_panel.h"

#include "content/device/art.h"
#include "features/puzzle_editor/editor_assets.h"

namespace features {

using enum PuzzleRule;

// --- steppers ---------------------------------------------------------------------------------------------------

template <class Visit>
void PuzzleRulesPanelView::EachRow(Visit visit) const {
  // The one place where rows meet their rules, for wiring and refresh alike. Rows without a
  // stepper are left out, so visitors use `row.stepper` unchecked.
  for (auto [row, rule] : {std::pair{playerEnergyRow, PlayerStartEnergy},
                           {enemyEnergyRow, EnemyStartEnergy},
                           {energyTileRow, OrbsPerEnergyTile},
                           {playerActionsRow, ActionsPerTurn},
                           {botActionsRow, ActionsPerTurnBot}})
    if (row && row->stepper) visit(*row, rule);
}

void PuzzleRulesPanelView::Wire() {
  EachRow([this](PuzzleRulesStepperRowView& row, PuzzleRule rule) {
    // Steps start from the effective value, the one on show: with 3 shown, one step up asks for 4.
    row.stepper->WhenStepped(*this, [this, rule](int by) { session().SetRule(rule, draft().Effective(rule) + by); });
    WhenClicked(row.resetButton, *this, [this, rule] { session().SetRule(rule, 0); });
  });
  WhileAlive(session().edited, &PuzzleRulesPanelView::Refresh);
  const content::TileTheme* theme = ResolveSceneTheme(object());
  // Without a theme or an energy tile in it, the row keeps the icon it has.
  if (const content::TileTypeData* tile = theme ? theme->GetEnergyTile(0) : nullptr; tile && energyTileRow)
    SetSprite(energyTileRow->icon, content::Load(tile->baseSprite));
}

void PuzzleRulesPanelView::Refresh() {
  object().SetActive(!session().GetSelectedPawn());
  EachRow([this](PuzzleRulesStepperRowView& row, PuzzleRule rule) {
    // False for the other four rows, so their reset button stays visible.
    bool isInherited = rule == ActionsPerTurnBot && draft().BotInherits();
    auto [min, max] = PuzzleDraft::LimitsOf(rule);
    row.stepper->Show(draft().Effective(rule), min, max);
    SetAlpha(row.stepper->valueText, isInherited ? 0.55f : 1);
    SetActive(row.subLabel, isInherited);
    SetActive(row.resetButton, !isInherited);
  });
}

// --- fields -----------------------------------------------------------------------------------------------------

template <class Visit>
void OlderRuleFields::EachField(Visit visit) const {
  for (auto [input, rule] : {std::pair{playerStartEnergyInput, PlayerStartEnergy},
                             {enemyStartEnergyInput, EnemyStartEnergy},
                             {energyTileValueInput, OrbsPerEnergyTile},
                             {actionsPerTurnInput, ActionsPerTurn},
                             {actionsPerTurnBotInput, ActionsPerTurnBot}})
    if (input) visit(*input, rule);
}

void OlderRuleFields::Wire() {
  EachField([this](engine::InputField& input, PuzzleRule rule) {
    WhileAlive(input.changed, [this, rule](const std::string& typed) { Take(rule, typed); });
  });
  WhileAlive(session().edited, &OlderRuleFields::Refresh);
}

// Text that is no whole number, such as an emptied field, leaves a rule as it was. For the
// computer's actions it stores 0 instead, the same value that the stepper row's reset button sets.
void OlderRuleFields::Take(PuzzleRule rule, const std::string& typed) {
  std::optional<int> number = base::ParseNumber<int>(base::Trim(typed));
  if (number || rule == ActionsPerTurnBot) session().SetRule(rule, number.value_or(0));
}

// What is being typed stays as it is. The computer's empty field shows what it inherits.
void OlderRuleFields::Refresh() {
  EachField([this](engine::InputField& input, PuzzleRule rule) {
    bool isInherited = rule == ActionsPerTurnBot && draft().BotInherits();
    if (!input.IsFocused()) input.text = isInherited ? "" : std::to_string(draft().Effective(rule));
    if (rule == ActionsPerTurnBot && input.placeholder)
      SetText(input.placeholder->Get<Text>(), std::to_string(draft().data.ActionsPerTurn));
  });
}

}  // namespace features
