/*
 * Follows a match as a watcher, from the request to the end. The constructor subscribes to the
 * server's messages: SpectateStart leads to Take, which sets up the game, clock and participants
 * before it raises OnSpectateStart, and SpectateEnded leads to End. Three flags carry what must be
 * known across a break of the connection: whether the match is one of a tournament, whether the
 * watcher is on the way back, and whether he has left.
 */
#include "net/match/spectator_channel.h"

#include "base/clock.h"
#include "base/log.h"
#include "base/text.h"
#include "core/model/game_state.h"
#include "net/connection/dispatcher.h"
#include "net/connection/server_clock.h"
#include "net/match/current_game.h"
#include "net/match/participants.h"
#include "net/wire/match_records.h"

namespace net {

SpectatorChannel::SpectatorChannel(Connection& server, Dispatcher& dispatcher, const Hooks& hooks, Parts parts)
    : _server(server), _hooks(hooks), _parts(parts) {
  dispatcher.On<SpectateStart>([this](const SpectateStart& match) { Take(match); });
  dispatcher.On<SpectateError>([this](const SpectateError& error) {
    base::LogInfo("Spectate error: " + OrEmpty(error.reason));
    // A refusal while coming back means there is nothing left to return to, so it is reported as
    // an end without a winner and not as an error. The exchange also clears the flag, so the next
    // refusal counts as an ordinary error again.
    if (std::exchange(_isReturning, false)) return End({OverWhileAway});
    OnSpectateError.Raise(error.reason);
  });
  dispatcher.On<SpectateEnded>([this](const SpectateEnded& end) { End(end); });
  dispatcher.On<PlayerReady>([this](const auto& player) { OnPlayerReady.Raise(player.playerId, true); });
  dispatcher.On<PlayerUnready>([this](const auto& player) { OnPlayerReady.Raise(player.playerId, false); });
  dispatcher.On<SpectatorSeats>([this](const SpectatorSeats& stands) {
    std::vector<ArenaSeatOccupant> occupants;
    // An absent list counts as an empty one, and the event is still raised, so subscribers can
    // clear the stands.
    for (const SpectatorSeat& seat : OrEmpty(stands.seats))
      occupants.push_back({seat.seatIndex, seat.userId, seat.pseudo, seat.ridozId, seat.caster});
    OnSpectatorSeats.Raise(occupants);
  });
  dispatcher.On<SpectatorEmote>([this](const auto& emote) { OnSpectatorEmote.Raise(emote.seatIndex, emote.emoteId); });
  dispatcher.On<SpectatorSeatRefused>([this](const auto& refusal) { OnSpectatorSeatRefused.Raise(refusal.reason); });
}

void SpectatorChannel::SpectateGame(const Text& targetUserId) {
  if (!_server.IsConnected()) return base::LogError("Not connected to server");
  // Kept for WatchAgain, which has no other way to name a friend's match.
  _friend = targetUserId;
  _server.SendMessage("spectateGame", {{"targetUserId", targetUserId}});
}

void SpectatorChannel::WatchAgain() {
  if (_hasLeft) return LeaveSpectate();  // which the server never heard
  // Set before the request, so that the answer finds it: Take clears it on success, the error
  // handler on refusal.
  _isReturning = true;
  if (_isOfTournament) _server.SendMessage("spectateGame", {{"gameId", _parts.game.Id()}});
  else _server.SendMessage("spectateGame", {{"targetUserId", _friend}});
}

void SpectatorChannel::LeaveSpectate() {
  // Stays set until the next Take, so a reconnection in between repeats the leave instead of
  // watching again. The game itself is given up in End, not here.
  _hasLeft = true;
  _server.SendMessage("leaveSpectate");
}

bool SpectatorChannel::IsWatching() const { return _parts.game.IsWatched(); }

void SpectatorChannel::RequestSpectatorSeats() {
  if (const std::string& gameId = _parts.game.Id(); !gameId.empty())
    _server.SendMessage("getSpectatorSeats", {{"gameId", gameId}});
}

void SpectatorChannel::SendSpectatorSeat(int seatIndex) {
  if (const std::string& gameId = _parts.game.Id(); !gameId.empty())
    _server.SendMessage("spectatorSeat", {{"gameId", gameId}, {"seatIndex", seatIndex}});
}

void SpectatorChannel::SendSpectatorEmote(const std::string& emoteId) {
  if (std::string gameId = _parts.game.EmoteGameId(); !gameId.empty() && !emoteId.empty())
    _server.SendMessage("spectatorEmote", {{"gameId", gameId}, {"emoteId", emoteId}});
}

void SpectatorChannel::End(const SpectateEnded& end) {
  base::LogInfo("Spectate ended: reason=" + OrEmpty(end.reason) + " winner=" + OrEmpty(end.winnerId));
  // Comes before the event, so a subscriber who asks IsWatching is told that it is over.
  _parts.game.EndWatching();
  OnSpectateEnded.Raise(end.reason, end.winnerId);
}

void SpectatorChannel::Take(const SpectateStart& match) {
  _isReturning = _hasLeft = false;
  _isOfTournament = !IsEmpty(match.tournamentId);
  _parts.game.Watch(match.gameId);
  base::LogInfo(base::Format("Spectate started! Game {0}, slot0 {1}, caster {2}", match.gameId,
                             OrEmpty(match.slot0PlayerId), match.caster));
  // The offset is server time minus local time: with the server at 10000 and this device at 9400
  // it is 600, and a deadline of 30000 falls at 29400 local time. Without a server time in the
  // message it stays 0.
  _clock = {.IsCaster = match.caster,
            .ServerClockOffsetMs = match.serverNowUtc < 1 ? 0 : ServerClock::NowUtc() - base::UtcMilliseconds(),
            .TurnDeadlineUtc = match.turnDeadlineUtc,
            .LiveTurnNumber = match.turnNumber};
  _hooks.tournaments.OnSpectateStart(match.gameId, match.caster, match.tournamentId, match.tournamentMatchId);
  // A watcher has no side of his own, so the first seat is shown as Local.
  _parts.participants.TakeSeats(match, true);
  _hooks.match.ShowParticipants(_parts.participants);
  // Here pawns=-1 stands for an absent state, as opposed to 0 for an empty board.
  base::LogInfo(base::Format("[SpectateDiag] state null? {0} | pawns={1} | OnSpectateStart subscribers={2}",
                             !match.state, match.state ? static_cast<int>(match.state->Pawns.size()) : -1,
                             OnSpectateStart.Count()));
  // Raised last, so subscribers find the clock, game and participants of this match in place. The
  // state can be null.
  OnSpectateStart.Raise(match.gameId, match.playerIds, match.state, match.slot0PlayerId);
}

}  // namespace net
