#pragma once

#include "ui/settings/settings_panel.h"
#include "ui/settings/settings_panel_view.h"

namespace ui {

class AccountTab {
 public:
  AccountTab(SettingsPanel& panel, SettingsPanelView& view);
  void Fill();

  static std::string MaskEmail(std::string_view email);  // others may look at the screen

 private:
  SettingsPanelView& _view;
};

}  // namespace ui
