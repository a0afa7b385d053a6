#include "base/files.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>

#include "base/log.h"
#include "base/text.h"

namespace base {
namespace {

class Handle {
 public:
  explicit Handle(int file) : _file(file) {}
  ~Handle() { Close(); }
  Handle(const Handle&) = delete;
  explicit operator bool() const { return _file >= 0; }
  int Get() const { return _file; }
  bool Close() {
    int file = std::exchange(_file, -1);
    return file < 0 || close(file) == 0;
  }

 private:
  int _file;
};

bool WriteAll(int file, std::string_view content) {
  while (!content.empty()) {
    ssize_t written = write(file, content.data(), content.size());
    if (written < 0 && errno != EINTR) return false;
    if (written > 0) content.remove_prefix(static_cast<std::size_t>(written));
  }
  return true;
}

// The file is on the disk before it takes the old one's name.
bool WriteBeside(std::string& path, std::string_view content, Readable readable) {
  Handle file(mkostemp(path.data(), O_CLOEXEC));  // made for the owner alone
  if (!file) return false;
  bool done = (readable == Readable::ByOwner || fchmod(file.Get(), 0644) == 0) && WriteAll(file.Get(), content) &&
              fsync(file.Get()) == 0;
  return file.Close() && done;
}

std::string DefaultDataFolder() {
  const char* data = std::getenv("XDG_DATA_HOME");
  if (data && *data == '/') return std::string(data) + "/Quenvale";
  const char* home = std::getenv("HOME");
  if (!home || !*home) {
    const passwd* user = getpwuid(getuid());
    home = user ? user->pw_dir : nullptr;
  }
  return std::string(home && *home ? home : "/nonexistent") + "/.local/share/Quenvale";
}

std::string& ChosenFolder() {
  static std::string& folder = *new std::string(DefaultDataFolder());
  return folder;
}

}  // namespace

std::optional<std::string> ReadFile(const std::string& path, std::string* error) {
  auto fail = [&] {
    if (error) *error = std::strerror(errno);
    return std::nullopt;
  };
  Handle file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
  struct stat about;
  if (!file || fstat(file.Get(), &about) != 0) return fail();
  std::string content(static_cast<std::size_t>(about.st_size) + 1, '\0');  // one more, to meet the end at once
  for (std::size_t size = 0;;) {
    ssize_t got = read(file.Get(), content.data() + size, content.size() - size);
    if (got < 0 && errno == EINTR) continue;
    if (got < 0) return fail();
    size += static_cast<std::size_t>(got);
    if (size == content.size()) content.resize(size * 2);
    if (got == 0) {
      content.resize(size);
      return content;
    }
  }
}

bool FileExists(const std::string& path) {
  std::error_code error;
  return std::filesystem::is_regular_file(path, error);
}

bool WriteFile(const std::string& path, std::string_view content, Readable readable) {
  std::error_code ignored;  // writing fails then, and says more
  std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
  std::string beside = path + ".XXXXXX";
  if (WriteBeside(beside, content, readable) && rename(beside.c_str(), path.c_str()) == 0) return true;
  LogWarning(Format("Can't write {0}: {1}", path, std::strerror(errno)));
  unlink(beside.c_str());
  return false;
}

bool RemoveFile(const std::string& path) { return unlink(path.c_str()) == 0; }

std::vector<std::string> ListFiles(const std::string& folder) {
  std::vector<std::string> names;
  std::error_code error;
  for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
    if (std::error_code unknown; entry->is_regular_file(unknown)) names.push_back(entry->path().filename());
  std::ranges::sort(names);
  return names;
}

std::optional<std::string> JoinInside(std::string_view folder, std::string_view name) {
  if (name.find('\0') != name.npos) return {};  // the system would read only what stands before it
  for (std::string_view step : Split(name, "/"))
    if (step.empty() || step == "." || step == "..") return {};
  return std::string(folder) + "/" + std::string(name);
}

const std::string& DataFolder() { return ChosenFolder(); }
void SetDataFolder(std::string folder) { ChosenFolder() = std::move(folder); }

}  // namespace base
