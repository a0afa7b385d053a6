#pragma once
// Where texts are asked for, with the French that stands there. Only for the linter.

#include <functional>
#include <string>
#include <string_view>

namespace ui {

struct TextUse {
  std::string key;
  std::string french;    // empty where the place has none
  std::string place;     // "src/menu/shop.cpp:12"
  bool isFilled = true;  // false for a call that hands over no values
};
using TellUse = std::function<void(TextUse)>;

void FindContentTexts(const TellUse& tell);   // names and descriptions
void FindTemplateTexts(const TellUse& tell);  // <text key="...">
void FindCodeTexts(const TellUse& tell);      // Loc::TOr("...", "...") and the like, below src
void FindTextsIn(std::string_view code, const std::string& file, const TellUse& tell);

}  // namespace ui
