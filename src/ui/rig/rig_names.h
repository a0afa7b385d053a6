#pragma once

#include <string>
#include <vector>

namespace ui {

// Skeletons are drawn apart from the code and the data that name their animations, slots and events. One line for each
// name that a skeleton lacks, and for each animation that nobody plays.
std::vector<std::string> LintRigs();

}  // namespace ui
