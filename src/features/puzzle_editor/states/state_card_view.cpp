/*
 * Edits one state of the selected pawn, through a settings card or through the older row of a
 * dropdown and number fields. Both remember the state's index and look the record up in the
 * session at each edit, then report the change with OnStatesEdited. Removal is left to the
 * session.
 */
#include "features/puzzle_editor/states/state_card_view.h"

#include "features/puzzle_editor/draft/puzzle_state_catalog.h"

namespace features {

using core::PuzzleStatusEffectData, core::StatusEffectType;

void PuzzleStateCardView::Show(int index, FiniteDurations& durations) {
  // Looked up anew at each use, because a reference kept in the handler would dangle once the
  // vector of states moves. It needs a selected pawn and an index within its states.
  auto record = [this, index]() -> core::PuzzleStatusEffectData& {
    return session().GetSelectedPawn()->StatusEffects[static_cast<std::size_t>(index)];
  };
  const core::PuzzleStatusEffectData& state = record();

  WhenClicked(removeButton, *this, [this, index] { session().RemoveState(index); });
  if (!settings) return;
  // A key not seen before gets an entry of 0. Later insertions into a std::map don't move its
  // entries, so the handler below can hold on to this reference.
  int& lastFinite = durations[{session().Selection().isPlayer, session().GetSelectedPawn()->PawnId, state.Type}];
  bool isInfinite = state.RemainingTurns < 0;
  // A negative number of turns means endless, but the stepper still needs a number to show. With 3
  // remembered it shows 3, and with the 0 of a new entry it shows 1.
  settings->Show({state.Type, state.Value, isInfinite ? std::max(1, lastFinite) : state.RemainingTurns, isInfinite});
  WhileAlive(settings->edited, [this, record, &lastFinite](const PuzzleStateSettingsView::Setting& setting) {
    record().Value = setting.value;
    record().RemainingTurns = setting.Turns();
    // The duration stays finite while the setting is endless, so a state of 4 turns that is made
    // endless leaves 4 here for the next card.
    lastFinite = setting.duration;
    session().OnStatesEdited();
  });
}

// --- the older row ----------------------------------------------------------------------------------------------

PuzzleStatusEffectData& PuzzleEditorEffectRow::State() const {
  return session().GetSelectedPawn()->StatusEffects[static_cast<std::size_t>(_index)];
}

void PuzzleEditorEffectRow::Show(int index) {
  _index = index;
  ShowTypes();
  ShowNumber(valueInput, &PuzzleStatusEffectData::Value);
  ShowNumber(durationInput, &PuzzleStatusEffectData::RemainingTurns);
  WhenClicked(removeButton, *this, [this] { session().RemoveState(_index); });
  Describe();
}

void PuzzleEditorEffectRow::ShowTypes() {
  if (!typeDropdown) return;
  typeDropdown->options.clear();
  for (const base::EnumValue& type : base::typeOf<StatusEffectType>.values())
    typeDropdown->options.push_back(PuzzleStateCatalog::Name(static_cast<StatusEffectType>(type.value)));
  // The enum's number serves as the option's index, here and in the handler, which holds as long
  // as the values run from 0 in order without gaps.
  typeDropdown->value = static_cast<int>(State().Type);
  WhileAlive(typeDropdown->changed, [this](int option) {
    State().Type = static_cast<StatusEffectType>(option);
    AfterEdit();
  });
}

void PuzzleEditorEffectRow::ShowNumber(Ref<engine::InputField> input, int PuzzleStatusEffectData::*field) {
  if (!input) return;
  input->text = std::to_string(State().*field);
  WhileAlive(input->changed, [this, field](const std::string& typed) {
    // Text that is no number leaves the record as it was. No limits apply, unlike with the card's
    // steppers: a typed -1 goes into the duration, which the card reads as endless.
    std::optional<int> number = base::ParseNumber<int>(base::Trim(typed));
    if (!number) return;
    State().*field = *number;
    AfterEdit();
  });
}

void PuzzleEditorEffectRow::Describe() {
  SetText(descriptionText, PuzzleStateCatalog::DescribeEffect(State().Type, State().Value, State().RemainingTurns));
}

void PuzzleEditorEffectRow::AfterEdit() {
  Describe();
  session().OnStatesEdited();
}

}  // namespace features
