/*
 * Carries the player through the password side of sign-in: an automatic attempt first, then login,
 * registration and password recovery. Wire ties the buttons to the Do methods, which check their
 * fields, mark the shared form busy, await the account service and then change page or announce
 * success. Registration and recovery leave the e-mail address or the password in the flow, where
 * the code page and SignInAfterCode find them. Every successful sign-in with a password passes
 * through SignedIn, so the address is remembered for the next start.
 */
#include "menu/sign_in/flow/account_pages.h"

#include "account/cognito_auth_service.h"
#include "engine/text/rich_text.h"
#include "menu/sign_in/flow/code_page.h"
#include "menu/sign_in/forms/checks.h"
#include "menu/sign_in/forms/fields.h"
#include "menu/sign_in/login_flow_panel.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"

namespace menu {

using account::Failure, engine::Task, ui::Loc;
using Auth = account::CognitoAuthService;

void AccountPages::Wire() {
  pages().Link(view().welcomeYesButton, Page::Login);
  pages().Link(view().welcomeNoButton, Page::Choice);
  pages().Link(view().choiceCreateButton, Page::Register);
  pages().Link(view().loginToRegisterLink, Page::Register);
  for (auto link : {view().choiceHaveAccountLink, view().registerToLoginLink})
    WhenClicked(link, *this, [this] {
      // An address typed for registration goes along to the login page; an empty one must not wipe
      // what that page already holds, such as the last e-mail that BeginConnectionFlow put there.
      if (std::string email = Typed(view().registerEmail); !email.empty()) SetText(view().loginEmail, email);
      pages().Show(Page::Login);
    });
  WhenClicked(view().loginForgotLink, *this, [this] {
    SetText(view().forgotEmail, Typed(view().loginEmail));
    pages().Show(Page::Forgot);
  });
  pages().SetAction(Page::Login, view().loginButton, [this] { DoLogin(); });
  pages().SetAction(Page::Register, view().registerButton, [this] { DoRegister(); });
  pages().SetAction(Page::Forgot, view().forgotSendButton, [this] { DoForgot(); });
  pages().SetAction(Page::Reset, view().resetButton, [this] { DoReset(); });
}

Task<> AccountPages::BeginConnectionFlow() {
  if (!Auth::LastEmail().empty()) SetText(view().loginEmail, Auth::LastEmail());
  pages().ShowLoading(Loc::T("auth.auto_login"));
  // A session that nobody could renew is held still: the server lets its player in once it can be reached.
  if (co_await Auth::TryAutoLoginAsync() || Auth::IsAuthenticated()) co_return flow().panel.OnAuthenticated.Raise();
  pages().ShowFirst(Auth::DeviceKnowsAnAccount() ? Page::Login : Page::Welcome);
}

Task<> AccountPages::DoLogin() {
  std::string email = Trimmed(view().loginEmail), password = Typed(view().loginPassword);
  // Busy is asked first, because Objects writes to the status line and would replace the progress
  // text of the action under way.
  if (form().IsBusy() || form().Objects(CheckCredentials(email, password))) co_return;
  form().Begin(Loc::T("auth.logging_in"));
  Failure error = co_await Auth::SignInAsync(email, password);
  if (error && IsUnconfirmed(*error)) co_await AskForCodeAgain(email, password);
  else if (form().End(error)) SignedIn(email);
}

Task<> AccountPages::AskForCodeAgain(std::string email, std::string password) {
  form().End();
  flow().pendingPassword = password;
  co_await Auth::ResendConfirmationCodeAsync(email);
  flow().code.Expect(CodeMode::Signup, email);
  pages().Show(Page::Code);
  // Written after Show, which clears the status line on entering a page other than the loading
  // one.
  form().SetStatus(Loc::T("code.authpanel.compte_non_verifie_entrez_le_code_recu_par"));
}

Task<> AccountPages::DoRegister() {
  std::string email = Trimmed(view().registerEmail), password = Typed(view().registerPassword);
  // Without a confirmation field the password confirms itself, so the two are equal.
  std::string confirmation = view().registerConfirm ? Typed(view().registerConfirm) : password;
  if (form().IsBusy() || form().Objects(CheckSignUp(email, password, confirmation))) co_return;
  form().Begin(Loc::TOr("login.signing_up", "Inscription..."));
  if (!form().End(co_await Auth::SignUpAsync(email, password))) co_return;
  // CodePage signs in with this password once the code is accepted, so the player does not type it
  // again.
  flow().pendingPassword = password;
  flow().code.Expect(CodeMode::Signup, email);
  pages().Show(Page::Code);
}

Task<> AccountPages::DoForgot() {
  std::string email = Trimmed(view().forgotEmail);
  if (form().IsBusy() || form().Objects(CheckEmail(email))) co_return;
  form().Begin(Loc::T("code.authpanel.envoi_du_code"));
  if (!form().End(co_await Auth::ForgotPasswordAsync(email))) co_return;
  flow().pendingEmail = email;
  ui::KeepTranslated(*this, [this] {
    SetText(view().resetInfoText,
            Loc::T("code.authpanel.un_code_a_ete_envoye_a_n_0", engine::EscapeRich(flow().pendingEmail)));
  });
  pages().Show(Page::Reset);
}

Task<> AccountPages::DoReset() {
  std::string code = Trimmed(view().resetCode), password = Typed(view().resetPassword);
  std::string confirmation = view().resetConfirm ? Typed(view().resetConfirm) : password;
  if (form().IsBusy() || form().Objects(CheckReset(code, password, confirmation))) co_return;
  form().Begin(Loc::TOr("login.resetting", "Réinitialisation..."));
  Failure error = co_await Auth::ConfirmForgotPasswordAsync(flow().pendingEmail, code, password);
  // A failure frees the form and leaves the player on this page; after success it stays busy until
  // SignInAfterCode ends it.
  if (error) co_return void(form().End(error));
  SignInAfterCode(password, Direction::Backward, Loc::T("code.authpanel.mot_de_passe_reinitialise_connectez_vous"));
}

Task<> AccountPages::SignInAfterCode(std::string password, Direction toLogin, std::string explanation) {
  // Copied before the wait, so the address that is signed in is also the one remembered or put in
  // the login field, even if pendingEmail changes meanwhile.
  std::string email = flow().pendingEmail;
  Failure error = co_await Auth::SignInAsync(email, password);
  form().End();
  if (!error) co_return SignedIn(email);
  SetText(view().loginEmail, email);
  pages().ShowFirst(Page::Login, toLogin);
  form().SetStatus(explanation);
}

void AccountPages::SignedIn(const std::string& email) {
  Auth::RememberEmail(email);
  form().SignedIn();
}

}  // namespace menu
