/*
 * Describes the messages about puzzles, from listing, publishing and rating them to milestones and
 * sprint results. Where messages share their keys, a base such as `PuzzleListPage`, `OfPuzzle` or
 * `SprintStanding` holds the fields and their description; the derived record adds its `type`, and
 * further fields through FIELDS_AFTER. Failures come as `PuzzleError` or `SprintError`, whose
 * `mayTryAgain` separates a failing server from a refusal. The last two structs have neither
 * `type` nor FIELDS and so can't be sent as messages.
 */
#pragma once
// The puzzle community, campaigns and sprints.

#include "base/shared.h"
#include "net/wire/absent.h"
#include "net/wire/prizes.h"

namespace core {
// Declared here without their headers. A std::vector may be a member while its element type is
// incomplete, but code that makes, copies or destroys such a record must include the full
// definition first.
struct PuzzleData;
struct SprintLeaderboardEntry;
}  // namespace core

namespace net {

struct PuzzleNotificationInfo {
  std::string id;
  std::string type;
  std::string title;
  std::string body;
  std::string puzzleId;
  std::string fromUsername;
  std::string createdAt;
  bool read = false;
  FIELDS(PuzzleNotificationInfo, id, type, title, body, puzzleId, fromUsername, createdAt, read)
};

struct PuzzleCommentInfo {
  std::string userId;
  std::string username;
  std::string comment;
  int difficulty = 0;
  int interest = 0;
  std::string ratedAt;
  FIELDS(PuzzleCommentInfo, userId, username, comment, difficulty, interest, ratedAt)
};

struct PuzzleListPage {
  std::vector<core::PuzzleData> Puzzles;
  Text NextCursor;  // absent on the last page
  bool AppendToList = false;
  Text AppliedSearch;
  Text AppliedSort;  // of the community's
  FIELDS(PuzzleListPage, Puzzles, NextCursor, AppendToList, AppliedSearch, AppliedSort)
};
// Inherits the description along with the fields, so the type is all that sets it apart from
// `PublicPuzzles`. A field of its own would need FIELDS_AFTER, as in `SprintResultSaved`.
struct MyPuzzles : PuzzleListPage {
  static constexpr std::string_view type = "myPuzzles";
};
struct PublicPuzzles : PuzzleListPage {
  static constexpr std::string_view type = "publicPuzzles";
};

struct PuzzleCompletionEvent {
  static constexpr std::string_view type = "puzzleCompletionRecorded";
  Text PuzzleId;
  bool FirstCompletion = false;
  Text NewStatus;
  int CompletionsCount = 0;
  bool EligibleForRating = false;
  Text RatingBlockedReason;
  bool AlreadyRated = false;
  int BestSolutionTurns = 0;
  int YourDifficulty = 0;
  int YourInterest = 0;
  Text YourComment;
  bool NewRecord = false;
  int RecordTurns = 0;
  Text RecordHolder;
  FIELDS(PuzzleCompletionEvent, PuzzleId, FirstCompletion, EligibleForRating, AlreadyRated, NewRecord, NewStatus,
         RatingBlockedReason, YourComment, RecordHolder, CompletionsCount, BestSolutionTurns, YourDifficulty,
         YourInterest, RecordTurns)
};

// --- what authors and solvers are told ----------------------------------------------------------------

struct PuzzleSubmitted {
  static constexpr std::string_view type = "puzzleSubmitted";
  Text puzzleId;
  Text updatedAt;
  FIELDS(PuzzleSubmitted, puzzleId, updatedAt)
};

struct PuzzlePublished {
  static constexpr std::string_view type = "puzzlePublished";
  Text puzzleId;
  Text publishedAt;
  FIELDS(PuzzlePublished, puzzleId, publishedAt)
};

struct OfPuzzle {
  Text puzzleId;
  FIELDS(OfPuzzle, puzzleId)
};
struct PuzzleHidden : OfPuzzle {
  static constexpr std::string_view type = "puzzleHidden";
};
struct PuzzleDeleted : OfPuzzle {
  static constexpr std::string_view type = "puzzleDeleted";
};

struct Puzzle {
  static constexpr std::string_view type = "puzzle";
  base::Shared<core::PuzzleData> puzzle;
  FIELDS(Puzzle, puzzle)
};

struct PuzzleDuplicated {
  static constexpr std::string_view type = "puzzleDuplicated";
  Text sourcePuzzleId;
  base::Shared<core::PuzzleData> puzzle;  // the copy
  FIELDS(PuzzleDuplicated, sourcePuzzleId, puzzle)
};

// `MayAnswer` lets an error without an action match any request, since nothing tells which one
// failed. With an action of, say, "publish" it matches "publish" and no other request; the
// comparison is exact.
struct PuzzleError {
  static constexpr std::string_view type = "puzzleError";
  Text message;  // in the player's language
  Text code;
  Text action;               // the request that it answers; not every server tells
  // False at default and then left out, so an error that doesn't bring this key counts as a
  // refusal.
  bool mayTryAgain = false;  // the server failed, and has refused nothing
  FIELDS(PuzzleError, message, code, action, mayTryAgain)

  bool MayAnswer(std::string_view request) const { return IsEmpty(action) || action == request; }
};

struct PuzzleRatingRecorded {
  static constexpr std::string_view type = "puzzleRatingRecorded";
  Text puzzleId;
  int ratingsCount = 0;
  float ratingDifficulty = 0;
  float ratingInterest = 0;
  FIELDS(PuzzleRatingRecorded, puzzleId, ratingsCount, ratingDifficulty, ratingInterest)
};

struct PuzzleComments {
  static constexpr std::string_view type = "puzzleComments";
  std::string puzzleId;
  std::vector<PuzzleCommentInfo> comments;  // the latest first
  FIELDS(PuzzleComments, puzzleId, comments)
};

struct PuzzleNotifications {
  static constexpr std::string_view type = "puzzleNotifications";
  Text nextCursor;  // absent on the last page
  int unreadCount = 0;
  std::vector<PuzzleNotificationInfo> notifications;
  FIELDS(PuzzleNotifications, nextCursor, unreadCount, notifications)
};

struct PuzzleNotification {
  static constexpr std::string_view type = "puzzleNotification";
  // Optional, so a reader has to test it before use: the message can come without the key.
  std::optional<PuzzleNotificationInfo> notification;
  FIELDS(PuzzleNotification, notification)
};

struct PuzzleNotificationsRead : NoKeys {
  static constexpr std::string_view type = "puzzleNotificationsRead";
};

// --- campaigns ----------------------------------------------------------------------------------------

struct PuzzleCampaignMilestoneInfo : Prizes {
  // Also names the milestone: `pendingMilestones` and `claimedMilestones` list these totals, not
  // positions in `milestones`.
  int stars = 0;  // the total that reaches it
  int chestCount = 0;
  FIELDS_AFTER(Prizes, PuzzleCampaignMilestoneInfo, stars, chestCount)
};

struct PuzzleCampaignInfo {
  static constexpr std::string_view type = "puzzleCampaign";
  static constexpr bool writesDefaults = true;
  std::string campaignId;
  // Written also when false, thanks to `writesDefaults`, so an unknown campaign gets an explicit
  // answer with its `campaignId`.
  bool found = false;
  std::string displayName;
  std::vector<std::string> puzzleIds;
  int maxStars = 0;
  std::string metric;                  // "completions" counts solved levels instead of stars
  // With milestones at 10, 20 and 30 stars, a player who has 25 and has claimed the first has 20
  // here and 10 in `claimedMilestones`.
  std::vector<int> pendingMilestones;  // reached and not yet claimed, by their stars
  std::vector<int> claimedMilestones;
  std::vector<PuzzleCampaignMilestoneInfo> milestones;

  // Ignores case, and an empty or unknown metric means stars.
  bool CountsCompletions() const;
  FIELDS(PuzzleCampaignInfo, campaignId, found, displayName, puzzleIds, maxStars, metric, pendingMilestones,
         claimedMilestones, milestones)
};

struct PuzzleMilestoneClaimed {
  static constexpr std::string_view type = "puzzleMilestoneClaimed";
  static constexpr bool writesDefaults = true;
  std::string campaignId;
  // Together with `campaignId` this tells which milestone is meant, as a campaign can have
  // several.
  int stars = 0;
  bool claimed = false;
  int goldEarned = 0;
  int xpEarned = 0;
  int chestCount = 0;
  FIELDS(PuzzleMilestoneClaimed, campaignId, stars, claimed, goldEarned, xpEarned, chestCount)
};

// --- sprints ------------------------------------------------------------------------------------------

struct SprintPuzzle {
  static constexpr std::string_view type = "sprintPuzzle";
  base::Shared<core::PuzzleData> puzzle;
  std::string runId;
  float sprintDifficulty = 0;
  bool exhausted = false;
  FIELDS(SprintPuzzle, puzzle, runId, sprintDifficulty, exhausted)
};

// Base of both sprint answers: `SprintLeaderboard` takes it as it is, `SprintResultSaved` puts its
// own fields after these.
struct SprintStanding {
  int totalPlayers = 0;
  int rank = 0;
  std::vector<core::SprintLeaderboardEntry> leaderboardSlice;
  FIELDS(SprintStanding, totalPlayers, rank, leaderboardSlice)
};
struct SprintLeaderboard : SprintStanding {
  static constexpr std::string_view type = "sprintLeaderboard";
};
struct SprintResultSaved : SprintStanding {
  static constexpr std::string_view type = "sprintResultSaved";
  int xpEarned = 0;
  int score = 0;
  bool newBest = false;
  FIELDS_AFTER(SprintStanding, SprintResultSaved, xpEarned, score, newBest)
};

struct SprintError {
  static constexpr std::string_view type = "sprintError";
  std::string message;
  bool mayTryAgain = false;  // as in `PuzzleError`
  FIELDS(SprintError, message, mayTryAgain)
};

// Holds the same values as `SprintResultSaved` under other names. Without a `type` it doesn't
// satisfy `Message`, so `Letter` won't take it.
struct SprintResultEvent {
  int Score = 0;
  bool NewBest = false;
  int Rank = 0;
  int TotalPlayers = 0;
  std::vector<core::SprintLeaderboardEntry> Slice;
  int XpEarned = 0;
};

struct SprintLeaderboardEvent {
  int Rank = 0;
  int TotalPlayers = 0;
  std::vector<core::SprintLeaderboardEntry> Slice;
};

}  // namespace net
