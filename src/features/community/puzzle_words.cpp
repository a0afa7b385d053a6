/*
 * Turns the raw data of a puzzle into the short texts shown for it, such as title, owner, record
 * and objective. The functions hold no state and read just the puzzle they are given; a blank name
 * ends in a fallback text. The objective is built in steps: OtherGoal words the first win rule,
 * TellsLimit decides whether the turn limit is added, and ObjectiveText joins the two.
 */
#include "features/community/puzzle_words.h"

#include "base/maths.h"
#include "engine/text/rich_text.h"
#include "features/community/puzzle_social_util.h"
#include "ui/style/colored_text.h"

namespace features {
namespace {

using core::PuzzleData, ui::Loc;
using enum core::PuzzleWinConditionType;

// Further win conditions are not looked at; with none at all, the caller gets a rule with its
// default values.
core::PuzzleWinRuleData FirstRule(const PuzzleData& puzzle) {
  return puzzle.WinConditions.empty() ? core::PuzzleWinRuleData{} : puzzle.WinConditions[0];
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
  // Trimming serves the test alone: a name of blanks becomes "?", but " Ana " keeps its spaces,
  // unlike a title.
  return base::Trim(puzzle.OwnerUsername).empty() ? "?" : puzzle.OwnerUsername;
}

std::string PuzzleWords::ShortId(const PuzzleData& puzzle) {
  return "#" + std::string(puzzle.PuzzleId.empty() ? "?" : base::CutToUtf16(puzzle.PuzzleId, 8));
}

// The reference points into the puzzle, so it must not outlive it.
const core::DateText& PuzzleWords::PublicationDate(const PuzzleData& puzzle) {
  return puzzle.PublishedAt ? *puzzle.PublishedAt : puzzle.CreatedAt;
}

int PuzzleWords::AbsoluteRecord(const PuzzleData& puzzle) {
  // A count below 1 means unknown and must not win the minimum: 0 and 7 give 7, while 5 and 7 give
  // 5.
  if (puzzle.RecordSolutionTurns < 1) return puzzle.BestSolutionTurns;
  if (puzzle.BestSolutionTurns < 1) return puzzle.RecordSolutionTurns;
  return std::min(puzzle.RecordSolutionTurns, puzzle.BestSolutionTurns);
}

std::string PuzzleWords::RecordHolder(const PuzzleData& puzzle, const std::string& nobody) {
  bool isHeld = !puzzle.RecordHolderUsername.empty() && puzzle.RecordSolutionTurns >= 1;
  if (isHeld) return puzzle.RecordHolderUsername;
  return base::Trim(puzzle.OwnerUsername).empty() ? nobody : puzzle.OwnerUsername;
}

bool PuzzleWords::HasSolution(const PuzzleData& puzzle) {
  return puzzle.BestSolutionTurns > 0 || !puzzle.BestSolution.empty();
}

bool PuzzleWords::TellsLimit(const PuzzleData& puzzle) {
  return puzzle.TurnLimit >= 1 && FirstRule(puzzle).Condition != SurviveNTurns;
}

std::optional<std::string> PuzzleWords::OtherGoal(const PuzzleData& puzzle) {
  core::PuzzleWinRuleData rule = FirstRule(puzzle);
  switch (rule.Condition) {
    case SurviveNTurns:
      // A rule without turns of its own takes the puzzle's limit: 0 and 6 give six turns, 0 and 0
      // give one.
      return Loc::TOr("communitypz.objective.survive", "Survivre {0}",
                      Turns(std::max(rule.TurnCount < 1 ? puzzle.TurnLimit : rule.TurnCount, 1)));
    case DontLoseAnyPawn: return Loc::TOr("communitypz.objective.no_loss", "Ne perdre aucune unité");
    case KillAllEnemyChampions: return Loc::TOr("communitypz.objective.kill_all", "Tuer tous les champions ennemis");
    case CollectNOrbs:
      return Loc::TOr("communitypz.objective.orbs", "Ramasser {0} points d'énergie", std::max(rule.TargetValue, 1));
    case ReachTileWithPawn: return Loc::TOr("communitypz.objective.reach", "Atteindre le drapeau");
    default: return std::nullopt;
  }
}

std::string PuzzleWords::ObjectiveText(const PuzzleData& puzzle) {
  std::optional<std::string> goal = OtherGoal(puzzle);
  if (!TellsLimit(puzzle)) return goal.value_or(Loc::TOr("communitypz.objective.kill_king", "Tuer le roi"));
  std::string limit = Turns(puzzle.TurnLimit);
  // With a limit of 5 the fallback texts read "Ne perdre aucune unité (5 tours max)" or "Tuer le
  // roi en 5 tours".
  return goal ? Loc::TOr("communitypz.objective.with_limit", "{0} ({1} max)", *goal, limit)
              : Loc::TOr("communitypz.objective.kill_king_in", "Tuer le roi en {0}", limit);
}

std::string PuzzleWords::Turns(int n) {
  return PuzzleSocialUtil::PluralOr(n, "communitypz.turns", "{0} tour", "{0} tours");
}

std::string PuzzleWords::Facts(const std::vector<std::string>& facts) {
  // Spaces within a fact become non-breaking ones, while those around the dot stay as they are.
  return base::Join(facts, " · ", [](const std::string& fact) { return base::Replace(fact, " ", "\u00A0"); });
}

std::string PuzzleWords::Highlight(std::string_view plain, base::Color color) { return ui::Colored(plain, color); }

}  // namespace features
