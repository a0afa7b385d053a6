#include "server/match/match_messages.h"

#include "base/json.h"
#include "base/text.h"
#include "core/model/turn_result.h"
#include "core/rules/action_validator.h"

namespace server {

core::GameState ViewOf(const Duel& duel, const Seat& viewer, const Clock& clock) {
  core::GameState view = core::GameStateFilter::FilterForObserver(duel.state, viewer.userId);
  view.TurnDeadlineUtc = clock.Told(view.TurnDeadlineUtc);
  return view;
}

net::ServerMessage Beginning(std::string type, const Duel& duel, const Seat& viewer, const Clock& clock) {
  net::ServerMessage message{.type = std::move(type)};
  message.gameId = duel.id;
  message.state = ViewOf(duel, viewer, clock);
  message.vsBotOnDemand = duel.vsBotOnDemand;
  for (const Seat& seat : duel.seats) {
    (message.playerIds ? *message.playerIds : message.playerIds.emplace()).push_back(seat.userId);
    (message.playerStats ? *message.playerStats : message.playerStats.emplace()).push_back(seat.stats);
  }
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

net::ServerMessage TimerMessage(std::string type, const Duel& duel, const Clock& clock) {
  net::ServerMessage message{.type = std::move(type)};
  message.turnNumber = duel.state.TurnNumber;
  message.turnDeadlineUtc = clock.Told(duel.state.TurnDeadlineUtc);
  message.serverNowUtc = clock.Told(clock.Now());
  return message;
}

}  // namespace server
