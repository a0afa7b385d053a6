/*
 * Runs the vote card from waiting, through the server's or an assumed completion, to a vote ready
 * to send. The choices live in _stars and _difficulty, where 0 means none yet; the buttons write
 * them and RefreshVoteValues redraws the card from them. ShowWaiting must come before Configure
 * for each puzzle, because it clears what the last one left. Translated texts are written inside
 * functions handed to KeepTranslated, while choices and the comment are set outside, so that
 * writing the texts again doesn't reset them.
 */
#include "features/puzzle_editor/rating/vote_view.h"

#include <algorithm>
#include <cmath>

#include "base/maths.h"
#include "engine/text/rich_text.h"
#include "engine/ui/layout.h"
#include "features/community/puzzle_social_util.h"
#include "features/community/puzzle_words.h"
#include "features/parts.h"
#include "features/puzzle_editor/play/play_texts.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using core::PuzzleData, ui::Loc;

void PuzzleVoteView::Created() {
  // Half buttons stand for 0.5, 1.5 and so on, full ones for 1, 2 and so on. Difficulty goes up by
  // halves, so ten buttons reach 5. The order in the lists decides the value.
  WireChoices(starHalfButtons, _stars, 0.5f, 1);
  WireChoices(starFullButtons, _stars, 1, 1);
  WireChoices(difficultyButtons, _difficulty, 0.5f, 0.5f);
  if (!commentInput) return;
  commentInput->limit = PlayCommentMaxLength;
  WhileAlive(commentInput->changed, [this](const std::string& typed) {
    // One emoji can take two UTF-16 units, so a text within the field's own limit may still be too
    // long.
    SetText(commentInput, std::string(base::CutToUtf16(typed, PlayCommentMaxLength)));  // the field counts letters
    UpdateCommentCounter();
  });
}

void PuzzleVoteView::WireChoices(const std::vector<Ref<Button>>& buttons, float& choice, float first, float step) {
  for (float value = first; Ref<Button> button : buttons) {
    // The value is copied, so each button keeps its own while the loop goes on. The choice is held
    // by reference and must therefore be a member, which outlives this call.
    WhenClicked(button, *this, [this, &choice, value] {
      choice = value;
      ui::UiSfx::Replace(&ui::Sounds::ratingStar);
      RefreshVoteValues();
    });
    value += step;
  }
}

// --- its states -------------------------------------------------------------------------------------------------

void PuzzleVoteView::ShowWaiting(const PuzzleData& played, int turns) {
  SetActive(recordGroup, false);
  SetActive(newRecordPill, false);
  ShowControls(false);
  // BeginWith fills in only what is empty. Anything left from the previous puzzle would pass for
  // the player's own input and block an earlier vote from the server.
  SetText(commentInput, "");
  _stars = _difficulty = 0;
  ui::KeepTranslated(*this, [=, this] {
    WriteHeading(played, turns);
    SetOrHide(statusText, Loc::TOr("puzzleplay.vote.saving", "Enregistrement de ta victoire"));
    SetText(skipLabel, Loc::TOr("puzzleplay.vote.skip", "PASSER"));
    engine::RebuildLayout(window);
  });
}

void PuzzleVoteView::WriteHeading(const PuzzleData& played, int turns) {
  SetText(puzzleLineText,
          Loc::TOr("puzzleplay.vote.puzzle_by", "« {0} » par {1}", engine::EscapeRich(PlayTexts::PlayTitle(played)),
                   PlayTexts::GoldName(played.OwnerUsername)));
  SetText(turnsText, PlayTexts::TurnsCaps(turns));
}

// Adds the record known from the loaded puzzle, so that ShowRecord has a number and a name without
// the server's reply.
PuzzleVoteView::Completion PuzzleVoteView::Assume(const PuzzleData& played) const {
  Completion assumed = PuzzleRatingScreen::Assume(played);
  assumed.RecordTurns = played.RecordSolutionTurns;
  assumed.RecordHolder = played.RecordHolderUsername;
  return assumed;
}

// May run twice for one win, first with the assumed completion and then with the real one; the
// player's input survives through BeginWith.
void PuzzleVoteView::Configure(const PuzzleData& played, int turns, const Completion& completion) {
  bool canRate = CanRate(completion);
  // The line explains only the case of one's own puzzle. A vote that is blocked for another reason
  // leaves just the record and the button to continue.
  SetActive(statusText, IsOwn(completion));
  ShowControls(canRate);
  if (canRate) BeginWith(completion);
  ui::KeepTranslated(*this, [=, this] {
    WriteHeading(played, turns);
    ShowRecord(played, completion);
    SetText(statusText, Loc::TOr("puzzleplay.vote.own", "C'est ton puzzle : tu ne peux pas le noter toi-même."));
    SetText(skipLabel,
            canRate ? Loc::TOr("puzzleplay.vote.skip", "PASSER") : Loc::TOr("puzzleplay.vote.continue", "CONTINUER"));
    if (canRate) WriteControls(played, completion);
    // Comes last, since the layout depends on the lengths of the texts just written.
    engine::RebuildLayout(window);
  });
}

void PuzzleVoteView::ShowRecord(const PuzzleData& played, const Completion& completion) {
  bool isNew = completion.NewRecord;
  int record = RecordOf(completion), oldRecord = PuzzleWords::AbsoluteRecord(played);
  std::string holder = net::UnlessEmpty(completion.RecordHolder).value_or(played.OwnerUsername);
  // A new record is shown as a step from old to new, such as 7 to 5. Without an old one, or when
  // the loaded puzzle already has the new number, there is no step to show and the group is
  // hidden.
  SetActive(recordGroup, record >= 1 && (!isNew || (oldRecord >= 1 && oldRecord != record)));
  // For a new record this text takes the old number, without a name; the new number goes into
  // recordNewText.
  if (isNew || holder.empty())
    SetText(recordText, Loc::TOr("puzzleplay.vote.record_from", "record {0}", isNew ? oldRecord : record));
  else SetText(recordText, Loc::TOr("puzzleplay.vote.record_by", "record {0} par {1}", record, holder));
  SetText(recordNewText, std::to_string(record));
  for (Part part : std::initializer_list<Part>{recordArrow, recordNewText, newRecordPill}) SetActive(part, isNew);
}

void PuzzleVoteView::ShowControls(bool areShown) {
  for (Part part :
       std::initializer_list<Part>{interestGroup, difficultyGroup, commentGroup, commentsButton, submitButton})
    SetActive(part, areShown);
}

// An answer that comes late leaves alone what the player has given since.
void PuzzleVoteView::BeginWith(const Completion& before) {
  if (!Comment()) SetText(commentInput, net::OrEmpty(before.YourComment));
  UpdateCommentCounter();
  // An earlier interest of 70 comes back as 3.5 stars. A score of 0 stays 0, so the player still
  // has to choose.
  if (_stars <= 0) _stars = VoteScale::FromServerScale(before.YourInterest);
  if (_difficulty <= 0) _difficulty = VoteScale::FromServerScale(before.YourDifficulty);
}

void PuzzleVoteView::WriteControls(const PuzzleData& played, const Completion& completion) {
  for (int level = 0; Ref<Text> label : difficultyLevelLabels) SetText(label, VoteScale::DifficultyLevelName(level++));
  SetText(commentsButtonText, PuzzleSocialUtil::PluralOr(played.CommentsCount, "puzzleplay.vote.comments",
                                                         "{0} COMMENTAIRE", "{0} COMMENTAIRES"));
  SetText(submitLabel, completion.AlreadyRated ? Loc::TOr("puzzleplay.vote.update", "MODIFIER MA NOTE")
                                               : Loc::TOr("puzzleplay.vote.send", "ENVOYER MA NOTE"));
  // An average of 74 of 100 gives 37 and then 3.7. Unlike a single vote, it isn't rounded to
  // halves.
  float average = static_cast<float>(base::Round(played.RatingDifficulty / 2)) / 10;  // of five, to a tenth
  SetText(difficultyAverageText,
          Loc::TOr("puzzleplay.vote.diff_average", "Moyenne des joueurs : {0} / 5", VoteScale::FormatHalf(average)));
  SetActive(difficultyAverageText, played.RatingsCount > 0);
  RefreshVoteValues();
}

// --- the vote ---------------------------------------------------------------------------------------------------

std::optional<PuzzleVote> PuzzleVoteView::Vote() const {
  // Both choices are needed, since ToServerScale would turn a missing one into a score of 1.
  if (_stars <= 0 || _difficulty <= 0) return std::nullopt;
  // Difficulty comes first, as in PuzzleVote. Both are plain ints, so swapping them would still
  // compile.
  return PuzzleVote{VoteScale::ToServerScale(_difficulty), VoteScale::ToServerScale(_stars), Comment()};
}

void PuzzleVoteView::RefreshVoteValues() {
  RefreshStars();
  RefreshDifficulty();
  SetInteractable(submitButton, Vote().has_value());
  SetAlpha(submitGroup, Vote() ? 1 : 0.45f);
}

void PuzzleVoteView::RefreshStars() {
  for (int index = 0; Ref<Picture> star : starFills) SetFill(star, PuzzleSocialUtil::StarFill(_stars, index++));
  SetText(interestValueText,
          _stars > 0 ? Loc::TOr("puzzleplay.vote.value", "{0} / 5", VoteScale::FormatHalf(_stars)) : "");
  SetText(interestHintText, VoteScale::InterestWord(_stars));
}

void PuzzleVoteView::RefreshDifficulty() {
  constexpr Color otherLevel = ui::Rgb(0xAEB8DE);
  // Each segment is half a point and each level has two. At 2.5, five segments are lit, the last
  // with index 4 and so level 2, which is also what DifficultyLevel gives; bar, label and value
  // agree in colour.
  int level = VoteScale::DifficultyLevel(_difficulty), lit = base::Round(2 * _difficulty);
  for (int index = 0; Ref<Graphic> segment : difficultySegments) {
    SetColor(segment, index < lit ? LevelColor(index / 2) : segmentOff);
    ++index;
  }
  // Without a choice the level is -1, which equals no index, so every label keeps the colour of
  // the others.
  for (int index = 0; Ref<Text> label : difficultyLevelLabels)
    SetColor(label, index++ == level ? LevelColor(level) : otherLevel);
  if (level < 0)
    Write(difficultyValueText, Loc::TOr("puzzleplay.vote.diff.none", "Choisis un niveau"), PlayTexts::PlayDim);
  else
    Write(difficultyValueText,
          Loc::TOr("puzzleplay.vote.diff_value", "{0} / 5 · {1}", VoteScale::FormatHalf(_difficulty),
                   VoteScale::DifficultyLevelName(level)),
          LevelColor(level));
}

void PuzzleVoteView::UpdateCommentCounter() {
  // Counts in the same unit in which Created cuts the text, so the counter agrees with the limit.
  // A missing field counts as 0.
  SetText(commentCounter, base::Format("{0} / {1}", base::Utf16Length(Comment().value_or("")), PlayCommentMaxLength));
}

Color PuzzleVoteView::LevelColor(int level) const {
  // The cast turns -1 into a huge index, so the one check covers negative levels as well as those
  // beyond the configured colours; both become white.
  auto index = static_cast<std::size_t>(level);
  return index < difficultyColors.size() ? difficultyColors[index] : ui::Rgb(0xFFFFFF);
}

// --- its scale --------------------------------------------------------------------------------------------------

float VoteScale::FromServerScale(int score) {
  return score < 1 ? 0 : std::clamp(static_cast<float>(base::Round(score / 10.0)) / 2, 0.5f, 5.0f);
}

int VoteScale::ToServerScale(float shown) { return std::clamp(base::Round(shown * 20), 1, 100); }

// Rounding up puts 3.5 in level 3 together with 4.
int VoteScale::DifficultyLevel(float shown) {
  return shown <= 0 ? -1 : std::clamp(static_cast<int>(std::ceil(shown)) - 1, 0, 4);
}

// Anything outside 0 to 3 gets the last name, even -1, so callers must handle a missing choice
// first, as RefreshDifficulty does.
std::string VoteScale::DifficultyLevelName(int level) {
  if (level == 0) return Loc::TOr("puzzleplay.vote.diff.0", "Facile");
  if (level == 1) return Loc::TOr("puzzleplay.vote.diff.1", "Moyen");
  if (level == 2) return Loc::TOr("puzzleplay.vote.diff.2", "Corsé");
  if (level == 3) return Loc::TOr("puzzleplay.vote.diff.3", "Difficile");
  return Loc::TOr("puzzleplay.vote.diff.4", "Extrême");
}

std::string VoteScale::InterestWord(float stars) {
  // Checked from the top down, so each limit needs only its lower end: 2.5 and 3 stop at the same
  // line.
  if (stars <= 0) return Loc::TOr("puzzleplay.vote.interest.none", "Clique une étoile");
  if (stars >= 4.5f) return Loc::TOr("puzzleplay.vote.interest.4", "Génial");
  if (stars >= 3.5f) return Loc::TOr("puzzleplay.vote.interest.3", "Très bon");
  if (stars >= 2.5f) return Loc::TOr("puzzleplay.vote.interest.2", "Sympa");
  if (stars >= 1.5f) return Loc::TOr("puzzleplay.vote.interest.1", "Bof");
  return Loc::TOr("puzzleplay.vote.interest.0", "Pas pour moi");
}

std::string VoteScale::FormatHalf(float shown) { return ui::CultureInUse().Number(shown, "0.#"); }

}  // namespace features
