#pragma once
// What outlives the server's run: records by kind and id, in one SQLite file.

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "base/json.h"

struct sqlite3;

namespace server {

class Store {
 public:
  explicit Store(const std::string& path);  // ":memory:" keeps nothing; throws when the file cannot be used
  ~Store();

  template <class Record>
  std::optional<Record> Load(std::string_view kind, std::string_view id) {
    auto json = Read(kind, id);
    std::optional<Record> record;
    if (json)
      if (auto problem = base::ParseJson(*json, record.emplace()))
        throw std::runtime_error("stored " + std::string(kind) + ": " + *problem);
    return record;
  }
  template <class Record>
  void Save(std::string_view kind, std::string_view id, const Record& record) {
    Write(kind, id, base::WriteJson(record, {.skipDerived = true}));
  }
  void Remove(std::string_view kind, std::string_view id);
  std::vector<std::string> Ids(std::string_view kind);  // in the order in which they were first saved
  void KeepNewest(std::string_view kind, int count);

  // What is written in between is kept whole, or not at all.
  void Begin();
  void Commit();
  void Rollback();

 private:
  class Statement;
  Statement Prepare(std::string_view sql, std::initializer_list<std::string_view> values = {});
  std::optional<std::string> Read(std::string_view kind, std::string_view id);
  void Write(std::string_view kind, std::string_view id, std::string_view json);

  std::unique_ptr<sqlite3, int (*)(sqlite3*)> _database;
};

}  // namespace server
