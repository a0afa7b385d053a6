#pragma once
// All that is known of one tournament, and kept through restarts of the server.

#include <algorithm>

#include "net/wire/tournament_records.h"
#include "server/players/user.h"
#include "server/pool/crypto.h"

namespace server {

using Pairing = net::TournamentMatchInfo;  // a series of games between two entrants
inline const UserId nobody = "BYE";

struct Entrant : net::TournamentPlayerInfo {
  int rating = 0;  // at the registration
  bool isBot = false;
  int turnDiff = 0;  // grows with quick wins, shrinks with quick losses
  bool knowsEnd = false;
  FIELDS_AFTER(net::TournamentPlayerInfo, Entrant, rating, isBot, turnDiff, knowsEnd)
};

struct Tournament {
  std::string planId;
  net::TournamentSummaryInfo terms;  // what is the same for everybody
  std::optional<PasswordHash> password;
  std::vector<UserId> casters;
  std::vector<Entrant> entrants;  // by seed, once it runs
  std::vector<Pairing> matches;   // each one behind those that feed it
  int upperRounds = 0, lowerRounds = 0;
  std::int64_t draws = 0;  // the seed of the next thing that chance decides
  FIELDS(Tournament, planId, terms, password, casters, entrants, matches, upperRounds, lowerRounds, draws)

  const std::string& Id() const { return terms.tournamentId; }
  const std::string& NameIn(const std::string& language) const {
    return terms.nameI18n.contains(language) ? terms.nameI18n.at(language) : terms.name;
  }
  bool IsOpen() const { return terms.status == "registration"; }
  bool IsRunning() const { return terms.status == "running"; }
  bool IsSwiss() const { return terms.format == "swiss"; }
  bool IsFull() const { return terms.maxPlayers > 0 && std::ssize(entrants) >= terms.maxPlayers; }

  const Entrant* Find(const UserId& userId) const {
    auto found = std::ranges::find(entrants, userId, &Entrant::userId);
    return found == entrants.end() ? nullptr : &*found;
  }
  Entrant* Find(const UserId& userId) { return const_cast<Entrant*>(std::as_const(*this).Find(userId)); }
  const Pairing* FindMatch(std::string_view matchId) const {
    auto found = std::ranges::find(matches, matchId, &Pairing::matchId);
    return found == matches.end() ? nullptr : &*found;
  }
  Pairing* FindMatch(std::string_view id) { return const_cast<Pairing*>(std::as_const(*this).FindMatch(id)); }
  bool IsBot(const UserId& userId) const { return Find(userId) && Find(userId)->isBot; }
  bool HasPeople() const { return !std::ranges::all_of(entrants, &Entrant::isBot); }
};

inline bool IsDone(const Pairing& match) { return match.status == "done"; }
inline bool IsUnderWay(const Pairing& match) { return match.status == "lobby" || match.status == "ingame"; }
inline bool IsOfTable(const Pairing& match) { return match.stage == "swiss" || match.stage == "group"; }
inline bool Plays(const UserId& userId, const Pairing& match) { return match.p1 == userId || match.p2 == userId; }
inline const UserId& OpponentIn(const Pairing& match, const UserId& userId) {
  return match.p1 == userId ? match.p2 : match.p1;
}

}  // namespace server
