#pragma once
// The older way to edit a state of the selected pawn: any type, any numbers.

#include "engine/ui/dropdown.h"
#include "engine/ui/input_field.h"
#include "features/puzzle_editor/editor_part.h"

namespace features {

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
