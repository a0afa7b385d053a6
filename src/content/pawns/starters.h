#pragma once
// The champions of a match in which nobody has chosen any.

#include <string_view>

namespace content {

inline constexpr std::string_view StarterPawnIds[] = {"wakz", "narkuss", "shark", "tioo", "sakor"};

}  // namespace content
