/*
 * Turns a puzzle's record into the words, numbers and colours of its row in the player's own list
 * and of the pane beside it. The free functions build texts from the status, votes, dates and
 * solution; MyPuzzlesRowFiller and MyPuzzlesPreview write them into their views. The status
 * decides most of the branches, so a new status has to be followed through SubLine, Hint and
 * RenderHint, where unlisted values fall into a last case. Nothing about the puzzle is changed
 * here.
 */
#include "features/community/mine/my_puzzles_entries.h"

#include "base/maths.h"
#include "engine/text/rich_text.h"
#include "features/community/puzzle_words.h"
#include "features/parts.h"

namespace features {
namespace {

using core::PuzzleData, ui::Loc;
using Util = PuzzleSocialUtil;
using Words = PuzzleWords;
using enum core::PuzzleStatus;

// Each puzzle gets four of these, and the position in the array is the position in the pane.
struct Stat {
  std::string label, value;
};
using Stats = std::array<Stat, 4>;

std::string Title(const PuzzleData& puzzle) {
  return Words::DisplayTitle(puzzle, Loc::TOr("mypz.untitled", "Sans titre"));
}
std::string Votes(const PuzzleData& puzzle) {
  return Util::PluralOr(puzzle.RatingsCount, "mypz.votes", "{0} vote", "{0} votes");
}
// A date that cannot be read gives a dash.
std::string Age(const core::DateText& date) { return Util::TryParseUtc(date) ? Util::AgeText(date) : "-"; }
std::string AgeOfLastChange(const PuzzleData& puzzle) {
  // A puzzle without a readable change date falls back on its creation date.
  return Age(Util::TryParseUtc(puzzle.UpdatedAt) ? puzzle.UpdatedAt : puzzle.CreatedAt);
}
// Trimming makes a message of blanks count as no reason at all, which the callers test with
// empty().
std::string Reason(const PuzzleData& puzzle) { return std::string(base::Trim(puzzle.ModerationMessage)); }

std::string Verdict(const PuzzleData& puzzle) {
  // The reason is escaped, so that markup in it appears as plain characters in the row. Any status
  // but Rejected is worded as withdrawn, and SubLine calls this for those two only.
  std::string reason = engine::EscapeRich(Reason(puzzle));
  bool isBare = Reason(puzzle).empty();
  if (puzzle.Status == Rejected)
    return isBare ? Loc::TOr("mypz.row.rejected", "Refusé par la modération")
                  : Loc::TOr("mypz.row.rejected_msg", "Refusé : « {0} »", reason);
  return isBare ? Loc::TOr("mypz.row.withdrawn", "Retiré par la modération")
                : Loc::TOr("mypz.row.withdrawn_msg", "Retiré : « {0} »", reason);
}

Stats StatsOfDraft(const PuzzleData& puzzle) {
  // Both sides must be at least 1; otherwise the grid shows a dash.
  bool hasSize = puzzle.GridWidth >= 1 && puzzle.GridHeight >= 1;
  auto units = static_cast<int>(puzzle.PlayerPawns.size() + puzzle.EnemyPawns.size());
  std::string solution = Loc::TOr("mypz.stat.solution_none", "Pas encore");
  // A known number of turns says more than the bare fact of a solution, so it is tried first.
  // HasSolution matters only when that number is missing.
  if (puzzle.BestSolutionTurns >= 1)
    solution = Loc::TOr("mypz.stat.solution_found_in", "Trouvée en {0}", Words::Turns(puzzle.BestSolutionTurns));
  else if (Words::HasSolution(puzzle)) solution = Loc::TOr("mypz.stat.solution_found", "Trouvée");
  return {{{Loc::TOr("mypz.stat.grid", "GRILLE"),
            hasSize ? Loc::TOr("mypz.stat.grid_value", "{0} x {1}", puzzle.GridWidth, puzzle.GridHeight) : "-"},
           {Loc::TOr("mypz.stat.units", "UNITÉS"), Util::PluralOr(units, "mypz.units", "{0} unité", "{0} unités")},
           {Loc::TOr("mypz.stat.solution", "SOLUTION"), solution},
           {Loc::TOr("mypz.stat.objective", "OBJECTIF"), Words::ObjectiveText(puzzle)}}};
}

Stats StatsOfReception(const PuzzleData& puzzle) {
  // These defaults stand unless a record or a vote is found below, so an unrated puzzle does not
  // look like one rated 0.
  std::string record = "-", interest = Loc::TOr("mypz.no_votes", "Aucun vote");
  std::string difficulty = Loc::TOr("mypz.unrated", "Non notée");
  if (int turns = Words::AbsoluteRecord(puzzle); turns >= 1)
    record = Loc::TOr("mypz.stat.record_value", "{0} · {1}", Words::Turns(turns), Words::RecordHolder(puzzle));
  if (puzzle.RatingsCount >= 1) {
    // The stars are held between 0 and 5 for display, while the raw difficulty score goes to its
    // own helpers.
    float stars = std::clamp(Util::OutOfFive(puzzle.RatingInterest), 0.0f, 5.0f), score = puzzle.RatingDifficulty;
    interest = Loc::TOr("mypz.stat.interest_value", "{0} / 5 ({1})", Util::FormatDecimal(stars), Votes(puzzle));
    difficulty = Loc::TOr("mypz.stat.difficulty_value", "{0} ({1})",
                          Util::DifficultyLabel(Util::DifficultyLevel(score)), Util::OutOfFiveText(score));
  }
  return {{{Loc::TOr("mypz.stat.completions", "RÉSOLUTIONS"),
            Util::PluralOr(puzzle.CompletionsCount, "mypz.players", "{0} joueur", "{0} joueurs")},
           {Loc::TOr("mypz.stat.record", "RECORD"), record},
           {Loc::TOr("mypz.stat.interest", "INTÉRÊT"), interest},
           {Loc::TOr("mypz.stat.difficulty", "DIFFICULTÉ"), difficulty}}};
}

std::string WayToValidation(const PuzzleData& puzzle) {
  constexpr int votes = core::PuzzleConstants::ValidationRatingThreshold;
  constexpr float interest = core::PuzzleConstants::ValidationMinInterest;
  // Missing votes are reported before a low interest, as the mean says little until enough have
  // voted. In the text {0} is the number still missing and {1} the threshold; one vote short takes
  // the singular form.
  if (puzzle.RatingsCount < votes)
    return Util::PluralOr(votes - puzzle.RatingsCount, "mypz.hint.votes_needed",
                          "Encore {0} vote pour être validé : il faut {1} votes et un intérêt moyen d'au moins {2}.",
                          "Encore {0} votes pour être validé : il faut {1} votes et un intérêt moyen d'au moins {2}.",
                          votes, Util::OutOfFiveText(interest));
  if (puzzle.RatingInterest < interest)
    return Loc::TOr("mypz.hint.interest_needed",
                    "Assez de votes, mais l'intérêt moyen ({0}) doit atteindre {1} pour être validé.",
                    Util::OutOfFiveText(puzzle.RatingInterest), Util::OutOfFiveText(interest));
  // Reached when both conditions hold but the status is still Published.
  return Loc::TOr("mypz.hint.validation_pending", "Conditions remplies : il sera validé au prochain vote.");
}

std::string Hint(const PuzzleData& puzzle) {
  std::string reason = Reason(puzzle);
  switch (puzzle.Status) {
    case Draft:
      return Words::HasSolution(puzzle)
                 ? Loc::TOr("mypz.hint.draft_ready", "Solution trouvée : tu peux le publier depuis l'éditeur.")
                 : Loc::TOr("mypz.hint.draft_no_solution", "Lance un test pour trouver une solution avant de publier.");
    case Published: return WayToValidation(puzzle);
    case Validated: return Loc::TOr("mypz.hint.validated", "Validé par la communauté. Bravo !");
    case Hidden: return Loc::TOr("mypz.hint.hidden", "Masqué : les autres joueurs ne le voient plus.");
    case Rejected:
      return reason.empty() ? Loc::TOr("mypz.hint.rejected", "Refusé par la modération.")
                            : Loc::TOr("mypz.hint.rejected_msg", "Refusé par la modération : « {0} »", reason);
    // Withdrawn ends here, as does any status not listed above.
    default:
      return reason.empty() ? Loc::TOr("mypz.hint.withdrawn", "Retiré par la modération.")
                            : Loc::TOr("mypz.hint.withdrawn_msg", "Retiré par la modération : « {0} »", reason);
  }
}

std::string NoteText(const PuzzleData& puzzle, bool isLocked) {
  // An empty text makes RenderPreview hide the note, which happens for unlocked puzzles other than
  // drafts.
  if (!isLocked) return puzzle.Status == Draft ? Loc::TOr("mypz.note.draft", "Brouillon : toi seul peux le voir.") : "";
  if (MyPuzzlesRowFiller::CanHide(puzzle))
    return Loc::TOr("mypz.note.published",
                    "Publié : on ne peut plus le modifier. Duplique-le pour en faire une nouvelle version.");
  return Loc::TOr("mypz.note.locked", "On ne peut plus le modifier. Duplique-le pour en faire une nouvelle version.");
}

}  // namespace

// --- a row ---

bool MyPuzzlesRowFiller::CanHide(const PuzzleData& puzzle) {
  // This one test decides several things together: the side button hides instead of deletes, the
  // row shows the short id and record, and a locked puzzle gets the published note.
  return puzzle.Status == Published || puzzle.Status == Validated;
}

void MyPuzzlesRowFiller::FillRow(MyPuzzlesRowView& row, const PuzzleData& puzzle, PuzzleCast cast, bool isConfirming) {
  SetText(row.titleText, Title(puzzle));
  SetText(row.subText, SubLine(puzzle));
  _view.ShowStatus(row.statusFill, row.statusText, puzzle.Status);
  Ref<engine::Texture> thumbnail = _thumbnails.Thumbnail(puzzle, cast);
  SetTexture(row.thumbnail, thumbnail);
  // Without a thumbnail the picture is switched off, so a row filled again does not keep the image
  // of another puzzle.
  SetActive(row.thumbnail, static_cast<bool>(thumbnail));
  // The aspect is width over height: a texture of 200 by 100 gives 2. It is only set when there is
  // a texture to measure.
  if (auto* fitter = row.thumbnail && thumbnail ? row.thumbnail->object().Get<engine::AspectFitter>() : nullptr)
    fitter->aspect = thumbnail->Size().x / thumbnail->Size().y;
  SetActive(row.commentsButton, puzzle.Status != Draft);
  // A negative count is shown as 0.
  SetText(row.commentsCountText, std::to_string(std::max(puzzle.CommentsCount, 0)));
  // Only deletion has a confirming look; the flag is dropped for a puzzle that can be hidden.
  FillSideButton(row, CanHide(puzzle), isConfirming && !CanHide(puzzle));
}

std::string MyPuzzlesRowFiller::SubLine(const PuzzleData& puzzle) const {
  // Refused and withdrawn puzzles show the verdict and a way forward in place of votes and
  // completions.
  if (puzzle.Status == Rejected || puzzle.Status == Withdrawn)
    return Verdict(puzzle) + " · " + Loc::TOr("mypz.row.duplicate_to_fix", "Duplique-le pour le corriger");
  // With those two gone, whatever is neither hidden nor hideable is treated as a draft.
  if (puzzle.Status != Hidden && !CanHide(puzzle)) return DraftLine(puzzle);
  std::vector parts{
      CanHide(puzzle) ? engine::EscapeRich(Words::ShortId(puzzle)) : Loc::TOr("mypz.row.hidden", "Masqué par toi"),
      Votes(puzzle), Util::PluralOr(puzzle.CompletionsCount, "mypz.completions", "{0} résolution", "{0} résolutions")};
  // A hidden puzzle lists its votes and completions but not its record.
  if (int record = Words::AbsoluteRecord(puzzle); record > 0 && CanHide(puzzle))
    parts.push_back(Loc::TOr("mypz.row.record", "record {0}", _view.Highlight(Words::Turns(record))));
  return Words::Facts(parts);
}

std::string MyPuzzlesRowFiller::DraftLine(const PuzzleData& puzzle) const {
  std::string solution = Loc::TOr("mypz.row.no_solution", "pas encore de solution");
  // Follows the same order as StatsOfDraft: turns if known, else whether a solution exists, else
  // none.
  if (int turns = puzzle.BestSolutionTurns; turns >= 1)
    solution = Loc::TOr("mypz.row.solution_in", "solution en {0}", _view.Highlight(Words::Turns(turns)));
  else if (Words::HasSolution(puzzle)) solution = Loc::TOr("mypz.row.solution", "solution trouvée");
  return Loc::TOr("mypz.row.draft", "Brouillon · modifié {0} · {1}", AgeOfLastChange(puzzle), solution);
}

void MyPuzzlesRowFiller::FillSideButton(MyPuzzlesRowView& row, bool hides, bool isConfirming) const {
  SetActive(row.sideIcon, !isConfirming);
  SetActive(row.sideConfirmText, isConfirming);
  // When the view has no such icon, the sprite already in the row stays.
  if (Ref<Sprite> icon = hides ? _view.hideIcon : _view.deleteIcon) SetSprite(row.sideIcon, icon);
  if (isConfirming)
    Util::PaintBox(row.sideButton, row.sideConfirmText, {_view.confirmFill, _view.confirmBorder, _view.confirmText});
  else if (hides)
    Util::PaintBox(row.sideButton, row.sideIcon, {_view.sideIdleFill, _view.hideBorder, _view.hideIconColor});
  else Util::PaintBox(row.sideButton, row.sideIcon, {_view.sideIdleFill, _view.deleteBorder, _view.deleteIconColor});
  // Minimum and preferred width change together, so the layout gives the confirming text its room.
  // The normal width is written as well, which brings a row back after a confirmation.
  if (auto* sideLayout = row.sideButton ? row.sideButton->object().Get<engine::LayoutElement>() : nullptr)
    sideLayout->min.x = sideLayout->preferred.x = isConfirming ? _view.confirmWidth : _view.sideWidth;
}

// --- the pane ---

void MyPuzzlesPreview::RenderPreview(const PuzzleData& puzzle, PuzzleCast cast, bool isLocked) {
  SetText(_view.previewTitleText, Title(puzzle));
  // Drafts show the age of the last change; other puzzles show their short id and the age of their
  // publication.
  SetText(_view.previewMetaText,
          puzzle.Status == Draft
              ? Loc::TOr("mypz.preview.meta_draft", "Brouillon · modifié {0}", AgeOfLastChange(puzzle))
              : Loc::TOr("mypz.preview.meta", "{0} · publié {1}", engine::EscapeRich(Words::ShortId(puzzle)),
                         Age(Words::PublicationDate(puzzle))));
  _view.ShowStatus(_view.previewStatusFill, _view.previewStatusText, puzzle.Status);
  _board.RenderBoard(puzzle, cast);
  RenderStats(puzzle);
  RenderHint(puzzle);
  SetOrHide(_view.noteText, NoteText(puzzle, isLocked));
  SetText(_view.primaryLabel, isLocked ? Loc::TOr("mypz.view", "VOIR") : Loc::TOr("mypz.edit", "ÉDITER"));
}

void MyPuzzlesPreview::RenderStats(const PuzzleData& puzzle) {
  constexpr Color plain = ui::Rgb(0xEDF2FC);
  // Must match the place of the record in StatsOfReception. In a draft the same place holds the
  // number of units, hence the isDraft test below.
  constexpr std::size_t recordStat = 1;
  bool isDraft = puzzle.Status == Draft;
  Stats stats = isDraft ? StatsOfDraft(puzzle) : StatsOfReception(puzzle);
  for (std::size_t i = 0; i < stats.size(); ++i) {
    // The template may have fewer labels or values than there are stats; the surplus is skipped.
    if (i < _view.statLabels.size()) SetText(_view.statLabels[i], stats[i].label);
    if (i < _view.statValues.size())
      Write(_view.statValues[i], stats[i].value, i == recordStat && !isDraft ? _view.highlightText : plain);
  }
}

void MyPuzzlesPreview::RenderHint(const PuzzleData& puzzle) {
  // Starts from the refused colours, which stay unless a case below applies. A draft with a
  // solution shares the valid colours with validated puzzles, and one without gets gold if it
  // passes the last test. That test compares with <=, so it depends on the order in which
  // PuzzleStatus declares its values.
  PuzzleBoxColors colors = _view.Refused();
  if (puzzle.Status == Validated || (puzzle.Status == Draft && Words::HasSolution(puzzle))) colors = _view.Valid();
  else if (puzzle.Status == Hidden) colors = {_view.hintNeutralFill, _view.hintNeutralBorder, _view.hintNeutralText};
  else if (puzzle.Status <= Published) colors = {_view.hintGoldFill, _view.hintGoldBorder, _view.hintGoldText};
  SetText(_view.hintText, Hint(puzzle));
  // The words for another puzzle should be read from their beginning, not from where the last ones
  // were left.
  ScrollToTop(_view.wordsScroll);
  Util::PaintBox(_view.hintBox, _view.hintText, colors);
}

}  // namespace features
