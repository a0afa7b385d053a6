/*
 * Builds the messages that tell one reader about a tournament. A telling holds references to the
 * tournament and the clock, so both must outlive it, and it changes neither. Times pass through
 * the clock's Told on their way out, beside a serverNow that has passed through it too. Result
 * rests on OutcomeOf and NextMatch, and Detail, Lobby and Result share one way of copying a
 * pairing. Summary also works for a reader who has not entered, whereas Result and End need him
 * among the entrants.
 */
#include "server/tournaments/tournament_messages.h"

#include "server/lobby/lobbies.h"
#include "server/match/matches.h"
#include "server/players/users.h"
#include "server/tournaments/tables.h"

namespace server {

// An account is looked up for people alone. A bot's user is put together from its entrant, and
// what isn't set here keeps the defaults of User.
User UserOf(const Entrant& entrant, Users& users) {
  if (!entrant.isBot) return users.Get(entrant.userId);
  User bot;
  bot.id = entrant.userId;
  bot.username = entrant.pseudo;
  bot.avatarId = entrant.avatarId;
  bot.borderId = entrant.borderId;
  bot.eloRating = entrant.rating;
  return bot;
}

// Starts from a copy of the terms and overwrites what depends on the moment or the reader. For
// somebody who hasn't entered, Find gives null and the fields on registration and rank stay as the
// terms have them.
net::TournamentSummaryInfo TournamentTelling::Summary() const {
  net::TournamentSummaryInfo summary = _tournament.terms;
  summary.startAt = _clock.Told(summary.startAt);
  summary.registrationOpensAt = _clock.Told(summary.registrationOpensAt);
  summary.serverNow = _clock.Told(_clock.Now());
  summary.playerCount = static_cast<int>(_tournament.entrants.size());
  summary.isPrivate = _tournament.password.has_value();
  summary.isCaster = std::ranges::count(_tournament.casters, _reader) > 0;
  if (const Entrant* own = _tournament.Find(_reader)) {
    summary.registered = true;
    summary.eliminated = own->eliminated;
    summary.finalRank = own->finalRank;
    summary.finalRankTo = own->finalRankTo;
  }
  for (const Pairing& match : _tournament.matches) {
    // The comparison counts as 0 or 1. If several matches of the reader are under way, the last
    // one in the list gives activeMatchId.
    summary.liveMatchCount += match.status == "ingame";
    if (IsUnderWay(match) && Plays(_reader, match)) summary.activeMatchId = match.matchId;
  }
  return summary;
}

// Works on a copy, so the tournament keeps its own deadline. Outside the lobby the deadline is
// told as 0, whatever the pairing still holds.
Pairing TournamentTelling::Told(Pairing match) const {
  match.lobbyDeadline = match.status == "lobby" ? _clock.Told(match.lobbyDeadline) : 0;
  return match;
}

net::TournamentDetailInfo TournamentTelling::Detail(Matches& games) const {
  net::TournamentDetailInfo detail{.summary = Summary(),
                                   .players = {_tournament.entrants.begin(), _tournament.entrants.end()},
                                   .upperRounds = _tournament.upperRounds,
                                   .lowerRounds = _tournament.lowerRounds};
  for (const Pairing& match : _tournament.matches) {
    // The reference points into detail.matches and holds until the next emplace_back, so it must
    // not be kept beyond this turn of the loop.
    Pairing& told = detail.matches.emplace_back(Told(match));
    Match* game = games.Find(match.currentGameId);
    // Without a running game the match is still listed, but gets no phase or turn and isn't marked
    // as spectatable here.
    if (!game) continue;
    told.spectatable = true;
    told.livePhase = game->draft().IsRunning() ? "draft" : "turn";
    // State counts turns from one lower than what is told: TurnNumber 4 goes out as turn 5.
    told.liveTurn = game->State().state.TurnNumber + 1;
  }
  // Standings come from matches, so before the first pairing neither kind is filled in. Swiss is
  // asked first and wins over a group stage.
  if (_tournament.matches.empty()) return detail;
  if (_tournament.IsSwiss()) detail.swissStandings = SwissStandings(_tournament);
  else if (_tournament.terms.groupStage) detail.groupStandings = GroupStandings(_tournament);
  return detail;
}

net::TournamentLobbyInfo TournamentTelling::Lobby(const Pairing& match, Users& users) const {
  auto side = [&](const UserId& id, bool present, bool ready) -> net::TournamentLobbyPlayerInfo {
    const Entrant* entrant = _tournament.Find(id);
    // A side may have no entrant behind its id. It then goes out with an empty look and name, and
    // without a tally.
    if (!entrant) return {{}, id, "", present, ready};
    Tally tally = TallyOf(_tournament, id);
    return {LobbyLookOf(UserOf(*entrant, users)), id, entrant->pseudo, present, ready, tally.wins, tally.losses};
  };
  const net::TournamentSummaryInfo& terms = _tournament.terms;
  return {.tournamentId = terms.tournamentId,
          .tournamentName = terms.name,
          .tournamentNameI18n = terms.nameI18n,
          .format = terms.format,
          .match = Told(match),
          .p1 = side(match.p1, match.present1, match.ready1),
          .p2 = side(match.p2, match.present2, match.ready2),
          .upperRounds = _tournament.upperRounds,
          .lowerRounds = _tournament.lowerRounds,
          .swissRounds = terms.swissRounds,
          .turnDurationSec = terms.turnDurationSec,
          .prestige = terms.prestige,
          .serverNow = _clock.Told(_clock.Now()),
          .you = _reader};
}

// The first match in the tournament's order that isn't done and has the reader in it. The pointer
// leads into the tournament's own list, so it must not outlive a change to that list.
const Pairing* TournamentTelling::NextMatch() const {
  auto found = std::ranges::find_if(_tournament.matches,
                                    [&](const Pairing& match) { return !IsDone(match) && Plays(_reader, match); });
  return found == _tournament.matches.end() ? nullptr : &*found;
}

// The order of the checks decides. A disqualified reader is told "eliminated" even after the
// tournament has ended, while one who was knocked out reads "tournamentFinished" by then, and rank
// 1 reads "champion".
std::string TournamentTelling::OutcomeOf(const Pairing& match, const UserId& gameWinnerId) const {
  const Entrant& own = *_tournament.Find(_reader);
  // While the match goes on, the outcome is about the last game alone, and an empty winner means a
  // draw.
  if (!IsDone(match)) return gameWinnerId.empty() ? "gameDraw" : gameWinnerId == _reader ? "gameWon" : "gameLost";
  if (own.disqualified) return "eliminated";
  if (!_tournament.IsRunning()) return own.finalRank == 1 ? "champion" : "tournamentFinished";
  if (own.eliminated) return "eliminated";
  if (IsOfTable(match)) return match.stage + "Record";
  // Reached by matches outside a table, with a reader who is still in: whoever lost such a match
  // goes on in the lower bracket.
  return match.winnerId == _reader ? "advanced" : "droppedToLower";
}

net::TournamentMatchResultInfo TournamentTelling::Result(const Pairing& match, const UserId& gameWinnerId,
                                                         bool wasForfeit) const {
  const net::TournamentSummaryInfo& terms = _tournament.terms;
  const Entrant& own = *_tournament.Find(_reader);
  Tally tally = TallyOf(_tournament, _reader);
  // The next match is looked up once this one is done. Until then, or if there is none, the id and
  // stage go out empty and the round as 0.
  const Pairing* next = IsDone(match) ? NextMatch() : nullptr;
  return {.tournamentId = terms.tournamentId,
          .tournamentName = terms.name,
          .tournamentNameI18n = terms.nameI18n,
          .format = terms.format,
          .match = Told(match),
          .outcome = OutcomeOf(match, gameWinnerId),
          .youAreP1 = match.p1 == _reader,
          .lastGameWinnerId = gameWinnerId,
          .lastGameForfeit = wasForfeit,
          .wins = tally.wins,
          .losses = tally.losses,
          .rank = own.finalRank,
          .rankTo = own.finalRankTo,
          .totalPlayers = static_cast<int>(_tournament.entrants.size()),
          .opponentPseudo = _tournament.Find(OpponentIn(match, _reader))->pseudo,
          .nextMatchId = next ? next->matchId : "",
          .nextStage = next ? next->stage : "",
          .nextRound = next ? next->round : 0,
          .upperRounds = _tournament.upperRounds,
          .lowerRounds = _tournament.lowerRounds,
          .swissRounds = terms.swissRounds,
          .serverNow = _clock.Told(_clock.Now())};
}

net::TournamentFinishedInfo TournamentTelling::End() const {
  const net::TournamentSummaryInfo& terms = _tournament.terms;
  const Entrant& own = *_tournament.Find(_reader);
  net::TournamentFinishedInfo end{terms.tournamentId, terms.name,      terms.nameI18n,
                                  own.finalRank,      own.finalRankTo, static_cast<int>(_tournament.entrants.size())};
  // The tier follows from the final rank. With no tier for that rank, or after a disqualification,
  // the message goes out with the ranks and without rewards.
  const net::TournamentRewardTierInfo* tier = net::TierFor(terms.rewards, own.finalRank);
  if (!tier || own.disqualified) return end;
  end.gold = tier->gold;
  end.diamonds = tier->diamonds;
  end.xp = tier->xp;
  end.chestCount = static_cast<int>(tier->chests.size());
  end.chestIds = tier->chests;
  end.items = tier->items;
  return end;
}

}  // namespace server
