#pragma once

#include <string>
#include <string_view>

namespace base {

// What remains of a text when neither case nor accents matter. Who looks for one text in many folds each of them once,
// and finds what `ContainsLoosely` finds.
std::u32string Fold(std::string_view text);

}  // namespace base
