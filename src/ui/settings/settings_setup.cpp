/*
 * Registers the components of the settings with the engine; the tab classes and SettingsExits are
 * plain classes and need no entry.
 */
#include "ui/settings/settings_setup.h"

#include "ui/settings/settings_panel.h"
#include "ui/settings/settings_panel_view.h"

namespace ui {

void RegisterSettings() {
  engine::Register<SettingsButton, SettingsChoice, SettingsPanel, SettingsPanelView, SettingsStepper, SettingsSwitch,
                   SettingsToggleItem, SettingsVolumeRow>();
}

}  // namespace ui
