#pragma once
// Keys may be missing, which often says something else than an empty value.

#include <optional>
#include <string>
#include <vector>

#include "base/shared.h"

namespace net {

using Text = std::optional<std::string>;
template <class T>
using List = std::optional<std::vector<T>>;
using Texts = List<std::string>;

inline bool IsEmpty(const Text& text) { return !text || text->empty(); }
inline Text UnlessEmpty(const Text& text) { return IsEmpty(text) ? std::nullopt : text; }

struct NoKeys {  // of a message that says all by its type
  static std::span<const base::Field> DescribedFields() { return {}; }
};

template <class T>
const T& OrEmpty(const std::optional<T>& value) {
  static const T empty;
  return value ? *value : empty;
}
template <class T>
const T& OrEmpty(const base::Shared<T>& value) {
  static const T empty;
  return value ? *value : empty;
}

}  // namespace net
