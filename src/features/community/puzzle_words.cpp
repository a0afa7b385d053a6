#include "features/community/puzzle_words.h"

#include "base/maths.h"
#include "engine/text/rich_text.h"
#include "features/community/puzzle_social_util.h"
#include "ui/style/colored_text.h"

namespace features {
namespace {

using core::PuzzleData, ui::Loc;

std::string WithLimit(const std::string& objective, int turnLimit) {
  if (turnLimit < 1) return objective;
  return Loc::TOr("communitypz.objective.with_limit", "{0} ({1} max)", objective, PuzzleWords::Turns(turnLimit));
}

}  // namespace

std::string PuzzleWords::DisplayTitle(const PuzzleData& puzzle, const std::string& untitled) {
  std::string_view name = base::Trim(puzzle.DisplayName);
  return name.empty() ? untitled : std::string(name);
}

std::string PuzzleWords::DisplayTitle(const PuzzleData& puzzle) {
  return DisplayTitle(puzzle, Loc::TOr("communitypz.untitled", "Sans titre"));
}

std::string PuzzleWords::Owner(const PuzzleData& puzzle) {
  return base::Trim(puzzle.OwnerUsername).empty() ? "?" : puzzle.OwnerUsername;
}

std::string PuzzleWords::ShortId(const PuzzleData& puzzle) {
  return "#" + std::string(puzzle.PuzzleId.empty() ? "?" : base::CutToUtf16(puzzle.PuzzleId, 8));
}

const core::DateText& PuzzleWords::PublicationDate(const PuzzleData& puzzle) {
  return puzzle.PublishedAt ? *puzzle.PublishedAt : puzzle.CreatedAt;
}

int PuzzleWords::AbsoluteRecord(const PuzzleData& puzzle) {
  if (puzzle.RecordSolutionTurns < 1) return puzzle.BestSolutionTurns;
  if (puzzle.BestSolutionTurns < 1) return puzzle.RecordSolutionTurns;
  return std::min(puzzle.RecordSolutionTurns, puzzle.BestSolutionTurns);
}

std::string PuzzleWords::RecordHolder(const PuzzleData& puzzle) {
  bool isHeld = !puzzle.RecordHolderUsername.empty() && puzzle.RecordSolutionTurns >= 1;
  return isHeld ? puzzle.RecordHolderUsername : Owner(puzzle);
}

bool PuzzleWords::HasSolution(const PuzzleData& puzzle) {
  return puzzle.BestSolutionTurns > 0 || !puzzle.BestSolution.empty();
}

std::string PuzzleWords::ObjectiveText(const PuzzleData& puzzle) {
  using enum core::PuzzleWinConditionType;
  core::PuzzleWinRuleData rule = puzzle.WinConditions.empty() ? core::PuzzleWinRuleData{} : puzzle.WinConditions[0];
  int limit = puzzle.TurnLimit;
  switch (rule.Condition) {
    case SurviveNTurns:
      return Loc::TOr("communitypz.objective.survive", "Survivre {0}",
                      Turns(std::max(rule.TurnCount < 1 ? limit : rule.TurnCount, 1)));
    case DontLoseAnyPawn:
      return WithLimit(Loc::TOr("communitypz.objective.no_loss", "Ne perdre aucune unité"), limit);
    case KillAllEnemyChampions:
      return WithLimit(Loc::TOr("communitypz.objective.kill_all", "Tuer tous les champions ennemis"), limit);
    case CollectNOrbs:
      return WithLimit(Loc::TOr("communitypz.objective.orbs", "Ramasser {0} orbes", std::max(rule.TargetValue, 1)),
                       limit);
    case ReachTileWithPawn:
      return WithLimit(Loc::TOr("communitypz.objective.reach", "Atteindre la case cible"), limit);
    default:
      return limit < 1 ? Loc::TOr("communitypz.objective.kill_king", "Tuer le roi")
                       : Loc::TOr("communitypz.objective.kill_king_in", "Tuer le roi en {0}", Turns(limit));
  }
}

std::string PuzzleWords::Turns(int n) {
  return PuzzleSocialUtil::PluralOr(n, "communitypz.turns", "{0} tour", "{0} tours");
}

std::string PuzzleWords::Highlight(std::string_view plain, base::Color color) { return ui::Colored(plain, color); }

}  // namespace features
