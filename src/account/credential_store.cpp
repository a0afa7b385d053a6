/*
 * Routes each key to the keyring or to the stored settings by its isSecret flag, and unlocks the
 * keyring off the main thread.
 */
#include "account/credential_store.h"

#include "base/secrets.h"
#include "base/storage.h"
#include "base/worker.h"

namespace account {
namespace {

engine::Task<> NextTurn() {
  engine::TaskSource<> turn;
  engine::OnMainThread([turn] { turn.Complete(); });
  return turn.GetTask();
}

}  // namespace

engine::Task<> CredentialStore::Unlock() {
  // Only the attempt to read matters, the value is dropped. The job may block on the keyring while
  // the loop below looks again each turn.
  auto reading = base::StartJob([&secrets = _secrets](std::stop_token) { secrets.Get(keys::refreshToken.name); });
  while (reading.IsRunning()) co_await _waits.For(NextTurn());
}

engine::Task<bool> CredentialStore::OutlivesRun() {
  co_await Unlock();
  co_return _secrets.AreKept();
}

bool CredentialStore::AreSecretsKept() const { return _secrets.AreKept(); }

std::string CredentialStore::Get(StoredKey key) const {
  return key.isSecret ? _secrets.Get(key.name).value_or("") : _settings.Text(key.name);
}

void CredentialStore::Set(StoredKey key, const std::string& value) {
  if (key.isSecret) {
    // An empty value means removal, so Get can't tell a removed key from one never set.
    value.empty() ? _secrets.Remove(key.name) : _secrets.Set(key.name, value);
    return;
  }
  value.empty() ? _settings.Remove(key.name) : _settings.SetText(key.name, value);
  _settings.Flush();
}

void CredentialStore::Remove(std::initializer_list<StoredKey> keys) {
  for (StoredKey key : keys) Set(key, "");
}

}  // namespace account
