/*
 * Runs the two ways out of the settings window, signing out and leaving the match. A risky exit
 * takes two clicks: the first arms the button through Arm, the second within ConfirmWindow carries
 * it out. One _armed state serves both buttons, so arming one disarms the other. Update must run
 * each frame to end the wait, pulse the border and notice when the match can no longer be
 * forfeited; Fill redraws texts and looks from the state.
 */
#include "ui/settings/settings_exits.h"

#include "engine/objects/world.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace ui {

SettingsExits::SettingsExits(SettingsPanel& panel, SettingsPanelView& view) : _panel(panel), _view(view) {
  WhenClicked(view.logoutButton, panel, [this] { OnLogoutClicked(); });
  WhenClicked(view.leaveButton, panel, [this] { LeaveGame(); });
}

void SettingsExits::OnLogoutClicked() {
  // The first click, or one after the other button was armed, only arms.
  if (_armed != Armed::Logout) {
    UiSfx::Replace(&Sounds::logoutArm);
    return Arm(Armed::Logout);
  }
  _panel.Close();
  SignOutAndLeave();
}

void SettingsExits::LeaveGame() {
  RunningMatch* match = _panel.world().Find<RunningMatch>();
  if (!match) return;
  bool isForfeit = match->CanForfeit();
  // With nothing to lose, neither a forfeit nor a warning, the match is left at the first click
  // and no confirmation is asked.
  if (!isForfeit && match->LeaveWarning().empty()) return match->Leave();
  if (_armed != Armed::Leave) {
    UiSfx::Replace(&Sounds::surrenderArm);
    return Arm(Armed::Leave);
  }
  _panel.Close();
  // Uses the answer from before the window closed, so the click does what the armed button
  // announced.
  if (!isForfeit) return match->Leave();
  UiSfx::Replace(&Sounds::surrenderConfirm);
  match->RequestForfeit();
}

void SettingsExits::Arm(Armed what) {
  _armed = what;
  // Real time is used here and in Update, so both must keep to the same clock.
  _armedUntil = engine::Time().realTime + ConfirmWindow;
  Fill();
}

void SettingsExits::Disarm() {
  // Redraws only if something was armed.
  if (std::exchange(_armed, Armed::None) != Armed::None) Fill();
}

// Takes back an armed sign-out but leaves an armed leave button alone.
void SettingsExits::DropSignOut() {
  if (_armed == Armed::Logout) Disarm();
}

bool SettingsExits::CanForfeit() const {
  const RunningMatch* match = _panel.world().Find<RunningMatch>();
  return match && match->CanForfeit();
}

void SettingsExits::Update() {
  // Compares with what RefreshFooter last showed. A confirmation meant for a forfeit must not
  // carry over to a plain leave, so any change disarms.
  if (CanForfeit() != _offersForfeit) {  // the match has ended behind the window
    _armed = Armed::None;
    Fill();
  }
  if (_armed == Armed::None) return;
  double now = engine::Time().realTime;
  if (now > _armedUntil) return Disarm();
  // The sine is first brought to 0 to 1, then to 0.4 to 1, so the border never fades wholly to its
  // idle colour. At 7 radians a second, one beat lasts about 0.9 seconds.
  auto pulse = static_cast<float>(0.4 + 0.6 * (0.5 + 0.5 * std::sin(7 * now)));
  SetColor(_armed == Armed::Logout ? _view.logoutBorder : _view.leaveBorder,
           base::Lerp(_view.idleBorder, _view.armedBorder, pulse));
}

void SettingsExits::Fill() {
  RefreshFooter();
  RefreshLogoutButton();
}

void SettingsExits::RefreshLogoutButton() {
  bool isArmed = _armed == Armed::Logout;
  SetText(_view.logoutLabel, isArmed ? Loc::TOr("settings.account.logout_confirm", "Confirmer ?")
                                     : Loc::TOr("settings.account.logout", "Se déconnecter"));
  SetText(_view.logoutHint, isArmed ? Loc::TOr("settings.account.logout_confirm_hint", "Clique encore pour confirmer.")
                                    : Loc::TOr("settings.account.logout_hint", "Retour à l'écran de connexion."));
  SetArmedLook(_view.logoutButton, _view.logoutBorder, isArmed);
}

void SettingsExits::RefreshFooter() {
  bool isArmed = _armed == Armed::Leave;
  const RunningMatch* match = _panel.world().Find<RunningMatch>();
  // Must be noted before the early return below, or Update would see a difference and fill again
  // every frame.
  _offersForfeit = CanForfeit();
  SetActive(_view.footer, _panel.showLeaveButton);
  SetActive(_view.leaveButton, _panel.showLeaveButton);
  if (!isArmed) SetText(_view.footerHint, Loc::TOr("settings.footer_hint", "Les réglages s'appliquent tout de suite."));
  else if (_offersForfeit)
    SetText(_view.footerHint, Loc::TOr("settings.forfeit_hint", "Ton roi tombe et la partie est perdue."));
  else SetText(_view.footerHint, match ? match->LeaveWarning() : "");
  // Without a leave button its label, icon and colours need no work.
  if (!_panel.showLeaveButton) return;
  if (isArmed)
    SetText(_view.leaveLabel, _offersForfeit ? Loc::T("settings.forfeit_confirm") : Loc::T("settings.leave_confirm"));
  else if (match) SetText(_view.leaveLabel, _offersForfeit ? Loc::T("settings.forfeit") : match->LeaveLabel());
  SetSprite(_view.leaveIcon, _offersForfeit ? _view.forfeitSprite : _view.quitSprite);
  SetArmedLook(_view.leaveButton, _view.leaveBorder, isArmed);
}

// Gives the resting colours for either state; while armed, Update then paints its pulse over the
// border.
void SettingsExits::SetArmedLook(engine::Ref<engine::Button> button, engine::Ref<engine::Graphic> border,
                                 bool isArmed) {
  SetColor(border, isArmed ? _view.armedBorder : _view.idleBorder);
  if (button) SetColor(button->target, isArmed ? _view.armedFill : _view.idleFill);
}

}  // namespace ui
