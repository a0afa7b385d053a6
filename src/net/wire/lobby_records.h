/*
 * Holds the records for lobbies, invitations and the search for a match as plain data, without
 * logic. Messages that share their contents inherit them from a base, OfLobby or
 * MatchAcceptanceState, and add just a `type`, so code that takes the base can serve them all.
 * LobbyState contains its members as LobbyPlayerInfo, which puts who somebody is on top of how he
 * looks. What isn't named in a record's FIELDS line is neither read nor written.
 */
#pragma once
// Lobbies, their members and the players met in matches.

#include <cstdint>

#include "base/descriptor.h"
#include "net/wire/absent.h"

namespace net {

struct LobbyLook {  // of a player in a lobby, for the others
  std::string kingSkinId;
  std::string avatarId;
  std::string borderId;
  std::string nameStyleId;
  std::string plateId;
  std::string ridozId;
  std::string boatId;
  // An unfilled record says 100, not 0. Letter::Write may leave out a value that equals the
  // default, so both ends must agree on it: change it on one side and a missing key means another
  // rating there.
  int eloRating = 100;
  FIELDS(LobbyLook, kingSkinId, avatarId, borderId, nameStyleId, plateId, ridozId, boatId, eloRating)
};

struct LobbyPlayerInfo : LobbyLook {
  std::string userId;
  std::string username;
  bool isReady = false;
  // True by default, so it is absence that has to be stated.
  bool present = true;  // in the lobby and not on another screen
  int slotIndex = 0;
  // The looks come in through the base, so a new look is listed in LobbyLook alone, but a new
  // member of this struct must be added to this line.
  FIELDS_AFTER(LobbyLook, LobbyPlayerInfo, userId, username, isReady, present, slotIndex)
};

struct LobbyState {
  std::string lobbyId;
  std::string hostUserId;
  std::string gameMode;  // "Duel" or "TDMultiplayer"
  int maxPlayers = 0;
  int turnDurationSeconds = 0;
  bool noTurnLimit = false;
  bool noBans = false;
  int botDifficulty = 0;
  bool isSearching = false;
  std::vector<LobbyPlayerInfo> players;
  FIELDS(LobbyState, lobbyId, hostUserId, gameMode, maxPlayers, turnDurationSeconds, noTurnLimit, noBans, botDifficulty,
         isSearching, players)
};

struct PlayerStatsInfo {
  std::string userId;
  std::string username;
  int eloRating = 100;
  int rankedWins = 0;
  int rankedLosses = 0;
  int rankedDraws = 0;
  // Counted differently from ranked matches: 3 wins in 10 games leave 7 without a win, whereas
  // ranked wins, losses and draws have to be added up to get the number of matches.
  int tdMultiWins = 0;
  int tdMultiGames = 0;
  FIELDS(PlayerStatsInfo, userId, username, eloRating, rankedWins, rankedLosses, rankedDraws, tdMultiWins, tdMultiGames)
};

// --- lobbies ------------------------------------------------------------------------------------------

struct OfLobby {
  Text lobbyId;
  // May be empty, so check before use. Letter::Write then leaves the key out instead of writing a
  // null.
  std::optional<LobbyState> lobbyState;
  FIELDS(OfLobby, lobbyId, lobbyState)
};
// This and the four records after it differ in nothing but their type.
struct LobbyCreated : OfLobby {
  static constexpr std::string_view type = "lobbyCreated";
};
struct LobbyUpdated : OfLobby {
  static constexpr std::string_view type = "lobbyUpdated";
};
struct LobbyRestored : OfLobby {
  static constexpr std::string_view type = "lobbyRestored";
};
struct MatchDeclined : OfLobby {
  static constexpr std::string_view type = "matchDeclined";
};
struct MatchmakingResumed : OfLobby {
  static constexpr std::string_view type = "matchmakingResumed";
};

struct LobbyJoined {  // tells the guest of the host, and the host of the guest
  static constexpr std::string_view type = "lobbyJoined";
  std::string lobbyId;
  Text hostUserId;
  Text hostUsername;
  Text guestUserId;
  Text guestUsername;
  FIELDS(LobbyJoined, lobbyId, hostUserId, hostUsername, guestUserId, guestUsername)
};

struct LobbyDisbanded {
  static constexpr std::string_view type = "lobbyDisbanded";
  std::string reason;
  FIELDS(LobbyDisbanded, reason)
};

struct LobbyStartPending {
  static constexpr std::string_view type = "lobbyStartPending";
  std::vector<std::string> missing;  // names
  FIELDS(LobbyStartPending, missing)
};

struct ChangeGameModeError {
  static constexpr std::string_view type = "changeGameModeError";
  std::string message;
  FIELDS(ChangeGameModeError, message)
};

struct LobbyCosmeticsUpdated {  // of one member
  // The ids are those of LobbyLook, declared a second time and without the rating. A new kind of
  // cosmetic has to be added in both, or changes to it won't reach the lobby.
  static constexpr std::string_view type = "lobbyCosmeticsUpdated";
  Text userId;
  Text kingSkinId;
  Text ridozId;
  Text boatId;
  Text avatarId;
  Text borderId;
  Text nameStyleId;
  Text plateId;
  FIELDS(LobbyCosmeticsUpdated, userId, kingSkinId, ridozId, boatId, avatarId, borderId, nameStyleId, plateId)
};

// --- invitations --------------------------------------------------------------------------------------

struct InviteSent {
  static constexpr std::string_view type = "inviteSent";
  // False until set, so a record that nobody fills reads as a failure.
  bool success = false;
  Text lobbyId;
  std::string targetUserId;
  std::string targetUsername;
  bool hasInvitedTooOften = false;  // and may do so again in a minute
  FIELDS(InviteSent, success, lobbyId, targetUserId, targetUsername, hasInvitedTooOften)
};

struct LobbyInviteInfo {
  // The type differs from the name of the struct. The text is what goes over the wire, so renaming
  // the struct changes nothing there.
  static constexpr std::string_view type = "inviteReceived";
  Text lobbyId;
  std::string gameMode;
  int turnDurationSeconds = 0;
  bool noTurnLimit = false;
  Text fromUserId;
  Text fromUsername;
  std::string fromAvatarId;
  FIELDS(LobbyInviteInfo, lobbyId, gameMode, turnDurationSeconds, noTurnLimit, fromUserId, fromUsername, fromAvatarId)
};

struct InviteDeclined {
  static constexpr std::string_view type = "inviteDeclined";
  // Names the one who was invited, as InviteSent does, so the two can be matched by it.
  // InviteCancelled names the one who invited.
  std::string targetUserId;
  std::string targetUsername;
  bool hasExpired = false;  // nobody has declined it
  FIELDS(InviteDeclined, targetUserId, targetUsername, hasExpired)
};

struct InviteCancelled {
  static constexpr std::string_view type = "inviteCancelled";
  std::string lobbyId;
  std::string fromUserId;
  std::string fromUsername;
  bool hasExpired = false;  // nobody has cancelled it
  FIELDS(InviteCancelled, lobbyId, fromUserId, fromUsername, hasExpired)
};

// --- the search for a match ---------------------------------------------------------------------------

struct Matchmaking {
  static constexpr std::string_view type = "matchmaking";
  std::string message;
  std::string status;
  FIELDS(Matchmaking, message, status)
};

// A found match that its players still have to accept.
struct MatchAcceptanceState {
  std::vector<std::string> playerIds;
  // Goes with deadlineUnixMs: their difference is the time left, whatever the client's own clock
  // says. 1,000,000 here and a deadline of 1,015,000 leave 15 seconds. Unix milliseconds don't fit
  // into 32 bits, hence the wide type.
  std::int64_t serverNowUtc = 0;
  Text lobbyId;
  // Somebody in playerIds who is in neither this list nor the declined one hasn't answered yet.
  std::vector<std::string> acceptedUserIds;
  std::vector<std::string> declinedUserIds;
  std::int64_t deadlineUnixMs = 0;
  FIELDS(MatchAcceptanceState, playerIds, serverNowUtc, lobbyId, acceptedUserIds, declinedUserIds, deadlineUnixMs)
};
struct MatchFound : MatchAcceptanceState {
  static constexpr std::string_view type = "matchFound";
};
// Has the same fields as MatchFound, so one handler can show both.
struct MatchAcceptanceUpdate : MatchAcceptanceState {
  static constexpr std::string_view type = "matchAcceptanceUpdate";
};

// Somebody who watches a match from the stands.
struct ArenaSeatOccupant {
  // Starts at -1, which can't be taken for a seat. This struct has the same five values as
  // SpectatorSeat but no FIELDS, so it can't be read or written by description as the records
  // above are.
  int SeatIndex = -1;
  std::string UserId;
  std::string Pseudo;
  std::string RidozId;
  bool IsCaster = false;
};

}  // namespace net
