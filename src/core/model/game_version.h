/*
 * Holds the current version and declares the check against a minimum.
 */
#pragma once

#include <string_view>

namespace core {

struct GameVersion {
  static constexpr std::string_view Current = "0.6.28";
  static bool IsCompatible(std::string_view clientVersion, std::string_view minVersion);
};

}  // namespace core
