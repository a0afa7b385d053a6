/*
 * Lets the player choose a name and opens the confirm button once the server calls it available.
 * An edit is first checked locally, then sent to the server after a short pause in the typing.
 * Confirming sends the name to be saved, and OnUsernameSet is raised when the server reports
 * success.
 */
#include "menu/sign_in/older/username_panel.h"

#include "account/cognito_auth_service.h"
#include "core/rules/username_validator.h"
#include "menu/sign_in/forms/checks.h"
#include "menu/sign_in/forms/fields.h"
#include "net/account/account_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace menu {

using net::NetworkManager, ui::Loc;

void UsernamePanel::Enabled() {
  // Starts locked, whatever was shown when the panel was last enabled.
  Show("", "", false);
  if (usernameInput) {
    usernameInput->limit = core::UsernameValidator::MaxLength;
    WhileEnabled(usernameInput->changed, &UsernamePanel::OnEdited);
  }
  if (confirmButton) WhileEnabled(confirmButton->clicked, &UsernamePanel::Confirm);
  NetworkManager& network = NetworkManager::Instance();
  WhileEnabled(network.account.OnCheckUsernameResult, &UsernamePanel::OnCheckResult);
  WhileEnabled(network.account.OnUsernameResult, &UsernamePanel::OnUsernameResult);
}

void UsernamePanel::Show(const std::string& status, const std::string& error, bool canConfirm) {
  SetText(statusText, status);
  SetText(errorText, error);
  SetInteractable(confirmButton, canConfirm);
}

void UsernamePanel::OnEdited(const std::string& name) {
  // What the server says of an earlier text is no news about this one.
  _debounce.Stop();
  _lastCheckedUsername.reset();
  // An empty field is refused too, but without an error text, as nothing wrong has been typed yet.
  if (Objection objection = CheckUsername(name)) return Show("", name.empty() ? "" : *objection, false);
  Show(Loc::T("code.usernamepanel.verification"), "", false);
  // Each edit starts the wait again: three letters typed 0.2 s apart cause one request, 0.5 s
  // after the last.
  _debounce = Start(engine::After(CheckAfterSeconds, [this, name] { Check(name); }));
}

void UsernamePanel::Check(const std::string& name) {
  // Kept so that OnCheckResult can match the answer to its question.
  _lastCheckedUsername = name;
  NetworkManager::Instance().account.CheckUsername(name);
}

void UsernamePanel::OnCheckResult(const net::Text& name, bool available) {
  // If "ana" was asked about and the text is now "anna", the edit has reset the remembered name
  // and the late answer for "ana" is dropped.
  if (!name || name != _lastCheckedUsername) return;
  ui::SoundManager::Sfx(available ? &ui::Sounds::uiConfirm : &ui::Sounds::uiError);
  if (available) Show(Loc::T("username.available"), "", true);
  else Show("", Loc::T("code.usernamepanel.ce_pseudo_est_deja_pris"), false);
}

void UsernamePanel::Confirm() {
  std::string name = Typed(usernameInput);
  // The field is read and checked again here, so what is sent is the text as it stands at the
  // click.
  if (Objection objection = CheckUsername(name)) return SetText(errorText, *objection);
  Show(Loc::T("common.saving"), "", false);
  NetworkManager::Instance().account.SetUsername(name);
}

void UsernamePanel::OnUsernameResult(bool success, const net::Text& name, const net::Text& error) {
  // The button opens again, so the player can retry with the same name.
  if (!success) return Show("", ServerErrorText(error), true);
  // The account service gets the name first, so that listeners of the event run after it has been
  // set.
  account::CognitoAuthService::SetUsername(net::OrEmpty(name));
  Show("", "", false);
  OnUsernameSet.Raise(net::OrEmpty(name));
}

}  // namespace menu
