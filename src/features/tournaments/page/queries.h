#pragma once
// What the page asks of the tournaments that the client knows, and their words.

#include "match/tournament/tournament_client.h"

namespace features::tournament_page {

using match::TournamentClient;
using Summary = net::TournamentSummaryInfo;
using Detail = net::TournamentDetailInfo;
using Match = net::TournamentMatchInfo;
using Player = net::TournamentPlayerInfo;

enum class ListGroup { Running, Upcoming, Finished };
enum class Pane { Bracket, Standings, Live, Overview, Players, Results };  // in the order of the template's tabs

const Summary* Find(std::string_view id);
ListGroup GroupOf(const Summary& tournament);
std::vector<const Summary*> InGroup(ListGroup group);
ListGroup DefaultGroup();
std::vector<Pane> PanesFor(const Summary& summary, const Detail* detail);
inline bool IsOver(const Summary& summary) { return summary.status == "finished" || summary.status == "cancelled"; }

bool IsMe(const std::string& userId);
inline bool IsMine(const Match& match) { return IsMe(match.p1) || IsMe(match.p2); }
inline bool IsOfTable(const Match& match) { return match.stage == "swiss" || match.stage == "group"; }
inline bool IsUnderWay(const Match& match) { return match.status == "lobby" || match.status == "ingame"; }
bool IsWatchable(const Match& match);
const Match* FindMatch(const Detail& detail, std::string_view matchId);
const Player* FindPlayer(const Detail& detail, const std::string& userId);
TournamentClient::Lobby MyLobby(const Summary& summary, const Detail* detail);

// The matches that fit, in the server's order.
template <class Fits>
std::vector<const Match*> MatchesOf(const Detail& detail, Fits fits) {
  std::vector<const Match*> found;
  for (const Match& match : detail.matches)
    if (fits(match)) found.push_back(&match);
  return found;
}

struct WinsAndLosses {
  int wins = 0, losses = 0;
};
WinsAndLosses Record(const Detail& detail, const std::string& userId);  // byes don't count

std::string PlayersLabel(const Summary& tournament);
std::string FormatSeconds(int seconds);
std::string RoundLabel(const Summary& tournament);  // of a Swiss one
std::string StageLabel(const Detail& detail, const Match& match);
std::string StageAndBo(const Detail& detail, const Match& match);
std::string MatchLabel(const Detail& detail, const Match& match);
std::string FromLabel(const Detail& detail, const std::string& from);
std::string StatusText(const Match& match);  // in a lobby with "{0}" for the time left
std::string DateAndTime(std::int64_t moment);
int MinutesOfRegistration(const Summary& tournament);

}  // namespace features::tournament_page
