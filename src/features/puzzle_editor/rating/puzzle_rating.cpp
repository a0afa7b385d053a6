/*
 * Shows a rating screen after a win and fills it in when the server has recorded the win or a
 * timeout has passed, whichever comes first. _shown is the screen in use, either the vote card or
 * the older panel, and is null while none is shown, so late replies are ignored. A submitted vote
 * goes to PuzzlePost.
 */
#include "features/puzzle_editor/rating/puzzle_rating.h"

#include "content/device/device_platform.h"
#include "features/puzzle_editor/editor_assets.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/tooltip/tooltip_manager.h"

namespace features {

using net::NetworkManager, ui::Loc;

void PuzzleRating::Wire() {
  WireScreen(ratingPanel);
  WhileAlive(NetworkManager::Instance().puzzles.OnPuzzleCompletionRecorded, &PuzzleRating::OnPuzzleCompletionRecorded);
}

void PuzzleRating::WireScreen(Ref<PuzzleRatingScreen> screen) {
  if (!screen) return;
  WhenClicked(screen->submitButton, *this, &PuzzleRating::OnRatingSubmitClicked);
  WhenClicked(screen->skipButton, *this, [this] { finished.Raise(); });
  WhenClicked(screen->commentsButton, *this, [this] { commentsWanted.Raise(_played); });
  if (ui::TooltipManager::Instance()) ui::TooltipManager::Instance()->RegisterBlocker(screen);
}

// Spawned at first use and then kept. Wire has run by then, so the new card's buttons are
// connected here.
Ref<PuzzleRatingScreen> PuzzleRating::EnsureVote() {
  if (_vote) return _vote;
  const PuzzlePlayScreenSO& screens = PuzzlePlayScreenSO::Load();
  Object* card = engine::Spawn(content::DevicePlatform::Pick(screens.votePrefab, screens.votePrefabMobile));
  _vote = card->Get<PuzzleRatingScreen>();
  WireScreen(_vote);
  return _vote;
}

void PuzzleRating::ShowRatingPanelWaiting(const core::PuzzleData& played, int turns) {
  // Must come before _shown changes, or the other screen could stay visible and the old timeout
  // would fill in the new one.
  Hide();
  _played = played;
  _turns = turns;
  _shown = PuzzlePlayScreenSO::Load().IsComplete() ? EnsureVote() : ratingPanel;
  if (!_shown) return;
  SetActive(_shown, true);
  _shown->ShowWaiting(played, turns);
  _ratingWaitRoutine.Restart(*this, RatingResponseTimeout());
}

void PuzzleRating::Hide() {
  _ratingWaitRoutine.Stop();
  SetActive(std::exchange(_shown, nullptr), false);
}

Sequence PuzzleRating::RatingResponseTimeout() {
  co_await engine::RealSeconds(ResponseTimeoutSec);
  if (_shown) _shown->Configure(_played, _turns, _shown->Assume(_played));
}

void PuzzleRating::OnPuzzleCompletionRecorded(const net::PuzzleCompletionEvent& completion) {
  // PuzzlePost may also deliver wins from earlier puzzles, whose records mustn't fill in this
  // screen.
  if (!_shown || completion.PuzzleId != _played.PuzzleId) return;
  _ratingWaitRoutine.Stop();
  // A reply after the timeout still counts and replaces the assumed completion.
  _shown->Configure(_played, _turns, completion);
}

void PuzzleRating::OnRatingSubmitClicked() {
  std::optional<PuzzleVote> vote = _shown ? _shown->Vote() : std::nullopt;
  if (!vote) return;
  // Returns without raising finished, so the player can submit the same vote again once connected.
  if (!NetworkManager::Instance().IsConnected())
    return ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.note", "Note non envoyée"),
                                       Loc::T("code.puzzleeditorui.note_non_envoyee_hors_ligne"));
  PuzzlePost::Instance().Rate(_played.PuzzleId, *vote);
  finished.Raise();
}

}  // namespace features
