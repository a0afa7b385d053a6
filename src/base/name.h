#pragma once
// An interned text: copies and comparisons cost as much as an integer's. For ids that rules compare
// all the time (pawns, players, spells). Names are never freed, so don't intern free text.

#include <compare>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "base/descriptor.h"

namespace base {

class Name {
 public:
  constexpr Name() = default;
  Name(std::string_view text);  // NOLINT: texts are names wherever a name is wanted
  Name(const char* text) : Name(std::string_view(text)) {}
  Name(const std::string& text) : Name(std::string_view(text)) {}

  // The name if somebody made it before, else the empty one: for lookups with texts from outside.
  static Name Find(std::string_view text);

  std::string_view Text() const;
  std::string String() const { return std::string(Text()); }
  bool Empty() const { return _index == 0; }
  explicit operator bool() const { return _index != 0; }
  std::uint32_t Index() const { return _index; }

  friend bool operator==(Name a, Name b) { return a._index == b._index; }
  friend bool operator==(Name a, std::string_view b) { return a.Text() == b; }
  friend bool operator==(Name a, const char* b) { return a.Text() == b; }

 private:
  std::uint32_t _index = 0;
};

template <>
struct Describe<Name> : detail::Scalar<Name, Kind::Name> {};

}  // namespace base

template <>
struct std::hash<base::Name> {
  std::size_t operator()(base::Name name) const noexcept { return name.Index() * 0x9E3779B97F4A7C15ull >> 16; }
};
