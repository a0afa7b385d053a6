#pragma once

#include <string_view>

namespace core {

extern const std::string_view achievementTable;  // read by AchievementCatalog

}  // namespace core
