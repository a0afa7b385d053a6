#pragma once
// The player's stored settings: small values by key.

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/containers.h"
#include "base/files.h"
#include "base/json.h"
#include "base/text.h"

namespace base {

// Nothing here fails for the caller: what can't be read is the value given as default. Main thread only.
class Storage {
 public:
  explicit Storage(std::string path, Readable readable = Readable::ByAll)
      : _path(std::move(path)), _readable(readable) {}

  std::string Text(std::string_view key, std::string_view otherwise = {});
  int Int(std::string_view key, int otherwise = 0);
  float Float(std::string_view key, float otherwise = 0);
  std::vector<std::string> Ids(std::string_view key, std::string_view otherwise = {});  // "a,b", without gaps
  bool Has(std::string_view key);

  void SetText(std::string_view key, std::string_view value) { Set(key, value); }
  void SetInt(std::string_view key, int value) { Set(key, value); }
  void SetFloat(std::string_view key, float value);
  template <class Ids>
  void SetIds(std::string_view key, const Ids& ids) {
    SetText(key, Join(ids, ","));
  }
  void Remove(std::string_view key);

  // Who plays from now on; without an account, nobody by name. All settings are his but those that begin like one of
  // the device's: they wait until he comes back. What was chosen before anybody had signed in here belongs to the
// first.
  void GiveTo(const std::string& userId, std::span<const std::string_view> ofDevice);

  // Writes the changes to the disk: after a choice of the player's, when the program pauses and when it ends.
  bool Flush();

 private:
  OrderedMap<Json>& Values();
  void Load();
  void Set(std::string_view key, Json value);

  std::string _path;
  Readable _readable;
  OrderedMap<Json> _values;
  bool _isLoaded = false;
  bool _isChanged = false;
  bool _mayWrite = true;
};

Storage& StoredSettings();  // in the data folder

}  // namespace base
