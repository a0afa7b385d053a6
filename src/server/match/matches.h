#pragma once
// All running duels, and those that have just ended.

#include <memory>

#include "base/random.h"
#include "server/match/match.h"
#include "server/match/rewards.h"

namespace server {

class Store;
class Users;

class Matches {
 public:
  struct Parts {
    Store& store;
    Clock& clock;
    Connections& connections;
    Users& users;
    Bots& bots;
    const Data& data;
    base::Random& random;
  };
  explicit Matches(Parts parts);

  // With one player, a bot takes the other seat.
  struct Wish {
    core::MatchType type = core::MatchType::Friendly;
    BotLevel bot = BotLevel::Normal;
  };
  void Start(const std::vector<User>& players, Wish wish);
  void GoOn();  // with what the store holds of the server's last run

  struct Place {
    Match* match = nullptr;
    Seat* seat = nullptr;
    explicit operator bool() const { return match != nullptr; }
  };
  Place FindRunning(const UserId& userId);
  Place FindForEmotes(const UserId& userId, const std::string& gameId);  // also for a while after the end

 private:
  Match& Add(Duel duel);
  void Ended(Match& match, const Outcome& outcome);

  Parts _parts;
  Rewards _rewards;
  std::map<std::string, std::unique_ptr<Match>> _matches;  // by id
  std::map<std::string, Clock::Timer> _fading;
};

}  // namespace server
