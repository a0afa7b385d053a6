#pragma once
// What the device remembers of its player: secrets in the keyring, the rest among the stored settings.

#include <initializer_list>
#include <string>

#include "account/waits.h"

namespace base {
class Secrets;
class Storage;
}  // namespace base

namespace account {

struct StoredKey {
  const char* name;
  bool isSecret;
};

namespace keys {
inline constexpr StoredKey idToken{"quenvale_cognito_id_token", true};
inline constexpr StoredKey accessToken{"quenvale_cognito_access_token", true};
inline constexpr StoredKey refreshToken{"quenvale_cognito_refresh_token", true};
inline constexpr StoredKey username{"quenvale_username", false};
inline constexpr StoredKey guestEmail{"quenvale_guest_email", true};
inline constexpr StoredKey guestPassword{"quenvale_guest_password", true};
inline constexpr StoredKey guestProposedPassword{"quenvale_guest_proposed_password", true};  // the pool may have it
inline constexpr StoredKey guestPendingEmail{"quenvale_guest_pending_email", false};
inline constexpr StoredKey guestName{"quenvale_guest_name", false};
inline constexpr StoredKey lastEmail{"LastEmail", false};
}  // namespace keys

// Every change is saved at once.
class CredentialStore {
 public:
  CredentialStore(base::Storage& settings, base::Secrets& secrets) : _settings(settings), _secrets(secrets) {}

  engine::Task<> Unlock();  // the keyring may ask the player first; frames go on meanwhile
  engine::Task<bool> OutlivesRun();
  bool AreSecretsKept() const;  // as far as is known

  std::string Get(StoredKey key) const;  // empty for none
  bool Has(StoredKey key) const { return !Get(key).empty(); }
  void Set(StoredKey key, const std::string& value);  // an empty one removes it
  void Remove(std::initializer_list<StoredKey> keys);

 private:
  base::Storage& _settings;
  base::Secrets& _secrets;
  Waits _waits;
};

}  // namespace account
