/*
 * Takes a tournament from its draw to the final ranks. `Draw` seeds the entrants and lays out the
 * first stage; after that, results go in through `CountGame` or `CountDoubleForfeit`, and
 * `DrawConclusions` has to follow, since it alone seats winners, draws further stages and ranks
 * everybody at the end. A match goes from "pending" to "scheduled" once both seats are known, and
 * to "done" through `Award`.
 */
#include "server/tournaments/course.h"

#include "server/tournaments/tables.h"

namespace server {
namespace {

void Award(Pairing& match, const UserId& winnerId) {
  match.status = "done";
  match.winnerId = winnerId;
}

// A round begins as a whole: when the waves before it are over, or all matches that feed it.
bool HasToWait(const Tournament& tournament, const Pairing& match) {
  auto isOpen = [&](const std::string& origin) {
    const Pairing* source = SourceOf(tournament, origin);
    return source && !IsDone(*source);
  };
  // In a tree the whole round waits: U2-1 may have both its players, but is held back while U1-4
  // is still open. Upper and lower tree don't wait for each other beyond their links.
  return std::ranges::any_of(tournament.matches, [&](const Pairing& other) {
    if (IsOfTable(match)) return other.wave < match.wave && !IsDone(other);
    return other.stage == match.stage && other.round == match.round && (isOpen(other.p1From) || isOpen(other.p2From));
  });
}

// Who comes into the grand final unbeaten has to be beaten twice.
bool IsNeedless(const Tournament& tournament, const Pairing& match) {
  const Pairing* first = match.stage == "final2" ? SourceOf(tournament, match.p1From) : nullptr;
  return first && IsDone(*first) && first->winnerId != first->p2;
}

void TakeSeats(const Tournament& tournament, Pairing& match) {
  if (IsNeedless(tournament, match)) {
    match.skipped = true;
    return Award(match, {});
  }
  // A seat once taken is kept, so this can run again at any time before play. A scheduled match is
  // looked at again as well, and ends here if a player has been disqualified since.
  if (match.p1.empty()) match.p1 = WhoComesFrom(tournament, match.p1From);
  if (match.p2.empty()) match.p2 = WhoComesFrom(tournament, match.p2From);
  if (match.p1.empty() || match.p2.empty()) return;
  match.status = "scheduled";

  auto isThere = [&](const UserId& id) { return id != nobody && !tournament.Find(id)->disqualified; };
  if (isThere(match.p1) && isThere(match.p2)) return;
  // A bye is no forfeit; a win over somebody disqualified is one. If neither is there, the match
  // is done without a winner.
  match.forfeit = !Plays(nobody, match);
  Award(match, isThere(match.p1) ? match.p1 : isThere(match.p2) ? match.p2 : UserId());
}

// One pass is enough: matches stand behind those that feed them, so a bye decided early in the
// list fills its next seat in the same pass.
void SeatAll(Tournament& tournament) {
  for (Pairing& match : tournament.matches)
    if (!IsDone(match) && !IsUnderWay(match)) TakeSeats(tournament, match);
}

bool DrawNextStage(Tournament& tournament) {
  if (tournament.IsSwiss()) {
    if (tournament.terms.currentSwissRound >= tournament.terms.swissRounds) return false;
    DrawSwissRound(tournament);
  } else {
    // A drawn tree has at least one upper round, so 0 means that the groups have just ended.
    if (tournament.upperRounds > 0) return false;
    DrawBracket(tournament, QualifiedFromGroups(tournament));
  }
  return true;
}

// Everybody who is still in a tree has a seat in a match to come.
void MarkEliminated(Tournament& tournament) {
  // Without a tree there is no elimination by results.
  if (tournament.upperRounds == 0) return;
  for (Entrant& entrant : tournament.entrants)
    entrant.eliminated = std::ranges::none_of(
        tournament.matches, [&](const Pairing& match) { return !IsDone(match) && Plays(entrant.userId, match); });
}

// The higher, the better the place.
std::map<UserId, int> Merits(const Tournament& tournament) {
  std::map<UserId, int> merits;
  if (tournament.IsSwiss()) {
    int place = 0;
    for (const auto& row : SwissStandings(tournament)) merits[row.userId] = -++place;
    return merits;
  }
  for (const auto& row : GroupStandings(tournament)) merits[row.userId] = -row.place;
  // Later matches overwrite earlier ones, so a player's last match in the tree counts. With a
  // final in wave 3, its winner has 7, its loser 6, and the losers of wave 2 have 4 each. Those
  // who stayed in the groups keep a negative merit and rank below. A skipped second final has no
  // players and changes nothing.
  for (const Pairing& match : tournament.matches)
    for (const UserId& id : {match.p1, match.p2})
      if (!IsOfTable(match) && merits.contains(id)) merits[id] = 2 * match.wave + (match.winnerId == id);
  return merits;
}

void Finish(Tournament& tournament) {
  std::map<UserId, int> merits = Merits(tournament);
  for (Entrant& entrant : tournament.entrants) {
    int own = merits[entrant.userId];
    // Equals share a span of ranks: merits 7, 6, 4 and 4 give 1, 2 and twice 3 to 4.
    entrant.finalRank =
        1 + static_cast<int>(std::ranges::count_if(merits, [&](auto& one) { return one.second > own; }));
    entrant.finalRankTo = static_cast<int>(std::ranges::count_if(merits, [&](auto& one) { return one.second >= own; }));
    // `MarkEliminated` has marked the winner too, as he has no match to come; this takes it back.
    if (entrant.finalRank == 1) entrant.eliminated = entrant.disqualified;
    // A final that both have missed has no champion.
    if (entrant.disqualified) entrant.finalRank = std::max(entrant.finalRank, 2);
    entrant.finalRankTo = std::max(entrant.finalRankTo, entrant.finalRank);
  }
  tournament.terms.status = "finished";
}

}  // namespace

void Draw(Tournament& tournament) {
  // Stable, so entrants of equal rating keep their order. The list itself is reordered, and the
  // seeds count from 1.
  std::ranges::stable_sort(tournament.entrants, std::greater(), &Entrant::rating);
  std::vector<UserId> seeded;
  for (Entrant& entrant : tournament.entrants) {
    seeded.push_back(entrant.userId);
    entrant.seed = static_cast<int>(seeded.size());
  }
  tournament.terms.status = "running";
  if (tournament.IsSwiss()) DrawSwissRound(tournament);
  else if (tournament.terms.groupStage) DrawGroups(tournament);
  else DrawBracket(tournament, seeded);
}

void CountGame(Pairing& match, const UserId& winnerId, bool isForfeit) {
  match.currentGameId.clear();
  match.status = "scheduled";
  // A game without a winner leaves the score alone, and the match is ready for another game.
  if (winnerId.empty()) return;
  int wins = ++(winnerId == match.p1 ? match.score1 : match.score2);
  // More than half of the games are needed: with a length of 3 one win is not enough (2 <= 3), two
  // are (4 > 3).
  if (2 * wins <= match.bo) return;
  match.forfeit = isForfeit;
  Award(match, winnerId);
}

// Both players have to be entrants, not `nobody`. They are marked as eliminated here because
// `MarkEliminated` does nothing before there is a tree.
void CountDoubleForfeit(Tournament& tournament, Pairing& match) {
  match.forfeit = match.doubleForfeit = true;
  Award(match, {});
  for (const UserId& id : {match.p1, match.p2})
    tournament.Find(id)->disqualified = tournament.Find(id)->eliminated = true;
}

std::vector<std::string> DrawConclusions(Tournament& tournament) {
  auto isOver = [&] { return std::ranges::all_of(tournament.matches, IsDone); };
  // Seats are filled again after each stage drawn, as byes may decide some of its matches at once.
  // `MarkEliminated` comes after that: a winner without his next seat would look eliminated.
  do SeatAll(tournament);
  while (isOver() && DrawNextStage(tournament));
  MarkEliminated(tournament);
  if (isOver()) Finish(tournament);

  std::vector<std::string> ready;
  // A match with games left is "scheduled" again after each game, so it is listed anew for the
  // next one.
  for (const Pairing& match : tournament.matches)
    if (match.status == "scheduled" && !HasToWait(tournament, match)) ready.push_back(match.matchId);
  return ready;
}

}  // namespace server
