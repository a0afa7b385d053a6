/*
 * After a connect, says again where the player stands, once no reconnection is running. Belongings
 * are asked for first, even in a match; a played match then ends the round, since resuming it is
 * the reconnection's work.
 */
#include "net/liveness/standing.h"

#include "net/account/account_channel.h"
#include "net/account/player_profile.h"
#include "net/connection/connection.h"
#include "net/hooks.h"
#include "net/liveness/reconnection.h"
#include "net/lobby/lobby_channel.h"
#include "net/lobby/tournament_channel.h"
#include "net/match/current_game.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"
#include "net/wardrobe/ownership.h"

namespace net {

Standing::Standing(const Parts& parts) : _parts(parts) {
  _connected = _parts.server.OnConnected.Connect([this] { _isToBeTold = true; });
}

void Standing::Update() {
  // The flag stays set until all conditions hold, so a connect during a reconnection is told
  // later, not lost.
  if (!_isToBeTold || !_parts.server.IsConnected() || _parts.reconnection.IsRunning()) return;
  _isToBeTold = false;
  // A profile that isn't loaded yet has nothing to bring up to date here.
  if (_parts.profile.Cached().IsLoaded) CountBelongings();
  if (_parts.game.IsPlayed()) return;
  auto cup = _parts.tournaments.WaitingLobby();
  bool isInLobby = !_parts.inLobby.id.empty();
  if (cup || isInLobby) _parts.match.ResumeGame();  // it may have begun during the break
  if (cup) _parts.cups.TournamentLobby(cup->tournamentId, cup->matchId, "join");
  if (_parts.game.IsWatched()) _parts.stands.WatchAgain();
  if (isInLobby) _parts.lobbies.LobbyMarkPresent();
}

// Rewards and purchases may have come while nobody heard of them.
void Standing::CountBelongings() const {
  _parts.accounts.GetProfile();
  _parts.ownership.GetInventory();
}

}  // namespace net
