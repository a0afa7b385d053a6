#pragma once
// After a puzzle of the community was won and reported: waits for the server's word on it, then asks for a vote.

#include "core/model/puzzle_data.h"
#include "engine/ui/input_field.h"
#include "features/puzzle_editor/editor_part.h"
#include "features/puzzle_editor/puzzle_post.h"

namespace features {

// What the vote card and the older rating panel have in common: they wait, then ask, then have a vote to send.
class PuzzleRatingScreen : public Component {
 public:
  using Completion = net::PuzzleCompletionEvent;

  Ref<Button> submitButton, skipButton, commentsButton;
  Ref<Text> submitLabel;
  Ref<engine::InputField> commentInput;
  FIELDS(PuzzleRatingScreen, submitButton, submitLabel, skipButton, commentsButton, commentInput)

  virtual void ShowWaiting(const core::PuzzleData& played, int turns) = 0;
  virtual void Configure(const core::PuzzleData& played, int turns, const Completion& completion) = 0;
  virtual std::optional<PuzzleVote> Vote() const = 0;  // none while a choice is missing
  // What is taken for granted when the server doesn't answer.
  virtual Completion Assume(const core::PuzzleData& played) const {
    return {.PuzzleId = played.PuzzleId, .EligibleForRating = true, .BestSolutionTurns = played.BestSolutionTurns};
  }

 protected:
  static bool IsOwn(const Completion& completion) { return completion.RatingBlockedReason == "own_puzzle"; }
  static bool CanRate(const Completion& completion) { return !IsOwn(completion) && completion.EligibleForRating; }
  static int RecordOf(const Completion& completion) {  // below 1: none
    return completion.RecordTurns >= 1 ? completion.RecordTurns : completion.BestSolutionTurns;
  }
  net::Text Comment() const { return commentInput ? net::UnlessEmpty(commentInput->text) : net::Text(); }
};

class PuzzleRating : public EditorPart {
 public:
  static constexpr float ResponseTimeoutSec = 5;

  Ref<PuzzleRatingScreen> ratingPanel;  // the older one
  FIELDS(PuzzleRating, ratingPanel)

  void ShowRatingPanelWaiting(const core::PuzzleData& played, int turns);
  void Hide();

  base::Event<> finished;  // with a vote or without
  base::Event<const core::PuzzleData&> commentsWanted;

 private:
  void Wire() override;
  void WireScreen(Ref<PuzzleRatingScreen> screen);
  Ref<PuzzleRatingScreen> EnsureVote();
  Sequence RatingResponseTimeout();
  void OnPuzzleCompletionRecorded(const net::PuzzleCompletionEvent& completion);
  void OnRatingSubmitClicked();

  Ref<PuzzleRatingScreen> _vote, _shown;
  core::PuzzleData _played;
  int _turns = 0;
  engine::SequenceHandle _ratingWaitRoutine;
};

}  // namespace features
