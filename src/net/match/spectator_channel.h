#pragma once
// Watching the matches of friends and tournaments, from a seat in the stands.

#include <cstdint>

#include "base/event.h"
#include "net/connection/connection.h"
#include "net/hooks.h"
#include "net/wire/lobby_records.h"

namespace net {

class CurrentGame;
struct SpectateEnded;
struct SpectateStart;

// Where the match stood when watching began. Times are Unix milliseconds.
struct SpectateClock {
  bool IsCaster = false;                 // sees both players' plans
  std::int64_t ServerClockOffsetMs = 0;  // to be added to the local time
  std::int64_t TurnDeadlineUtc = 0;      // on the server's clock
  int LiveTurnNumber = 0;
};

class SpectatorChannel {
 public:
  static constexpr const char* OverWhileAway = "overWhileAway";  // a reason of `OnSpectateEnded`

  struct Parts {
    CurrentGame& game;
    Participants& participants;
  };
  SpectatorChannel(Connection& server, Dispatcher& dispatcher, const Hooks& hooks, Parts parts);

  void SpectateGame(const Text& targetUserId);
  void WatchAgain();  // the same match, after a break of the connection
  void LeaveSpectate();
  void RequestSpectatorSeats();
  void SendSpectatorSeat(int seatIndex);
  void SendSpectatorEmote(const std::string& emoteId);

  bool IsWatching() const;  // from the draft on
  const SpectateClock& Clock() const { return _clock; }

  base::Event<const std::string& /*gameId*/, const std::vector<std::string>& /*playerIds*/,
              const base::Shared<core::GameState>&, const Text& /*slot0PlayerId*/>
      OnSpectateStart;
  base::Event<const std::string& /*playerId*/, bool /*isReady*/> OnPlayerReady;  // casters see the plans instead
  base::Event<const Text& /*reason*/> OnSpectateError;
  base::Event<const Text& /*reason*/, const Text& /*winnerId*/> OnSpectateEnded;
  base::Event<const std::vector<ArenaSeatOccupant>&> OnSpectatorSeats;
  base::Event<int /*seatIndex*/, const Text& /*emoteId*/> OnSpectatorEmote;
  base::Event<const Text& /*reason*/> OnSpectatorSeatRefused;

 private:
  void Take(const SpectateStart& match);
  void End(const SpectateEnded& end);

  Connection& _server;
  const Hooks _hooks;
  const Parts _parts;
  SpectateClock _clock;
  Text _friend;  // whose match it is, unless it is one of a tournament
  bool _isOfTournament = false, _isReturning = false, _hasLeft = false;
};

}  // namespace net
