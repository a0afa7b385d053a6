#pragma once
// Texts with tags: <b> <i> <u> <s>, <color=#RRGGBB> or #RRGGBBAA, <alpha=#AA>, <mark=#RRGGBBAA>, <size=20> or 75%,
// <voffset=0.5em>, <indent=4%>, <cspace=0.1em>, <mspace=0.6em>, <font="Name" material="Name">, <link="id">, <noparse>.
// Each ends with its closing form. A "<" that begins no such tag is a character.

#include <string>
#include <string_view>
#include <vector>

#include "engine/text/text_format.h"

namespace engine {

// Makes a text of which nothing is a tag: for everything that players wrote.
std::string EscapeRich(std::string_view text);

struct Length {
  enum Unit : std::uint8_t { Units, Em, Percent };
  float value = 0;
  Unit unit = Units;
  float In(float em, float whole) const {
    return unit == Em ? value * em : unit == Percent ? value * whole / 100 : value;
  }
};

// Letters that look alike.
struct Run {
  std::size_t first = 0;  // of the letters
  Ref<Font> font;
  Ref<Material> material;  // none: the text's own
  Color color;
  bool hasColor = false;  // else only its alpha counts, and the text's own colour stands
  Color mark{0, 0, 0, 0};
  Length size{100, Length::Percent};
  Length raise, indent, characterSpacing, monospace;
  bool bold = false, italic = false, underline = false, strike = false;
  int link = -1;
};

struct RichText {
  std::u32string letters;
  std::vector<Run> runs;  // at least one
  std::vector<std::string> links;

  void Parse(std::string_view text, const TextFormat& format);  // reuses the memory it has
};

}  // namespace engine
