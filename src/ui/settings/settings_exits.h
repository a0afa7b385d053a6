#pragma once
// The two ways out that the settings offer: of the account and of the match. What can't be undone takes two clicks.

#include "ui/settings/settings_panel.h"
#include "ui/settings/settings_panel_view.h"

namespace ui {

class SettingsExits {
 public:
  static constexpr double ConfirmWindow = 4;  // real seconds

  SettingsExits(SettingsPanel& panel, SettingsPanelView& view);
  void Fill();
  void Update();  // each frame
  void Disarm();
  void DropSignOut();

 private:
  enum class Armed { None, Leave, Logout };

  void OnLogoutClicked();
  void LeaveGame();
  bool CanForfeit() const;
  void Arm(Armed what);
  void RefreshLogoutButton();
  void RefreshFooter();
  void SetArmedLook(engine::Ref<engine::Button> button, engine::Ref<engine::Graphic> border, bool isArmed);

  SettingsPanel& _panel;
  SettingsPanelView& _view;
  Armed _armed = Armed::None;
  double _armedUntil = 0;
  bool _offersForfeit = false;
};

}  // namespace ui
