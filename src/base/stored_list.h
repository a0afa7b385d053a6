#pragma once
// A list of records in the stored settings. What can't be read is empty, and an empty list leaves no trace. Some lists
// are kept in a record: {"entries": [...]}.

#include <string_view>
#include <vector>

#include "base/json.h"
#include "base/storage.h"

namespace base {

template <class Record>
std::vector<Record> LoadStoredList(std::string_view key, Storage& settings = StoredSettings()) {
  Json stored = Json::Parse(settings.Text(key, "[]")).value_or(Json());
  std::vector<Record> list;
  if (ReadJson(stored.IsObject() ? stored["entries"] : stored, list)) list.clear();
  return list;
}

template <class Record>
void StoreList(std::string_view key, const std::vector<Record>& list, Storage& settings = StoredSettings(),
               bool isInRecord = false) {
  if (list.empty()) settings.Remove(key);
  else settings.SetText(key, isInRecord ? "{\"entries\":" + WriteJson(list) + "}" : WriteJson(list));
  settings.Flush();
}

}  // namespace base
