/*
 * Lets a player in as a guest and, separately, has a player choose a name. A device without guest
 * credentials goes straight to StartGuest; otherwise a page offers to resume the known guest or,
 * after a second press, to start anew. PseudoPage sends the name to the game server and waits for
 * OnUsernameResult, with a time limit set through the form, before it tells the panel.
 */
#include "menu/sign_in/flow/guest_pages.h"

#include "account/cognito_auth_service.h"
#include "engine/assets/theme.h"
#include "menu/sign_in/forms/checks.h"
#include "menu/sign_in/forms/fields.h"
#include "menu/sign_in/login_flow_panel.h"
#include "net/account/account_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"

namespace menu {

using net::NetworkManager, ui::Loc;

using Auth = account::CognitoAuthService;

void GuestPages::Wire() {
  WhenClicked(view().choiceGuestButton, *this, &GuestPages::PlayAsGuest);
  WhenClicked(view().loginToGuestLink, *this, &GuestPages::PlayAsGuest);
  WhenClicked(view().guestResumeButton, *this, [this] { StartGuest(false); });
  WhenClicked(view().guestNewButton, *this, &GuestPages::AskForNewGuest);
}

void GuestPages::PlayAsGuest() {
  if (form().IsBusy()) return;
  if (!Auth::HasGuestCredentials()) return void(StartGuest(false));
  std::string name = Auth::GuestName();
  SetText(view().guestNameText, base::Upper(name.empty() ? Loc::TOr("login.guestpick.unnamed", "ton invité") : name));
  // An earlier visit may have left the button armed; without this a single press would be enough
  // to drop the guest.
  _armed.Stop();
  PaintNewGuest(false);
  pages().Show(Page::GuestPick);
}

void GuestPages::AskForNewGuest() {
  // The running timer is the armed state: a press within its five seconds confirms, a later one
  // arms again.
  if (_armed.IsRunning()) StartGuest(true);
  else _armed = Start(StayArmed());
}

engine::Sequence GuestPages::StayArmed() {
  PaintNewGuest(true);
  co_await engine::RealSeconds(ArmedSeconds);
  PaintNewGuest(false);
}

void GuestPages::PaintNewGuest(bool isArmed) {
  SetText(view().guestNewText,
          isArmed ? Loc::TOr("login.guestpick.new_confirm", "Confirmer : repartir avec un nouvel invité")
                  : Loc::TOr("login.guestpick.new", "Repartir avec un nouvel invité"));
  SetColor(view().guestNewText, engine::ThemeColor(isArmed ? "alert" : "link"));
  SetActive(view().guestNewWarning, isArmed);
}

engine::Task<> GuestPages::StartGuest(bool fresh) {
  if (form().IsBusy()) co_return;
  // Comes after the busy check, so a press during another action does not lose the known guest.
  if (fresh) Auth::ForgetGuest();
  form().SetBusy(true);
  form().SetStatus("");  // the loading page would keep an earlier error
  pages().ShowLoading(Loc::TOr("login.guest_creating", "Création de ton compte invité..."));
  account::Failure error = co_await Auth::SignInOrCreateGuestAsync();
  form().SetBusy(false);
  if (!error) co_return form().SignedIn();
  pages().ShowFirst(Page::Choice, Direction::Backward);
  form().Fail(TranslateError(*error));
}

void PseudoPage::Wire() {
  pages().SetAction(Page::Pseudo, view().pseudoButton, [this] { DoPseudo(); });
  WhileAlive(NetworkManager::Instance().account.OnUsernameResult, &PseudoPage::OnUsernameResult);
}

void PseudoPage::Show() {
  form().End();
  pages().ShowFirst(Page::Pseudo);
}

void PseudoPage::DoPseudo() {
  std::string name = Trimmed(view().pseudoInput);
  if (form().IsBusy() || form().Objects(CheckUsername(name))) return;
  form().Begin(ui::Loc::T("common.saving"));
  // OnUsernameResult stops this timer through End; if it runs out, the form is freed first and
  // then the outage is shown.
  form().AwaitServer([this] { form().Fail(OutageText()); });
  NetworkManager::Instance().account.SetUsername(name);
}

void PseudoPage::OnUsernameResult(bool success, const net::Text& username, const net::Text& error) {
  // An answer that comes after the player has moved to another page must not end what that page
  // has under way.
  if (!pages().IsOn(Page::Pseudo)) return;
  form().End();
  if (!success) return form().Fail(ServerErrorText(error));
  account::CognitoAuthService::SetUsername(net::OrEmpty(username));
  form().SetStatus("");
  flow().panel.OnPseudoChosen.Raise(net::OrEmpty(username));
}

}  // namespace menu
