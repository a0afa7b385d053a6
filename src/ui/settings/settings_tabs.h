#pragma once
// What the tabs of the settings show and change.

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

class AudioTab {
 public:
  explicit AudioTab(SettingsPanelView& view);
  void Fill();

  // Ears hear the square: so each part of a slider's way matters as much.
  static float SliderToVolume(float place) { return place * place; }
  static float VolumeToSlider(float volume) { return std::sqrt(volume); }

 private:
  SettingsPanelView& _view;
};

class GraphicsTab {
 public:
  explicit GraphicsTab(SettingsPanelView& view);
  void Fill();

 private:
  void FillWindow();
  void FillFrames();
  void WireUiScale(engine::Slider& slider);

  SettingsPanelView& _view;
};

class LanguageTab {
 public:
  explicit LanguageTab(SettingsPanelView& view);
  void Fill();

 private:
  std::vector<engine::Ref<SettingsToggleItem>> _items;  // in the order of the languages
};

}  // namespace ui
