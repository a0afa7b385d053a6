/*
 * Builds the wording of the play screens from `PuzzleWords`, translations and plural forms. The
 * functions keep no state.
 */
#include "features/puzzle_editor/play/play_texts.h"

#include "engine/text/rich_text.h"
#include "features/community/puzzle_words.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc, ui::LocFormat;

std::string PlayTexts::PlayTitle(const core::PuzzleData& puzzle) {
  return PuzzleWords::DisplayTitle(puzzle, Loc::TOr("puzzleplay.untitled", "Sans titre"));
}

// The king is the goal unless `OtherGoal` names another. The turn limit follows after a dot, but
// only where `TellsLimit` agrees.
std::string PlayTexts::PlayObjective(const core::PuzzleData& puzzle) {
  std::string goal =
      PuzzleWords::OtherGoal(puzzle).value_or(Loc::TOr("puzzleplay.objective.kill_king", "Tuer le roi adverse"));
  if (!PuzzleWords::TellsLimit(puzzle)) return goal;
  return goal + " · " + LocFormat::Plural(puzzle.TurnLimit, "puzzleplay.objective.max_turns");
}

std::string PlayTexts::Turns(int count) { return LocFormat::Plural(count, "puzzleplay.turns"); }
std::string PlayTexts::TurnsCaps(int count) { return LocFormat::Plural(count, "puzzleplay.turns_caps"); }

std::string PlayTexts::GoldName(std::string_view name) {
  // Escaped before the tags go around it, so the name's own characters cannot act as markup. The
  // colour is that of `PlayGold` and has to change with it.
  return "<b><color=#FFE29A>" + engine::EscapeRich(name) + "</color></b>";
}

}  // namespace features
