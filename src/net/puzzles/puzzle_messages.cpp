/*
 * Turns puzzle messages from the server into the channel's events. The constructor registers the
 * handlers with the dispatcher in four groups. A typical handler writes a log line and then raises
 * the matching event with what the message held. Nothing is kept between messages and no answer is
 * matched to its request, so listeners have to go by the ids they are given. The handlers hold
 * `this`, so the channel must stay where it is for as long as the dispatcher can call them.
 */
#include "base/log.h"
#include "base/text.h"
#include "core/model/puzzle_data.h"
#include "net/connection/dispatcher.h"
#include "net/hooks.h"
#include "net/puzzles/puzzle_channel.h"

namespace net {
namespace {

using base::Format;
using base::LogInfo;

// A message may come without its puzzle. This covers the log line only: the events still pass the
// null pointer on, so their listeners must check it.
std::string IdOf(const base::Shared<core::PuzzleData>& puzzle) { return puzzle ? puzzle->PuzzleId : ""; }

// "more" says whether there is a cursor at all, so a cursor that is present but empty would count
// as more.
std::string SizeOf(const PuzzleListPage& page) {
  return Format("{0} puzzles (append={1}, more={2})", page.Puzzles.size(), page.AppendToList,
                page.NextCursor.has_value());
}

}  // namespace

// The campaign handler keeps a reference to `screens` beyond this call, so the hooks must live as
// long as the handlers do.
PuzzleChannel::PuzzleChannel(Connection& server, Dispatcher& dispatcher, ScreenHooks& screens) : _server(server) {
  ListenToOwn(dispatcher);
  ListenToCommunity(dispatcher);
  ListenToNotifications(dispatcher);
  ListenToCampaigns(dispatcher, screens);
}

void PuzzleChannel::ListenToOwn(Dispatcher& dispatcher) {
  dispatcher.On<PuzzleSubmitted>([this](const PuzzleSubmitted& puzzle) {
    // `OrEmpty` serves the log text only. The event is given the id as it came.
    LogInfo("[Puzzle] Submitted ok: " + OrEmpty(puzzle.puzzleId));
    OnPuzzleSubmitted.Raise(puzzle.puzzleId, puzzle.updatedAt);
  });
  // Takes the page by mutable reference to clear the sort before listeners see it:
  // `SendGetMyPuzzles` sends no sort, so none is reported for this list.
  dispatcher.On<MyPuzzles>([this](MyPuzzles& page) {
    LogInfo("[Puzzle] Received " + SizeOf(page));
    page.AppliedSort.reset();
    OnMyPuzzlesReceived.Raise(page);
  });
  dispatcher.On<Puzzle>([this](const Puzzle& told) {
    LogInfo("[Puzzle] Loaded: " + IdOf(told.puzzle));
    OnPuzzleReceived.Raise(told.puzzle);
  });
  dispatcher.On<PuzzleDeleted>([this](const PuzzleDeleted& puzzle) {
    LogInfo("[Puzzle] Deleted: " + OrEmpty(puzzle.puzzleId));
    OnPuzzleDeleted.Raise(puzzle.puzzleId);
  });
  dispatcher.On<PuzzleDuplicated>([this](const PuzzleDuplicated& copy) {
    LogInfo("[Puzzle] Duplicated " + OrEmpty(copy.sourcePuzzleId) + " → " + IdOf(copy.puzzle));
    OnPuzzleDuplicated.Raise(copy.sourcePuzzleId, copy.puzzle);
  });
  dispatcher.On<PuzzlePublished>([this](const PuzzlePublished& puzzle) {
    LogInfo("[Puzzle] Published: " + OrEmpty(puzzle.puzzleId));
    OnPuzzlePublished.Raise(puzzle.puzzleId, puzzle.publishedAt);
  });
  dispatcher.On<PuzzleHidden>([this](const PuzzleHidden& puzzle) {
    LogInfo("[Puzzle] Hidden: " + OrEmpty(puzzle.puzzleId));
    OnPuzzleHidden.Raise(puzzle.puzzleId);
  });
  dispatcher.On<PuzzleError>([this](const PuzzleError& error) {
    base::LogWarning("[Puzzle] Error " + OrEmpty(error.code) + ": " + OrEmpty(error.message));
    OnPuzzleError.Raise(error);
  });
}

void PuzzleChannel::ListenToCommunity(Dispatcher& dispatcher) {
  dispatcher.On<PublicPuzzles>([this](const PublicPuzzles& page) {
    LogInfo("[Puzzle] Public catalog: " + SizeOf(page));
    OnPublicPuzzlesReceived.Raise(page);
  });
  dispatcher.On<PuzzleCompletionEvent>([this](const PuzzleCompletionEvent& win) {
    LogInfo(Format("[Puzzle] Completion recorded: {0} (first={1}, status={2}, eligibleRating={3}, blockedReason={4})",
                   OrEmpty(win.PuzzleId), win.FirstCompletion, OrEmpty(win.NewStatus), win.EligibleForRating,
                   OrEmpty(win.RatingBlockedReason)));
    OnPuzzleCompletionRecorded.Raise(win);
  });
  dispatcher.On<PuzzleRatingRecorded>([this](const PuzzleRatingRecorded& rating) {
    LogInfo(Format("[Puzzle] Rating recorded: {0} ({1} ratings)", OrEmpty(rating.puzzleId), rating.ratingsCount));
    OnPuzzleRatingRecorded.Raise(rating);
  });
  dispatcher.On<PuzzleComments>(
      [this](const PuzzleComments& said) { OnPuzzleCommentsReceived.Raise(said.puzzleId, said.comments); });
}

void PuzzleChannel::ListenToNotifications(Dispatcher& dispatcher) {
  // One page raises two events, the list first and then the count, so whoever shows just the count
  // needn't listen for pages.
  dispatcher.On<PuzzleNotifications>([this](const PuzzleNotifications& page) {
    OnPuzzleNotificationsReceived.Raise(page.notifications, page.unreadCount, page.nextCursor);
    OnPuzzleNotificationUnreadChanged.Raise(page.unreadCount);
  });
  dispatcher.On<PuzzleNotification>([this](const PuzzleNotification& pushed) {
    // A push without a notification is dropped. The unread count isn't raised here, so a listener
    // that shows it must count the pushed one itself.
    if (pushed.notification) OnPuzzleNotificationPushed.Raise(*pushed.notification);
  });
  // The request names no single notification, so its confirmation means that none is left unread,
  // whatever the message holds.
  dispatcher.On<PuzzleNotificationsRead>([this](const auto&) { OnPuzzleNotificationUnreadChanged.Raise(0); });
}

void PuzzleChannel::ListenToCampaigns(Dispatcher& dispatcher, ScreenHooks& screens) {
  // The dispatcher gets the event itself here instead of a handler, as there is nothing to log or
  // change on the way.
  dispatcher.Raise(OnPuzzleCampaign);
  dispatcher.OnGuarded<PuzzleMilestoneClaimed>([this, &screens](const PuzzleMilestoneClaimed& claim) {
    // The reward plays only for a claim that succeeded, but the event is raised for a failed one
    // too, so listeners must look at `claimed`.
    if (claim.claimed) screens.PlayRewardClaim();
    OnPuzzleMilestoneClaimed.Raise(claim);
  });
}

}  // namespace net
