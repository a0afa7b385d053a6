#pragma once
// The colours of a tournament, which the server chooses by name.

#include <string_view>

#include "base/vector.h"

namespace ui {

struct TournamentTheme {
  base::Color Accent;  // titles, highlights, chosen borders
  base::Color Deep;    // borders and rings
  base::Color Text;
  base::Color Background;

  TournamentTheme(std::string_view accent, std::string_view deep, std::string_view text, std::string_view background);
  static const TournamentTheme& For(std::string_view themeId);  // "or" for an unknown one
  static base::Color Hex(std::string_view hex);                 // "B48CFF"; transparent black for a broken one
  base::Color AccentA(float a) const { return Accent.WithAlpha(a); }
};

}  // namespace ui
