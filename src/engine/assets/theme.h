#pragma once
// The look that all screens share: named colours, fonts, sprites and sounds, and styles made of them.
//
//   <color name="gold" value="#E3B341"/>
//   <font name="title" value="fonts/kanit_bold"/>
//   <style name="heading" like="text" font="title" color="gold"/>
//
// A style named like an element ("text") holds for every such element. What a template says itself comes before
// its style, and what code writes at run time comes last.

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/asset.h"
#include "engine/objects/object.h"

namespace engine {

struct Attribute {
  std::string name, value;
};

class Theme : public Asset {
 public:
  // `assets/theme.xml`, read when first needed.
  static const Theme& Get();

  const std::vector<Attribute>* FindStyle(std::string_view name) const;
  // What a name stands for among the values of a type ("Color", "Font"); none if it is no name.
  const std::string* FindValue(std::string_view type, std::string_view name) const;

 private:
  friend class ThemeReader;
  std::map<std::string, std::vector<Attribute>, std::less<>> _styles;
  std::map<std::string, std::string, std::less<>> _values;  // "color gold"
};

// Writes a style's values into an object that is already there.
void ApplyStyle(Part part, std::string_view style);
base::Color ThemeColor(std::string_view name);

}  // namespace engine
