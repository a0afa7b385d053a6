/*
 * Compares dotted versions number by number from the left; the first difference decides.
 */
#include "core/model/game_version.h"

#include <charconv>

namespace core {
namespace {

// The number before the next dot, 0 for a missing or unreadable one.
int TakeComponent(std::string_view& version) {
  auto dot = version.find('.');
  std::string_view text = version.substr(0, dot);
  // Moves the caller's view past the dot, so the next call reads the next number: "1.2" gives 1,
  // 2, then 0.
  version = dot == version.npos ? std::string_view{} : version.substr(dot + 1);
  int number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // A part must be a number to its end: "28b" counts as 0.
  return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

}  // namespace

bool GameVersion::IsCompatible(std::string_view clientVersion, std::string_view minVersion) {
  if (clientVersion.empty() || minVersion.empty()) return false;
  for (int i = 0; i < 3; ++i) {
    int client = TakeComponent(clientVersion), minimum = TakeComponent(minVersion);
    // As numbers, "0.10.0" passes a minimum of "0.9.5", since 10 > 9.
    if (client != minimum) return client > minimum;
  }
  return true;
}

}  // namespace core
