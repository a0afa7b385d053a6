#pragma once
// One state of the selected pawn, as a card or as an older row.

#include <map>

#include "engine/ui/dropdown.h"
#include "engine/ui/input_field.h"
#include "features/puzzle_editor/editor_part.h"
#include "features/puzzle_editor/states/state_settings_view.h"

namespace features {

// How long states lasted before they were made endless: by team, champion and type.
using FiniteDurations = std::map<std::tuple<bool, std::string, core::StatusEffectType>, int>;

struct PuzzleStateCardView : EditorPart {
  Ref<PuzzleStateSettingsView> settings;
  Ref<Button> removeButton;
  FIELDS(PuzzleStateCardView, settings, removeButton)

  void Show(int index, FiniteDurations& durations);  // once; they must outlive the card
};

// Any type, any numbers.
class PuzzleEditorEffectRow : public EditorPart {
 public:
  Ref<engine::Dropdown> typeDropdown;
  Ref<engine::InputField> valueInput, durationInput;
  Ref<Button> removeButton;
  Ref<Text> descriptionText;
  FIELDS(PuzzleEditorEffectRow, typeDropdown, valueInput, durationInput, removeButton, descriptionText)

  void Show(int index);  // once

 private:
  core::PuzzleStatusEffectData& State() const;
  void ShowTypes();
  void ShowNumber(Ref<engine::InputField> input, int core::PuzzleStatusEffectData::*field);
  void Describe();
  void AfterEdit();

  int _index = 0;
};

}  // namespace features
