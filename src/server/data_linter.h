#pragma once

#include <string>
#include <vector>

namespace server {

// What the server's files name and nobody knows, a line each: "assets/server/quests.json: ...". When one can't be read,
// that is the only line.
std::vector<std::string> LintData(const std::string& folder = "assets/server");

}  // namespace server
