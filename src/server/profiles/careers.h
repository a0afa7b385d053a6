#pragma once
// What players have played: their duels one by one, and the figures that add up from them.

#include "base/event.h"
#include "core/achievements/achievement_tally.h"
#include "net/wire/profile_records.h"
#include "server/match/duel.h"

namespace server {

class DuelSummary;
class Store;
class Users;

struct Career {
  std::int64_t createdAt = 0, lastPlayedAt = 0;
  std::int64_t playSeconds = 0;
  int games = 0, wins = 0, draws = 0, losses = 0, turns = 0;
  int bestStreak = 0, currentStreak = 0;
  std::vector<std::string> form;               // the latest first
  std::vector<net::ChampionCareer> champions;  // the most played first
  std::vector<net::EloPoint> eloSeries;
  std::vector<net::SeasonCareer> seasons;      // closed ones
  FIELDS(Career, createdAt, lastPlayedAt, playSeconds, games, wins, draws, losses, turns, bestStreak, currentStreak,
         form, champions, eloSeries, seasons)

  net::SeasonCareer RunningSeason(const User& user) const;  // its rating and results
};

class Careers {
 public:
  Careers(Store& store, Users& users) : _store(store), _users(users) {}

  Career Get(const UserId& userId);
  void Save(const UserId& userId, const Career& career);
  void Begin(const UserId& userId, std::int64_t now);  // unless it has begun
  void Keep(const DuelSummary& summary);  // once the ratings have changed
  // A player's duels are numbered from 1 to the career's games; the number is also the record's sort key.
  std::optional<core::MatchRecord> Match(const UserId& userId, int number);

  base::Event<const core::MatchRecord&, const core::AchievementTally&> kept;  // for each player who is no bot

 private:
  Store& _store;
  Users& _users;
};

}  // namespace server
