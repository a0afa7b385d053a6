#pragma once
// A guest has a real account whose address and password the device invented and keeps. An upgrade replaces both with
// the player's own; the account stays the same.

#include "account/pool_client.h"

namespace account {

class CredentialStore;
class Session;

class GuestAccount {
 public:
  GuestAccount(std::string domain, PoolClient& pool, CredentialStore& store, Session& session)
      : _domain(std::move(domain)), _pool(pool), _store(store), _session(session) {}

  bool IsGuestEmail(std::string_view address) const;
  bool HasCredentials() const;
  bool IsKept() const { return _isKept; }  // also when the keyring has locked itself since

  Attempt SignIn();
  Attempt SignInOrCreate();
  void Forget();

  Attempt BeginUpgrade(std::string realEmail, std::string newPassword);
  Attempt VerifyUpgradedEmail(std::string code);
  Attempt ResendUpgradeCode();

 private:
  Attempt Create();
  Attempt ChangePassword(std::string newPassword);
  void KeepPassword(const std::string& password);
  engine::Task<bool> IsVerifiedAlready();
  Attempt AskAsOwner(std::string operation, PoolClient::Keys keys);

  std::string _domain;
  PoolClient& _pool;
  CredentialStore& _store;
  Session& _session;
  bool _isKept = true;  // unless the device refused his newest password
};

std::string GenerateGuestPassword();

}  // namespace account
