/*
 * Passes the static calls of the service on to the objects of one run. Start builds a Run from the
 * setup and Stop destroys it; in between, calls go through Current() to the pool client, the
 * store, the session or the guest account. The getters return what the session holds, whichever
 * object signed in. Without a run the calls land on an idle one, so callers need no check of their
 * own.
 */
#include "account/cognito_auth_service.h"

#include "account/account_setup.h"
#include "account/auto_login.h"
#include "account/credential_store.h"
#include "account/guest_account.h"
#include "account/session.h"
#include "base/secrets.h"

namespace account {
namespace {

struct Run {
  explicit Run(AccountSetup given) : setup(std::move(given)) {}

  // Comes first: members are built in this order, and the later ones keep references to the
  // earlier. For the same reason a Run must stay where it was built.
  AccountSetup setup;
  PoolClient pool{setup.settings, setup.courier};
  CredentialStore store{setup.storedSettings, setup.secrets};
  Session session{pool, store};
  GuestAccount guest{setup.settings.GuestEmailDomain, pool, store, session};
  AutoLogin autoLogin{store, session, guest};
};

// Owned here; null before Start and after Stop.
Run* current = nullptr;

Run& Current() {
  if (current) return *current;
  // Never deleted, so it can still answer while the program's statics are being destroyed.
  static Run& idle = *new Run(
      {.storedSettings = *new base::Storage(""), .secrets = *new base::Secrets(base::Secrets::Place::Nowhere, "")});
  return idle;
}

const Session::Values& Held() { return Current().session.Held(); }

}  // namespace

using Service = CognitoAuthService;

// The storage and the secrets in the setup are only referred to, so they must outlive the run.
void Service::Start(AccountSetup setup) {
  Stop();
  current = new Run(std::move(setup));
}

// The pointer is null before the destructor runs, so whatever that sets off meets the idle run and
// not a half-destroyed one. Without a run this deletes null, which does nothing.
void Service::Stop() { delete std::exchange(current, nullptr); }

// The references lead into the run: they change with a refresh or a sign-out and dangle after
// Stop. Copy what must last across a co_await.
const std::string& Service::IdToken() { return Held().IdToken; }
const std::string& Service::AccessToken() { return Held().AccessToken; }
const std::string& Service::RefreshToken() { return Held().RefreshToken; }
const std::string& Service::UserId() { return Held().UserId; }
const std::string& Service::Email() { return Held().Email; }
const std::string& Service::Username() { return Held().Username; }
bool Service::HasSessionEnded() { return Held().HasEnded; }

void Service::SetUsername(const std::string& name) {
  // Signing out removes the username but not this copy, so a guest's name outlasts it. An empty
  // name leaves the copy alone.
  if (IsGuestSession() && !name.empty()) Current().store.Set(keys::guestName, name);
  Current().session.SetUsername(name);
  UsernameChanged.Raise();
}

bool Service::IsLostOnExit() { return IsGuestSession() && !Current().guest.IsKept(); }

bool Service::DeviceKnowsAnAccount() {
  // One trace is enough: a refresh token, a last address or a guest's address.
  return Current().store.Has(keys::refreshToken) || !LastEmail().empty() || HasGuestCredentials();
}
engine::Task<bool> Service::OutlivesRunAsync() { return Current().store.OutlivesRun(); }
std::string Service::LastEmail() { return Current().store.Get(keys::lastEmail); }
void Service::RememberEmail(const std::string& email) { Current().store.Set(keys::lastEmail, email); }

// The wrappers from here on are no coroutines: they pick the run when called, not when the task
// goes on.
engine::Task<bool> Service::TryAutoLoginAsync() { return Current().autoLogin.Try(); }
Attempt Service::SignInAsync(std::string email, std::string password) {
  return Current().session.SignIn(email, password);
}
Attempt Service::RefreshSessionAsync() { return Current().session.Refresh(); }
void Service::SignOut() { Current().session.SignOut(); }

Attempt Service::SignUpAsync(std::string email, std::string password) { return Current().pool.SignUp(email, password); }
Attempt Service::ConfirmSignUpAsync(std::string email, std::string code) {
  return Current().pool.AskAbout("ConfirmSignUp", email, {{"ConfirmationCode", code}});
}
Attempt Service::ResendConfirmationCodeAsync(std::string email) {
  return Current().pool.AskAbout("ResendConfirmationCode", email);
}
Attempt Service::ForgotPasswordAsync(std::string email) { return Current().pool.AskAbout("ForgotPassword", email); }
Attempt Service::ConfirmForgotPasswordAsync(std::string email, std::string code, std::string newPassword) {
  return Current().pool.AskAbout("ConfirmForgotPassword", email,
                                 {{"ConfirmationCode", code}, {"Password", newPassword}});
}

bool Service::IsGuestEmail(std::string_view address) { return Current().guest.IsGuestEmail(address); }
bool Service::HasGuestCredentials() { return Current().guest.HasCredentials(); }
std::string Service::GuestName() { return Current().store.Get(keys::guestName); }
std::string Service::PendingUpgradeEmail() { return Current().store.Get(keys::guestPendingEmail); }
Attempt Service::SignInOrCreateGuestAsync() { return Current().guest.SignInOrCreate(); }
Attempt Service::SignInGuestAsync() { return Current().guest.SignIn(); }
Attempt Service::BeginGuestUpgradeAsync(std::string realEmail, std::string newPassword) {
  return Current().guest.BeginUpgrade(realEmail, newPassword);
}
Attempt Service::VerifyUpgradedEmailAsync(std::string code) { return Current().guest.VerifyUpgradedEmail(code); }
Attempt Service::ResendUpgradeCodeAsync() { return Current().guest.ResendUpgradeCode(); }
void Service::ForgetGuest() { Current().guest.Forget(); }

}  // namespace account
