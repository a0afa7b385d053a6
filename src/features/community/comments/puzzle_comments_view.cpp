/*
 * Fills the comments window: the summary of a puzzle's ratings, the sort tabs and the comment
 * rows. Scores come in on the raw scale and are brought to five for stars, segments and figures,
 * while names and colours of difficulty go by level. A score of 0 means there is no rating, and is
 * shown as a dash, as unlit segments or by hiding the part.
 */
#include "features/community/comments/puzzle_comments_view.h"

#include "base/maths.h"
#include "engine/ui/layout_group.h"
#include "features/parts.h"

namespace features {
namespace {

using ui::Loc;
using Util = PuzzleSocialUtil;

// Every star gets the same score and its own index, from which StarFill works out how much of that
// star is filled.
void FillStars(const std::vector<Ref<Picture>>& stars, float interest) {
  int index = 0;
  for (Ref<Picture> star : stars) SetFill(star, Util::StarFill(Util::OutOfFive(interest), index++));
}

std::string ValueText(float score) { return score > 0 ? Util::FormatDecimal(Util::OutOfFive(score)) : "-"; }

}  // namespace

// Makes the row wide and high enough inside for a report button below the header. Sizes are only
// ever raised to a minimum, so calling it twice does not add the room twice.
void PuzzleCommentRowView::LeaveRoomForReport(Vec2 buttonSize) {
  constexpr float sideGap = 12, gapBelowHeader = 6, usualPadding = 12, usualHeader = 30;
  // A button 24 wide needs a right margin of 36; a larger one is kept.
  if (commentText) commentText->margins.right = std::max(commentText->margins.right, buttonSize.x + sideGap);
  auto* room = object().Get<engine::LayoutElement>();
  if (!room) return;
  auto* group = object().Get<engine::LineGroup>();
  Object* header = nameText ? nameText->object().Parent() : nullptr;
  // The larger of the wanted and the present height, since the header may not have been laid out
  // yet.
  float headerHeight = header ? std::max(engine::PreferredSize(header).y, header->transform().Size().y) : usualHeader;
  // Without a line group or a header the usual values give 12 + 30 + 6 = 48 above the button.
  float above = (group ? group->padding.top : usualPadding) + headerHeight + gapBelowHeader;
  room->min.y = std::max(room->min.y, above + buttonSize.y + ReportBottom);
}

Color PuzzleCommentsView::LevelColor(int level) const {
  if (levelColors.empty()) return {};
  // Negative levels take the first colour and levels past the end the last. The level is raised to
  // 0 before the cast, because a negative one would turn into a huge index.
  return levelColors[std::min(static_cast<std::size_t>(std::max(level, 0)), levelColors.size() - 1)];
}

// No comment count means it is not known yet: the figure is a dash, and the caption takes the form
// for 0.
void PuzzleCommentsView::RenderSummary(const PuzzleRatingSummary& summary, std::optional<int> comments) const {
  RenderInterest(summary);
  RenderDifficulty(summary);
  SetText(countValueText, comments ? std::to_string(*comments) : "-");
  SetText(countCaption, Util::PluralOr(comments.value_or(0), "commentspz.count", "commentaire", "commentaires"));
}

void PuzzleCommentsView::RenderInterest(const PuzzleRatingSummary& summary) const {
  bool hasVotes = summary.votes > 0;
  Write(interestValueText, ValueText(summary.interest), hasVotes ? interestValueColor : noVoteText);
  FillStars(interestStarFills, summary.interest);
  SetText(interestCaption, hasVotes ? Util::PluralOr(summary.votes, "commentspz.interest_votes", "Intérêt · {0} vote",
                                                     "Intérêt · {0} votes")
                                    : Loc::TOr("commentspz.no_votes", "Pas encore de vote"));
}

void PuzzleCommentsView::RenderDifficulty(const PuzzleRatingSummary& summary) const {
  constexpr int segments = 5;
  bool isRated = summary.difficulty > 0;
  int level = Util::DifficultyLevel(summary.difficulty), index = 0;
  // A rated puzzle lights at least one segment, even when its score rounds to 0; 3.6 out of five
  // lights 4.
  int lit = isRated ? std::clamp(base::Round(Util::OutOfFive(summary.difficulty)), 1, segments) : 0;
  Write(difficultyValueText, ValueText(summary.difficulty), isRated ? LevelColor(level) : noVoteText);
  for (Ref<Graphic> segment : difficultySegments) {
    // Each lit segment takes the colour of its own place, so the bar runs through the levels,
    // while the figure above takes the colour of the puzzle's level.
    SetColor(segment, index < lit ? LevelColor(index) : segmentOff);
    ++index;
  }
  SetText(difficultyCaption,
          isRated ? Loc::TOr("commentspz.difficulty_caption", "Difficulté · {0}", Util::DifficultyLabel(level))
                  : Loc::TOr("commentspz.difficulty", "Difficulté"));
}

// An index beyond the tabs leaves them all idle.
void PuzzleCommentsView::PaintSorts(std::size_t current) const {
  for (std::size_t i = 0; i < sorts.size(); ++i) {
    PuzzleBoxColors colors{tabIdleBackground, tabIdleBorder, tabIdleText};
    if (i == current) colors = {tabSelectedBackground, tabSelectedBorder, tabSelectedText};
    Util::PaintTab(sorts[i], colors, colors.text);
  }
}

// The caller supplies the author's name, so any replacement for an empty one has to be made before
// this.
void PuzzleCommentsView::FillRow(PuzzleCommentRowView& row, const net::PuzzleCommentInfo& comment,
                                 const std::string& author) const {
  SetText(row.nameText, author);
  // Cut by characters and not by bytes, so an accented first letter stays whole; an empty name
  // gives an empty initial.
  SetText(row.initialText, base::Upper(base::FromCharacters(base::Characters(author).substr(0, 1))));
  SetText(row.dateText, Util::AgeText(comment.ratedAt));
  SetText(row.commentText, comment.comment);
  SetActive(row.starsRoot, comment.interest > 0);
  FillStars(row.starFills, static_cast<float>(comment.interest));
  int level = Util::DifficultyLevel(static_cast<float>(comment.difficulty));
  // The pill is hidden without a difficulty rating, though its text and colours are still set
  // below.
  SetActive(row.difficultyPill, comment.difficulty > 0);
  SetBorder(row.difficultyPill, LevelColor(level));
  Write(row.difficultyText, Util::DifficultyLabel(level), LevelColor(level));
}

}  // namespace features
