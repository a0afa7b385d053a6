/*
 * Keeps secrets by key in the system keyring, in a file or in memory alone. The public calls take
 * `_mutex` and go through `_known`, which answers repeated reads, while `Load` and `Save` do the
 * slow part in the place chosen. An error of the keyring ends in `Fail`, which leaves memory as
 * the only place for the rest of the run.
 */
#include "base/secrets.h"

#include <libsecret/secret.h>

#include "base/files.h"
#include "base/log.h"
#include "base/text.h"

namespace base {
namespace {

// clang-format off
const SecretSchema schema{"quenvale.Credential", SECRET_SCHEMA_NONE,
                          {{"key", SECRET_SCHEMA_ATTRIBUTE_STRING}, {"owner", SECRET_SCHEMA_ATTRIBUTE_STRING}, {}},
                          0, 0, 0, 0, 0, 0, 0, 0};
// clang-format on

std::string Take(GError*& error) {
  // There must be an error. Clearing it also sets the caller's pointer to null.
  std::string message = error->message;
  g_clear_error(&error);
  return message;
}

// Without a value the item may be missing or locked: the player did not unlock the keyring.
std::optional<std::string> Retrieve(gpointer item, GError*& error) {
  SecretValue* found = secret_retrievable_retrieve_secret_sync(SECRET_RETRIEVABLE(item), nullptr, &error);
  if (!found) return {};
  gsize size;
  const char* text = secret_value_get(found, &size);
  // The text belongs to `found`, so it is copied before the reference is given up.
  std::string value(text, size);
  secret_value_unref(found);
  return value;
}

}  // namespace

std::optional<std::string> Secrets::Get(const std::string& key) {
  std::scoped_lock lock(_mutex);
  auto known = _known.find(key);
  // A missing secret is remembered as well, so the keyring is searched, and the player asked to
  // unlock it, once for a key.
  if (known == _known.end()) known = _known.emplace(key, Load(key)).first;
  return known->second;
}

bool Secrets::Set(const std::string& key, std::string_view value) {
  std::scoped_lock lock(_mutex);
  // `_known` is changed before saving: even if that fails, `Get` returns the new value for this
  // run.
  return Save(key, _known[key] = value);
}

bool Secrets::Remove(const std::string& key) {
  std::scoped_lock lock(_mutex);
  return Save(key, _known[key] = std::nullopt);
}

bool Secrets::AreKept() {
  std::scoped_lock lock(_mutex);
  return _place != Place::Nowhere;
}

std::optional<std::string> Secrets::Load(const std::string& key) {
  if (_place == Place::File) return _file.Has(key) ? std::optional(_file.Text(key)) : std::nullopt;
  if (_place == Place::Nowhere) return {};
  GError* error = nullptr;
  constexpr auto flags = static_cast<SecretSearchFlags>(SECRET_SEARCH_UNLOCK | SECRET_SEARCH_LOAD_SECRETS);
  GList* items = secret_password_search_sync(&schema, flags, nullptr, &error, "key", key.c_str(), "owner",
                                             _owner.c_str(), nullptr);
  std::optional<std::string> value;
  if (items) value = Retrieve(items->data, error);
  // No items and no error simply means that there is no such secret, and the keyring stays in use.
  // An item that gives neither value nor error was not unlocked.
  if (error) Fail(Take(error));
  else if (items && !value) Fail("it stayed locked");
  g_list_free_full(items, g_object_unref);
  return value;
}

bool Secrets::Save(const std::string& key, const std::optional<std::string>& value) {
  if (_place == Place::File) {
    value ? _file.SetText(key, *value) : _file.Remove(key);
    return _file.Flush();
  }
  if (_place == Place::Nowhere) return false;
  GError* error = nullptr;
  if (value) {
    secret_password_store_sync(&schema, SECRET_COLLECTION_DEFAULT, "Quenvale", value->c_str(), nullptr, &error, "key",
                               key.c_str(), "owner", _owner.c_str(), nullptr);
  } else {
    secret_password_clear_sync(&schema, nullptr, &error, "key", key.c_str(), "owner", _owner.c_str(), nullptr);
  }
  // `Fail` returns false, so this is true only when the keyring reported no error.
  return !error || Fail(Take(error));
}

bool Secrets::Fail(std::string_view problem) {
  LogWarning(Format("No keyring, so the sign-in won't outlive this run: {0}", problem));
  _place = Place::Nowhere;
  return false;
}

Secrets& StoredSecrets() {
  static auto& byFolder = *new std::map<std::string, Secrets>;
  // One object for each data folder, so the setting is read only when a folder is first seen.
  if (auto known = byFolder.find(DataFolder()); known != byFolder.end()) return known->second;
  auto place = StoredSettings().Int("Developer.SecretsInFile") == 1 ? Secrets::Place::File : Secrets::Place::Keyring;
  // Built in place, because the mutex makes a `Secrets` impossible to copy or move. The map is not
  // destroyed at exit, and references to its entries stay good as others are added.
  return byFolder.try_emplace(DataFolder(), place, DataFolder()).first->second;
}

}  // namespace base
