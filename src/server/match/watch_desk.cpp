/*
 * Handles requests to watch a running duel and to stop watching. A request names either a game or
 * a player; both ways end in the Admit that takes a Match, which adds the watcher or gives a
 * reason code. An empty string means he was let in, and otherwise the code goes back to him as a
 * SpectateError.
 */
#include "server/match/watch_desk.h"

#include "net/wire/match_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"

namespace server {
namespace {

struct WatchRequest {
  std::string targetUserId;
  std::string gameId;
  FIELDS(WatchRequest, targetUserId, gameId)
};

}  // namespace

WatchDesk::WatchDesk(const DeskParts& parts) : _parts(parts) {
  _parts.actions.On<WatchRequest>("spectateGame", [this](const UserId& sender, const WatchRequest& ask) {
    // A gameId decides the way; targetUserId counts only without one.
    std::string refusal = ask.gameId.empty() ? AdmitFriend(sender, ask.targetUserId) : AdmitToGame(sender, ask.gameId);
    if (!refusal.empty()) _parts.connections.Send(sender, net::SpectateError{refusal});
  });
  // Also for who was put out with a lost connection: the client still holds the game.
  _parts.actions.On("leaveSpectate", [this](const UserId& sender) {
    if (_parts.matches.IsPlaying(sender)) throw Ignored("the player is in a match of his own");
    _parts.matches.StopWatching(sender);
    _parts.connections.Send(sender, net::SpectateEnded{"userLeft"});
  });
}

std::string WatchDesk::AdmitFriend(const UserId& watcher, const UserId& player) {
  if (watcher == player) return "self";
  // Until areFriends is set this refuses, because calling an empty std::function would throw.
  if (!isOpenToAll && !(areFriends && areFriends(watcher, player))) return "notFriends";
  return Admit(watcher, player, Audience::Role::Watcher);
}

std::string WatchDesk::AdmitToGame(const UserId& watcher, const std::string& gameId) {
  Match* match = _parts.matches.Find(gameId);
  if (!match) return "gameNotFound";
  base::Name tournamentId = match->State().state.TournamentId.value_or(base::Name());
  if (!tournamentId && !isOpenToAll) return "notFriends";
  // A caster of the match's own tournament gets the Caster role; others are still let in, as plain
  // watchers.
  bool casts = tournamentId && isCaster && isCaster(watcher, tournamentId);
  return Admit(watcher, *match, casts ? Audience::Role::Caster : Audience::Role::Watcher);
}

std::string WatchDesk::Admit(const UserId& watcher, const UserId& player, Audience::Role role) {
  if (_parts.matches.FindVersus(player)) return "modeNotSupported";
  auto place = _parts.matches.FindRunning(player);
  return place ? Admit(watcher, *place.match, role) : "notInGame";
}

std::string WatchDesk::Admit(const UserId& watcher, Match& match, Audience::Role role) {
  // Asked before IsPlaying, so that a player of this very match hears "self" and not
  // "notSpectatable".
  if (match.SeatOf(watcher)) return "self";
  if (match.IsOver() || _parts.matches.IsPlaying(watcher)) return "notSpectatable";
  _parts.matches.Watch(watcher, match, role);
  return "";
}

}  // namespace server
