#pragma once
// The colours that drawings name: "{base}", its shade "{base-}" and its light "{base+}".

#include <string>
#include <string_view>

#include "base/containers.h"
#include "base/vector.h"

namespace art {

class Palette {
 public:
  using Colors = base::OrderedMap<std::string>;  // name to "#RRGGBB" or to another name

  // Later colours stand before earlier ones.
  void Add(const Colors& colors);
  bool Has(std::string_view name) const { return _colors.Find(name); }
  base::Color Find(std::string_view name) const;  // throws for an unknown one

  // Puts colours in the place of all tokens.
  std::string Fill(std::string_view drawing) const;

 private:
  Colors _colors;
};

base::Color Mix(base::Color from, base::Color to, float share);

}  // namespace art
