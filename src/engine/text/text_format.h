#pragma once
// How a text is set: everything but its letters, its place and its looks.

#include "engine/graphics/sprite.h"
#include "engine/objects/reference.h"
#include "engine/text/font.h"

namespace engine {

enum class Align { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };
ENUM(Align, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight)

struct TextFormat {
  Ref<Font> font;           // none: the default one
  float size = 36;          // of an em; in the world a size of 1 is a tenth of a unit
  bool autoSize = false;    // the largest size between these at which the text fits its box
  float minSize = 18, maxSize = 72;
  bool bold = false, italic = false, underline = false, strike = false;
  bool upper = false, lower = false, smallCaps = false;
  Align align = Align::TopLeft;
  Edges margins;
  bool wrap = true;
  bool ellipsis = false;    // ends with "…" where the box ends; otherwise it runs on past it
  float characterSpacing = 0, lineSpacing = 0;  // hundredths of an em
  bool rich = true;         // tags count

  friend bool operator==(const TextFormat&, const TextFormat&) = default;
};

}  // namespace engine
