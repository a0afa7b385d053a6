#pragma once
// After a puzzle of the community was won and reported: waits for the server's word on it, then asks for a vote.

#include "features/puzzle_editor/editor_part.h"
#include "features/puzzle_editor/rating/rating_screen.h"

namespace features {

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
  void OnPuzzleError(const net::Text& code, const net::Text& message);

  Ref<PuzzleRatingScreen> _vote, _shown;
  core::PuzzleData _played;
  int _turns = 0;
  bool _isVoteUnanswered = false;
  engine::SequenceHandle _ratingWaitRoutine;
};

}  // namespace features
