#pragma once
// A list of records in the stored settings. What can't be read is empty, and an empty list leaves no trace.

#include <string_view>
#include <vector>

#include "base/json.h"
#include "base/storage.h"

namespace base {

template <class Record>
std::vector<Record> LoadStoredList(std::string_view key) {
  std::vector<Record> list;
  if (ParseJson(StoredSettings().Text(key, "[]"), list)) list.clear();
  return list;
}

template <class Record>
void StoreList(std::string_view key, const std::vector<Record>& list) {
  Storage& settings = StoredSettings();
  if (list.empty())
    settings.Remove(key);
  else
    settings.SetText(key, WriteJson(list));
  settings.Flush();
}

}  // namespace base
