#pragma once
// A state with its picture and words, and the controls of its value and duration: on a pawn's card, and for the brush.

#include "features/puzzle_editor/draft/puzzle_state_catalog.h"
#include "features/puzzle_editor/editor_part.h"
#include "features/puzzle_editor/editor_tools.h"

namespace features {

class PuzzleStateSettingsView : public Component {
 public:
  using Setting = EditorTools::StateBrush;

  Ref<Picture> icon;
  Ref<Text> nameText, familyText, descriptionText, valueLabel, durationUnitText, infiniteLabel;
  Ref<Object> valueRow;
  Ref<EditorStepper> valueStepper, durationStepper;
  Ref<Button> infiniteButton;
  Ref<Graphic> infiniteBackground;
  FIELDS(PuzzleStateSettingsView, icon, nameText, familyText, descriptionText, valueLabel, durationUnitText,
         infiniteLabel, valueRow, valueStepper, durationStepper, infiniteButton, infiniteBackground)

  void Show(const Setting& setting);
  base::Event<const Setting&> edited;

  void Created() override;

 private:
  void Edit(Setting setting);

  Setting _shown{};
};

// Of the one that is chosen among many states, and of the others.
Color StateBorderColor(bool isChosen);

}  // namespace features
