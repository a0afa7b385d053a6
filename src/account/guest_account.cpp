/*
 * Creates, signs in and upgrades guests, keeping the device in step with what the pool may know.
 * Create stores an account only once the pool has it; BeginUpgrade changes the password, then the
 * address; VerifyUpgradedEmail proves the address and forgets the guest. As answers can get lost,
 * a proposed password and a pending address are stored beside the old ones, and SignIn finds out
 * which count.
 */
#include "account/guest_account.h"

#include "account/credential_store.h"
#include "account/session.h"
#include "base/random.h"
#include "base/text.h"

namespace account {
namespace {

// Only these say that the address or the password is wrong; an outage proves nothing.
bool AreCredentialsRefused(const AuthError& error) {
  return error.MentionsAnyCase({"UserNotFound", "Incorrect username or password"});
}

}  // namespace

std::string GenerateGuestPassword() {
  // One of each kind comes first, for the pool's rules. None can be mistaken for another.
  constexpr std::array<std::string_view, 4> kinds{"ABCDEFGHJKLMNPQRSTUVWXYZ", "abcdefghijkmnpqrstuvwxyz", "23456789",
                                                  "!#%*+-=?@"};
  const std::string all = base::Join(kinds, "");
  std::array<std::uint8_t, 24> bytes;
  base::SecureBytes(bytes);
  std::string password;
  for (std::uint8_t byte : bytes) {
    // The first four characters draw on one kind each, the other 20 on all 65 characters. A byte
    // of 200 gives index 200 % 24 = 8, "J", in first place, and 200 % 65 = 5, "F", further on.
    std::string_view alphabet = password.size() < kinds.size() ? kinds[password.size()] : all;
    password += alphabet[byte % alphabet.size()];
  }
  return password;
}

bool GuestAccount::IsGuestEmail(std::string_view address) const {
  // The at sign is part of the match, so a longer domain with the same ending doesn't count.
  return base::Lower(address).ends_with("@" + base::Lower(_domain));
}

bool GuestAccount::HasCredentials() const { return _store.Has(keys::guestEmail); }

void GuestAccount::Forget() {
  _store.Remove(
      {keys::guestEmail, keys::guestPassword, keys::guestProposedPassword, keys::guestPendingEmail, keys::guestName});
}

// --- signing in ---

// In the middle of an upgrade the pool may know either address and either password. A refusal ends the account on
// this device, so it is only reported when every pair was refused.
Attempt GuestAccount::SignIn() {
  std::vector emails{_store.Get(keys::guestEmail)}, passwords{_store.Get(keys::guestPassword)};
  if (_store.Has(keys::guestPendingEmail)) emails.insert(emails.begin(), _store.Get(keys::guestPendingEmail));
  if (_store.Has(keys::guestProposedPassword)) passwords.push_back(_store.Get(keys::guestProposedPassword));
  Failure reported;
  for (const std::string& email : emails) {
    for (const std::string& password : passwords) {
      Failure error = co_await _session.SignIn(email, password);
      if (!error) {
        // Settles the question for next time: this password is kept, a proposed one dropped.
        KeepPassword(password);
        co_return error;
      }
      // A refusal gives way to the next error, anything else stays: refused, outage, refused
      // reports the outage.
      if (!reported || AreCredentialsRefused(*reported)) reported = error;
    }
  }
  co_return reported;
}

Attempt GuestAccount::SignInOrCreate() {
  if (HasCredentials()) {
    Failure error = co_await SignIn();
    // An outage must not lead to a new account, whose credentials would overwrite the old ones.
    if (!error || !AreCredentialsRefused(*error)) co_return error;
  }
  co_return co_await Create();
}

Attempt GuestAccount::Create() {
  std::string email = "guest-" + base::NewUuid() + "@" + _domain, password = GenerateGuestPassword();
  if (Failure error = co_await _pool.SignUp(email, password)) co_return error;
  _store.Set(keys::guestEmail, email);
  KeepPassword(password);
  // SignIn would try an earlier guest's pending address first.
  _store.Remove({keys::guestPendingEmail});
  co_return co_await _session.SignIn(email, password);
}

void GuestAccount::KeepPassword(const std::string& password) {
  // Compared before the write. Storing the same password again leaves _isKept alone, even if the
  // keyring is locked by now.
  bool isNew = _store.Get(keys::guestPassword) != password;
  _store.Set(keys::guestPassword, password);
  if (isNew) _isKept = _store.AreSecretsKept();
  _store.Remove({keys::guestProposedPassword});
}

// --- the upgrade ---

Attempt GuestAccount::BeginUpgrade(std::string realEmail, std::string newPassword) {
  if (!HasCredentials()) co_return AuthError{"Not a guest account"};
  if (Failure error = co_await _session.EnsureFreshTokens()) co_return error;
  if (Failure error = co_await ChangePassword(newPassword)) co_return error;
  PoolClient::Keys change{PoolClient::EmailAttribute(realEmail)};
  if (Failure error = co_await AskAsOwner("UpdateUserAttributes", change)) co_return error;
  // Stored only once the pool has taken the address. A failed refresh below doesn't undo that, so
  // its error is ignored.
  _store.Set(keys::guestPendingEmail, realEmail);
  co_await _session.Refresh();
  co_return Failure();
}

// The pool may take the password and its answer get lost: until one has come, both passwords are kept.
Attempt GuestAccount::ChangePassword(std::string newPassword) {
  if (_store.Has(keys::guestProposedPassword))
    if (Failure error = co_await SignIn()) co_return error;  // finds out which of the two counts
  std::string previous = _store.Get(keys::guestPassword);
  // After a lost answer, SignIn may have found the new password in force already; then there is
  // nothing to ask.
  if (previous == newPassword) co_return Failure();
  _store.Set(keys::guestProposedPassword, newPassword);
  PoolClient::Keys change{{"PreviousPassword", previous}, {"ProposedPassword", newPassword}};
  Failure error = co_await AskAsOwner("ChangePassword", change);
  // Success keeps the new password, a refusal the old one; after an outage both stay for SignIn to
  // try.
  if (!error || !error->isOutage) KeepPassword(error ? previous : newPassword);
  co_return error;
}

Attempt GuestAccount::VerifyUpgradedEmail(std::string code) {
  if (Failure error = co_await _session.EnsureFreshTokens()) co_return error;
  PoolClient::Keys proof{{"AttributeName", "email"}, {"Code", code}};
  if (Failure error = co_await AskAsOwner("VerifyUserAttribute", proof)) {
    // A code is good once: after a lost answer the second try finds it used up.
    if (!error->Mentions({"ExpiredCode"})) co_return error;
    if (!co_await IsVerifiedAlready()) co_return error;
  } else if (Failure stale = co_await _session.Refresh()) {
    co_return stale;
  }
  // Read before Forget, which removes the pending address.
  std::string email = _store.Has(keys::guestPendingEmail) ? _store.Get(keys::guestPendingEmail) : _session.Held().Email;
  Forget();
  if (!email.empty()) _store.Set(keys::lastEmail, email);
  co_return Failure();
}

engine::Task<bool> GuestAccount::IsVerifiedAlready() {
  Failure error = co_await _session.Refresh();
  // The refreshed ID token names the account's address; one off the guest domain means that the
  // code has done its work.
  co_return !error && !IsGuestEmail(_session.Held().Email);
}

Attempt GuestAccount::ResendUpgradeCode() {
  if (Failure error = co_await _session.EnsureFreshTokens()) co_return error;
  PoolClient::Keys attribute{{"AttributeName", "email"}};
  co_return co_await AskAsOwner("GetUserAttributeVerificationCode", attribute);
}

Attempt GuestAccount::AskAsOwner(std::string operation, PoolClient::Keys keys) {
  // Taken from the session at the call, so callers freshen the tokens first.
  keys.insert(keys.begin(), {"AccessToken", _session.Held().AccessToken});
  return _pool.Ask(std::move(operation), std::move(keys));
}

}  // namespace account
