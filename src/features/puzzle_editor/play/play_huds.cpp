/*
 * Fills the cards seen while a puzzle is played from the editor, and the one that tells of a
 * solution. `Fill` stores the result and writes the texts; after that, `PuzzlePlayHud::Frame`
 * watches the turn count and calls the virtual `ShowTurn`, which rewrites the part that depends on
 * it. `ShowTurn` works from what `Fill` has stored, so `Fill` has to come first.
 */
#include "features/puzzle_editor/play/play_huds.h"

#include "engine/text/rich_text.h"
#include "engine/ui/layout.h"
#include "features/community/puzzle_words.h"
#include "features/puzzle_editor/play/play_texts.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using base::Format, core::PuzzleData, engine::EscapeRich, ui::Loc;

// Both are needed: recorded moves with a turn count of 0 are no solution.
bool HasSolution(const PuzzleData& puzzle) { return !puzzle.BestSolution.empty() && puzzle.BestSolutionTurns >= 1; }

}  // namespace

void PuzzlePlayPulse::Frame() {
  // Real time keeps the pulse going at its own pace, whatever the speed of the game's time.
  _t += static_cast<float>(engine::Time().realDelta) * speed;
  // Brings the sine from -1..1 to 0..1. With an amplitude of 0.1 the scale runs from 1 to 1.1
  // while the glow goes from clear to full.
  float swell = (std::sin(_t) + 1) / 2;
  SetScale(*this, 1 + swell * amplitude);
  SetAlpha(glow, swell);
}

// Puts the button back to its normal size, which it would otherwise keep from the last frame.
// `Enabled` calls this too, so each pulse begins at the same phase.
void PuzzlePlayPulse::Disabled() {
  _t = 0;
  SetScale(*this, 1);
  SetAlpha(glow, 0);
}

int PuzzlePlayHud::TurnsPlayed() { return match::GameManager::Instance().puzzles().PuzzleTurnCount(); }

void PuzzlePlayHud::Frame() {
  if (match::GameManager::Instance().IsResolving) return;  // the turn that plays is not over
  // `exchange` stores the new count and hands back the old one, so the text is rewritten only when
  // the count has changed.
  if (std::exchange(_shownTurn, TurnsPlayed()) != TurnsPlayed()) ShowTurn();
}

// --- the compact ones -------------------------------------------------------------------------------------------

void CompactPlayHud::Fill(const PuzzleData& puzzle, PlayResult result) {
  _result = result;
  SetText(nameText, PlayTexts::PlayTitle(puzzle));
  // Comparing the optional with `false` holds for a loss alone, not while the play lasts.
  if (restartPulse) restartPulse->SetEnabled(result == false);
  ShowTurn();
}

void CompactPlayHud::ShowTurn() {
  SetColor(turnText, !_result ? turnColor : *_result ? wonColor : lostColor);
  // The turn under way is one more than those played: with 0 played it reads "TOUR 1".
  if (!_result) return SetText(turnText, Loc::TOr("puzzleplay.turn", "TOUR {0}", TurnsPlayed() + 1));
  SetText(turnText, *_result ? Loc::TOr("puzzleplay.won", "GAGNÉ !") : Loc::TOr("puzzleplay.lost", "RATÉ !"));
}

static std::string LockedText() {
  return Loc::TOr("puzzleplay.solution.locked", "Ce puzzle est déjà publié : duplique-le pour le modifier.");
}

void PuzzleOwnTestHudView::Fill(const PuzzleData& puzzle, PlayResult result) {
  CompactPlayHud::Fill(puzzle, result);
  if (!HasSolution(puzzle)) {
    std::string none = "<b><color=#E6ECFF>" + Loc::TOr("puzzleplay.test.none", "aucune") + "</color></b>";
    SetText(infoText, Loc::TOr("puzzleplay.test.no_solution",
                               "Termine ton puzzle au moins une fois : c'est la preuve "
                               "qu'il a une solution, et il pourra être publié."));
    return SetText(solutionText, Loc::TOr("puzzleplay.test.current", "Solution actuelle : {0}", none));
  }
  std::string best = PlayTexts::Turns(puzzle.BestSolutionTurns);
  // Only a draft is told that it can be published. With another status the author is asked to
  // duplicate the puzzle.
  SetText(
      infoText,
      puzzle.Status == core::PuzzleStatus::Draft
          ? Loc::TOr("puzzleplay.test.has_solution",
                     "Solution trouvée en {0} : ton puzzle peut être publié. Gagne en moins de tours pour l'améliorer.",
                     best)
          : LockedText());
  SetText(solutionText, Loc::TOr("puzzleplay.test.yours", "Ta solution : {0}", PlayTexts::GoldName(best)));
}

void PuzzleCommunityHudView::Fill(const PuzzleData& puzzle, PlayResult result) {
  CompactPlayHud::Fill(puzzle, result);
  std::string_view description = base::Trim(puzzle.Description);
  SetActive(validatedPill, puzzle.Status == core::PuzzleStatus::Validated);
  SetActive(authorText, !puzzle.OwnerUsername.empty());
  SetText(authorText, Loc::TOr("puzzleplay.by", "par {0}", PlayTexts::GoldName(puzzle.OwnerUsername)));
  SetActive(descriptionBox, !description.empty());
  SetText(descriptionText, description);
  SetText(objectiveText, PlayTexts::PlayObjective(puzzle));
  SetText(commentsCountText, std::to_string(puzzle.CommentsCount));
  ShowRecord(puzzle);
  // Comes last because it measures the description, which needs the final text and the final set
  // of visible parts.
  ClampDescription();
}

void PuzzleCommunityHudView::ShowRecord(const PuzzleData& puzzle) {
  // A record of 0 hides the group. The holder's line is hidden separately, when there is no name.
  int record = PuzzleWords::AbsoluteRecord(puzzle);
  std::string holder = PuzzleWords::RecordHolder(puzzle, "");
  SetActive(recordGroup, record > 0);
  SetText(recordText, ui::LocFormat::Plural(record, "puzzleplay.record_pill"));
  SetActive(recordHolderText, !holder.empty());
  SetText(recordHolderText, Loc::TOr("puzzleplay.by", "par {0}", holder));
}

// Limits the description to `descriptionMaxLines` by measuring it. The cap is the height of that
// many sample lines at the same width, so it follows the font. If three lines take 60, a text that
// needs 100 gets 60 and an ellipsis, and one that needs 40 keeps 40.
void PuzzleCommunityHudView::ClampDescription() {
  if (!IsActive(descriptionText)) return;
  // The width is read after the rebuild, since the parts shown or hidden just before can change
  // it. One of 1 or less is too narrow to wrap text at.
  engine::RebuildLayout(panel);
  float width = descriptionText->transform().Size().x;
  if (width <= 1) return;
  // At least one line: a negative field would turn into a huge unsigned size.
  std::vector<std::string> sample(static_cast<std::size_t>(std::max(descriptionMaxLines, 1)), "Ag");
  float full = descriptionText->PreferredSize(width).y;
  float cap = descriptionText->PreferredSize(base::Join(sample, "\n"), width).y;
  // The half unit allows for rounding, so text that just fits gets no ellipsis.
  descriptionText->ellipsis = full > cap + 0.5f;
  descriptionText->object().GetOrAdd<engine::LayoutElement>().preferred.y = std::min(full, cap);
}

// --- the older one ----------------------------------------------------------------------------------------------

void OlderTestHud::Fill(const PuzzleData& puzzle, PlayResult result) {
  _result = result;
  if (!result) SetText(testHUDTitleText, "<b>" + Loc::T("ui.test_en_cours") + "</b>");
  else SetText(testHUDTitleText, *result ? Loc::T("code.puzzleeditorui.reussi") : Loc::T("code.puzzleeditorui.echec"));

  // A name made of spaces counts as none.
  bool isNamed = !base::Trim(puzzle.DisplayName).empty();
  // Name and description are the author's own words, so they are escaped before they go between
  // the tags.
  _heading = "<size=14><b>" + (isNamed ? EscapeRich(puzzle.DisplayName) : Loc::T("puzzle.unnamed")) + "</b></size>";
  if (!puzzle.Description.empty())
    _heading += "\n<size=10><i><color=#B0B8C5>" + EscapeRich(puzzle.Description) + "</color></i></size>";
  // Kept like the heading, because `ShowTurn` builds the whole text again at each new turn and has
  // no puzzle at hand.
  _best = HasSolution(puzzle) ? Format("\n{0} <color=#FFB347><b>{1}T</b></color>", Loc::T("puzzleeditor.best"),
                                       puzzle.BestSolutionTurns)
                              : Loc::T("code.puzzleeditorui.npas_encore_resolu");
  ShowTurn();
}

// The texts open the bold part.
void OlderTestHud::ShowTurn() {
  std::string opening = !_result   ? Loc::T("code.puzzleeditorui.tours")
                        : *_result ? Loc::T("code.puzzleeditorui.reussi_en")
                                   : Loc::T("code.puzzleeditorui.tours_joues");
  // After a win in 3 turns the bold part ends in "3T"; otherwise the number stands alone.
  SetText(testHUDStatsText,
          Format("{0}\n\n{1}{2}{3}</b>{4}", _heading, opening, TurnsPlayed(), _result == true ? "T" : "", _best));
}

// --- the solution -----------------------------------------------------------------------------------------------

void PuzzleSolutionView::Show(const PuzzleData& puzzle, int turns, int previousBest) {
  // The lambda holds its own copy of the puzzle, so it can run again after the caller's is gone.
  ui::KeepTranslated(*this, [=, this] { Write(puzzle, turns, previousBest); });
}

void PuzzleSolutionView::Write(const PuzzleData& puzzle, int turns, int previousBest) const {
  // A previous best below 1 means that there was none: the result is then the best, but there is
  // no old number to strike out. Against a best of 5, a win in 4 is an improvement, while 5 or 6
  // turns show the text that the old solution stays.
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
          isDraft ? Loc::TOr("puzzleplay.solution.ready", "Prêt à publier : ta solution devient le record de départ.")
                  : LockedText());
  SetActive(readyIcon, isDraft);
  SetActive(publishButton, isDraft);
}

}  // namespace features
