/*
 * Asks a player for a name and has the game server accept it. DoPseudo checks what was typed and
 * sends it; the answer arrives later in OnUsernameResult, which ends the busy state, hands the
 * name to the sign-in service and raises OnPseudoChosen on the panel.
 */
#include "menu/sign_in/flow/pseudo_page.h"

#include "account/cognito_auth_service.h"
#include "menu/sign_in/forms/error_texts.h"
#include "menu/sign_in/forms/fields.h"
#include "menu/sign_in/login_flow_panel.h"
#include "net/account/account_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"

namespace menu {

using net::NetworkManager;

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
  form().AwaitServer([this] { form().Fail(OutageText()); });
  NetworkManager::Instance().account.SetUsername(name);
}

void PseudoPage::OnUsernameResult(bool success, const net::Text& username, const net::Text& error) {
  // An answer that comes while another page is on is dropped, so that it can't end the busy state
  // of that page's form.
  if (!pages().IsOn(Page::Pseudo)) return;
  form().End();
  if (!success) return form().Fail(ServerErrorText(error));
  account::CognitoAuthService::SetUsername(net::OrEmpty(username));
  form().SetStatus("");
  flow().panel.OnPseudoChosen.Raise(net::OrEmpty(username));
}

}  // namespace menu
