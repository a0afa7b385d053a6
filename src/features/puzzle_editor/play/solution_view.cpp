/*
 * Fills the card that tells an author of a solved puzzle. This win is compared with the best one
 * before it to choose the texts, and the puzzle's status decides whether publishing is offered.
 * The buttons get their handlers from whoever spawns the card.
 */
#include "features/puzzle_editor/play/solution_view.h"

#include "features/puzzle_editor/play/play_texts.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

void PuzzleSolutionView::Show(const core::PuzzleData& puzzle, int turns, int previousBest) {
  // With no previous best (0), 3 turns are the best but improve on nothing, so the old number and
  // the arrow stay hidden.
  bool isImproved = turns < previousBest, isBest = isImproved || previousBest < 1;
  SetText(resolvedText, Loc::TOr("puzzleplay.solution.resolved", "« {0} » est résolu.", PlayTexts::PlayTitle(puzzle)));
  SetText(oldTurnsText, "<s>" + PlayTexts::TurnsCaps(previousBest) + "</s>");
  SetActive(oldTurnsText, isImproved);
  SetActive(arrow, isImproved);
  SetText(newTurnsText, PlayTexts::TurnsCaps(turns));
  SetColor(newTurnsText, isBest ? PlayTexts::PlayGold : PlayTexts::PlayDim);
  SetText(keptText, Loc::TOr("puzzleplay.solution.kept", "Ta solution reste en {0}.", PlayTexts::Turns(previousBest)));
  SetActive(keptText, !isBest);

  bool isDraft = puzzle.Status == core::PuzzleStatus::Draft;
  SetText(readyText,
          isDraft
              ? Loc::TOr("puzzleplay.solution.ready", "Prêt à publier : ta solution devient le record de départ.")
              : Loc::TOr("puzzleplay.solution.locked", "Ce puzzle est déjà publié : duplique-le pour le modifier."));
  SetActive(readyIcon, isDraft);
  SetActive(publishButton, isDraft);
  // Activated last, so the card appears with its texts in place.
  object().SetActive(true);
}

}  // namespace features
