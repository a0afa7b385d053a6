#include "net/match/spectator_channel.h"

#include "base/clock.h"
#include "base/log.h"
#include "base/text.h"
#include "core/model/game_state.h"
#include "net/connection/dispatcher.h"
#include "net/lobby/current_lobby.h"
#include "net/match/current_game.h"
#include "net/match/participants.h"
#include "net/wire/answers.h"

namespace net {

SpectatorChannel::SpectatorChannel(Connection& server, Dispatcher& dispatcher, const Hooks& hooks, Parts parts)
    : _server(server), _hooks(hooks), _parts(parts) {
  dispatcher.On("spectateStart", [this](const ServerMessage& message) { SpectateStart(message); });
  dispatcher.On("spectateError", [this](const ServerMessage& message) {
    base::LogInfo("Spectate error: " + OrEmpty(message.reason));
    OnSpectateError.Raise(message.reason);
  });
  dispatcher.On("spectateEnded", [this](const ServerMessage& message) {
    base::LogInfo("Spectate ended: reason=" + OrEmpty(message.reason) + " winner=" + OrEmpty(message.winnerId));
    _parts.game.EndWatching();
    OnSpectateEnded.Raise(message.reason, message.winnerId);
  });
  for (std::string type : {"playerReady", "playerUnready"})
    dispatcher.On(type, [this, isReady = type == "playerReady"](const ServerMessage& message) {
      OnPlayerReady.Raise(OrEmpty(message.playerId), isReady);
    });
  dispatcher.On("spectatorSeats", [this](const ServerMessage& message) { SeatsReceived(message); });
  dispatcher.On("spectatorEmote",
                [this](const ServerMessage& message) { OnSpectatorEmote.Raise(message.seatIndex, message.emoteId); });
  dispatcher.On("spectatorSeatRefused",
                [this](const ServerMessage& message) { OnSpectatorSeatRefused.Raise(message.reason); });
}

void SpectatorChannel::SpectateGame(const Text& targetUserId) {
  if (!_server.IsConnected()) return base::LogError("Not connected to server");
  _server.SendMessage("spectateGame", {{"targetUserId", targetUserId}});
}

void SpectatorChannel::LeaveSpectate() {
  _server.SendMessage("leaveSpectate");
}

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

void SpectatorChannel::SpectateStart(const ServerMessage& message) {
  const std::string& gameId = OrEmpty(message.gameId);
  _parts.game.Watch(gameId);
  _parts.lobby.Leave();
  base::LogInfo(base::Format("Spectate started! Game {0}, slot0 {1}, caster {2}", gameId,
                             OrEmpty(message.slot0PlayerId), message.caster));
  _clock = {.IsCaster = message.caster,
            .ServerClockOffsetMs = message.serverNowUtc < 1 ? 0 : message.serverNowUtc - base::UtcMilliseconds(),
            .TurnDeadlineUtc = message.turnDeadlineUtc,
            .LiveTurnNumber = message.turnNumber};
  _hooks.tournaments.OnSpectateStart(gameId, message.caster, message.tournamentId, message.tournamentMatchId);
  _parts.participants.TakeSeats(message, true);
  _hooks.match.ShowParticipants(_parts.participants);
  base::LogInfo(base::Format("[SpectateDiag] state null? {0} | pawns={1} | OnSpectateStart subscribers={2}",
                             !message.state, message.state ? static_cast<int>(message.state->Pawns.size()) : -1,
                             OnSpectateStart.Count()));
  OnSpectateStart.Raise(gameId, OrEmpty(message.playerIds), message.state, message.slot0PlayerId);
}

// The seats before one that can't be read are kept.
void SpectatorChannel::SeatsReceived(const ServerMessage& message) {
  std::vector<ArenaSeatOccupant> occupants;
  auto json = base::Json::Parse(message.rawJson).value_or(base::Json());
  for (const base::Json& item : json["seats"].Items()) {
    SpectatorSeat seat;
    if (auto error = base::ReadJson(item, seat)) {
      base::LogWarning("[Seats] Liste illisible : " + *error);
      break;
    }
    occupants.push_back({seat.seatIndex, seat.userId, seat.pseudo, seat.ridozId, seat.caster});
  }
  OnSpectatorSeats.Raise(occupants);
}

}  // namespace net
