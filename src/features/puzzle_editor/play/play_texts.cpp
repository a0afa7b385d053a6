#include "features/puzzle_editor/play/play_texts.h"

#include "engine/text/rich_text.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc, ui::LocFormat;
using enum core::PuzzleWinConditionType;

namespace {

std::string GoalOf(const core::PuzzleWinRuleData& rule) {
  switch (rule.Condition) {
    case DontLoseAnyPawn:
      return Loc::TOr("communitypz.objective.no_loss", "Ne perdre aucune unité");
    case KillAllEnemyChampions:
      return Loc::TOr("communitypz.objective.kill_all", "Tuer tous les champions ennemis");
    case CollectNOrbs:
      return Loc::TOr("communitypz.objective.orbs", "Ramasser {0} orbes", std::max(rule.TargetValue, 1));
    case ReachTileWithPawn:
      return Loc::TOr("communitypz.objective.reach", "Atteindre la case cible");
    default:
      return Loc::TOr("puzzleplay.objective.kill_king", "Tuer le roi adverse");
  }
}

}  // namespace

std::string PlayTexts::PlayTitle(const core::PuzzleData& puzzle) {
  std::string_view name = base::Trim(puzzle.DisplayName);
  return name.empty() ? Loc::TOr("puzzleplay.untitled", "Sans titre") : std::string(name);
}

std::string PlayTexts::PlayObjective(const core::PuzzleData& puzzle) {
  core::PuzzleWinRuleData rule =
      puzzle.WinConditions.empty() ? core::PuzzleWinRuleData{} : puzzle.WinConditions.front();
  if (rule.Condition == SurviveNTurns) {
    int turns = rule.TurnCount >= 1 ? rule.TurnCount : puzzle.TurnLimit;
    return Loc::TOr("communitypz.objective.survive", "Survivre {0}", Turns(std::max(turns, 1)));
  }
  if (puzzle.TurnLimit < 1) return GoalOf(rule);
  return GoalOf(rule) + " · " + LocFormat::Plural(puzzle.TurnLimit, "puzzleplay.objective.max_turns");
}

std::string PlayTexts::Turns(int count) {
  return LocFormat::Plural(count, "puzzleplay.turns");
}
std::string PlayTexts::TurnsCaps(int count) {
  return LocFormat::Plural(count, "puzzleplay.turns_caps");
}

std::string PlayTexts::GoldName(std::string_view name) {
  return "<b><color=#FFE29A>" + engine::EscapeRich(name) + "</color></b>";
}

int PlayTexts::AbsoluteRecord(const core::PuzzleData& puzzle) {
  return puzzle.RecordSolutionTurns >= 1 ? puzzle.RecordSolutionTurns : puzzle.BestSolutionTurns;
}

const std::string& PlayTexts::RecordHolder(const core::PuzzleData& puzzle) {
  return puzzle.RecordHolderUsername.empty() ? puzzle.OwnerUsername : puzzle.RecordHolderUsername;
}

}  // namespace features
