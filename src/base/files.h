#pragma once
// Files. Names are UTF-8 with "/" between folders.

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace base {

// None when there is no such file or it can't be read; `error` then says why.
std::optional<std::string> ReadFile(const std::string& path, std::string* error = nullptr);
bool FileExists(const std::string& path);

enum class Readable { ByAll, ByOwner };
// The old file stays whole until the new one is complete. Makes missing folders. A failure is logged.
bool WriteFile(const std::string& path, std::string_view content, Readable readable = Readable::ByAll);
bool RemoveFile(const std::string& path);

std::vector<std::string> ListFiles(const std::string& folder);  // names of the files in it, in order

// The place of a name that came from outside: none for anything that could lead out of the folder.
std::optional<std::string> JoinInside(std::string_view folder, std::string_view name);

// Where the player's own files live, without a "/" at its end. Another folder, given before the first use, makes
// another player: two clients on one machine need that.
const std::string& DataFolder();
void SetDataFolder(std::string folder);

}  // namespace base
