/*
 * Carries a tournament from its beginning to its prizes, one due moment at a time. A lobby opened
 * by Call ends in a game or a walkover, while two bots get a coin toss; Count books the result and
 * Conclude draws what follows from it, tells the players and calls the next matches. Nearly all
 * state lives in the tournament that is passed in; of its own the referee remembers only who
 * follows which match. It sets no timers and saves nothing, so its owner has to ask NextDue for
 * the next moment and call DoWhatIsDue then.
 */
#include "server/tournaments/referee.h"

#include "base/json.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/players/account_messages.h"
#include "server/players/users.h"
#include "server/tournaments/course.h"
#include "server/tournaments/tournament_messages.h"

namespace server {
namespace {

constexpr int longGameTurns = 25;  // in groups a win counts by how much sooner it came

// The counter is raised before each use and is one of the tournament's stored fields, so each
// decision gets a seed of its own and a reloaded tournament goes on from the count that was saved.
base::Random NextChance(Tournament& tournament) { return base::Random(static_cast<std::uint64_t>(++tournament.draws)); }

bool IsOfBots(const Tournament& tournament, const Pairing& match) {
  return tournament.IsBot(match.p1) && tournament.IsBot(match.p2);
}

// A lobby closes at its deadline; two bots have a coin tossed then, in place of a game.
bool HasDeadline(const Pairing& match) { return IsUnderWay(match) && match.currentGameId.empty(); }

}  // namespace

// --- the beginning ----------------------------------------------------------------------------------

void Referee::AddBot(Tournament& tournament) const {
  const TournamentBots& bots = _parts.data.tournaments.bots;
  base::Random random = NextChance(tournament);
  std::vector<std::string> names = bots.names;
  // Names already taken by an entrant are struck out first. Once all are taken, the pick below
  // falls back to the full list and names repeat.
  std::erase_if(names, [&](auto& name) { return std::ranges::count(tournament.entrants, name, &Entrant::pseudo); });
  Entrant bot;
  bot.userId = base::NewUuid();
  bot.pseudo = names.empty() ? random.Pick(bots.names) : random.Pick(names);
  bot.avatarId = random.Pick(bots.avatars);
  bot.borderId = random.Pick(bots.borders);
  bot.rating = bots.leastRating + random.Below(bots.mostRating - bots.leastRating + 1);
  bot.isBot = true;
  tournament.entrants.push_back(std::move(bot));
}

// Bots fill the places before the entrants are counted, so with botFill and room for two or more
// it is never called off.
void Referee::Begin(Tournament& tournament) {
  net::TournamentSummaryInfo& terms = tournament.terms;
  while (terms.botFill && std::ssize(tournament.entrants) < terms.maxPlayers) AddBot(tournament);
  if (tournament.entrants.size() < 2) {
    terms.status = "cancelled";
    return;
  }
  // A tournament that starts when full begins before its planned time. The real start replaces the
  // plan, since its estimated end and its age are reckoned from startAt.
  terms.startAt = _parts.clock.Now();
  Draw(tournament);
  for (const Entrant& entrant : tournament.entrants) {
    if (entrant.isBot) continue;
    std::string name = tournament.NameIn(_parts.users.Get(entrant.userId).language);
    _parts.connections.Send(entrant.userId, net::TournamentStarted{tournament.Id(), name});
  }
  // Right after the draw, the conclusions yield the matches of the first round that can begin.
  Call(tournament, DrawConclusions(tournament));
}

// --- lobbies ----------------------------------------------------------------------------------------

void Referee::Call(Tournament& tournament, const std::vector<std::string>& matchIds) {
  const net::TournamentSummaryInfo& terms = tournament.terms;
  for (const std::string& id : matchIds) {
    Pairing& match = *tournament.FindMatch(id);
    // The number follows from the score: at 1-1 the third game is called.
    match.gameNumber = match.score1 + match.score2 + 1;
    // Bots are there and ready from the start, so a lobby with one bot waits only for the other
    // player.
    match.present1 = match.ready1 = tournament.IsBot(match.p1);
    match.present2 = match.ready2 = tournament.IsBot(match.p2);
    // Two bots skip the lobby and count as "ingame" at once, but without a currentGameId. That
    // keeps HasDeadline true for them, and their deadline becomes the moment of the coin toss.
    bool isOfBots = IsOfBots(tournament, match);
    int seconds = isOfBots               ? _parts.data.tournaments.bots.gameSeconds
                  : match.gameNumber > 1 ? terms.betweenGamesDelaySec
                                         : terms.prepDelaySec;
    match.status = isOfBots ? "ingame" : "lobby";
    match.lobbyDeadline = _parts.clock.Now() + std::int64_t{seconds} * 1000;
    TellLobby<net::TournamentMatchReady>(tournament, match);
  }
}

// The user must play in this match: anyone else would be taken for the second player. Ready
// implies present, and Absent takes back both.
void Referee::Attend(Tournament& tournament, Pairing& match, const UserId& userId, Attendance attendance) {
  bool isFirst = match.p1 == userId;
  (isFirst ? match.present1 : match.present2) = attendance != Attendance::Absent;
  (isFirst ? match.ready1 : match.ready2) = attendance == Attendance::Ready;
  if (match.ready1 && match.ready2) StartGame(tournament, match);
  else TellLobby(tournament, match);
}

// Who is there plays, ready or not.
void Referee::CloseLobby(Tournament& tournament, Pairing& match) {
  // A player who is alone there wins by forfeit after 0 turns, which in a group earns the full
  // margin of 25.
  if (match.present1 && match.present2) return StartGame(tournament, match);
  if (match.present1) return Count(tournament, match, {match.p1, match.p2}, 0);
  if (match.present2) return Count(tournament, match, {match.p2, match.p1}, 0);
  CountDoubleForfeit(tournament, match);
  // No winner is named. The forfeiter is given only so that the result is told as a forfeit; that
  // both are out was settled by the call before.
  Conclude(tournament, match.matchId, {.forfeiterId = match.p1});
}

void Referee::TellLobby(const Tournament& tournament, const Pairing& match, const UserId& reader) const {
  _parts.connections.Send(
      reader,
      net::TournamentLobbyState{{TournamentTelling(tournament, reader, _parts.clock).Lobby(match, _parts.users)}});
}

template <class Message>
void Referee::TellLobby(const Tournament& tournament, const Pairing& match) const {
  for (const UserId& id : {match.p1, match.p2})
    if (_parts.connections.IsOnline(id))
      _parts.connections.Send(id,
                              Message{{TournamentTelling(tournament, id, _parts.clock).Lobby(match, _parts.users)}});
}

void Referee::Follow(const UserId& watcher, const Tournament& tournament, const Pairing& match) {
  // A watcher follows one match at a time: a new one replaces the last.
  _followed[watcher] = {tournament.Id(), match.matchId};
}

// --- games ------------------------------------------------------------------------------------------

void Referee::StartGame(Tournament& tournament, Pairing& match) {
  match.status = "ingame";
  TellLobby(tournament, match);
  // Both sides must be entrants, as the pointers are not checked. A bye must not get here.
  const Entrant &first = *tournament.Find(match.p1), &second = *tournament.Find(match.p2);
  Matches::Wish wish{.type = core::MatchType::Tournament,
                     .draft = Matches::DraftKind::BansAndPicks,
                     .turnSeconds = tournament.terms.turnDurationSec};
  // The second value is the player with the lower seed number: of seeds 2 and 7, it is seed 2.
  wish.tournament = {TournamentTelling(tournament, {}, _parts.clock).Lobby(match, _parts.users),
                     first.seed < second.seed ? first.userId : second.userId};
  std::vector<User> players;
  for (const Entrant* entrant : {&first, &second}) {
    User player = UserOf(*entrant, _parts.users);
    // There is room for one bot only. Matches of two bots do not come here, because DoWhatIsDue
    // tosses a coin for them.
    if (entrant->isBot) wish.botAs = player;
    else players.push_back(player);
  }
  // From here on HasDeadline is false: the match waits for GameEnded, not for the clock.
  match.currentGameId = _parts.matches.Start(players, std::move(wish));
}

void Referee::GameEnded(Tournament& tournament, const Duel& game, const Outcome& outcome) {
  auto match = std::ranges::find(tournament.matches, game.id, &Pairing::currentGameId);
  if (match != tournament.matches.end()) Count(tournament, *match, outcome, static_cast<int>(game.turns.size()));
}

void Referee::TossCoin(Tournament& tournament, Pairing& match) {
  // Gives 8 to 23 turns, so a tossed win in a group is worth a margin of 17 down to 2.
  constexpr int fewestTurns = 8, spread = 16;
  base::Random random = NextChance(tournament);
  UserId winnerId = random.Below(2) ? match.p1 : match.p2;
  Count(tournament, match, {winnerId}, fewestTurns + random.Below(spread));
}

void Referee::Count(Tournament& tournament, Pairing& match, const Outcome& outcome, int turns) {
  if (match.stage == "group" && !outcome.winnerId.empty()) {
    // A win in 10 turns moves 15 points from the loser to the winner; one in 30 turns still moves
    // 1. This happens for each game, not once for the series.
    int margin = std::max(longGameTurns - turns, 1);
    tournament.Find(outcome.winnerId)->turnDiff += margin;
    tournament.Find(OpponentIn(match, outcome.winnerId))->turnDiff -= margin;
  }
  CountGame(match, outcome.winnerId, !outcome.forfeiterId.empty());
  Conclude(tournament, match.matchId, outcome);
}

// New rounds may be drawn here: no reference to a match outlives this.
void Referee::Conclude(Tournament& tournament, std::string matchId, const Outcome& outcome) {
  // The id comes by value because its source may be a string inside the list of matches, which can
  // move while new rounds are added. The match is looked up again for the same reason.
  std::vector<std::string> ready = DrawConclusions(tournament);
  const Pairing& match = *tournament.FindMatch(matchId);
  for (const UserId& id : {match.p1, match.p2}) {
    if (!_parts.connections.IsOnline(id)) continue;
    TournamentTelling telling(tournament, id, _parts.clock);
    _parts.connections.Send(
        id, net::TournamentMatchResult{telling.Result(match, outcome.winnerId, !outcome.forfeiterId.empty())});
  }
  // A series that goes on has its lobby told by Call instead.
  if (IsDone(match)) TellLobby(tournament, match);
  Call(tournament, ready);
  // Runs after Call, so that followers see the lobby of the next game if there is one. Each is
  // told once, after the next result of any game in the series, and then forgotten.
  std::erase_if(_followed, [&](const auto& followed) {
    if (followed.second != std::pair(tournament.Id(), matchId)) return false;
    TellLobby(tournament, match, followed.first);
    return true;
  });
  // Past this line the tournament has just ended. All people are paid, online or not; those who
  // are away hear of the end later, from TournamentDesk::List.
  if (tournament.IsRunning()) return;
  for (Entrant& entrant : tournament.entrants) {
    if (entrant.isBot) continue;
    Pay(tournament, entrant.userId);
    TellEnd(tournament, entrant);
  }
}

// --- time -------------------------------------------------------------------------------------------

std::optional<std::int64_t> Referee::NextDue(const Tournament& tournament) const {
  if (tournament.IsOpen()) return tournament.terms.startAt;
  // Stays empty while only real games are going on, since their end arrives through GameEnded, and
  // when all is over.
  std::optional<std::int64_t> due;
  for (const Pairing& match : tournament.matches)
    if (HasDeadline(match)) due = std::min(due.value_or(match.lobbyDeadline), match.lobbyDeadline);
  return due;
}

void Referee::DoWhatIsDue(Tournament& tournament) {
  // Taken once: a lobby called during the loop gets a deadline after this moment, so a series of
  // bots advances by one game per visit and not all at once.
  std::int64_t now = _parts.clock.Now();
  bool isComplete = tournament.terms.startWhenFull && tournament.IsFull();
  if (tournament.IsOpen() && (isComplete || tournament.terms.startAt <= now)) Begin(tournament);
  // Goes by index and reads the size anew, as settling a match can add others and move the whole
  // list.
  for (std::size_t i = 0; i < tournament.matches.size(); ++i) {
    Pairing& match = tournament.matches[i];
    if (!HasDeadline(match) || match.lobbyDeadline > now) continue;
    if (IsOfBots(tournament, match)) TossCoin(tournament, match);
    else CloseLobby(tournament, match);
  }
}

void Referee::SettleUnplayed(Tournament& tournament, const UserId& favoured) {
  // Ids are collected first, because each result can change the list. Matches that are only called
  // along the way are left alone.
  std::vector<std::string> open;
  for (const Pairing& match : tournament.matches)
    if (HasDeadline(match) && (IsOfBots(tournament, match) || Plays(favoured, match))) open.push_back(match.matchId);
  for (const std::string& id : open)
    while (HasDeadline(*tournament.FindMatch(id))) {
      // Each count calls the next game of the series, which gives it a deadline again; the loop
      // ends when the series is done.
      Pairing& match = *tournament.FindMatch(id);
      if (Plays(favoured, match)) Count(tournament, match, {favoured}, 0);
      else TossCoin(tournament, match);
    }
}

// --- the end ----------------------------------------------------------------------------------------

void Referee::Pay(const Tournament& tournament, const UserId& userId) {
  net::TournamentFinishedInfo earned = TournamentTelling(tournament, userId, _parts.clock).End();
  PayPrizes(_parts, userId, "tournament", {earned.gold, earned.diamonds, earned.xp, earned.chestIds, earned.items});
  paid.Raise(userId, earned.rank, earned.totalPlayers);
}

void Referee::TellEnd(Tournament& tournament, Entrant& entrant) const {
  // The mark is set only for a player who is online, since the exchange is not reached otherwise.
  // Who is away keeps it unset and can be told later.
  if (!_parts.connections.IsOnline(entrant.userId) || std::exchange(entrant.knowsEnd, true)) return;
  _parts.connections.Send(entrant.userId, TournamentTelling(tournament, entrant.userId, _parts.clock).End());
}

}  // namespace server
