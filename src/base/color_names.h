#pragma once
// What the game means by a colour's name in JSON, "ally" for example: its theme fills this in.

#include <optional>
#include <string_view>

#include "base/vector.h"

namespace base {

inline std::optional<Color> (*findColorRole)(std::string_view name) = nullptr;

}  // namespace base
