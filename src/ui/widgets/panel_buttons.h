/*
 * Each of the two components connects the button on its own object, on creation, to a method that
 * shows or hides the target panel; neither toggles, so a repeated click leaves the panel as it is.
 */
#pragma once
// Buttons that only show or hide something.

#include "engine/ui/button.h"

namespace ui {

struct OpenPanelButton : engine::Component {
  engine::Ref<engine::Object> targetPanel;
  FIELDS(OpenPanelButton, targetPanel)

  void Open() { SetActive(targetPanel, true); }
  void Created() override { WhenClicked(object().Get<engine::Button>(), *this, &OpenPanelButton::Open); }
};

struct ClosePanelButton : engine::Component {
  engine::Ref<engine::Object> targetPanel;
  FIELDS(ClosePanelButton, targetPanel)

  void Close() { SetActive(targetPanel, false); }
  void Created() override { WhenClicked(object().Get<engine::Button>(), *this, &ClosePanelButton::Close); }
};

}  // namespace ui
