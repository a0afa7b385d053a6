/*
 * Runs five account forms, of which one is shown at a time. A click on a form's main button and a
 * submit from the keyboard lead to the same action: it checks the fields, marks the panel busy,
 * awaits the account service, and then shows the error or goes on to the next step. _pendingEmail
 * carries the address from form to form. A sign-in that succeeds, typed or automatic, ends in
 * OnAuthenticated.
 */
#include "menu/sign_in/older/auth_panel.h"

#include "account/cognito_auth_service.h"
#include "engine/text/rich_text.h"
#include "menu/sign_in/forms/checks.h"
#include "menu/sign_in/forms/fields.h"
#include "ui/loc/loc.h"

namespace menu {

using account::Failure, engine::Task, ui::Loc;
using Auth = account::CognitoAuthService;

std::array<AuthPanel::Sheet, 5> AuthPanel::Sheets() const {
  // The rows must stay in the order of AuthState, because Frame and ShowPanel use the state as an
  // index.
  return {{{loginPanel, loginButton, &AuthPanel::OnLoginClicked},
           {registerPanel, registerButton, &AuthPanel::OnRegisterClicked},
           {confirmPanel, confirmButton, &AuthPanel::OnConfirmClicked},
           {forgotPasswordPanel, sendResetCodeButton, &AuthPanel::OnSendResetCodeClicked},
           {resetPasswordPanel, resetConfirmButton, &AuthPanel::OnResetConfirmClicked}}};
}

void AuthPanel::Started() {
  Wire();
  ShowPanel(AuthState::Login);
  if (!Auth::LastEmail().empty()) {
    SetText(loginEmailInput, Auth::LastEmail());
    // The address is already filled in, so typing can go on with the password.
    if (loginPasswordInput) loginPasswordInput->Focus();
  }
  SignInByItself();
}

void AuthPanel::Wire() {
  for (const Sheet& sheet : Sheets())
    WhenClicked(sheet.button, *this, [this, action = sheet.action] { (this->*action)(); });
  WhenClicked(resendCodeButton, *this, [this] { OnResendCodeClicked(); });
  WhenClicked(goToRegisterButton, *this, [this] { ShowPanel(AuthState::Register); });
  WhenClicked(forgotPasswordButton, *this, [this] { ShowPanel(AuthState::ForgotPassword); });
  for (Button back : {goToLoginButton, forgotBackButton, resetBackButton})
    WhenClicked(back, *this, [this] { ShowPanel(AuthState::Login); });
  KeepFocusOnEnter(*this, object());
}

void AuthPanel::Frame() {
  if (!KeyboardCursor::HasKeys(object())) return;
  Sheet sheet = Sheets()[static_cast<int>(_currentState)];
  if (IsNextFieldWanted()) FocusNextField(sheet.panel);
  if (IsFormSubmitted()) (this->*sheet.action)();
}

void AuthPanel::ShowPanel(AuthState state) {
  _currentState = state;
  for (int i = 0; const Sheet& sheet : Sheets()) SetActive(sheet.panel, i++ == static_cast<int>(state));
  // The address goes into a text with markup, so it is escaped to be shown as it was typed.
  std::string email = engine::EscapeRich(_pendingEmail);
  if (state == AuthState::Confirm)
    SetText(confirmInfoText, Loc::T("code.authpanel.un_code_de_verification_a_ete_envoye_a_n_0", email));
  if (state == AuthState::ResetPassword)
    SetText(resetInfoText, Loc::T("code.authpanel.un_code_a_ete_envoye_a_n_0", email));
  // Without a pending address, the one typed for the login is offered, so it need not be typed
  // twice.
  if (state == AuthState::ForgotPassword)
    SetText(forgotEmailInput, _pendingEmail.empty() ? Typed(loginEmailInput) : _pendingEmail);
}

// --- actions ---

Task<> AuthPanel::SignInByItself() {
  SetStatus(Loc::T("auth.auto_login"));
  if (co_await Auth::TryAutoLoginAsync()) SignedIn();
  else SetStatus("");
}

Task<> AuthPanel::OnLoginClicked() {
  std::string email = Trimmed(loginEmailInput), password = Typed(loginPasswordInput);
  if (Refuses(CheckCredentials(email, password))) co_return;
  SetBusy(true, Loc::T("auth.logging_in"));
  Failure error = co_await Auth::SignInAsync(email, password);
  // End has already shown the translated error when this is false. For an unconfirmed account GoOn
  // then replaces that text with the hint to enter the code.
  if (End(error)) {
    Auth::RememberEmail(email);
    SignedIn();
  } else if (IsUnconfirmed(*error)) {
    _pendingEmail = email;
    GoOn(AuthState::Confirm, Loc::T("code.authpanel.compte_non_verifie_entrez_le_code_recu_par"));
  }
}

Task<> AuthPanel::OnRegisterClicked() {
  std::string email = Trimmed(registerEmailInput), password = Typed(registerPasswordInput);
  if (Refuses(CheckSignUp(email, password, Typed(registerConfirmPasswordInput)))) co_return;
  SetBusy(true, "Inscription...");
  if (!End(co_await Auth::SignUpAsync(email, password))) co_return;
  // Set before GoOn, because ShowPanel writes this address into the text of the confirm form.
  _pendingEmail = email;
  GoOn(AuthState::Confirm, Loc::T("code.authpanel.compte_cree_entrez_le_code_recu_par_email"));
}

Task<> AuthPanel::OnConfirmClicked() {
  std::string code = Trimmed(confirmCodeInput);
  if (Refuses(code.empty() ? Loc::T("code.authpanel.entrez_le_code_de_verification") : Objection())) co_return;
  SetBusy(true, "Verification...");
  if (End(co_await Auth::ConfirmSignUpAsync(_pendingEmail, code)))
    BackToLogin(Loc::T("code.authpanel.email_verifie_connectez_vous"));
}

Task<> AuthPanel::OnResendCodeClicked() {
  // Resending needs an address left by a registration, an unconfirmed login or a reset request.
  // Without one the click does nothing.
  if (_busy || _pendingEmail.empty()) co_return;
  SetBusy(true, Loc::T("code.authpanel.envoi_du_code"));
  if (End(co_await Auth::ResendConfirmationCodeAsync(_pendingEmail))) SetStatus(Loc::T("auth.code_resent"));
}

Task<> AuthPanel::OnSendResetCodeClicked() {
  std::string email = Trimmed(forgotEmailInput);
  if (Refuses(CheckEmail(email))) co_return;
  SetBusy(true, Loc::T("code.authpanel.envoi_du_code"));
  if (!End(co_await Auth::ForgotPasswordAsync(email))) co_return;
  _pendingEmail = email;
  GoOn(AuthState::ResetPassword, Loc::T("code.authpanel.code_envoye_verifiez_votre_email"));
}

Task<> AuthPanel::OnResetConfirmClicked() {
  std::string code = Trimmed(resetCodeInput), password = Typed(resetNewPasswordInput);
  if (Refuses(CheckReset(code, password, Typed(resetConfirmPasswordInput)))) co_return;
  // The reset form can be shown without a code having been requested; the player is then sent to
  // the form that asks for the address.
  if (_pendingEmail.empty()) co_return GoOn(AuthState::ForgotPassword, Loc::T("auth.email_missing"));
  SetBusy(true, "Reinitialisation...");
  if (End(co_await Auth::ConfirmForgotPasswordAsync(_pendingEmail, code, password)))
    BackToLogin(Loc::T("code.authpanel.mot_de_passe_reinitialise_connectez_vous"));
}

// --- what they share ---

bool AuthPanel::Refuses(const Objection& objection) {
  // While busy the call is refused silently, so the progress message stays in view.
  if (!_busy && objection) SetStatus(*objection);
  return _busy || objection;
}

void AuthPanel::SetBusy(bool busy, const std::string& message) {
  _busy = busy;
  // Disabling the buttons is not enough by itself: a submit from the keyboard calls the action
  // directly, which is why the actions also test _busy.
  for (const Sheet& sheet : Sheets()) SetInteractable(sheet.button, !busy);
  if (!message.empty()) SetStatus(message);
}

bool AuthPanel::End(const Failure& error) {
  // SetBusy ignores an empty message, so after a success the progress text stands until the caller
  // sets the next status.
  SetBusy(false, error ? TranslateError(*error, Wording::Older) : "");
  return !error;
}

void AuthPanel::GoOn(AuthState state, const std::string& status) {
  SetStatus(status);
  ShowPanel(state);
}

void AuthPanel::BackToLogin(const std::string& status) {
  GoOn(AuthState::Login, status);
  // Puts in the address that was just confirmed or reset, which may differ from the one last typed
  // here.
  SetText(loginEmailInput, _pendingEmail);
}

void AuthPanel::SignedIn() {
  SetStatus("");
  OnAuthenticated.Raise(Auth::UserId(), Auth::Email());
}

}  // namespace menu
