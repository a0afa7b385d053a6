/*
 * Builds what players are told of a duel. The start and the resume message share SeenBy, which
 * puts together the sides, the ids, the stats and the state as the viewer may see it; Beginning
 * then adds the tournament, and Resumption the viewer's plan and the opponent's progress. The duel
 * is read and not changed, and sending is left to the caller.
 */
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
  // The filter gives a copy, so hiding the choices and converting the deadline leave duel.state as
  // it is.
  core::GameState view = core::GameStateFilter::FilterForObserver(duel.state, viewer.userId);
  HideChoices(view, clock, viewer.userId);
  view.TurnDeadlineUtc = clock.Told(view.TurnDeadlineUtc);
  return view;
}

// "username" of the second seat is "player2Username", and so on.
net::SidesOfMatch SidesOf(const Duel& duel) {
  // Going through JSON carries the look's fields over by name, so no list of them stands here.
  base::Json keys = base::Json::Object();
  for (std::size_t i = 0; i < duel.seats.size(); ++i) {
    auto look = base::Json::Parse(base::WriteJson(duel.seats[i].look));
    for (const auto& [key, value] : look->Members())
      keys.Set("player" + std::to_string(i + 1) + base::UpperFirst(key), value);
  }
  net::SidesOfMatch sides;
  base::ReadJson(keys, sides);
  return sides;
}

namespace {

net::DuelBeginning SeenBy(const Seat& viewer, const Duel& duel, const Clock& clock) {
  return {SidesOf(duel),      duel.id, ViewOf(duel, viewer, clock), PlayerIdsOf(duel.seats), duel.vsBotOnDemand,
          StatsOf(duel.seats)};
}

}  // namespace

net::GameStart Beginning(const Duel& duel, const Seat& viewer, const Clock& clock) {
  net::GameStart message{SeenBy(viewer, duel, clock)};
  if (!duel.tournament) return message;
  // The lobby is copied into the message, so what is set below for this viewer doesn't touch the
  // duel's own.
  net::TournamentLobbyInfo& lobby = message.tournament.emplace(duel.tournament->lobby);
  lobby.match.currentGameId = duel.id;
  lobby.serverNow = clock.Told(clock.Now());
  lobby.you = viewer.userId;
  return message;
}

net::GameResume Resumption(const Duel& duel, const Seat& viewer, const Clock& clock) {
  net::GameResume message{SeenBy(viewer, duel, clock)};
  message.found = true;
  message.phase = static_cast<int>(duel.state.Phase);
  message.myActions = viewer.plan;
  message.myReady = viewer.isReady;
  message.serverNowUtc = clock.Told(clock.Now());
  for (const Seat& seat : duel.seats) {
    // Seats are told apart by address, so viewer must refer into duel.seats: a copy would match
    // none, and the viewer's own seat could be taken for the opponent's. Of the opponent's plan
    // just a count is told.
    if (&seat == &viewer) continue;
    message.opponentId = seat.userId;
    message.opponentReady = seat.isReady;
    message.opponentActionCount = core::ActionValidator::CountActiveChampions(seat.plan.Actions);
    message.opponentSpeed = seat.speed;
    message.opponentReconnectDeadlineUtc = clock.Told(seat.awayUntil);
  }
  return message;
}

net::OpponentDisconnected AwayMessage(const Duel& duel, const Seat& lost, const Clock& clock) {
  return {duel.id, lost.userId, clock.Told(clock.Now()), clock.Told(lost.awayUntil)};
}

net::OfTimer TimerOf(const Duel& duel, const Clock& clock) {
  return {clock.Told(duel.state.TurnDeadlineUtc), clock.Told(clock.Now()), duel.state.TurnNumber};
}

}  // namespace server
