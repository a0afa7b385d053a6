#pragma once
// Finds what is wrong in authored files. Code is silent about missing parts, so a typo shows nowhere else.

#include <functional>
#include <string>
#include <vector>

namespace engine {

class Component;

// One line for each fault, with file and line: broken files, missing assets, unknown styles; fields without a part
// and parts that no field names; objects missing that code looks up; phone variants that differ. All component and
// asset types have to be registered.
//
// An element says `without="icon badge"` when its view is meant to lack these parts.
std::vector<std::string> LintAssets();

// Looks at every component of every template: glyphs for texts, animations for skeletons, French for catalogue keys.
using LintRule = std::function<void(Component& component, const std::function<void(std::string)>& complain)>;
void AddLintRule(LintRule rule);

}  // namespace engine
