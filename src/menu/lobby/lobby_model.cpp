/*
 * Decides what the lobby page shows and allows from three sources: the server's lobby, the host's
 * unanswered wish and the choice made without a lobby. Adopt takes in a new state of the server,
 * and Selected picks the source that counts.
 */
#include "menu/lobby/lobby_model.h"

#include "menu/lobby/identities.h"

namespace menu {

using net::LobbyPlayerInfo;

void MatchSettings::TakeTurnTime(const MatchSettings& from) {
  turnDurationSeconds = from.turnDurationSeconds;
  noTurnLimit = from.noTurnLimit;
}

// The game mode isn't compared: settings that differ only in it count as alike.
bool MatchSettings::PlaysLike(const MatchSettings& other) const {
  return noTurnLimit == other.noTurnLimit && (noTurnLimit || turnDurationSeconds == other.turnDurationSeconds) &&
         noBans == other.noBans && botDifficulty == other.botDifficulty;
}

void LobbyModel::Adopt(const std::optional<net::LobbyState>& state) {
  lobby = state;
  // The exchange empties asked first, so Selected gives the server's values and not the wish
  // itself. A wish for 90 s outlives an update that still says 45, and goes once the server says
  // 90.
  if (auto last = std::exchange(asked, {}); last && MayChange() && !last->PlaysLike(Selected())) asked = last;
  MatchSettings told = Selected();
  chosen.gameMode = told.gameMode;
  chosen.TakeTurnTime(told);
}

MatchSettings LobbyModel::Selected() const {
  if (!lobby) return chosen;
  if (asked)
    return {lobby->gameMode, asked->turnDurationSeconds, asked->noTurnLimit, asked->noBans, asked->botDifficulty};
  return {lobby->gameMode, lobby->turnDurationSeconds < 1 ? MatchSettings::UsualSeconds : lobby->turnDurationSeconds,
          lobby->noTurnLimit, lobby->noBans, lobby->botDifficulty};
}

bool LobbyModel::IsHost() const { return lobby && lobby->hostUserId == OwnUserId(); }

int LobbyModel::MaxPlayers() const { return lobby ? lobby->maxPlayers : chosen.gameMode == "TDMultiplayer" ? 4 : 2; }

// True without guests too, so a host who is alone passes.
bool LobbyModel::AllInvitedPresent() const { return std::ranges::all_of(Guests(), &LobbyPlayerInfo::present); }

// Points into lobby->players, so it must not be kept beyond the next Adopt.
const LobbyPlayerInfo* LobbyModel::Host() const {
  if (!lobby) return nullptr;
  auto host = std::ranges::find(lobby->players, lobby->hostUserId, &LobbyPlayerInfo::userId);
  return host == lobby->players.end() ? nullptr : &*host;
}

std::vector<LobbyPlayerInfo> LobbyModel::Guests() const {
  std::vector<LobbyPlayerInfo> guests;
  for (const LobbyPlayerInfo& player : net::OrEmpty(lobby).players)
    if (player.userId != lobby->hostUserId) guests.push_back(player);
  return guests;
}

}  // namespace menu
