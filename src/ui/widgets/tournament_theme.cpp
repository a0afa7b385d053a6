/*
 * Turns the name of a theme into four colours, which are read from hex texts. For searches a table
 * that is built on its first call and kept until the program ends, so the reference it returns
 * stays valid.
 */
#include "ui/widgets/tournament_theme.h"

#include <string>

namespace ui {

TournamentTheme::TournamentTheme(std::string_view accent, std::string_view deep, std::string_view text,
                                 std::string_view background)
    : Accent(Hex(accent)), Deep(Hex(deep)), Text(Hex(text)), Background(Hex(background)) {}

// Expects the digits without '#', which it puts in front itself.
base::Color TournamentTheme::Hex(std::string_view hex) {
  return base::ParseColor("#" + std::string(hex)).value_or(base::Color{0, 0, 0, 0});
}

const TournamentTheme& TournamentTheme::For(std::string_view themeId) {
  static const struct {
    std::string_view id;
    TournamentTheme theme;
  } themes[] = {
      {"or", {"F2C86A", "C99A3B", "F4D98C", "3A2C14"}},     {"arcane", {"B48CFF", "7A4FD6", "E6DCFF", "2A1D5C"}},
      {"sang", {"FF6B7A", "C23B4C", "FFD0D6", "4A1526"}},   {"givre", {"8FD8FF", "3E8FC9", "DDF3FF", "10305A"}},
      {"braise", {"FF9F5A", "C8622A", "FFE1C8", "4A2410"}}, {"nuit", {"CFD6FF", "6E7AB8", "EEF1FF", "141836"}},
  };
  for (const auto& [id, theme] : themes)
    if (id == themeId) return theme;
  // The fallback goes by position, so "or" has to remain the first row.
  return themes[0].theme;
}

}  // namespace ui
