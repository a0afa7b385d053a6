/*
 * Ranks the entrants of Swiss and group tournaments and draws their matches. Standings are not
 * stored but worked out afresh from the finished matches, with TallyOf as the common base; only an
 * entrant's group and turnDiff are kept on the entrant. Each Swiss round is paired from the
 * standings so far, so the rounds before it have to be done first. Groups are drawn in one go with
 * all their rounds, and QualifiedFromGroups then turns their final standings into a list for what
 * follows.
 */
#include "server/tournaments/tables.h"

#include <tuple>

#include "base/text.h"

namespace server {
namespace {

// Groups are named by one letter, hence 26 at most.
constexpr int groupSize = 4, qualifiedOfGroup = 2, mostGroups = 26;

// Matches of any status count. The bye counts as an opponent too, so whoever had one has already
// met `nobody`, and the search avoids giving him a second.
bool HaveMet(const Tournament& tournament, const UserId& one, const UserId& other) {
  return std::ranges::any_of(tournament.matches,
                             [&](const Pairing& match) { return Plays(one, match) && Plays(other, match); });
}

// Brings the players from `from` on into pairs, each with the nearest one whom he has not met. Leaves them as they are
// where there is no such way, or where it takes too long to find.
bool PairStrangers(const Tournament& tournament, std::vector<UserId>& players, std::size_t from, int& tries) {
  // The number of players must be even. `tries` is shared by all levels of the recursion and so
  // limits the search as a whole.
  if (from == players.size()) return true;
  auto second = players.begin() + static_cast<std::ptrdiff_t>(from) + 1;
  for (auto rival = second; rival != players.end() && tries-- > 0; ++rival) {
    if (HaveMet(tournament, players[from], *rival)) continue;
    // Brings the rival next to the player and keeps the order of the rest: A B C D with rival D
    // becomes A D B C. The second rotation undoes exactly this before the next rival is tried.
    std::rotate(second, rival, rival + 1);
    if (PairStrangers(tournament, players, from + 2, tries)) return true;
    std::rotate(second, second + 1, rival + 1);
  }
  return false;
}

// All stand in a ring that turns around the first one.
void DrawGroup(Tournament& tournament, const std::string& group, std::vector<UserId> ring) {
  // With an odd number, whoever is drawn against `nobody` pauses for that round; unlike in Swiss
  // rounds, no match is made of it.
  if (ring.size() % 2) ring.push_back(nobody);
  for (int round = 1; round < std::ssize(ring); ++round) {
    int index = 0;
    for (std::size_t i = 0; i < ring.size() / 2; ++i) {
      // Pairs the ring from both ends. Of 1 2 3 4, round one gives 1-4 and 2-3; the rotation makes
      // it 1 4 2 3, which gives 1-3 and 4-2, and the last round gives 1-2 and 3-4.
      const UserId &first = ring[i], &second = ring[ring.size() - 1 - i];
      if (first == nobody || second == nobody) continue;
      ++index;
      tournament.matches.push_back({.matchId = base::Format("G{0}{1}-{2}", group, round, index),
                                    .stage = "group",
                                    .round = round,
                                    .index = index,
                                    .group = group,
                                    .wave = round,
                                    .p1 = first,
                                    .p2 = second,
                                    .bo = std::max(tournament.terms.bo.group, 1),
                                    .status = "pending"});
    }
    std::rotate(ring.begin() + 1, ring.end() - 1, ring.end());
  }
}

}  // namespace

Tally TallyOf(const Tournament& tournament, const UserId& userId, bool onlyTables) {
  Tally tally;
  for (const Pairing& match : tournament.matches) {
    // A finished match that he did not win is a loss, so one without a winner is a loss for both
    // sides.
    if (!IsDone(match) || match.skipped || !Plays(userId, match) || (onlyTables && !IsOfTable(match))) continue;
    ++(match.winnerId == userId ? tally.wins : tally.losses);
    // Counts games, not matches: a series that ended 2-1 is worth 1 to one side and -1 to the
    // other.
    tally.gameDiff += (match.score1 - match.score2) * (match.p1 == userId ? 1 : -1);
  }
  return tally;
}

// --- Swiss rounds -----------------------------------------------------------------------------------

std::vector<net::SwissStandingInfo> SwissStandings(const Tournament& tournament) {
  std::vector<net::SwissStandingInfo> table;
  for (const Entrant& entrant : tournament.entrants) {
    Tally tally = TallyOf(tournament, entrant.userId);
    net::SwissStandingInfo row{entrant.userId, tally.wins, tally.losses, 0, entrant.seed, false, entrant.disqualified};
    for (const Pairing& match : tournament.matches) {
      if (!IsDone(match) || !Plays(entrant.userId, match)) continue;
      // A bye adds nothing here. Every other finished match adds all wins its opponent has by now,
      // so opponents with 3, 1 and 2 wins make 6.
      if (Plays(nobody, match)) row.hadBye = true;
      else row.buchholz += TallyOf(tournament, OpponentIn(match, entrant.userId)).wins;
    }
    table.push_back(row);
  }
  // Negated values put the higher ones first; the disqualified come last whatever they won, and
  // the lower seed decides a tie.
  std::ranges::sort(table, {},
                    [](const auto& row) { return std::tuple(row.disqualified, -row.wins, -row.buchholz, row.seed); });
  return table;
}

void DrawSwissRound(Tournament& tournament) {
  std::vector<UserId> players;
  for (const auto& row : SwissStandings(tournament))
    if (!row.disqualified) players.push_back(row.userId);
  // The bye stands at the end, so the search tends to hand it to a low-placed player.
  if (players.size() % 2) players.push_back(nobody);
  int tries = 10'000;
  // The result is not needed: if the search fails, the players are still in order of the standings
  // and neighbours meet, even for a second time.
  PairStrangers(tournament, players, 0, tries);

  net::TournamentSummaryInfo& terms = tournament.terms;
  int round = ++terms.currentSwissRound;
  for (int index = 1; index <= std::ssize(players) / 2; ++index)
    tournament.matches.push_back(
        {.matchId = base::Format("S{0}-{1}", round, index),
         .stage = "swiss",
         .round = round,
         .index = index,
         .wave = round,
         .p1 = players[2 * index - 2],
         .p2 = players[2 * index - 1],
         .bo = std::max(round == terms.swissRounds ? terms.bo.swissLastRound : terms.bo.swiss, 1),
         .status = "pending"});
}

// --- groups -----------------------------------------------------------------------------------------

std::vector<net::GroupStandingInfo> GroupStandings(const Tournament& tournament) {
  std::vector<net::GroupStandingInfo> table;
  for (const Entrant& entrant : tournament.entrants) {
    // Leaves out the matches of a later bracket, so that group places stay as they were.
    Tally tally = TallyOf(tournament, entrant.userId, true);
    table.push_back({entrant.userId, entrant.group, tally.wins, tally.losses, tally.gameDiff, entrant.turnDiff,
                     entrant.seed, 0, entrant.disqualified});
  }
  std::ranges::sort(table, {}, [](const auto& row) {
    return std::tuple(row.group, -row.wins, -row.gameDiff, -row.turnDiff, row.seed);
  });
  // Relies on the sorting above: places count up within a group and start at 1 where the next
  // begins.
  for (std::size_t i = 0; i < table.size(); ++i)
    table[i].place = i > 0 && table[i - 1].group == table[i].group ? table[i - 1].place + 1 : 1;
  return table;
}

// Seeds are dealt to and fro, so that the groups are equally strong.
void DrawGroups(Tournament& tournament) {
  // 11 entrants make 2 groups, of 6 and 5; fewer than 8 make one.
  int count = std::clamp(static_cast<int>(tournament.entrants.size()) / groupSize, 1, mostGroups);
  std::map<std::string, std::vector<UserId>> groups;
  for (Entrant& entrant : tournament.entrants) {
    // Needs seeds that count from 1. With 2 groups, `dealt` runs 0 1 2 3 and is folded to 0 1 1 0,
    // so seeds 1 to 4 go to A, B, B, A.
    int dealt = (entrant.seed - 1) % (2 * count);
    entrant.group = std::string(1, static_cast<char>('A' + std::min(dealt, 2 * count - 1 - dealt)));
    groups[entrant.group].push_back(entrant.userId);
  }
  for (const auto& [group, members] : groups) DrawGroup(tournament, group, members);
  // The matches were added group by group. Sorting by wave puts the first round of all groups in
  // front; being stable, it keeps the order within a round.
  std::ranges::stable_sort(tournament.matches, {}, &Pairing::wave);
}

std::vector<UserId> QualifiedFromGroups(const Tournament& tournament) {
  std::vector<net::GroupStandingInfo> table = GroupStandings(tournament);
  std::erase_if(table, [](const auto& row) { return row.disqualified; });
  std::map<std::string, int> places;
  // Places are counted again without the disqualified, so the third moves up if one of the first
  // two is out.
  for (auto& row : table) row.place = ++places[row.group];
  // Gives all group winners in order of their groups, then all seconds: A1, B1, A2, B2.
  std::ranges::stable_sort(table, {}, &net::GroupStandingInfo::place);
  std::vector<UserId> qualified;
  for (const auto& row : table)
    if (row.place <= qualifiedOfGroup) qualified.push_back(row.userId);
  return qualified;
}

}  // namespace server
