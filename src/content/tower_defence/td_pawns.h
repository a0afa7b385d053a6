#pragma once

#include <string_view>

namespace content {

constexpr std::string_view TdPawnPrefix = "td_";  // of the ids of tower defence's enemies, who stand in no other match

}  // namespace content
