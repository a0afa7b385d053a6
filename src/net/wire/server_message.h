#pragma once
// What the game server says. All kinds of messages share one flat record; "type" tells which of its keys count.

#include <cstdint>
#include <map>

#include "net/wire/account_records.h"
#include "net/wire/economy_records.h"
#include "net/wire/lobby_records.h"
#include "net/wire/puzzle_records.h"
#include "net/wire/ranking_records.h"
#include "net/wire/social_records.h"

namespace core {
struct DraftState;
struct FreeRotationInfo;
struct GameState;
struct MultiboardGameState;
struct PlayerActions;
struct QuestInfo;
struct ShopItemInfo;
struct TurnEvent;
struct TurnResult;
}  // namespace core

namespace net {

struct ServerMessage {
  Text type;
  Text requestId;
  bool success = false;
  Text message;
  Text error;
  Text code;
  Text status;
  Text reason;

  // A match, its turns and their time
  Text gameId;
  Text playerId;
  Text opponentId;
  Text winnerId;
  base::Shared<core::GameState> state;
  base::Shared<core::TurnResult> turnResult;
  base::Shared<std::vector<core::PlayerActions>> castActions;
  int actionCount = 0;
  base::Shared<core::DraftState> draftState;
  Text forfeitPlayerId;
  bool isDraw = false;
  int speed = 0;
  int resolutionSpeed = 0;
  Texts playerIds;
  bool vsBotOnDemand = false;
  Text slot0PlayerId;
  Text mode;
  int phase = 0;
  Text emoteId;
  int seatIndex = -1;
  Text senderPlayerId;
  bool found = false;
  std::int64_t turnDeadlineUtc = 0;  // these times are Unix milliseconds on the server's clock
  std::int64_t serverNowUtc = 0;
  int turnNumber = 0;
  bool caster = false;
  Text tournamentId;
  Text tournamentMatchId;
  List<PlayerStatsInfo> playerStats;
  base::Shared<core::PlayerActions> myActions;
  bool myReady = false;
  bool opponentReady = false;
  int opponentActionCount = 0;
  int opponentSpeed = 0;
  std::int64_t opponentReconnectDeadlineUtc = 0;
  std::int64_t reconnectDeadlineUtc = 0;

  // How the two sides present themselves, in the order of their seats
  Text player1Username;
  Text player2Username;
  Text player1KingSkinId;
  Text player2KingSkinId;
  Text player1AvatarId;
  Text player2AvatarId;
  Text player1BorderId;
  Text player2BorderId;
  Text player1NameStyleId;
  Text player2NameStyleId;
  Text player1PlateId;
  Text player2PlateId;
  Text player1RidozId;
  Text player2RidozId;
  Text player1BoatId;
  Text player2BoatId;
  std::optional<VoiceLoadout> player1VoiceLoadout;
  std::optional<VoiceLoadout> player2VoiceLoadout;

  // Tower defence against others
  base::Shared<core::MultiboardGameState> multiboardState;
  base::Shared<core::TurnResult> boardResult;
  base::Shared<std::vector<std::shared_ptr<core::TurnEvent>>> globalEvents;
  Text targetPlayerId;
  base::Shared<core::GameState> boardState;

  // Lobbies and the search for a match
  Text lobbyId;
  std::optional<LobbyState> lobbyState;
  Text hostUserId;
  Text hostUsername;
  Text guestUserId;
  Text guestUsername;
  Text gameMode;
  int turnDurationSeconds = 0;
  bool noTurnLimit = false;
  Texts acceptedUserIds;
  Texts declinedUserIds;
  std::int64_t deadlineUnixMs = 0;
  Texts missing;
  Text targetUserId;
  Text targetUsername;
  Text fromUserId;
  Text fromUsername;
  Text fromAvatarId;

  // The account
  Text username;
  bool hasProfile = false;
  bool available = false;
  Text until;
  Text scope;
  std::optional<int> termsVersion;
  Text ageBracket;
  bool hasSeenOnboarding = false;
  bool compatible = false;
  Text minVersion;
  Text userId;

  // What the player wears
  Text kingSkinId;
  Text ridozId;
  Text boatId;
  Text avatarId;
  Text borderId;
  Text nameStyleId;
  Text plateId;
  Texts selectedEmoteIds;
  Text startEmoteId;
  Text deathEmoteId;
  Text duelEmoteId;
  Text killEmoteId;
  Texts selectedChampions;
  Texts selectedChampionSkins;
  Texts selectedChampionSlotSkins;
  std::optional<VoiceLoadout> voiceLoadout;
  std::optional<VoicesBySlot> voiceSlots;
  Text voicePawnId;

  // What the player owns
  Texts unlockedPawns;
  Texts unlockedItems;
  Texts freeAvatars;
  Texts freeBorders;
  Texts secretBorders;
  Texts freeNameStyles;
  Texts secretNameStyles;
  Texts freePlates;
  Texts secretPlates;
  Texts freeVoices;
  Texts secretVoices;
  Text defaultAvatarId;
  Text defaultBorderId;
  Text defaultNameStyleId;
  Text defaultPlateId;
  Texts hiddenChampions;
  Texts allowedHiddenChampions;

  // Economy and progress
  int gold = 0;
  int diamonds = 0;
  int goldEarned = 0;
  int xpEarned = 0;
  int eloDelta = 0;
  int newElo = 0;
  int eloRating = 0;
  int xp = 0;
  int xpForNextLevel = 0;
  int level = 0;
  int oldLevel = 0;
  int newLevel = 0;
  Text source;
  List<LevelRewardInfo> rewards;
  List<CompletedQuestInfo> completedQuests;
  base::Shared<std::vector<core::QuestInfo>> quests;
  Text questKey;
  Text rewardType;
  int rewardAmount = 0;
  base::Shared<std::vector<core::ShopItemInfo>> shopItems;
  base::Shared<core::FreeRotationInfo> freeRotation;
  Text itemId;
  bool shouldRetry = false;
  int discountPercent = 0;
  int finalPrice = 0;
  List<PendingChestInfo> chests;
  Text chestUid;
  Text chestId;
  List<ChestLootInfo> loot;

  // The ladder
  List<RankingEntryInfo> topPlayers;
  List<RankingEntryInfo> aroundPlayer;
  int playerRank = 0;
  int totalPlayers = 0;
  int onlineCount = -1;
  std::optional<SeasonInfo> season;
  List<SeasonRewardInfo> seasonRewards;
  Text seasonId;
  Text seasonName;
  int rank = 0;

  // Friends
  Text friendUserId;
  Text friendUsername;
  List<FriendInfo> friends;
  List<PendingRequestInfo> pendingRequests;
  List<SentRequestInfo> sentRequests;
  bool isOnline = false;
  Text content;
  Text messageId;
  Text sentAt;
  List<ChatMessageInfo> messages;
  bool hasMore = false;

  // Puzzles
  Text puzzleId;
  Text sourcePuzzleId;
  Text updatedAt;
  Text publishedAt;
  base::Shared<core::PuzzleData> puzzle;
  base::Shared<std::vector<core::PuzzleData>> puzzles;
  Text nextCursor;
  bool appendToList = false;
  Text appliedSearch;
  Text appliedSort;
  bool firstCompletion = false;
  bool eligibleForRating = false;
  bool alreadyRated = false;
  bool newRecord = false;
  Text newStatus;
  Text ratingBlockedReason;
  Text yourComment;
  Text recordHolder;
  int completionsCount = 0;
  int bestSolutionTurns = 0;
  int yourDifficulty = 0;
  int yourInterest = 0;
  int recordTurns = 0;
  int ratingsCount = 0;
  float ratingDifficulty = 0;
  float ratingInterest = 0;
  std::optional<Progress> completedPuzzles;
  int medal = 0;
  int unreadCount = 0;
  List<PuzzleNotificationInfo> notifications;
  std::optional<PuzzleNotificationInfo> notification;
  List<PuzzleCommentInfo> comments;

  // Tower-defence progress and sprints
  std::optional<Progress> completedTDLevels;
  Text levelId;
  int tdDifficulty = 0;
  Text runId;
  float sprintDifficulty = 0;
  bool exhausted = false;
  int score = 0;
  bool newBest = false;
  base::Shared<std::vector<core::SprintLeaderboardEntry>> leaderboardSlice;

  std::string rawJson;  // the whole text, for handlers that read keys of their own
  static std::span<const base::Field> DescribedFields();
};

// Reads a message and checks what the rules will work with. The error tells what is wrong with it.
std::optional<std::string> ReadMessage(std::string json, ServerMessage& message);

// "type" comes first, keys at their default are left out. `more` is an object whose keys follow.
std::string WriteMessage(const ServerMessage& message, std::string_view more = "{}");

}  // namespace net
