/*
 * Holds settings in memory as JSON values by key, reads their file at the first access and writes
 * it as a whole in `Flush`. Reading and changing go through `Values`, which loads on demand.
 * Setters only mark a change in `_isChanged`, so nothing reaches the disk before `Flush`.
 * `_mayWrite` is false while writing would destroy a file that could not be read.
 */
#include "base/storage.h"

#include <algorithm>
#include <cstdio>

#include "base/clock.h"
#include "base/log.h"

namespace base {
namespace {

// Compares the written form; the type comes first, so values of different types differ whatever
// their text.
bool SameValue(const Json& a, const Json& b) { return a.Type() == b.Type() && a.Write() == b.Write(); }

}  // namespace

OrderedMap<Json>& Storage::Values() {
  if (!std::exchange(_isLoaded, true)) Load();
  return _values;
}

// A file that can't be understood is kept for repair; one that can't even be read is left alone.
void Storage::Load() {
  std::string error;
  auto text = ReadFile(_path, &error);
  if (!text) {
    // A file that doesn't exist yet may be created; one that exists but can't be read must not be
    // overwritten.
    _mayWrite = !FileExists(_path);
    if (!_mayWrite) LogWarning(Format("Settings in {0} can't be read and won't be changed: {1}", _path, error));
    return;
  }
  auto json = Json::Parse(*text, &error);
  if (json && json->IsObject()) {
    for (const auto& [key, value] : json->Members()) _values[key] = value;
    return;
  }
  std::string aside = Format("{0}.broken-{1}", _path, UtcMilliseconds());
  // Writing is allowed only once the broken file is out of the way. If renaming fails, `Flush`
  // refuses and the file stays as it is.
  _mayWrite = std::rename(_path.c_str(), aside.c_str()) == 0;
  LogWarning(Format("Settings in {0} are broken: {1}{2}", _path, json ? "no object" : error,
                    _mayWrite ? ". Kept as " + aside : ""));
}

std::string Storage::Text(std::string_view key, std::string_view otherwise) {
  const Json* value = Values().Find(key);
  return std::string(value ? value->Text(otherwise) : otherwise);
}

int Storage::Int(std::string_view key, int otherwise) {
  const Json* value = Values().Find(key);
  std::int64_t number = value && value->Type() == Json::Is::Int ? value->Int() : otherwise;
  // A number too large for int gives the default: 3000000000 becomes -1294967296 when cast, which
  // differs.
  return number == static_cast<int>(number) ? static_cast<int>(number) : otherwise;
}

float Storage::Float(std::string_view key, float otherwise) {
  const Json* value = Values().Find(key);
  return value ? static_cast<float>(value->Number(otherwise)) : otherwise;
}

std::vector<std::string> Storage::Ids(std::string_view key, std::string_view otherwise) {
  std::string stored = Text(key, otherwise);
  std::vector<std::string> ids;
  // Empty parts are left out, so "a,,b" gives a and b.
  for (std::string_view id : Split(stored, ","))
    if (!id.empty()) ids.emplace_back(id);
  return ids;
}

bool Storage::Has(std::string_view key) { return Values().Contains(key); }

void Storage::SetFloat(std::string_view key, float value) {
  // Through its shortest text, so that the file says 0.1 and not 0.10000000149.
  Set(key, ParseNumber<double>(Argument(value).Text()).value_or(0));
}

void Storage::Set(std::string_view key, Json value) {
  Json& stored = Values()[key];
  // Setting the same value again is no change and costs no writing to the disk.
  if (SameValue(stored, value)) return;
  stored = std::move(value);
  _isChanged = true;
}

void Storage::Remove(std::string_view key) {
  if (Values().Remove(key)) _isChanged = true;
}

void Storage::GiveTo(const std::string& userId, std::span<const std::string_view> ofDevice) {
  // Named when the loadout was all that was kept so.
  constexpr std::string_view ownerKey = "quenvale.loadout_owner", waiting = "quenvale.loadout_of.";
  std::string before = Text(ownerKey), own = std::string(waiting) + userId;
  // If nobody owns the settings yet, they stay and become this user's. From a to b, those of a are
  // packed into one text under `waiting` + a, then the text under `waiting` + b is unpacked and
  // removed.
  if (Has(ownerKey) && userId != before) {
    auto isHis = [&](const std::pair<std::string, Json>& setting) {
      auto begins = [&](std::string_view with) { return setting.first.starts_with(with); };
      // The owner's name and the packed settings of others stay out, or each change of user would
      // pack them into one another.
      return !begins(ownerKey) && !begins(waiting) && std::ranges::none_of(ofDevice, begins);
    };
    std::vector<Json::Member> left;
    std::ranges::copy_if(_values, std::back_inserter(left), isHis);
    // Works on `_values` directly, which marks no change; the `SetText` calls that follow do.
    _values.RemoveIf(isHis);
    SetText(std::string(waiting) + before, Json::Object(std::move(left)).Write());
    Json found = Json::Parse(Text(own, "{}")).value_or(Json());
    for (const auto& [key, value] : found.Members()) Set(key, value);
    Remove(own);
  }
  SetText(ownerKey, userId);
  Flush();  // all at once, or nothing
}

bool Storage::Flush() {
  if (!_isChanged || _path.empty()) return true;  // without a file it lasts for the run
  // The changes still hold in memory for this run.
  if (!_mayWrite) return false;
  JsonWriter writer(true);
  writer.BeginObject();
  for (const auto& [key, value] : _values) {
    writer.Key(key);
    writer.Value(value);
  }
  writer.EndObject();
  // After a failure `_isChanged` stays true, so the next `Flush` tries again.
  if (!WriteFile(_path, writer.Result() + "\n", _readable)) return false;
  _isChanged = false;
  return true;
}

Storage& StoredSettings() {
  static std::string& folder = *new std::string;
  static Storage& settings = *new Storage("");
  // Another data folder replaces the contents of the same object: references to it stay good, but
  // changes that were not flushed are lost.
  if (folder != DataFolder()) settings = Storage((folder = DataFolder()) + "/preferences.json");
  return settings;
}

}  // namespace base
