/*
 * Fills the account page of the settings and wires its buttons. The constructor ties clicks to
 * links that are shared by the whole SettingsPanel class, and Fill reads the session anew and
 * shows it as either guest or account.
 */
#include "ui/settings/settings_tabs.h"

#include "account/cognito_auth_service.h"
#include "ui/identity/own_look.h"
#include "ui/loc/loc.h"

namespace ui {
namespace {

using Account = account::CognitoAuthService;

// Takes a pointer to a member, so the link is looked up at the click and not when the button is
// wired. An unset link does nothing.
void Follow(std::function<void()> AccountLinks::*link) {
  if (SettingsPanel::Links.*link) (SettingsPanel::Links.*link)();
}

}  // namespace

AccountTab::AccountTab(SettingsPanel& panel, SettingsPanelView& view) : _view(view) {
  WhenClicked(view.legalButton, panel, [] { Follow(&AccountLinks::openTerms); });
  WhenClicked(view.noticeButton, panel, [] { Follow(&AccountLinks::openNotice); });
  WhenClicked(view.createAccountButton, panel, [&panel] {
    panel.Close();
    Follow(&AccountLinks::openGuestUpgrade);
  });
}

void AccountTab::Fill() {
  bool isGuest = Account::IsGuestSession();
  // A guest without a user name gets the guest name; if the result is still empty, dots stand in.
  std::string name = isGuest && Account::Username().empty() ? Account::GuestName() : Account::Username();
  SetText(_view.accountName, name.empty() ? "..." : name);
  SetText(_view.accountDetail,
          Account::IsLostOnExit() ? Loc::TOr("account.lost_on_exit", "En quittant, tu perds ta progression.")
          : isGuest ? Loc::TOr("settings.account.guest_detail", "Ta progression est liée à cet appareil.")
                    : MaskEmail(Account::Email()));
  SetColor(_view.badge, isGuest ? _view.guestBadgeFill : _view.accountBadgeFill);
  SetColor(_view.badgeText, isGuest ? _view.guestBadgeText : _view.accountBadgeText);
  SetText(_view.badgeText, isGuest ? Loc::TOr("settings.account.badge_guest", "INVITÉ")
                                   : Loc::TOr("settings.account.badge_account", "COMPTE"));
  SetActive(_view.createAccountButton, isGuest);
  SetActive(_view.guestNote, isGuest);
  OwnLook::ShowAvatar(_view.avatarImage, false);
}

std::string AccountTab::MaskEmail(std::string_view email) {
  constexpr std::size_t mostBullets = 5;
  std::u32string letters = base::Characters(email);
  std::size_t at = letters.find(U'@');
  // Works on characters, so an accented letter counts as one. Nine letters before the '@' become
  // the first letter and min(8, 5) = 5 bullets, which hides the true length; three become one
  // letter and 2 bullets. With no '@', or fewer than two letters before it, the text stays as it
  // is.
  if (at != letters.npos && at >= 2) letters.replace(1, at - 1, std::min(at - 1, mostBullets), U'•');
  return base::FromCharacters(letters);
}

}  // namespace ui
