/*
 * Builds the sentence for a puzzle's goal from its win rules. ObjectiveParts asks PartFor for each
 * rule and joins what comes back; PartFor leaves the tile goal to BringToFlag, which has to look
 * up the pawn.
 */
#include "features/puzzles/play/objective_text.h"

#include "base/text.h"
#include "content/catalogues.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc, ui::LocFormat;

// The tile itself carries the flag.
static std::string BringToFlag(std::string_view pawnRef) {
  // The reference needs exactly three parts, and the middle one names the pawn: "a:b:c" looks up
  // "b". Any other shape, or an unknown pawn, gives the general sentence. The size is checked
  // first, so parts[1] exists when it is read.
  std::vector<std::string_view> parts = base::Split(pawnRef, ":");
  const content::PawnSO* champion = parts.size() == 3 ? content::Get().FindPawnAsset(base::Name(parts[1])) : nullptr;
  if (!champion) return Loc::T("communitypz.objective.reach");
  return champion->isKing ? Loc::T("puzzle.objective.reach_king")
                          : Loc::T("puzzle.objective.reach", champion->LocalizedName());
}

static std::string PartFor(const content::PuzzleWinRule& rule, std::optional<int> orbs) {
  using enum content::PuzzleWinCondition;
  switch (rule.Condition) {
    case KillEnemyKing: return Loc::T("code.puzzleui.tuer_le_roi_ennemi");
    case SurviveNTurns: return LocFormat::Plural(rule.TurnCount, "puzzle.objective.survive");
    case DontLoseAnyPawn: return Loc::T("code.puzzleui.ne_perdre_aucun_pion");
    case KillAllEnemyChampions: return Loc::T("code.puzzleui.tuer_tous_les_champions_ennemis");
    // The counter appears only when a number of orbs is passed: 2 of 5 adds " (2/5)", and 0 still
    // counts as passed.
    case CollectNOrbs:
      return LocFormat::Plural(rule.TargetValue, "puzzle.objective.collect") +
             (orbs ? base::Format(" ({0}/{1})", *orbs, rule.TargetValue) : "");
    case ReachTileWithPawn: return BringToFlag(rule.TargetPawnRef);
    default: return {};
  }
}

std::string ObjectiveParts(const content::PuzzleSO& puzzle, std::optional<int> orbsCollected) {
  std::vector<std::string> parts;
  // Rules without a text give an empty part, which is left out so that no stray " + " appears.
  for (const content::PuzzleWinRule& rule : puzzle.winConditions)
    if (std::string part = PartFor(rule, orbsCollected); !part.empty()) parts.push_back(std::move(part));
  return base::Join(parts, " + ");
}

}  // namespace features
