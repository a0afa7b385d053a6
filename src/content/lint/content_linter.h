#pragma once
// Finds what is wrong in the authored content: values that the rules cannot use, names that code relies on, and scenes
// that no longer end as they say.

#include <string>
#include <vector>

namespace content {

// Files that can't be read. What they hold is missing everywhere, so nothing else is worth telling before they are
// mended.
std::vector<std::string> FindUnreadableContent();
// One line for each fault: "assets/content/pawns/wakz.json:12: ...".
std::vector<std::string> LintContent(const std::string& folder = "assets/content");
// Puzzles that their own plans no longer solve, or that solve themselves. Takes some seconds.
std::vector<std::string> LintPuzzles();
// Champions that win too seldom or too often among opponents that hardly think. Takes some seconds.
std::vector<std::string> LintBalance();
// Pictures, templates, skeletons and sounds that the content names and nobody made. Needs what the build makes of them.
std::vector<std::string> LintContentAssets();

}  // namespace content
