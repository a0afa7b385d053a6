/*
 * Fills the preview from an entry, one of its lists and an index into that list. Show looks the
 * puzzle up once and hands it to the helpers, which cope with a null puzzle by hiding their part
 * or falling back to the entry's illustration. The title's height depends on its width, which
 * layout may change later, so Late compares the width with the last one fitted and fits again when
 * they differ.
 */
#include "features/training/training_preview.h"

#include "base/maths.h"
#include "features/puzzles/play/objective_text.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc, ui::LocFormat;

static std::string BuildObjective(const PuzzleSO& puzzle) {
  std::vector<std::string> lines;
  if (std::string parts = ObjectiveParts(puzzle); !parts.empty())
    lines.push_back(Loc::TOr("hud.puzzle.objective", "Objectif : {0}", parts));
  // A limit of 0 means there is none, and no line is added for it.
  if (puzzle.turnLimit > 0) lines.push_back(LocFormat::Plural(puzzle.turnLimit, "champtraining.turn_limit"));
  return base::Join(lines, "\n");
}

static void SetOptionalText(Ref<Text> label, std::string text) {
  // The label goes away with its text. This has to come before the text is moved from.
  SetActive(label, !text.empty());
  SetText(label, LocFormat::KeepPunctuation(std::move(text)));
}

void TrainingPreview::Show(const TrainingEntry& entry, TrainingList list, int index) {
  const PuzzleSO* puzzle = list.At(index);
  // The picture comes before the board: without a picture ShowPicture turns the host off, and
  // ShowBoard must be able to turn it on again.
  ShowPicture(puzzle && puzzle->previewSprite ? engine::Load<Sprite>(puzzle->previewSprite.Text())
                                              : entry.Illustration());
  ShowBoard(puzzle);
  SetText(tagText, Loc::TOr("champtraining.puzzle_tag", "PUZZLE {0} / {1}", index + 1, list.Count()));
  SetText(puzzleTitleText, puzzle ? puzzle->LocalizedName() : "");
  SetOptionalText(objectiveText, puzzle ? BuildObjective(*puzzle) : "");
  SetOptionalText(descriptionText, puzzle ? puzzle->LocalizedDescription() : "");
  if (descriptionScroll) {
    // Stopped first, so that motion left from the last description doesn't carry the new one away.
    descriptionScroll->Stop();
    descriptionScroll->SetPosition({0, 1});
  }
  FitPuzzleTitle();

  bool unlocked = list.IsUnlocked(index);
  SetOptionalText(hintText, unlocked ? ""
                                     : Loc::TOr("champtraining.locked_hint",
                                                "Résous d'abord le puzzle précédent "
                                                "pour débloquer celui-ci."));
  ShowSolveButton(unlocked, puzzle);
}

// The picture is for a puzzle that is missing, and for a template without a board.
void TrainingPreview::ShowBoard(const PuzzleSO* puzzle) {
  SetActive(boardPreview, puzzle);
  if (!puzzle || !boardPreview) return;
  SetActive(illustrationHost, true);
  boardPreview->Show(*puzzle);
}

void TrainingPreview::ShowPicture(Ref<Sprite> picture) {
  SetActive(illustrationHost, bool(picture));
  SetSprite(illustration, picture);
  // The height counts as at least 1, which keeps a sprite of no height from dividing by zero.
  if (picture && illustrationFitter) illustrationFitter->aspect = picture->size.x / std::max(picture->size.y, 1.0f);
}

void TrainingPreview::ShowSolveButton(bool unlocked, bool exists) {
  SetText(solveLabel, Loc::TOr("champtraining.solve", "RÉSOUDRE"));
  if (solveButton) solveButton->isInteractable = unlocked && exists;
  SetActive(solveGlow, unlocked);
}

void TrainingPreview::Late() {
  if (puzzleTitleText && !base::Approximately(puzzleTitleText->transform().Size().x, _titleFitWidth)) FitPuzzleTitle();
}

// One line tall, or as many as it may have.
void TrainingPreview::FitPuzzleTitle() {
  if (!puzzleTitleText || !puzzleTitleLayout) return;
  _titleFitWidth = puzzleTitleText->transform().Size().x;
  // Not laid out yet. The width is already noted, so Late fits the title as soon as it grows.
  if (_titleFitWidth <= 1) return;
  auto heightOf = [&](int lines) {
    return puzzleTitleText->PreferredSize(base::Join(std::vector<std::string>(lines, "Ag"), "\n")).y;
  };
  // Half a line of slack tells one line from two: if a line is 20 tall, text of 20 stays below 30,
  // and wrapped text of about 40 exceeds it.
  bool wraps = puzzleTitleText->PreferredSize(_titleFitWidth).y > heightOf(1) * 1.5f;
  float height = std::ceil(heightOf(wraps ? std::max(puzzleTitleMaxLines, 1) : 1) + 4);
  // Minimum and preferred height are equal, so the layout has no smaller height to squeeze the
  // title to.
  puzzleTitleLayout->min.y = puzzleTitleLayout->preferred.y = height;
}

}  // namespace features
