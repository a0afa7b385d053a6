#pragma once

#include <string>
#include <vector>

namespace features {

// Parts of the screen that tutorials look for in their scene, and that have gone or have another name now. The step
// would darken everything, and hold the player there.
std::vector<std::string> LintTutorialTargets();

}  // namespace features
