#pragma once

#include "ui/settings/settings_panel_view.h"

namespace ui {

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

}  // namespace ui
