#pragma once
// Lobbies, their members and the players met in matches.

#include <cstdint>

#include "base/descriptor.h"
#include "net/wire/absent.h"

namespace net {

struct LobbyPlayerInfo {
  std::string userId;
  std::string username;
  bool isReady = false;
  bool present = true;  // in the lobby and not on another screen
  int slotIndex = 0;
  std::string kingSkinId;
  std::string avatarId;
  std::string borderId;
  std::string nameStyleId;
  std::string plateId;
  std::string ridozId;
  std::string boatId;
  int eloRating = 100;
  FIELDS(LobbyPlayerInfo, userId, username, isReady, present, slotIndex, kingSkinId, avatarId, borderId, nameStyleId,
         plateId, ridozId, boatId, eloRating)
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
  int tdMultiWins = 0;
  int tdMultiGames = 0;
  FIELDS(PlayerStatsInfo, userId, username, eloRating, rankedWins, rankedLosses, rankedDraws, tdMultiWins, tdMultiGames)
};

// A found match that its players still have to accept.
struct MatchAcceptanceState {
  Text lobbyId;
  std::vector<std::string> playerIds;
  std::vector<std::string> acceptedUserIds;
  std::vector<std::string> declinedUserIds;
  std::int64_t deadlineUnixMs = 0;
};

struct LobbyInviteInfo {
  Text fromUserId;
  Text fromUsername;
  std::string fromAvatarId;
  Text lobbyId;
  std::string gameMode;
  int turnDurationSeconds = 0;
  bool noTurnLimit = false;
};

// Somebody who watches a match from the stands.
struct ArenaSeatOccupant {
  int SeatIndex = -1;
  std::string UserId;
  std::string Pseudo;
  std::string RidozId;
  bool IsCaster = false;
};

}  // namespace net
