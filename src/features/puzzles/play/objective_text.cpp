#include "features/puzzles/play/objective_text.h"

#include "base/text.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc, ui::LocFormat;

static std::string PartFor(const content::PuzzleWinRule& rule, std::optional<int> orbs) {
  using enum content::PuzzleWinCondition;
  switch (rule.Condition) {
    case KillEnemyKing:
      return Loc::T("code.puzzleui.tuer_le_roi_ennemi");
    case SurviveNTurns:
      return LocFormat::Plural(rule.TurnCount, "puzzle.objective.survive");
    case DontLoseAnyPawn:
      return Loc::T("code.puzzleui.ne_perdre_aucun_pion");
    case KillAllEnemyChampions:
      return Loc::T("code.puzzleui.tuer_tous_les_champions_ennemis");
    case CollectNOrbs:
      return LocFormat::Plural(rule.TargetValue, "puzzle.objective.collect") +
             (orbs ? base::Format(" ({0}/{1})", *orbs, rule.TargetValue) : "");
    default:
      return {};
  }
}

std::string ObjectiveParts(const content::PuzzleSO& puzzle, std::optional<int> orbsCollected) {
  std::vector<std::string> parts;
  for (const content::PuzzleWinRule& rule : puzzle.winConditions)
    if (std::string part = PartFor(rule, orbsCollected); !part.empty()) parts.push_back(std::move(part));
  return base::Join(parts, " + ");
}

}  // namespace features
