/*
 * Turns the board of a game state into lines of text: a header of column numbers, then each row
 * with its number in front. Signs of pawns take the colour of their owner, and marked empty tiles
 * turn into a plus. Colour codes are added only when standard output is a terminal, so redirected
 * text stays plain.
 */
#include <unistd.h>

#include "arena.h"

namespace arena {
namespace {

std::string Coloured(std::string text, int colour) {
  // Asked once and kept for the whole run.
  static const bool isTerminal = isatty(STDOUT_FILENO);
  return isTerminal ? "\033[" + std::to_string(colour) + "m" + text + "\033[0m" : text;
}

// Blue for the first player, red for the second, then green and purple.
int ColourOf(const core::GameState& state, base::Name pawnId) {
  static constexpr int colours[] = {94, 91, 92, 95};
  const core::Pawn* pawn = state.FindPawn(pawnId);
  // A null pawn skips the loop, so an unknown pawn gets 37, as does one of a fifth player.
  for (std::size_t i = 0; pawn && i < std::size(colours) && i < state.Players.size(); ++i)
    if (state.Players[i].Id == pawn->PlayerId) return colours[i];
  return 37;
}

}  // namespace

std::string Draw(const core::GameState& state, const core::Notation& notation, const core::TileSet* marked) {
  auto rows = notation.Board(state);
  std::size_t width = 2;
  for (const auto& row : rows)
    for (const std::string& cell : row) width = std::max(width, cell.size() + 1);

  std::string text = "   ";
  for (int x = 0; x < state.Width(); ++x) {
    // Only the last digit, so column 12 shows as 2 and fits the smallest width.
    std::string number = std::to_string(x % 10);
    text += Coloured(std::string(width - number.size(), ' ') + number, 90);
  }
  text += "\n";
  for (std::size_t y = 0; y < rows.size(); ++y) {
    text += Coloured((y < 10 ? " " : "") + std::to_string(y) + " ", 90);
    for (std::size_t x = 0; x < rows[y].size(); ++x) {
      const std::string& cell = rows[y][x];
      bool isMarked = marked && marked->Contains({static_cast<int>(x), static_cast<int>(y)});
      // The padding stays outside the colour codes, whose bytes would otherwise count towards the
      // width.
      text += std::string(width - cell.size(), ' ');
      if (isMarked && cell == ".") text += Coloured("+", 92);
      else
        for (char sign : cell)
          text += Coloured(std::string(1, sign), notation.Knows(sign) ? ColourOf(state, notation.PawnOf(sign))
                                                 : sign == '~'        ? 96
                                                                      : 93);
    }
    text += "\n";
  }
  return text;
}

}  // namespace arena
