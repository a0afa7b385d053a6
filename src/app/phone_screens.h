#pragma once

#include <string>
#include <vector>

namespace app {

// Shows one screen after the other as phones and tablets do, and measures what stands there. Nothing on desktops.
std::vector<std::string> LintPhoneScreens();

}  // namespace app
