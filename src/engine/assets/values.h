#pragma once
// Authored text as values of described fields.

#include <string>
#include <string_view>

#include "base/descriptor.h"

namespace engine {

// "yes", "12.5", "middle-left", "gold" or "#E3B341", "4 8" for a vector, "6" for four equal edges, the path of an
// asset, "a|b|c" for a list, or JSON for anything larger. Returns what is wrong, or nothing.
std::string ReadValue(const base::Type& type, void* value, std::string_view text);

// How a name is written in templates: "_fillAmount" is "fillAmount", "ScrollView" is "scrollView".
std::string_view AuthoredName(std::string_view field);
std::string AuthoredTypeName(std::string_view type);
// Whether two names are equal but for letter case and "-": "middle-left" and "MiddleLeft".
bool IsSameWord(std::string_view a, std::string_view b);
std::string Quote(std::string_view text);  // "so", in messages

}  // namespace engine
