#pragma once
// What the lobby page knows: the server's lobby, if there is one, and what the player has chosen or asked for.

#include <optional>

#include "net/wire/lobby_records.h"

namespace menu {

struct MatchSettings {
  static constexpr int UsualSeconds = 45;
  static constexpr int NormalBot = 0, EasyBot = 1, HardBot = 2;

  std::string gameMode = "Duel";
  int turnDurationSeconds = UsualSeconds;
  bool noTurnLimit = false, noBans = false;
  int botDifficulty = NormalBot;

  void TakeTurnTime(const MatchSettings& from);
  bool PlaysLike(const MatchSettings& other) const;  // without a limit the seconds don't count
};

struct LobbyModel {
  std::optional<net::LobbyState> lobby;
  MatchSettings chosen;  // counts while there is no lobby
  std::optional<MatchSettings> asked;  // by the host, until the answer to the last choice has come
  bool friendMode = false, practiceBotMode = false;
  bool pendingAutoSearch = false, pendingBotStart = false;  // what follows when the lobby arrives
  bool inAcceptance = false;

  void Adopt(const std::optional<net::LobbyState>& state);

  MatchSettings Selected() const;
  bool IsHost() const;
  bool IsGuest() const { return lobby && !IsHost(); }
  bool IsSearching() const { return lobby && lobby->isSearching; }
  bool MayChange() const { return IsHost() && !IsSearching(); }
  int PlayerCount() const { return lobby ? static_cast<int>(lobby->players.size()) : 0; }
  int MaxPlayers() const;
  bool HasGuest() const { return PlayerCount() > 1; }
  bool HasRoom() const { return PlayerCount() < MaxPlayers(); }
  bool IsFree() const { return !HasGuest() && !IsSearching() && !inAcceptance; }
  bool AllInvitedPresent() const;
  const net::LobbyPlayerInfo* Host() const;
  std::vector<net::LobbyPlayerInfo> Guests() const;
};

}  // namespace menu
