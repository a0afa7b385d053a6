#pragma once
// Signs in with what the last run left behind.

#include "account/auth_error.h"
#include "account/waits.h"

namespace account {

class CredentialStore;
class GuestAccount;
class Session;

class AutoLogin {
 public:
  static constexpr int AutoLoginAttempts = 3;
  static constexpr int AutoLoginRetryDelayMs = 1500;  // longer by as much each time

  AutoLogin(CredentialStore& store, Session& session, GuestAccount& guest)
      : _store(store), _session(session), _guest(guest) {}

  engine::Task<bool> Try();  // after failures that may pass, the stale session stays held

 private:
  engine::Task<bool> GiveUpSession(AuthError rejection);

  CredentialStore& _store;
  Session& _session;
  GuestAccount& _guest;
  Waits _waits;
};

}  // namespace account
