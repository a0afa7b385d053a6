/*
 * Tries to resume the last run's session without the player: stored tokens first, then a refresh,
 * then a guest's stored credentials.
 */
#include "account/auto_login.h"

#include "account/credential_store.h"
#include "account/guest_account.h"
#include "account/session.h"
#include "base/log.h"
#include "base/text.h"

namespace account {

engine::Task<bool> AutoLogin::Try() {
  co_await _store.Unlock();
  if (auto stored = _session.Load(); stored != Session::Stored::Stale) co_return stored == Session::Stored::Fresh;
  for (int attempt = 1; attempt <= AutoLoginAttempts; ++attempt) {
    Failure error = co_await _session.Refresh();
    if (!error) co_return true;
    // Refresh sets HasEnded only for a rejected token; other failures are worth another try.
    if (_session.Held().HasEnded) co_return co_await GiveUpSession(*error);
    base::LogWarning(
        base::Format("[Auth] Auto-login: echec transitoire ({0}/{1}) : {2}", attempt, AutoLoginAttempts, error->text));
    // Waits 1.5 s after the first failure and 3 s after the second; the third ends the loop at
    // once.
    if (attempt < AutoLoginAttempts) co_await _waits.For(engine::Delay(AutoLoginRetryDelayMs * attempt / 1000.0));
  }
  co_return false;
}

// A guest has no password to type: the device does it.
engine::Task<bool> AutoLogin::GiveUpSession(AuthError rejection) {
  base::LogInfo("[Auth] Refresh token rejete par Cognito, session effacee : " + rejection.text);
  // Read before SignOut, which empties the held address. The guest's credentials survive it for
  // SignIn below.
  bool wasGuest = _guest.IsGuestEmail(_session.Held().Email);
  _session.SignOut();
  if (!wasGuest || !_guest.HasCredentials()) co_return false;
  Failure error = co_await _guest.SignIn();
  co_return !error;
}

}  // namespace account
