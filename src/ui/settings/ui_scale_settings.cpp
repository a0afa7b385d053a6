/*
 * Keeps the player's interface scale in the stored settings. Reading and writing both go through
 * Snap, so a stored value off the grid is corrected too.
 */
#include "ui/settings/ui_scale_settings.h"

#include "base/maths.h"
#include "base/storage.h"
#include "ui/loc/culture_in_use.h"

namespace ui {

base::Event<float>& UiScaleSettings::Changed() {
  static base::Event<float> changed;
  return changed;
}

float UiScaleSettings::Value() { return Snap(base::StoredSettings().Float(PrefKey, Default)); }

void UiScaleSettings::SetValue(float value) {
  value = Snap(value);
  base::StoredSettings().SetFloat(PrefKey, value);
  base::StoredSettings().Flush();
  // Raised after storing, so a listener that calls Value gets the new scale.
  Changed().Raise(value);
}

// Nearest step first, then the limits: 1.12 becomes 1.10, and 1.4 becomes 1.3.
float UiScaleSettings::Snap(float value) { return base::Clamp(base::Round(value / Step) * Step, Min, Max); }

std::string UiScaleSettings::Label(float value) {
  return CultureInUse().Percent(base::Round(std::min(value, room) * 100));
}

}  // namespace ui
