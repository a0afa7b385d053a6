/*
 * Keeps records as JSON text in a single table, `doc`, with one row for each pair of kind and id.
 * Every query goes through a `Statement`, which prepares, binds, steps and at its end finalizes.
 * Failures pass through `Check`, which turns SQLite's code into an exception with advice. The
 * order by rowid, on which `ReadAll`, `Ids` and `KeepNewest` depend, holds because `Write` updates
 * a known record in place.
 */
#include "server/store.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include <filesystem>

#include "base/log.h"

namespace server {

// Owns the prepared statement, hence no copies. It refers to the store for its errors and must not
// outlive it.
class Store::Statement {
 public:
  Statement(const Store& store, std::string_view sql, std::initializer_list<std::string_view> values) : _store(store) {
    Check(sqlite3_prepare_v2(store._database.get(), sql.data(), static_cast<int>(sql.size()), &_statement, nullptr));
    // SQLite counts parameters from 1. It makes its own copy of the text, so the values need to
    // last no longer than this constructor.
    int place = 0;
    for (std::string_view value : values)
      Check(sqlite3_bind_text(_statement, ++place, value.data(), static_cast<int>(value.size()), SQLITE_TRANSIENT));
  }
  Statement(const Statement&) = delete;
  ~Statement() { sqlite3_finalize(_statement); }

  // Having a row and being done are both successes, though neither is SQLITE_OK, which is what
  // `Check` expects. A statement that changes data does all its work in a single call.
  bool NextRow() {
    int result = sqlite3_step(_statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE) Check(result);
    return result == SQLITE_ROW;
  }
  std::string Text(int column) const {
    // The text is asked for before its length, since asking may convert the value and so change
    // the length. It is copied because SQLite's pointer lasts only until the next step.
    auto text = reinterpret_cast<const char*>(sqlite3_column_text(_statement, column));
    return {text, static_cast<std::size_t>(sqlite3_column_bytes(_statement, column))};
  }

 private:
  void Check(int result) const { _store.Check(result); }
  const Store& _store;
  sqlite3_stmt* _statement = nullptr;
};

namespace {

// Accounts are nobody else's business.
void MakeOwnFile(const std::string& path) {
  if (path == ":memory:") return;
  if (auto folder = std::filesystem::path(path).parent_path(); !folder.empty())
    std::filesystem::create_directories(folder);
  // SQLite would create the file with wider rights, so it is made beforehand, for the owner alone.
  // One that is there already keeps its rights and contents; EEXIST is the usual case from the
  // second start on.
  int file = open(path.c_str(), O_CREAT | O_EXCL | O_RDWR | O_CLOEXEC, 0600);
  if (file < 0 && errno != EEXIST) throw std::runtime_error("cannot write " + path);
  if (file >= 0) close(file);
}

// Asks the system whose lock would stand in the way of a write lock on the whole file. If that
// lock has gone meanwhile, or the file can't be opened, the answer stays vague.
std::string HolderOf(const std::string& path) {
  struct flock lock = {};
  lock.l_type = F_WRLCK;
  int file = open(path.c_str(), O_RDWR | O_CLOEXEC);
  bool isHeld = file >= 0 && fcntl(file, F_GETLK, &lock) == 0 && lock.l_type != F_UNLCK;
  if (file >= 0) close(file);
  return isHeld ? "process " + std::to_string(lock.l_pid) : "another program";
}

std::string WhyUnusable(sqlite3* database, const std::string& path) {
  std::string error = sqlite3_errmsg(database);
  switch (sqlite3_errcode(database)) {
    case SQLITE_BUSY: return "it belongs to " + HolderOf(path) + "; end that, or choose another file";
    case SQLITE_NOTADB:
    case SQLITE_CORRUPT: return "it is damaged (" + error + "); put a copy in its place, or move it away to begin anew";
    default: return error;
  }
}

}  // namespace

Store::Broken::Broken(std::string_view kind, std::string_view id, const std::string& problem)
    : std::runtime_error("stored " + std::string(kind) + " \"" + std::string(id) + "\": " + problem) {}

// The record itself stays in the file unchanged.
void Store::LeaveOut(const Broken& broken) { base::LogError(std::string("left out: ") + broken.what()); }

// The locking mode comes first because it takes hold with the next access to the file. The
// statements after it make that access, so another holder is noticed here and not at the first
// record. With WAL, NORMAL may lose the latest commits in a power cut but leaves the file
// consistent.
Store::Store(const std::string& path) : _path(path), _database(nullptr, &sqlite3_close) {
  MakeOwnFile(path);
  sqlite3* opened = nullptr;
  int result = sqlite3_open(path.c_str(), &opened);
  // SQLite mostly gives a handle even when opening fails. It is owned before the check, which
  // reads the error from it and may throw.
  _database.reset(opened);
  Check(result);
  // The file is this server's alone: two on one store would count every match twice.
  for (std::string_view sql :
       {"PRAGMA locking_mode = EXCLUSIVE", "PRAGMA journal_mode = WAL", "PRAGMA synchronous = NORMAL",
        "CREATE TABLE IF NOT EXISTS doc(kind TEXT, id TEXT, json TEXT, PRIMARY KEY(kind, id))"})
    Prepare(sql).NextRow();
}
Store::~Store() = default;

// Belongs straight after the call that it checks: the message comes from the connection's latest
// error.
void Store::Check(int result) const {
  if (result != SQLITE_OK) throw std::runtime_error("store " + _path + ": " + WhyUnusable(_database.get(), _path));
}

Store::Statement Store::Prepare(std::string_view sql, std::initializer_list<std::string_view> values) {
  return Statement(*this, sql, values);
}

std::optional<std::string> Store::Read(std::string_view kind, std::string_view id) {
  Statement rows = Prepare("SELECT json FROM doc WHERE kind = ? AND id = ?", {kind, id});
  return rows.NextRow() ? std::optional(rows.Text(0)) : std::nullopt;
}

std::vector<std::pair<std::string, std::string>> Store::ReadAll(std::string_view kind) {
  std::vector<std::pair<std::string, std::string>> records;
  // All rows are gathered before returning, so a caller may write or remove records while going
  // through them.
  Statement rows = Prepare("SELECT id, json FROM doc WHERE kind = ? ORDER BY rowid", {kind});
  while (rows.NextRow()) records.emplace_back(rows.Text(0), rows.Text(1));
  return records;
}

void Store::Write(std::string_view kind, std::string_view id, std::string_view json) {
  // The update keeps the rowid: after saving A, B and A again the order is still A, B. Replacing
  // the row would give A a new rowid and move it to the end.
  Prepare("INSERT INTO doc VALUES(?, ?, ?) ON CONFLICT DO UPDATE SET json = excluded.json", {kind, id, json}).NextRow();
}

void Store::Remove(std::string_view kind, std::string_view id) {
  Prepare("DELETE FROM doc WHERE kind = ? AND id = ?", {kind, id}).NextRow();
}

bool Store::Has(std::string_view kind, std::string_view id) {
  return Prepare("SELECT 1 FROM doc WHERE kind = ? AND id = ?", {kind, id}).NextRow();
}

std::size_t Store::Count(std::string_view kind) {
  Statement rows = Prepare("SELECT count(*) FROM doc WHERE kind = ?", {kind});
  return rows.NextRow() ? std::stoul(rows.Text(0)) : 0;
}

std::vector<std::string> Store::Ids(std::string_view kind) {
  std::vector<std::string> ids;
  Statement rows = Prepare("SELECT id FROM doc WHERE kind = ? ORDER BY rowid", {kind});
  while (rows.NextRow()) ids.push_back(rows.Text(0));
  return ids;
}

std::vector<std::string> Store::Kinds() {
  std::vector<std::string> kinds;
  Statement rows = Prepare("SELECT DISTINCT kind FROM doc");
  while (rows.NextRow()) kinds.push_back(rows.Text(0));
  return kinds;
}

// A new file has version 0.
int Store::Version() {
  Statement rows = Prepare("PRAGMA user_version");
  return rows.NextRow() ? std::stoi(rows.Text(0)) : 0;
}

void Store::SetVersion(int version) { Prepare("PRAGMA user_version = " + std::to_string(version)).NextRow(); }

// Age goes by the first save. Of 12 records with a count of 10, the limit is 2 and the two oldest
// go. With 8 it would be -2, which SQLite reads as no limit, and everything would be deleted;
// hence the max.
void Store::KeepNewest(std::string_view kind, int count) {
  // Mostly there is one too many: finding that one takes a fraction of sorting those that stay.
  Prepare(
      "DELETE FROM doc WHERE rowid IN (SELECT rowid FROM doc WHERE kind = ?1 ORDER BY rowid "
      "LIMIT max(0, (SELECT count(*) FROM doc WHERE kind = ?1) - ?2))",
      {kind, std::to_string(count)})
      .NextRow();
}

// Transactions don't nest: a second `Begin` before the end of the first throws.
void Store::Begin() { Prepare("BEGIN").NextRow(); }
void Store::Commit() { Prepare("COMMIT").NextRow(); }
// Autocommit is on outside a transaction, and then there is nothing to roll back. The result is
// ignored, since this must not throw while another error is being handled.
void Store::Rollback() noexcept {
  if (!sqlite3_get_autocommit(_database.get())) sqlite3_exec(_database.get(), "ROLLBACK", nullptr, nullptr, nullptr);
}

}  // namespace server
