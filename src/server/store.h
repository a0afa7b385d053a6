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
  // ":memory:" keeps nothing. Throws when the file cannot be used, or while another program has it.
  explicit Store(const std::string& path);
  Store(Store&&) = default;
  ~Store();

  template <class Record>
  std::optional<Record> Load(std::string_view kind, std::string_view id) {
    auto json = Read(kind, id);
    return json ? std::optional(Parse<Record>(kind, id, *json)) : std::nullopt;
  }
  // For who goes through many records: a broken one is none, and the log tells which it is.
  template <class Record>
  std::optional<Record> LoadSound(std::string_view kind, std::string_view id) {
    try {
      return Load<Record>(kind, id);
    } catch (const Broken& broken) {
      LeaveOut(broken);
      return std::nullopt;
    }
  }
  template <class Record>
  std::vector<Record> LoadAll(std::string_view kind) {  // the sound ones, in the order in which they were first saved
    std::vector<Record> records;
    for (const auto& [id, json] : ReadAll(kind)) try {
        records.push_back(Parse<Record>(kind, id, json));
      } catch (const Broken& broken) { LeaveOut(broken); }
    return records;
  }
  template <class Record>
  void Save(std::string_view kind, std::string_view id, const Record& record) {
    Write(kind, id, base::WriteJson(record, {.skipDerived = true}));
  }
  bool Has(std::string_view kind, std::string_view id);
  void Remove(std::string_view kind, std::string_view id);
  std::vector<std::string> Ids(std::string_view kind);  // in the order in which they were first saved
  std::vector<std::string> Kinds();
  std::size_t Count(std::string_view kind);
  void KeepNewest(std::string_view kind, int count);

  int Version();  // of what the records look like, see upgrade.h
  void SetVersion(int version);

  // What is written in between is kept whole, or not at all.
  void Begin();
  void Commit();
  void Rollback() noexcept;  // also after a fault that has ended the transaction by itself

 private:
  struct Broken : std::runtime_error {
    Broken(std::string_view kind, std::string_view id, const std::string& problem);
  };
  static void LeaveOut(const Broken& broken);
  template <class Record>
  static Record Parse(std::string_view kind, std::string_view id, std::string_view json) {
    Record record{};
    if (auto problem = base::ParseJson(json, record)) throw Broken(kind, id, *problem);
    return record;
  }
  class Statement;
  void Check(int result) const;  // SQLite's; throws with advice for who runs the server
  Statement Prepare(std::string_view sql, std::initializer_list<std::string_view> values = {});
  std::optional<std::string> Read(std::string_view kind, std::string_view id);
  std::vector<std::pair<std::string, std::string>> ReadAll(std::string_view kind);  // by id, as `LoadAll`
  void Write(std::string_view kind, std::string_view id, std::string_view json);

  std::string _path;
  std::unique_ptr<sqlite3, int (*)(sqlite3*)> _database;
};

}  // namespace server
