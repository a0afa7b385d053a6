#pragma once
// Answers who wants to watch a duel: that of a friend, or any of a tournament.

#include "server/desk_parts.h"
#include "server/match/matches.h"

namespace server {

class WatchDesk {
 public:
  explicit WatchDesk(const DeskParts& parts);

  // Who knows it says it; until then nobody is.
  std::function<bool(const UserId& one, const UserId& other)> areFriends;
  std::function<bool(const UserId& userId, base::Name tournamentId)> isCaster;
  bool isOpenToAll = false;  // for developers

  // Whoever he is to the player. Gives why not, or nothing.
  std::string Admit(const UserId& watcher, const UserId& player, Audience::Role role);

 private:
  std::string AdmitFriend(const UserId& watcher, const UserId& player);
  std::string AdmitToGame(const UserId& watcher, const std::string& gameId);
  std::string Admit(const UserId& watcher, Match& match, Audience::Role role);

  DeskParts _parts;
};

}  // namespace server
