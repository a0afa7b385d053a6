/*
 * Fills the pane of one campaign level from the puzzle, the player's stars and the level's index.
 * Show works out once whether the level is open and hands that to the helpers, so the lock, the
 * medal rows and the solve button agree. A null level is accepted and leaves the title, board and
 * medals empty or hidden.
 */
#include "features/puzzles/campaign/ktk_level_pane.h"

#include "content/device/art.h"
#include "features/puzzles/play/objective_text.h"
#include "match/end/screen/parts.h"
#include "ui/loc/loc.h"

namespace features {

using match::ShowLine, ui::Loc, ui::LocFormat;

static std::string RecordLine(const PuzzleSO* level, const CampaignStars& stars, int index) {
  if (!stars.IsUnlocked(index))
    return Loc::TOr("ktk.locked_hint", "Gagne au moins une étoile au niveau {0} pour débloquer celui-ci.",
                    stars.FirstBlocking() + 1);
  int own = stars.ofLevel[index];
  if (own == 3) return Loc::TOr("ktk.record_all", "Ton record : {0}. On ne fait pas mieux !", MedalName(own));
  if (own > 0)
    return Loc::TOr("ktk.record", "Ton record : {0}. Rejoue pour en gagner plus.", MedalName(own));
  // At this point the level has no star; IsSolved tells a level not yet solved from one solved in
  // too many turns.
  if (!IsSolved(level)) return Loc::TOr("ktk.record_none", "Pas encore réussi.");
  return Loc::TOr("ktk.record_no_star",
                  "Réussi, mais trop lentement pour une étoile. Il en faut une pour débloquer la suite.");
}

// Being open changes only the label's colour, while being owned changes the background, the border
// and the tag.
void KtkMedalRowView::Bind(int stars, int turns, bool isOpen, bool isOwned) {
  SetText(label, MedalName(stars) + " · " + LocFormat::Plural(turns, "ktk.in_turns"));
  SetColor(label, isOpen ? labelColor : labelLockedColor);
  SetColor(background, isOwned ? backgroundOwnedColor : backgroundColor);
  SetColor(border, isOwned ? borderOwnedColor : borderColor);
  SetActive(ownedTag, isOwned);
  SetText(ownedTagText, Loc::TOr("ktk.your_medal", "TA MÉDAILLE"));
}

void KtkLevelPane::Show(const PuzzleSO* level, const CampaignStars& stars, int index) {
  bool isOpen = stars.IsUnlocked(index);
  ShowBoard(level);
  SetActive(illustrationLock, !isOpen);
  SetText(levelTagText, Loc::TOr("ktk.level_tag_short", "NIVEAU {0}", index + 1));
  SetText(levelTitleText, level ? level->LocalizedName() : "");
  std::string objective = level ? ObjectiveParts(*level) : "";
  ShowLine(objectiveText, objective.empty() ? "" : Loc::TOr("champtraining.objective", "Objectif : {0}", objective));
  // The stars are read for a locked level too, so index must lie within ofLevel.
  ShowMedals(level, stars.ofLevel[index], isOpen);
  ShowLine(recordText, RecordLine(level, stars, index));
  ShowSolveButton(isOpen);
  SetInteractable(solveButton, isOpen && level);
}

void KtkLevelPane::ShowBoard(const PuzzleSO* level) {
  SetActive(boardPreview, level);
  if (level && boardPreview) boardPreview->Show(*level);
  // The still picture is used only when the template has no board preview; otherwise it gets a
  // null sprite.
  match::ShowSprite(illustration, level && !boardPreview ? content::Load(level->previewSprite) : nullptr);
}

void KtkLevelPane::ShowMedals(const PuzzleSO* level, int stars, bool isOpen) {
  for (int row = 0; row < std::ssize(medalRows); ++row) {
    // The limit of 3 keeps row within the turns array below and hides surplus rows of a template.
    bool isShown = row < 3 && level && level->HasMedals();
    SetActive(medalRows[row], isShown);
    if (!isShown) continue;
    // Built after the check above, as level may be null before it.
    const int turns[] = {level->goldNbTurns, level->silverNbTurns, level->bronzeNbTurns};
    // Row 0 stands for 3 stars and row 2 for 1. Only the best medal is marked as owned: with 2
    // stars that is row 1, not the bronze row below it.
    medalRows[row]->Bind(3 - row, turns[row], isOpen, isOpen && stars == 3 - row);
  }
}

void KtkLevelPane::ShowSolveButton(bool isOpen) {
  SetText(solveLabel, isOpen ? Loc::TOr("champtraining.solve", "RÉSOUDRE") : Loc::TOr("ktk.locked", "VERROUILLÉ"));
  SetActive(solveGlow, isOpen);
}

}  // namespace features
