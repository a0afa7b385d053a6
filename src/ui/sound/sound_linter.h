#pragma once
// Finds sounds that players miss: slots without any, and those that only large loudspeakers give.

#include <string>
#include <vector>

namespace ui {

std::vector<std::string> LintSounds();

}  // namespace ui
