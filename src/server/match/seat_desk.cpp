/*
 * Handles what is asked from the stands: to see the seats, to take one and to show an emote. The
 * constructor registers a handler for each, which looks up the match by the game id in the
 * request. A refused seat is answered with the reason, whereas other requests that don't fit end
 * in Ignored. Who sits where is kept by the match's audience; the desk itself keeps just how many
 * emotes a watcher may still send.
 */
#include "server/match/seat_desk.h"

#include "net/wire/match_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/players/ownership.h"
#include "server/players/users.h"

namespace server {
namespace {

constexpr int mostSeats = 256;  // only clients know how many their arena has

// Serves all three requests, though none of them reads every field. The default seatIndex of -1 is
// refused by GiveSeat.
struct StandsRequest {
  std::string gameId;
  int seatIndex = -1;
  std::string emoteId;
  FIELDS(StandsRequest, gameId, seatIndex, emoteId)
};

}  // namespace

SeatDesk::SeatDesk(const DeskParts& parts) : _parts(parts) {
  // The handlers hold this, so the desk must stay in place for as long as they can be called.
  _parts.actions.On<StandsRequest>("getSpectatorSeats", [this](const UserId& sender, const StandsRequest& ask) {
    MatchSeenBy(sender, ask.gameId).audience().ShowSeats(sender);
  });
  _parts.actions.On<StandsRequest>("spectatorSeat", [this](const UserId& sender, const StandsRequest& ask) {
    std::string refusal = GiveSeat(sender, ask.gameId, ask.seatIndex);
    if (!refusal.empty()) _parts.connections.Send(sender, net::SpectatorSeatRefused{refusal});
  });
  _parts.actions.On<StandsRequest>("spectatorEmote", [this](const UserId& sender, const StandsRequest& ask) {
    Emote(sender, ask.gameId, ask.emoteId);
  });
}

std::string SeatDesk::GiveSeat(const UserId& watcher, const std::string& gameId, int seatIndex) {
  Match* match = _parts.matches.Find(gameId);
  if (!match || !match->audience().Has(watcher)) return "notSpectating";
  if (!match->State().state.TournamentId) return "notTournament";
  if (seatIndex < 0 || seatIndex >= mostSeats) return "invalidSeat";
  Audience& audience = match->audience();
  // Whoever sits keeps his seat: asking again is refused, even for the same one.
  if (audience.SeatIndexOf(watcher)) return "alreadySeated";
  return audience.TakeSeat(_parts.users.Get(watcher), seatIndex) ? "" : "seatTaken";
}

void SeatDesk::Emote(const UserId& watcher, const std::string& gameId, const std::string& emoteId) {
  const Audience& audience = MatchSeenBy(watcher, gameId).audience();
  std::optional<int> seatIndex = audience.SeatIndexOf(watcher);
  if (!seatIndex) throw Ignored("the sender has no seat");
  if (!OwnsEmote(_parts.users.Get(watcher), emoteId)) throw Ignored("the sender has no such emote");
  // The allowance is made at a watcher's first emote and holds across matches. It comes after the
  // other checks, so that emotes refused there don't use it up.
  if (!_emotes.try_emplace(watcher, 0.5, 2).first->second.Take(_parts.clock.Now())) throw Ignored("too many emotes");
  for (const UserId& present : audience.WithPlayers())
    _parts.connections.Send(present, net::SpectatorEmote{emoteId, *seatIndex});
}

// Lets in watchers as well as those who play in the match, and throws for others, so callers get a
// match without testing for null.
Match& SeatDesk::MatchSeenBy(const UserId& userId, const std::string& gameId) {
  Match* match = _parts.matches.Find(gameId);
  if (!match || !(match->audience().Has(userId) || match->SeatOf(userId)))
    throw Ignored("the sender is not at that game");
  return *match;
}

}  // namespace server
