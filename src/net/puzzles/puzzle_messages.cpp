#include "base/log.h"
#include "base/text.h"
#include "core/model/puzzle_data.h"
#include "net/connection/dispatcher.h"
#include "net/hooks.h"
#include "net/puzzles/puzzle_channel.h"
#include "net/wire/answers.h"

namespace net {
namespace {

using base::Format;
using base::LogInfo;

std::string IdOf(const base::Shared<core::PuzzleData>& puzzle) {
  return puzzle ? puzzle->PuzzleId : "";
}

PuzzleListPage PageOf(const ServerMessage& message) {
  return {.Puzzles = OrEmpty(message.puzzles),
          .NextCursor = message.nextCursor,
          .AppendToList = message.appendToList,
          .AppliedSearch = message.appliedSearch};
}

std::string SizeOf(const PuzzleListPage& page) {
  return Format("{0} puzzles (append={1}, more={2})", page.Puzzles.size(), page.AppendToList,
                page.NextCursor.has_value());
}

PuzzleCompletionEvent CompletionOf(const ServerMessage& message) {
  return {.PuzzleId = message.puzzleId,
          .FirstCompletion = message.firstCompletion,
          .NewStatus = message.newStatus,
          .CompletionsCount = message.completionsCount,
          .EligibleForRating = message.eligibleForRating,
          .RatingBlockedReason = message.ratingBlockedReason,
          .AlreadyRated = message.alreadyRated,
          .BestSolutionTurns = message.bestSolutionTurns,
          .YourDifficulty = message.yourDifficulty,
          .YourInterest = message.yourInterest,
          .YourComment = message.yourComment,
          .NewRecord = message.newRecord,
          .RecordTurns = message.recordTurns,
          .RecordHolder = message.recordHolder};
}

}  // namespace

PuzzleChannel::PuzzleChannel(Connection& server, Dispatcher& dispatcher, ScreenHooks& screens) : _server(server) {
  ListenToOwn(dispatcher);
  ListenToCommunity(dispatcher);
  ListenToNotifications(dispatcher);
  ListenToCampaigns(dispatcher, screens);
}

void PuzzleChannel::ListenToOwn(Dispatcher& dispatcher) {
  dispatcher.On("puzzleSubmitted", [this](const ServerMessage& message) {
    LogInfo("[Puzzle] Submitted ok: " + OrEmpty(message.puzzleId));
    OnPuzzleSubmitted.Raise(message.puzzleId, message.updatedAt);
  });
  dispatcher.On("myPuzzles", [this](const ServerMessage& message) {
    PuzzleListPage page = PageOf(message);
    LogInfo("[Puzzle] Received " + SizeOf(page));
    OnMyPuzzlesReceived.Raise(page);
  });
  dispatcher.On("puzzle", [this](const ServerMessage& message) {
    LogInfo("[Puzzle] Loaded: " + IdOf(message.puzzle));
    OnPuzzleReceived.Raise(message.puzzle);
  });
  dispatcher.On("puzzleDeleted", [this](const ServerMessage& message) {
    LogInfo("[Puzzle] Deleted: " + OrEmpty(message.puzzleId));
    OnPuzzleDeleted.Raise(message.puzzleId);
  });
  dispatcher.On("puzzleDuplicated", [this](const ServerMessage& message) {
    LogInfo("[Puzzle] Duplicated " + OrEmpty(message.sourcePuzzleId) + " → " + IdOf(message.puzzle));
    OnPuzzleDuplicated.Raise(message.sourcePuzzleId, message.puzzle);
  });
  dispatcher.On("puzzlePublished", [this](const ServerMessage& message) {
    LogInfo("[Puzzle] Published: " + OrEmpty(message.puzzleId));
    OnPuzzlePublished.Raise(message.puzzleId, message.publishedAt);
  });
  dispatcher.On("puzzleHidden", [this](const ServerMessage& message) {
    LogInfo("[Puzzle] Hidden: " + OrEmpty(message.puzzleId));
    OnPuzzleHidden.Raise(message.puzzleId);
  });
  dispatcher.On("puzzleError", [this](const ServerMessage& message) {
    base::LogWarning("[Puzzle] Error " + OrEmpty(message.code) + ": " + OrEmpty(message.message));
    OnPuzzleError.Raise(message.code, message.message);
  });
}

void PuzzleChannel::ListenToCommunity(Dispatcher& dispatcher) {
  dispatcher.On("publicPuzzles", [this](const ServerMessage& message) {
    PuzzleListPage page = PageOf(message);
    page.AppliedSort = message.appliedSort;
    LogInfo("[Puzzle] Public catalog: " + SizeOf(page));
    OnPublicPuzzlesReceived.Raise(page);
  });
  dispatcher.On("puzzleCompletionRecorded", [this](const ServerMessage& message) {
    LogInfo(Format("[Puzzle] Completion recorded: {0} (first={1}, status={2}, eligibleRating={3}, blockedReason={4})",
                   OrEmpty(message.puzzleId), message.firstCompletion, OrEmpty(message.newStatus),
                   message.eligibleForRating, OrEmpty(message.ratingBlockedReason)));
    OnPuzzleCompletionRecorded.Raise(CompletionOf(message));
  });
  dispatcher.On("puzzleRatingRecorded", [this](const ServerMessage& message) {
    LogInfo(Format("[Puzzle] Rating recorded: {0} ({1} ratings)", OrEmpty(message.puzzleId), message.ratingsCount));
    OnPuzzleRatingRecorded.Raise(message.puzzleId, message.ratingsCount, message.ratingDifficulty,
                                 message.ratingInterest);
  });
  dispatcher.On("puzzleComments", [this](const ServerMessage& message) {
    OnPuzzleCommentsReceived.Raise(OrEmpty(message.puzzleId), OrEmpty(message.comments));
  });
}

void PuzzleChannel::ListenToNotifications(Dispatcher& dispatcher) {
  dispatcher.On("puzzleNotifications", [this](const ServerMessage& message) {
    OnPuzzleNotificationsReceived.Raise(OrEmpty(message.notifications), message.unreadCount, message.nextCursor);
    OnPuzzleNotificationUnreadChanged.Raise(message.unreadCount);
  });
  dispatcher.On("puzzleNotification", [this](const ServerMessage& message) {
    if (message.notification) OnPuzzleNotificationPushed.Raise(*message.notification);
  });
  dispatcher.On("puzzleNotificationsRead",
                [this](const ServerMessage&) { OnPuzzleNotificationUnreadChanged.Raise(0); });
}

void PuzzleChannel::ListenToCampaigns(Dispatcher& dispatcher, ScreenHooks& screens) {
  dispatcher.On("puzzleCampaign", [this](const ServerMessage& message) {
    if (auto campaign = Dispatcher::ReadAnswer<PuzzleCampaignInfo>(message)) OnPuzzleCampaign.Raise(*campaign);
  });
  dispatcher.OnAnswer<PuzzleMilestoneClaim>(
      "puzzleMilestoneClaimed", [this, &screens](const ServerMessage&, const PuzzleMilestoneClaim& claim) {
        if (claim.claimed) screens.PlayRewardClaim();
        OnPuzzleMilestoneClaimed.Raise(claim.campaignId, claim.stars, claim.claimed, claim.goldEarned, claim.xpEarned,
                                       claim.chestCount);
      });
}

}  // namespace net
