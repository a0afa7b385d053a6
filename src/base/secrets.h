#pragma once
// The player's credentials, in the keyring of the system.

#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>

#include "base/storage.h"

namespace base {

// Without a keyring secrets live as long as the program. The first use may have to wait until the player unlocks
// the keyring, so make it on a worker. Any thread.
class Secrets {
 public:
  enum class Place {
    Keyring,
    File,     // readable by its owner only; for developers
    Nowhere,  // this run only
  };
  // The owner's data folder keeps the players of one machine apart.
  Secrets(Place place, const std::string& folder)
      : _place(place), _owner(folder), _file(folder + "/secrets.json", Readable::ByOwner) {}

  // None when there is no such secret. While `AreKept` is false, none only means: not set in this run.
  std::optional<std::string> Get(const std::string& key);
  // These tell whether the next run will know of it.
  bool Set(const std::string& key, std::string_view value);
  bool Remove(const std::string& key);

  // False as soon as the place has failed once; from then on it is left as it is.
  bool AreKept();

 private:
  std::optional<std::string> Load(const std::string& key);
  bool Save(const std::string& key, const std::optional<std::string>& value);
  bool Fail(std::string_view problem);

  std::mutex _mutex;
  Place _place;
  std::string _owner;
  Storage _file;
  std::map<std::string, std::optional<std::string>> _known;
};

// In the keyring, or in a file where the stored setting "Developer.SecretsInFile" is 1. Main thread at first.
Secrets& StoredSecrets();

}  // namespace base
