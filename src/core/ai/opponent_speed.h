#pragma once
// How fast the opponents think, in an ordinary position in the middle of a match.

#include <functional>
#include <string_view>

namespace core {

// Hands over each figure, its name first.
void MeasureOpponents(const std::function<void(std::string_view name, double value, std::string_view unit)>& take);

}  // namespace core
