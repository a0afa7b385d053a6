#pragma once
// All running matches, and the duels that have just ended.

#include <memory>

#include "base/event.h"
#include "base/random.h"
#include "server/match/match.h"
#include "server/match/matches_by_player.h"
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

  enum class DraftKind { None, Picks, BansAndPicks };  // without one, everybody plays the starters
  // With one player, a bot takes the other seat.
  struct Wish {
    core::MatchType type = core::MatchType::Friendly;
    BotLevel bot = BotLevel::Normal;
    DraftKind draft = DraftKind::None;
    std::optional<int> turnSeconds;  // 0: no limit; none: as usual
    std::optional<User> botAs;       // none: any name
    std::optional<TournamentGame> tournament;
  };
  int TurnSecondsOf(const Wish& wish) const;
  std::string Start(const std::vector<User>& players, Wish wish);  // both give the match's id
  // Tower defence, for two to four players with the bots. Turns of 0 seconds have no limit.
  std::string StartVersus(const std::vector<User>& players, int bots, int turnSeconds);
  void GoOn();  // with what the store holds of the server's last run

  template <class Kind>
  struct PlaceIn {
    Kind* match = nullptr;
    Seat* seat = nullptr;
    explicit operator bool() const { return match != nullptr; }
  };
  using Place = PlaceIn<Match>;
  bool HasSeat(const UserId& userId);  // also for a while after the end
  bool IsPlaying(const UserId& userId) { return FindRunning(userId) || FindVersus(userId); }
  bool IsWatching(const UserId& userId) const { return _watched.contains(userId); }
  PlaceIn<Versus> FindVersus(const UserId& userId);
  Match* Find(const std::string& gameId) { return _matches.Find(gameId); }
  void Watch(const UserId& userId, Match& match, Audience::Role role);  // and no other one
  void StopWatching(const UserId& userId);
  Place FindRunning(const UserId& userId);
  Place FindForEmotes(const UserId& userId, const std::string& gameId);  // also for a while after the end

  base::Event<const DuelSummary&> duelPaid;  // played, and its rewards are booked
  std::function<void(const UserId&)> onSeated;  // just before the player hears of his match
  base::Event<const std::string& /*gameId*/, bool /*wasPlayed*/> ended;  // not, if it ended in its draft
  base::Event<const Duel&, const Outcome&> decided;                      // after that, however it ended

 private:
  Seat TakeSeat(const User& player);
  Seat SeatOfBot(BotLevel level);
  void Fade(const std::string& id, bool wasPlayed);
  Match& Add(Duel duel);
  void Save(const Duel& duel);
  void Ended(Match& match, const Outcome& outcome);

  Parts _parts;
  Rewards _rewards;
  MatchesByPlayer<Match> _matches;
  MatchesByPlayer<Versus> _versus;
  std::map<UserId, std::string> _watched;  // by who watches, or has until its end
  std::map<std::string, Clock::Timer> _fading;
};

}  // namespace server
