/*
 * Writes a puzzle's data into the widgets of the catalogue, for a row through FillRow and for the
 * pane through RenderPreview. Both take stars and difficulty from the shared CatalogRatings and
 * most wording from PuzzleWords, so a puzzle reads alike in both places. Optional parts are
 * switched off as well as on, because a widget may still show the puzzle it was filled with
 * before. The helpers at the top choose the sentences about the player's own result.
 */
#include "features/community/catalogue/catalog_entries.h"

#include "account/cognito_auth_service.h"
#include "base/maths.h"
#include "features/community/puzzle_words.h"
#include "features/parts.h"
#include "features/social/moderation/report_target.h"

namespace features {
namespace {

using core::PuzzleData, ui::Loc;
using Util = PuzzleSocialUtil;
using Words = PuzzleWords;

// The last rank that gets the top colours: 3 does, 4 does not.
constexpr std::size_t podium = 3;

bool IsValidated(const PuzzleData& puzzle) { return puzzle.Status == core::PuzzleStatus::Validated; }
std::string NoVotes() { return Loc::TOr("communitypz.no_votes", "Aucun vote"); }
std::string Unrated() { return Loc::TOr("communitypz.diff.unrated", "Non notée"); }
std::string DifficultyName(float score) { return Util::DifficultyLabel(Util::DifficultyLevel(score)); }

// The order of the cases matters: a solved puzzle without the player's rating asks for one before
// its turns are mentioned. Solved, rated and with a best of 4 it says "RÉSOLU EN 4 T". The first
// case also catches puzzles neither solved nor rated, for which FillRow hides the pill.
std::string YouPill(const PuzzleData& puzzle) {
  if (!puzzle.YouCompleted) return Loc::TOr("communitypz.you.pill_rated", "NOTÉ");
  if (!puzzle.YouRated) return Loc::TOr("communitypz.you.pill_to_rate", "À NOTER");
  if (puzzle.YourBestTurns < 1) return Loc::TOr("communitypz.you.pill_done_noturns", "RÉSOLU");
  return Loc::TOr("communitypz.you.pill_done", "RÉSOLU EN {0} T", puzzle.YourBestTurns);
}

// Its author's wins are no completions.
std::string OwnSentence(const PuzzleData& puzzle) {
  bool holdsRecord = puzzle.RecordHolderId == puzzle.OwnerId && puzzle.RecordSolutionTurns > 0;
  // If the author holds the record, that record is the author's best; otherwise the best known
  // solution stands in. The bound of 1 below keeps a count of 0 from being shown as a result.
  int best = holdsRecord ? Words::AbsoluteRecord(puzzle) : puzzle.BestSolutionTurns;
  return Loc::TOr("communitypz.you.own", "C'est ton puzzle. Tu l'as résolu en {0}.", Words::Turns(std::max(best, 1)));
}

std::string YouSentence(const PuzzleData& puzzle) {
  // Has to come first, or authors would be told that they have not tried their own puzzle.
  if (puzzle.OwnerId == account::CognitoAuthService::UserId()) return OwnSentence(puzzle);
  if (!puzzle.YouCompleted)
    return puzzle.YouRated ? Loc::TOr("communitypz.you.rated_only", "Tu l'as noté sans le résoudre.")
                           : Loc::TOr("communitypz.you.not_tried", "Tu ne l'as pas encore tenté.");
  // A record below 1 means there is none to show, and the player's best takes its place: with a
  // best of 6 and a record of 0 the sentence gives 6 for both.
  int best = std::max(puzzle.YourBestTurns, 1), record = Words::AbsoluteRecord(puzzle);
  if (puzzle.YouRated)
    return Loc::TOr("communitypz.you.done_rated", "Résolu en {0} (record : {1}). Tu l'as noté.", Words::Turns(best),
                    Words::Turns(record > 0 ? record : best));
  return Loc::TOr("communitypz.you.done_unrated", "Résolu en {0}. Donne-lui une note pour l'aider à être validé.",
                  Words::Turns(best));
}

}  // namespace

ReportTarget ReportTargetOf(const PuzzleData& puzzle) {
  return ReportTarget::Puzzle(puzzle.PuzzleId, Words::DisplayTitle(puzzle), puzzle.OwnerId, puzzle.OwnerUsername);
}

// --- a row ---

void CatalogRowFiller::FillRow(CommunityCatalogRowView& row, const PuzzleData& puzzle,
                               std::optional<std::size_t> rank) const {
  // The steps are independent of each other, but all are needed on each fill, since each
  // overwrites what the row showed before.
  FillRank(row, rank);
  SetText(row.titleText, Words::DisplayTitle(puzzle));
  SetActive(row.validatedPill, IsValidated(puzzle));
  SetActive(row.newPill, CatalogRatings::IsNew(puzzle));
  SetText(row.subText, SubLine(puzzle));
  FillRowUnits(row, puzzle);
  FillRatings(row, puzzle);
  // The text and colours below are set even when the pill is hidden; only this line decides
  // whether it is seen.
  SetActive(row.youPill, puzzle.YouCompleted || puzzle.YouRated);
  SetText(row.youText, YouPill(puzzle));
  Util::PaintBox(row.youPill, row.youText, _view.YouColors(puzzle));
}

void CatalogRowFiller::FillRank(CommunityCatalogRowView& row, std::optional<std::size_t> rank) const {
  SetActive(row.rankRoot, rank.has_value());
  // Without a rank the badge is hidden and its old text may stay. A rank is printed as given, so
  // callers count from 1.
  if (!rank) return;
  SetText(row.rankText, "#" + std::to_string(*rank));
  Util::PaintBox(row.rankRoot, row.rankText,
                 *rank <= podium ? PuzzleBoxColors{_view.rankTopFill, _view.rankTopBorder, _view.rankTopText}
                                 : PuzzleBoxColors{_view.rankFill, _view.rankBorder, _view.rankText});
}

std::string CatalogRowFiller::SubLine(const PuzzleData& puzzle) const {
  std::vector parts{
      Loc::TOr("communitypz.row.by", "par {0}", _view.Highlight(Words::Owner(puzzle))), CatalogRatings::Votes(puzzle),
      Util::PluralOr(puzzle.CompletionsCount, "communitypz.completions", "{0} résolution", "{0} résolutions")};
  // Only a real record adds a fourth part; without one the line ends after the completions.
  if (int record = Words::AbsoluteRecord(puzzle); record > 0)
    parts.push_back(Loc::TOr("communitypz.row.record", "record {0}", _view.Highlight(Words::Turns(record))));
  return Words::Facts(parts);
}

void CatalogRowFiller::FillRowUnits(CommunityCatalogRowView& row, const PuzzleData& puzzle) const {
  // The slots are bounded by both the row's widgets and MaxRowUnits, so a template with fewer
  // widgets still works.
  std::size_t used = 0, slots = std::min(row.units.size(), MaxRowUnits);
  // Takes the next slot for each pawn that is no king, until the slots run out. The count is
  // shared by both calls, so the player's side comes first and the enemies get what is left: with
  // 5 slots, 3 player pawns and 4 enemies, 2 enemies are shown.
  auto add = [&](const std::vector<core::PuzzlePawnData>& side, Color ring) {
    for (const core::PuzzlePawnData& pawn : side)
      if (used < slots && !_cast.IsKing(pawn.PawnId))
        if (auto unit = row.units[used++])
          unit->SetUnit(_cast.ResolvePawn(pawn.PawnId), pawn.Level, ring, pawn.StartsDead);
  };
  add(puzzle.PlayerPawns, _view.playerRing);
  add(puzzle.EnemyPawns, _view.enemyRing);
  // Walks over all widgets, not just the slots, so that leftovers from an earlier puzzle and
  // widgets beyond MaxRowUnits are switched off.
  for (std::size_t i = 0; i < row.units.size(); ++i) SetActive(row.units[i], i < used);
}

void CatalogRowFiller::FillRatings(CommunityCatalogRowView& row, const PuzzleData& puzzle) const {
  bool isRated = puzzle.RatingsCount >= 1;
  float stars = _ratings.Stars(puzzle), score = _ratings.Difficulty(puzzle);
  // The bar takes a share of one: 3.5 stars fill 0.7 of it.
  SetFill(row.starsFill, stars / 5);
  SetText(row.interestText,
          isRated ? Loc::TOr("communitypz.stars_value", "{0} / 5", Util::FormatDecimal(stars)) : NoVotes());
  int lit = _ratings.MarksLit(puzzle);
  // Counts down while walking the pips, so the first ones light up: with 2 marks, pips one and two
  // get the difficulty's colour and the others the off colour.
  for (Ref<Graphic> pip : row.pips) SetColor(pip, lit-- > 0 ? _view.DifficultyColor(score) : _view.pipOff);
  SetText(row.difficultyText, isRated ? DifficultyName(score) : Unrated());
}

// --- the pane ---

void CatalogPreview::RenderPreview(const PuzzleData* selected, PuzzleCast cast) {
  // With nothing selected the content is hidden and its widgets keep their old values, which the
  // next selection overwrites.
  SetActive(_view.previewContent, selected);
  if (!selected) return;
  const PuzzleData& puzzle = *selected;
  SetText(_view.previewTitleText, Words::DisplayTitle(puzzle));
  SetText(_view.previewMetaText, Loc::TOr("communitypz.preview.meta", "par {0} · publié {1}",
                                          _view.Highlight(Words::Owner(puzzle)), CatalogRatings::AgeText(puzzle)));
  SetActive(_view.previewValidatedPill, IsValidated(puzzle));
  _board.RenderBoard(puzzle, cast);
  std::string description(base::Trim(puzzle.Description));
  SetText(_view.descriptionText,
          description.empty() ? Loc::TOr("communitypz.preview.no_description", "Pas de description.") : description);
  // Otherwise a new description would open at the position where the last one was left.
  ScrollToTop(_view.wordsScroll);
  RenderFacts(puzzle);
  SetText(_view.youBoxText, YouSentence(puzzle));
  Util::PaintBox(_view.youBox, _view.youBoxText, _view.YouColors(puzzle));
  if (engine::IsPhone()) OfferReport(puzzle);
  SetText(_view.playLabel,
          puzzle.YouCompleted ? Loc::TOr("communitypz.replay", "REJOUER") : Loc::TOr("communitypz.play", "JOUER"));
  // A negative count is shown as 0.
  SetText(_view.commentsCountText, std::to_string(std::max(puzzle.CommentsCount, 0)));
}

void CatalogPreview::RenderFacts(const PuzzleData& puzzle) {
  SetText(_view.objectiveValue, Words::ObjectiveText(puzzle));
  int record = Words::AbsoluteRecord(puzzle);
  SetText(_view.recordValue, record < 1 ? "-"
                                        : Loc::TOr("communitypz.preview.record_value", "{0} · {1}",
                                                   Words::Turns(record), Words::RecordHolder(puzzle)));
  // Without votes an average would mean nothing, so words replace both numbers; the return keeps
  // the lines below from overwriting them.
  if (puzzle.RatingsCount < 1) {
    SetText(_view.interestValue, NoVotes());
    SetText(_view.difficultyValue, Unrated());
    return;
  }
  float score = _ratings.Difficulty(puzzle);
  SetText(_view.interestValue, Loc::TOr("communitypz.preview.interest_value", "{0} / 5 ({1})",
                                        Util::FormatDecimal(_ratings.Stars(puzzle)), CatalogRatings::Votes(puzzle)));
  SetText(_view.difficultyValue, Loc::TOr("communitypz.preview.difficulty_value", "{0} ({1})", DifficultyName(score),
                                          Util::OutOfFiveText(score)));
}

// Fingers don't hover over rows.
void CatalogPreview::OfferReport(const PuzzleData& puzzle) {
  constexpr Vec2 rightMiddle{1, 0.5f};
  constexpr float gap = 8;
  // The lambda keeps its own ReportTarget, made now, and holds no reference to the puzzle. Attach
  // is called for each puzzle shown, so that the button gets the current target.
  auto* report = ReportHoverButton::Attach(_view.youBox, [target = ReportTargetOf(puzzle)] { return target; },
                                           rightMiddle, rightMiddle, {-gap, 0});
  // The exchange stands last, so the flag is set only once the button and the text are both there.
  // After that the text is left alone; narrowing it again for each puzzle would shrink it step by
  // step.
  if (!report || !report->ButtonRect() || !_view.youBoxText || std::exchange(_mobileReportPlaced, true)) return;
  engine::Transform& text = _view.youBoxText->transform();
  // Moves the text's right edge in by the button's width and a gap on either side of it: 56 for a
  // button 40 wide.
  text.SetOffsets(text.OffsetMin(), text.OffsetMax() - Vec2{report->ButtonRect()->transform().Size().x + 2 * gap, 0});
}

}  // namespace features
