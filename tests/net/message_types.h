/*
 * Pairs the wire name of each listed message with the reflection record that describes its fields,
 * so that tests can go through the whole protocol in one loop. MessageTypes hands a fixed list of
 * message structs to the Types template, which reads the name and the record from each struct at
 * compile time. The callers build a sample message from the record and set its "type" to the name,
 * or compare the names with those the client listens to. Each call makes a new vector.
 */
#pragma once

#include "core/model/multiboard_state.h"
#include "core/model/server_records.h"
#include "core/model/turn_events.h"
#include "net/wire/account_records.h"
#include "net/wire/achievement_records.h"
#include "net/wire/economy_records.h"
#include "net/wire/match_records.h"
#include "net/wire/message.h"
#include "net/wire/profile_records.h"
#include "net/wire/puzzle_records.h"
#include "net/wire/ranking_records.h"
#include "net/wire/replay_payload.h"
#include "net/wire/social_records.h"

// An entry owns nothing: copying it copies a view and a pointer, not the text or the field
// descriptions.
struct MessageType {
  std::string_view name;
  const base::Type* record;
};

// The net::Message constraint turns a struct that is no message into a compile error here. Entries
// keep the order of the arguments, so Types<Pong, XpGained>() gives two, with that of Pong first.
template <net::Message... All>
std::vector<MessageType> Types() {
  // The pack expands to one braced pair for each struct. The record is the address of a variable
  // template, so it stays valid for the whole run, after the vector is gone.
  return {{All::type, &base::typeOf<All>}...};
}

// All that the client knows.
inline std::vector<MessageType> MessageTypes() {
  using namespace net;
  // Order is free, as the comparison of names sorts first. A repeated struct would be tried twice
  // and add its name twice to that comparison.
  return Types<
      AccountBanned, AchievementDisplay, Achievements, AchievementsUnlocked, ActionResult, ActionsReceived,
      AppealResult, BoardViewResult, CancelResult, CastBacklogTurn, CasterActionsInfo, ChangeGameModeError, ChatHistory,
      ChatMessageReceived, ChatMessageSent, ChatReadConfirmed, CheckUsernameResult, ChestList, ChestOpened,
      CosmeticsSaved, CurrencyResult, DraftComplete, DraftForfeit, DraftPhaseResult, DraftWaiting, FriendOffline,
      FriendOnline, FriendRemoved, FriendRequestAccepted, FriendRequestDeclined, FriendRequestReceived,
      FriendRequestResponded, FriendRequestSent, FriendsList, GameEnd, GameReady, GameResume, GameStart,
      GuestSetupResult, GuestUpgradeResult, InventoryResult, InviteCancelled, InviteDeclined, InviteSent, LevelUp,
      LobbyCosmeticsUpdated, LobbyCreated, LobbyDisbanded, LobbyInviteInfo, LobbyJoined, LobbyRestored,
      LobbyStartPending, LobbyUpdated, MatchAcceptanceUpdate, MatchDeclined, MatchFound, MatchHistoryPage, MatchRewards,
      Matchmaking, MatchmakingResumed, MyPuzzles, OnboardingMarked, OnlineCount, OpponentActionCount,
      OpponentDisconnected, OpponentEmote, OpponentReady, OpponentReconnected, OpponentSpeed, OpponentSubmitted,
      OpponentUnready, PlayerDisplayList, PlayerProfileAnswer, PlayerReady, PlayerUnready, Pong, ProfileResult,
      PublicPuzzles, PurchaseResult, Puzzle, PuzzleCampaignInfo, PuzzleComments, PuzzleCompletionEvent, PuzzleDeleted,
      PuzzleDuplicated, PuzzleError, PuzzleHidden, PuzzleMilestoneClaimed, PuzzleNotification, PuzzleNotifications,
      PuzzleNotificationsRead, PuzzleProgressSynced, PuzzleProgressUpdated, PuzzlePublished, PuzzleRatingRecorded,
      PuzzleSubmitted, QuestClaimResult, QuestsResult, RankingPageInfo, RankingResult, ReplayData, ReportResult,
      SearchPlayerResult, SeasonRewardClaimed, ShopResult, SpectateEnded, SpectateError, SpectateStart, SpectatorEmote,
      SpectatorSeatRefused, SpectatorSeats, SprintError, SprintLeaderboard, SprintPuzzle, SprintResultSaved,
      TDMultiGameStart, TDMultiTurnResult, TDProgressSynced, TDProgressUpdated, TDRewardClaimed, TDRewardConfig,
      TDRewardPending, TDRewards, TermsResult, TimerStarted, TimerSync, TournamentDetail, TournamentFinishedInfo,
      TournamentList, TournamentLobbyError, TournamentLobbyState, TournamentMatchReady, TournamentMatchResult,
      TournamentRegistration, TournamentStarted, TurnPlayed, UsernameChanged, UsernameResult, VersionCheck,
      VoiceLoadoutSaved, XpGained>();
}
