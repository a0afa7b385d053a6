/*
 * Keeps those who watch a duel informed, each according to role: watchers get states filtered as
 * for an outsider, casters the full ones. Admit sends a newcomer the present picture, and the Show
 * methods then pass on what changes. ShowTurn also keeps the last turns, from which Admit and
 * CatchUp let a late caster begin a little in the past and follow to the present.
 */
#include "server/match/audience.h"

#include "base/json.h"
#include "net/wire/tournament_records.h"
#include "server/connections/connections.h"
#include "server/match/draft.h"
#include "server/match/match_messages.h"

namespace server {
namespace {

constexpr std::string_view outsider = core::GameState::SpectatorPseudoPlayerId;

core::GameState SeenFromOutside(const core::GameState& state) {
  return core::GameStateFilter::FilterForObserver(state, outsider);
}

}  // namespace

void Audience::Admit(const UserId& userId, Role role) {
  _roles[userId] = role;
  bool isCaster = role == Role::Caster;
  // A caster starts before the oldest turn kept: after five turns the fourth and fifth are kept,
  // so this is the state from before the fourth, and CatchUp sends both turns after it. While no
  // turn is kept it is the live state.
  core::GameState state = !isCaster            ? SeenFromOutside(_duel.state)
                          : _lastTurns.empty() ? _duel.state
                                               : _lastTurns[0].before;
  HideChoices(state, _clock);
  state.TurnDeadlineUtc = 0;  // that of the live turn stands beside it
  net::OfTimer timer = TimerOf(_duel, _clock);
  net::SpectateStart message{SidesOf(_duel)};
  message.gameId = _duel.id;
  message.playerIds = PlayerIdsOf(_duel.seats);
  message.slot0PlayerId = _duel.seats[0].userId;
  message.turnDeadlineUtc = timer.turnDeadlineUtc;
  message.serverNowUtc = timer.serverNowUtc;
  message.turnNumber = timer.turnNumber;
  message.caster = isCaster;
  if (state.TournamentId) message.tournamentId = state.TournamentId->String();
  if (state.TournamentMatchId) message.tournamentMatchId = state.TournamentMatchId->String();
  // Moved only here, since the tournament ids above are read from it.
  message.state = std::move(state);
  _connections.Send(userId, message);
  if (isCaster) CatchUp(userId);
  for (const Seat& seat : _duel.seats) {
    if (seat.isReady) ShowReady(seat);
    if (seat.IsAway()) _connections.Send(userId, AwayMessage(_duel, seat, _clock));
  }
}

void Audience::Leave(const UserId& userId) {
  // Gone from the roles first, so that the one who leaves isn't told of the seats as a spectator.
  _roles.erase(userId);
  if (std::erase_if(_stands, [&](const net::SpectatorSeat& seat) { return seat.userId == userId; }))
    for (const UserId& present : WithPlayers()) ShowSeats(present);
}

std::vector<UserId> Audience::WithPlayers() const {
  std::vector<UserId> all;
  for (const Seat& seat : _duel.seats)
    if (!seat.bot && !_isDismissed) all.push_back(seat.userId);
  for (const auto& [userId, role] : _roles) all.push_back(userId);
  return all;
}

bool Audience::TakeSeat(const User& watcher, int seatIndex) {
  if (std::ranges::count(_stands, seatIndex, &net::SpectatorSeat::seatIndex)) return false;
  // Throws for a watcher who has no role, so Admit has to come before.
  _stands.push_back({seatIndex, watcher.id, watcher.username, watcher.ridozId, _roles.at(watcher.id) == Role::Caster});
  for (const UserId& present : WithPlayers()) ShowSeats(present);
  return true;
}

std::optional<int> Audience::SeatIndexOf(const UserId& userId) const {
  auto found = std::ranges::find(_stands, userId, &net::SpectatorSeat::userId);
  return found == _stands.end() ? std::nullopt : std::optional(found->seatIndex);
}

void Audience::ShowSeats(const UserId& userId) const { _connections.Send(userId, net::SpectatorSeats{_stands}); }

void Audience::CatchUp(const UserId& caster) const {
  // The plans of the kept turns are the last ones of the duel: with five turns and two kept, this
  // begins at index 3. Each kept turn must have its plans stored in the duel by now, or turns and
  // plans would be paired wrongly.
  auto plans = _duel.turns.end() - std::ssize(_lastTurns);
  for (const Turn& turn : _lastTurns) {
    _connections.Send(caster, net::CastBacklogTurn{_duel.id, turn.result, *plans++, turn.before.TurnNumber});
  }
  for (const Seat& seat : _duel.seats) ShowPlan(caster, seat);
}

void Audience::Tell(const net::Letter& letter) const {
  for (const auto& [userId, role] : _roles) _connections.Send(userId, letter);
}

void Audience::ShowLineUp() const {
  for (const auto& [userId, role] : _roles)
    _connections.Send(userId,
                      net::DraftComplete{_duel.id, role == Role::Caster ? _duel.state : SeenFromOutside(_duel.state)});
}

void Audience::ShowPlan(const Seat& seat) const {
  for (const auto& [userId, role] : _roles)
    if (role == Role::Caster) ShowPlan(userId, seat);
}

void Audience::ShowPlan(const UserId& caster, const Seat& seat) const {
  _connections.Send(caster,
                    net::CasterActionsInfo{_duel.id, seat.userId, _duel.state.TurnNumber, seat.plan, seat.isReady});
}

void Audience::ShowReady(const Seat& seat) const {
  net::OfPlayer player{seat.userId};
  net::Letter letter = seat.isReady ? net::Letter(net::PlayerReady{player}) : net::PlayerUnready{player};
  // Casters are left out because ShowPlan brings them the same flag together with the plan.
  for (const auto& [userId, role] : _roles)
    if (role == Role::Watcher) _connections.Send(userId, letter);
}

void Audience::ShowTurn(const core::GameState& before, const core::TurnResult& result) {
  _lastTurns.push_back({before, result});
  if (_lastTurns.size() > casterDelay) _lastTurns.pop_front();
  for (const auto& [userId, role] : _roles) {
    core::TurnResult view = role == Role::Caster ? result : result.FilterForPlayer(outsider, &before);
    // The new state inside the result is replaced by the same outside view that Admit gives to
    // watchers.
    if (role != Role::Caster) view.NewState = SeenFromOutside(result.NewState);
    _connections.Send(userId, net::TurnPlayed{std::move(view)});
  }
}

void Audience::Dismiss(const UserId& winnerId) {
  Tell(net::SpectateEnded{"gameEnded", winnerId});
  // From now on WithPlayers leaves out the players, while the roles stay, so spectators are still
  // reached.
  _isDismissed = true;
}

}  // namespace server
