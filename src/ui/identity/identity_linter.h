#pragma once

#include <string>
#include <vector>

namespace ui {

// One line for each piece of art that a listed border, name style, plate or chest lacks. Their names in all languages
// are the business of the texts' linter, and the pictures of avatars that of the content's.
std::vector<std::string> LintIdentity();

}  // namespace ui
