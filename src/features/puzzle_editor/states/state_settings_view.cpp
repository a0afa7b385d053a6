/*
 * Shows one setting of a state and lets its value, duration and endless switch be changed. Each
 * control changes a copy of _shown and hands it to Edit, which redraws and then raises edited.
 * Show raises nothing, so an owner can fill the view without hearing an edit. Storing the result
 * is the listener's part.
 */
#include "features/puzzle_editor/states/state_settings_view.h"

#include "ui/style/rgb.h"

namespace features {

using Catalog = PuzzleStateCatalog;

Color StateBorderColor(bool isChosen) { return ui::Rgb(isChosen ? 0xF0CF7A : 0x34467E); }

void PuzzleStateSettingsView::Created() {
  if (valueStepper)
    valueStepper->WhenStepped(*this, [this](int by) {
      Setting next = _shown;
      // At the upper limit a further step up leaves the value unchanged, yet edited is still
      // raised.
      next.value = std::clamp(next.value + by, Catalog::MinValue, Catalog::MaxValue);
      Edit(next);
    });
  if (durationStepper)
    durationStepper->WhenStepped(*this, [this](int by) {
      Setting next = _shown;
      next.duration = std::clamp(next.duration + by, Catalog::MinDuration, Catalog::MaxDuration);
      Edit(next);
    });
  WhenClicked(infiniteButton, *this, [this] {
    // The duration goes along unchanged, so 3 turns made endless and then finite again are 3
    // turns.
    Edit({_shown.type, _shown.value, _shown.duration, !_shown.isInfinite});
  });
}

void PuzzleStateSettingsView::Edit(Setting setting) {
  // Comes first, so listeners find the view already showing the new setting.
  Show(setting);
  edited.Raise(setting);
}

void PuzzleStateSettingsView::Show(const Setting& setting) {
  _shown = setting;
  PuzzleStateDef state = Catalog::GetOrFallback(setting.type, setting.value);
  Catalog::ShowIcon(icon, state.Type);
  SetText(nameText, Catalog::Name(state.Type));
  SetText(familyText, Catalog::FamilyName(state.Family));
  SetColor(familyText, Catalog::FamilyColor(state.Family));
  SetText(descriptionText, Catalog::Describe(state.Type, setting.value, setting.Turns()));

  SetActive(valueRow, state.HasValue());
  SetText(valueLabel, Catalog::ValueLabel(state));
  if (valueStepper) valueStepper->Show(setting.value, Catalog::MinValue, Catalog::MaxValue);

  SetText(durationUnitText, Catalog::DurationUnit(setting.duration));
  SetColor(infiniteBackground, ui::Rgb(setting.isInfinite ? 0xD4A64F : 0x223268));
  SetColor(infiniteLabel, ui::Rgb(setting.isInfinite ? 0x231806 : 0xD6DDF2));
  if (!durationStepper) return;
  durationStepper->Show(setting.duration, Catalog::MinDuration, Catalog::MaxDuration);
  // An endless duration dims and locks the stepper but leaves its number in sight, ready for when
  // the switch is turned back.
  Group& group = GroupOf(durationStepper->object());
  group.alpha = setting.isInfinite ? 0.35f : 1;
  group.isInteractable = !setting.isInfinite;
}

}  // namespace features
