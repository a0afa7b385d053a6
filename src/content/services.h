#pragma once
// What the catalogues need of the layers above them. Whoever starts the program sets it; tools and servers do without.

#include <functional>
#include <string>
#include <string_view>

#include "content/asset_ids.h"

namespace content {

struct Services {
  // The text of a key in the player's language; the authored French stands in for a missing one.
  std::function<std::string(std::string_view key, std::string_view french)> text;
  std::function<float(ClipId)> clipSeconds;
};
Services& GetServices();

std::string Localized(std::string_view key, std::string_view french);
float SecondsOf(ClipId clip);

}  // namespace content
