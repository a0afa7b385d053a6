#include "server/match/match_messages.h"

#include "base/json.h"
#include "base/text.h"
#include "core/model/turn_result.h"
#include "core/rules/action_validator.h"
#include "server/match/draft.h"

namespace server {

std::vector<std::string> PlayerIdsOf(const std::vector<Seat>& seats) {
  std::vector<std::string> ids;
  for (const Seat& seat : seats) ids.push_back(seat.userId);
  return ids;
}

std::vector<net::PlayerStatsInfo> StatsOf(const std::vector<Seat>& seats) {
  std::vector<net::PlayerStatsInfo> stats;
  for (const Seat& seat : seats) stats.push_back(seat.stats);
  return stats;
}

core::GameState ViewOf(const Duel& duel, const Seat& viewer, const Clock& clock) {
  core::GameState view = core::GameStateFilter::FilterForObserver(duel.state, viewer.userId);
  HideChoices(view, clock, viewer.userId);
  view.TurnDeadlineUtc = clock.Told(view.TurnDeadlineUtc);
  return view;
}

net::ServerMessage Beginning(std::string type, const Duel& duel, const Seat& viewer, const Clock& clock) {
  net::ServerMessage message{.type = std::move(type)};
  message.gameId = duel.id;
  message.state = ViewOf(duel, viewer, clock);
  message.vsBotOnDemand = duel.vsBotOnDemand;
  message.playerIds = PlayerIdsOf(duel.seats);
  message.playerStats = StatsOf(duel.seats);
  return message;
}

std::string Looks(const Duel& duel) {
  base::JsonWriter keys;
  keys.BeginObject();
  for (std::size_t i = 0; i < duel.seats.size(); ++i)
    for (const base::Field& field : Look::DescribedFields()) {
      keys.Key("player" + std::to_string(i + 1) + base::UpperFirst(field.name));
      base::WriteJson(keys, *field.type, field.In(&duel.seats[i].look));
    }
  keys.EndObject();
  return keys.Take();
}

std::string StartKeys(const Duel& duel, const Seat& viewer, const Clock& clock) {
  std::string keys = Looks(duel);
  if (!duel.tournament) return keys;
  net::TournamentLobbyInfo lobby = duel.tournament->lobby;
  lobby.match.currentGameId = duel.id;
  lobby.serverNow = clock.Told(clock.Now());
  lobby.you = viewer.userId;
  return keys.insert(keys.size() - 1, ",\"tournament\":" + base::WriteJson(lobby));
}

net::ServerMessage Resumption(const Duel& duel, const Seat& viewer, const Clock& clock) {
  net::ServerMessage message = Beginning("gameResume", duel, viewer, clock);
  message.found = true;
  message.phase = static_cast<int>(duel.state.Phase);
  message.myActions = viewer.plan;
  message.myReady = viewer.isReady;
  message.serverNowUtc = clock.Told(clock.Now());
  for (const Seat& seat : duel.seats) {
    if (&seat == &viewer) continue;
    message.opponentId = seat.userId;
    message.opponentReady = seat.isReady;
    message.opponentActionCount = core::ActionValidator::CountActiveChampions(seat.plan.Actions);
    message.opponentSpeed = seat.speed;
    message.opponentReconnectDeadlineUtc = clock.Told(seat.awayUntil);
  }
  return message;
}

net::ServerMessage AwayMessage(const Duel& duel, const Seat& lost, const Clock& clock) {
  net::ServerMessage message{.type = "opponentDisconnected"};
  message.gameId = duel.id;
  message.playerId = lost.userId;
  message.reconnectDeadlineUtc = clock.Told(lost.awayUntil);
  message.serverNowUtc = clock.Told(clock.Now());
  return message;
}

net::ServerMessage TimerMessage(std::string type, const Duel& duel, const Clock& clock) {
  return TimerMessage(std::move(type), duel.state.TurnNumber, duel.state.TurnDeadlineUtc, clock);
}

net::ServerMessage TimerMessage(std::string type, int turn, std::int64_t deadline, const Clock& clock) {
  net::ServerMessage message{.type = std::move(type)};
  message.turnNumber = turn;
  message.turnDeadlineUtc = clock.Told(deadline);
  message.serverNowUtc = clock.Told(clock.Now());
  return message;
}

}  // namespace server
