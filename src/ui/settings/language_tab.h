#pragma once

#include "ui/settings/settings_panel_view.h"

namespace ui {

class LanguageTab {
 public:
  explicit LanguageTab(SettingsPanelView& view);
  void Fill();

 private:
  std::vector<engine::Ref<SettingsToggleItem>> _items;  // in the order of the languages
};

}  // namespace ui
