#pragma once
// Finds what is wrong with the texts in six languages. One line for each fault.

#include <string>
#include <vector>

namespace ui {

// Keys without a text in some language, texts that nobody asks for, other values than French has, files out of order.
// Keys come from the catalogues, the content, the templates and, in a checkout, the code.
std::vector<std::string> LintTexts();

// Texts of templates that don't fit their place in some language.
std::vector<std::string> LintTextFits();

}  // namespace ui
