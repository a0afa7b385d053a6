#pragma once
// The puzzle community, campaigns and sprints.

#include "base/descriptor.h"
#include "net/wire/absent.h"

namespace core {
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
  Text AppliedSort;
};

struct PuzzleCompletionEvent {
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
};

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

struct PuzzleCampaignMilestoneInfo {
  int stars = 0;  // the total that reaches it
  int gold = 0;
  int diamonds = 0;
  int xp = 0;
  int chestCount = 0;
  std::vector<std::string> chests;
  std::vector<std::string> items;
  FIELDS(PuzzleCampaignMilestoneInfo, stars, gold, diamonds, xp, chestCount, chests, items)
};

// The whole of a "puzzleCampaign" message.
struct PuzzleCampaignInfo {
  std::string campaignId;
  bool found = false;
  std::string displayName;
  std::vector<std::string> puzzleIds;
  int maxStars = 0;
  std::string metric;                  // "completions" counts solved levels instead of stars
  std::vector<int> pendingMilestones;  // reached and not yet claimed, by their stars
  std::vector<int> claimedMilestones;
  std::vector<PuzzleCampaignMilestoneInfo> milestones;

  bool CountsCompletions() const;
  FIELDS(PuzzleCampaignInfo, campaignId, found, displayName, puzzleIds, maxStars, metric, pendingMilestones,
         claimedMilestones, milestones)
};

}  // namespace net
