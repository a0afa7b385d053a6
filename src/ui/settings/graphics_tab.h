/*
 * Declares the graphics page, which holds the view by reference and so must not outlive it.
 */
#pragma once

#include "ui/settings/settings_panel_view.h"

namespace ui {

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

}  // namespace ui
