/*
 * Carries the puzzle requests to the server and reports the answers as events. Send methods return
 * nothing, so a caller connects to the matching event first and then sends. Apart from its events
 * the channel holds just the connection: it keeps no puzzles, and several answers name their
 * puzzle so that a subscriber can tell which one is meant.
 */
#pragma once
// The player's own puzzles, those of the community, and the campaigns. An absent text is left out of a request; an
// empty one is sent.

#include "base/event.h"
#include "core/model/puzzle_data.h"
#include "net/connection/connection.h"
#include "net/wire/puzzle_records.h"

namespace net {

class ScreenHooks;

class PuzzleChannel {
 public:
  PuzzleChannel(Connection& server, Dispatcher& dispatcher, ScreenHooks& screens);

  void SendSubmitPuzzle(const core::PuzzleData& puzzle);  // saves a new or changed one
  // Called bare, it asks for 25 puzzles, and the absent cursor and search are left out. A search
  // text that is empty but present is sent.
  void SendGetMyPuzzles(int limit = 25, const Text& cursor = {}, const Text& search = {});
  // Requests that need nothing but a puzzle id share SendAbout and differ in the action name
  // alone.
  void SendGetPuzzle(const std::string& puzzleId) { SendAbout("getPuzzle", puzzleId); }
  void SendDeletePuzzle(const std::string& puzzleId) { SendAbout("deletePuzzle", puzzleId); }
  void SendDuplicatePuzzle(const std::string& puzzleId) { SendAbout("duplicatePuzzle", puzzleId); }
  void SendPublishPuzzle(const std::string& puzzleId) { SendAbout("publishPuzzle", puzzleId); }
  void SendHidePuzzle(const std::string& puzzleId) { SendAbout("hidePuzzle", puzzleId); }

  // The defaults narrow nothing down, so a caller sets just what matters: {.sort = "new",
  // .hideSolved = true} still has limit 25 and any number of turns.
  struct Search {
    Text search;
    int limit = 25;
    Text cursor;
    Text statusFilter;  // "Published", "Validated", or empty for both
    int maxTurns = 0;   // 0: any number
    Texts pawnIds;      // champions that take part
    Text sort;          // "popular", "trending", "new", "hard", "gems" or "express"
    bool hideSolved = false;
  };
  void SendGetPublicPuzzles(const Search& search);
  void SendPuzzleCompletion(const std::string& puzzleId, int turns,
                            const List<core::PuzzleSolutionTurnData>& solution = {});
  // Two neighbouring ints, difficulty first, so swapped arguments would compile: 80, 20 means
  // difficulty 80 and interest 20.
  void SendPuzzleRating(const std::string& puzzleId, int difficulty, int interest,
                        const Text& comment = {});  // 1 to 100
  void SendGetPuzzleComments(const std::string& puzzleId) { SendAbout("getPuzzleComments", puzzleId); }
  void SendGetPuzzleNotifications(int limit = 30, const Text& beforeNotifId = {});
  void SendMarkPuzzleNotificationsRead();

  void GetPuzzleCampaign(const Text& campaignId);
  void ClaimPuzzleMilestone(const std::string& campaignId, int stars);

  base::Event<const Text& /*puzzleId*/, const Text& /*updatedAt*/> OnPuzzleSubmitted;
  // Both carry the same kind of page, so the choice of event is what tells the player's own
  // puzzles from the public ones.
  base::Event<const PuzzleListPage&> OnMyPuzzlesReceived, OnPublicPuzzlesReceived;
  base::Event<const base::Shared<core::PuzzleData>&> OnPuzzleReceived;
  base::Event<const Text& /*puzzleId*/> OnPuzzleDeleted, OnPuzzleHidden;
  // The id is that of the puzzle that was copied; the new one comes as data.
  base::Event<const Text& /*sourcePuzzleId*/, const base::Shared<core::PuzzleData>& /*copy*/> OnPuzzleDuplicated;
  base::Event<const Text& /*puzzleId*/, const Text& /*publishedAt*/> OnPuzzlePublished;
  base::Event<const PuzzleError&> OnPuzzleError;

  base::Event<const PuzzleCompletionEvent&> OnPuzzleCompletionRecorded;
  base::Event<const PuzzleRatingRecorded&> OnPuzzleRatingRecorded;
  base::Event<const std::string& /*puzzleId*/, const std::vector<PuzzleCommentInfo>&> OnPuzzleCommentsReceived;
  base::Event<const std::vector<PuzzleNotificationInfo>&, int /*unread*/, const Text& /*nextCursor*/>
      OnPuzzleNotificationsReceived;
  base::Event<const PuzzleNotificationInfo&> OnPuzzleNotificationPushed;
  // Carries the count alone, for when no list comes with it.
  base::Event<int /*unread*/> OnPuzzleNotificationUnreadChanged;

  base::Event<const PuzzleCampaignInfo&> OnPuzzleCampaign;
  base::Event<const PuzzleMilestoneClaimed&> OnPuzzleMilestoneClaimed;

 private:
  void SendAbout(std::string_view action, const std::string& puzzleId);
  void ListenToOwn(Dispatcher& dispatcher);
  void ListenToCommunity(Dispatcher& dispatcher);
  void ListenToNotifications(Dispatcher& dispatcher);
  // The screens are not kept as a member, so they have to be handed in here.
  void ListenToCampaigns(Dispatcher& dispatcher, ScreenHooks& screens);

  // Not owned: the connection must outlive the channel, which NetworkManager ensures by declaring
  // it earlier.
  Connection& _server;
};

}  // namespace net
