#pragma once
// All running matches, and the duels that have just ended.

#include <memory>

#include "base/random.h"
#include "server/match/match.h"
#include "server/match/rewards.h"
#include "server/match/versus.h"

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
  // Tower defence, for two to four players with the bots. Turns of 0 seconds have no limit.
  void StartVersus(const std::vector<User>& players, int bots, int turnSeconds);
  void GoOn();  // with what the store holds of the server's last run

  template <class Kind>
  struct PlaceIn {
    Kind* match = nullptr;
    Seat* seat = nullptr;
    explicit operator bool() const { return match != nullptr; }
  };
  using Place = PlaceIn<Match>;
  bool IsPlaying(const UserId& userId) { return FindRunning(userId) || FindVersus(userId); }
  PlaceIn<Versus> FindVersus(const UserId& userId);
  Match* Find(const std::string& gameId);
  void StopWatching(const UserId& userId);
  Place FindRunning(const UserId& userId);
  Place FindForEmotes(const UserId& userId, const std::string& gameId);  // also for a while after the end

 private:
  Seat SeatOfBot(BotLevel level);
  void Fade(const std::string& id);
  Match& Add(Duel duel);
  void Ended(Match& match, const Outcome& outcome);

  Parts _parts;
  Rewards _rewards;
  std::map<std::string, std::unique_ptr<Match>> _matches;  // by id
  std::map<std::string, std::unique_ptr<Versus>> _versus;
  std::map<std::string, Clock::Timer> _fading;
};

}  // namespace server
