/*
 * Converts votes between the shown halves and the server's scores, and puts them into words,
 * without keeping any state.
 */
#include "features/puzzle_editor/rating/vote_scale.h"

#include <algorithm>
#include <cmath>

#include "base/maths.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

// A score of 74 gives 7.4, rounded 7, shown as 3.5. A score of 3 would round to 0, which means no
// choice, so it is raised to 0.5.
float VoteScale::FromServerScale(int score) {
  return score < 1 ? 0 : std::clamp(static_cast<float>(base::Round(score / 10.0)) / 2, 0.5f, 5.0f);
}

// 3.5 becomes 70. No choice would become 1, a real vote, so callers must rule out 0 first.
int VoteScale::ToServerScale(float shown) {
  return std::clamp(base::Round(shown * 20), 1, 100);
}

// Two halves share a level: 1.5 and 2 both give 1.
int VoteScale::DifficultyLevel(float shown) {
  return shown <= 0 ? -1 : std::clamp(static_cast<int>(std::ceil(shown)) - 1, 0, 4);
}

std::string VoteScale::DifficultyLevelName(int level) {
  if (level == 0) return Loc::TOr("puzzleplay.vote.diff.0", "Facile");
  if (level == 1) return Loc::TOr("puzzleplay.vote.diff.1", "Moyen");
  if (level == 2) return Loc::TOr("puzzleplay.vote.diff.2", "Corsé");
  if (level == 3) return Loc::TOr("puzzleplay.vote.diff.3", "Difficile");
  return Loc::TOr("puzzleplay.vote.diff.4", "Extrême");
}

// The limits group the halves in the same pairs as DifficultyLevel: 3.5 and 4 share a word.
std::string VoteScale::InterestWord(float stars) {
  if (stars <= 0) return Loc::TOr("puzzleplay.vote.interest.none", "Clique une étoile");
  if (stars >= 4.5f) return Loc::TOr("puzzleplay.vote.interest.4", "Génial");
  if (stars >= 3.5f) return Loc::TOr("puzzleplay.vote.interest.3", "Très bon");
  if (stars >= 2.5f) return Loc::TOr("puzzleplay.vote.interest.2", "Sympa");
  if (stars >= 1.5f) return Loc::TOr("puzzleplay.vote.interest.1", "Bof");
  return Loc::TOr("puzzleplay.vote.interest.0", "Pas pour moi");
}

std::string VoteScale::FormatHalf(float shown) {
  bool isEnglish = ui::LocalizationManager::Language() == ui::GameLanguage::English;
  return base::FormatNumber(shown, "0.#", {.decimal = isEnglish ? "." : ","});
}

}  // namespace features
