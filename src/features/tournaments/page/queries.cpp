/*
 * Answers the questions the panes ask about tournaments: which belong to a group, which panes to
 * offer, where the player is expected, and how matches and their sources are named. The functions
 * keep no state; they read the client's list, or the Summary and Detail passed in. Several return
 * pointers into that data, so a result holds only while the list or detail it came from is
 * unchanged. The labels build on each other: FromLabel uses MatchLabel, which uses StageLabel.
 */
#include "features/tournaments/page/queries.h"

#include <cmath>

#include "base/date.h"
#include "features/news/news_templates.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"

namespace features::tournament_page {

using ui::Loc;

// --- the list ---

const Summary* Find(std::string_view id) {
  const auto& all = TournamentClient::Tournaments();
  auto found = std::ranges::find(all, id, &Summary::tournamentId);
  return found == all.end() || id.empty() ? nullptr : &*found;
}

ListGroup GroupOf(const Summary& tournament) {
  if (tournament.status == "running") return ListGroup::Running;
  // Any other status counts as finished here, cancelled included.
  return tournament.status == "registration" ? ListGroup::Upcoming : ListGroup::Finished;
}

std::vector<const Summary*> InGroup(ListGroup group) {
  std::vector<const Summary*> members;
  for (const Summary& one : TournamentClient::Tournaments())
    if (group == ListGroup::Finished ? IsOver(one) : GroupOf(one) == group) members.push_back(&one);
  // Running puts those the player is registered for first, as false sorts before true, then the
  // earliest start. Finished negates the start: 100 and 300 become -100 and -300, so the latest
  // leads.
  std::ranges::stable_sort(members, {}, [group](const Summary* one) {
    return std::pair(group == ListGroup::Running && !one->registered,
                     group == ListGroup::Finished ? -one->startAt : one->startAt);
  });
  return members;
}

ListGroup DefaultGroup() {
  for (ListGroup group : {ListGroup::Running, ListGroup::Upcoming})
    if (!InGroup(group).empty()) return group;
  return ListGroup::Finished;
}

// The order matters: while the player has chosen no tab, the first pane offered is shown. A
// finished tournament leads with its results, and Overview and Players are offered in any status.
std::vector<Pane> PanesFor(const Summary& summary, const Detail* detail) {
  auto isOfTree = [](const Match& one) { return one.stage == "upper" || one.stage == "lower" || one.stage == "final"; };
  bool hasBracket = detail && std::ranges::any_of(detail->matches, isOfTree);
  bool hasStandings =
      detail && !(net::OrEmpty(detail->swissStandings).empty() && net::OrEmpty(detail->groupStandings).empty());
  bool isRunning = summary.status == "running", isFinished = summary.status == "finished";
  // While details are missing, or hold neither tree nor standings, the format decides which of the
  // two tabs a running tournament gets, so there is always one.
  if (isRunning && !hasBracket && !hasStandings) (summary.format == "swiss" ? hasStandings : hasBracket) = true;

  std::vector<Pane> panes;
  if (isFinished) panes.push_back(Pane::Results);
  if ((isRunning || isFinished) && hasStandings) panes.push_back(Pane::Standings);
  if ((isRunning || isFinished) && hasBracket) panes.push_back(Pane::Bracket);
  if (isRunning) panes.push_back(Pane::Live);
  panes.insert(panes.end(), {Pane::Overview, Pane::Players});
  return panes;
}

// --- one tournament ---

bool IsMe(const std::string& userId) { return !userId.empty() && userId == TournamentClient::LocalUserId(); }

bool IsWatchable(const Match& match) {
  return match.status == "ingame" && match.spectatable && !match.currentGameId.empty() && !IsMine(match);
}

const Match* FindMatch(const Detail& detail, std::string_view matchId) {
  auto found = std::ranges::find(detail.matches, matchId, &Match::matchId);
  return found == detail.matches.end() ? nullptr : &*found;
}

const Player* FindPlayer(const Detail& detail, const std::string& userId) {
  auto found = std::ranges::find(detail.players, userId, &Player::userId);
  return found == detail.players.end() ? nullptr : &*found;
}

// The client's own active lobby goes first, if it belongs to this tournament. Otherwise one is
// built from the details, out of the player's first match in lobby status; without such a match or
// without details there is none.
TournamentClient::Lobby MyLobby(const Summary& summary, const Detail* detail) {
  TournamentClient::Lobby active = TournamentClient::ActiveLobby();
  if (active && active->tournamentId == summary.tournamentId) return active;
  if (!detail) return nullptr;
  for (const Match& one : detail->matches)
    if (IsMine(one) && one.status == "lobby")
      return match::LobbyFromDetail(*detail, one, TournamentClient::LocalUserId());
  return nullptr;
}

WinsAndLosses Record(const Detail& detail, const std::string& userId) {
  // Walkovers don't count: a match with an empty side or BYE is left out of wins and losses alike.
  auto isSomebody = [](const std::string& side) { return !side.empty() && side != "BYE"; };
  WinsAndLosses record;
  for (const Match& match : detail.matches)
    if (match.status == "done" && isSomebody(match.p1) && isSomebody(match.p2) &&
        (match.p1 == userId || match.p2 == userId))
      ++(match.winnerId == userId ? record.wins : record.losses);
  return record;
}

// --- words ---

std::string PlayersLabel(const Summary& tournament) {
  if (tournament.maxPlayers < 1) return Loc::TOr("tournament.players_nolimit", "{0} inscrits", tournament.playerCount);
  // The no-break spaces keep a label such as 12 / 32 on one line.
  return base::Format("{0}\u00A0/\u00A0{1}", tournament.playerCount, tournament.maxPlayers);
}

std::string FormatSeconds(int seconds) {
  return seconds < 60 ? base::Format("{0} s", seconds) : base::Format("{0}:{1:00}", seconds / 60, seconds % 60);
}

std::string RoundLabel(const Summary& tournament) {
  return Loc::TOr("tournament.round_of", "Ronde {0} / {1}", tournament.currentSwissRound, tournament.swissRounds);
}

std::string StageLabel(const Detail& detail, const Match& match) {
  return TournamentClient::StageLabel(match.stage, match.round, match.group, detail.upperRounds, detail.lowerRounds);
}

std::string StageAndBo(const Detail& detail, const Match& match) {
  return base::Upper(base::Format("{0} · BO{1}", StageLabel(detail, match), match.bo));
}

std::string MatchLabel(const Detail& detail, const Match& match) {
  auto isBeside = [&match](const Match& one) { return one.stage == match.stage && one.round == match.round; };
  // The count includes match itself, so a number is given only when its round holds another one.
  // Stages other than upper and lower go without.
  bool isNumbered =
      (match.stage == "upper" || match.stage == "lower") && std::ranges::count_if(detail.matches, isBeside) > 1;
  std::string stage = StageLabel(detail, match);
  if (!isNumbered) return stage;
  // A stage that ends in a digit needs a word in between, or two numbers would stand side by side,
  // such as 2 1.
  bool hasNumber = stage.back() >= '0' && stage.back() <= '9';
  return hasNumber ? Loc::TOr("tournament.match_of_stage", "{0}, match {1}", stage, match.index)
                   : base::Format("{0} {1}", stage, match.index);
}

std::string FromLabel(const Detail& detail, const std::string& from) {
  if (from.empty()) return Loc::TOr("tournament.tbd", "à venir");
  // Cut at the first colon: W:m7 means the winner of match m7, any other prefix its loser. An id
  // that isn't in the details is shown as it is, and so is a text without a colon.
  std::size_t colon = from.find(':');
  if (colon == from.npos) return from;
  std::string source = from.substr(colon + 1);
  if (const Match* match = FindMatch(detail, source)) source = MatchLabel(detail, *match);
  return from.starts_with("W:") ? Loc::TOr("tournament.winner_of", "Vainqueur {0}", source)
                                : Loc::TOr("tournament.loser_of", "Perdant {0}", source);
}

// Lobby texts end in {0}, which WriteMatchStatus leaves to a countdown. An unknown status gives an
// empty text.
std::string StatusText(const Match& match) {
  if (match.status == "ingame") {
    std::string phase = match.livePhase == "draft"  ? Loc::TOr("tournament.phase.draft", "Draft")
                        : match.livePhase == "turn" ? Loc::TOr("tournament.phase.turn", "Tour {0}", match.liveTurn)
                                                    : Loc::TOr("tournament.phase.playing", "En jeu");
    // A single game needs no number; a series reads like Game 2 · Draft.
    if (match.bo < 2) return phase;
    return base::Format("{0} · {1}", Loc::TOr("news.r.game", "Game {0}", match.gameNumber), phase);
  }
  if (match.status == "lobby")
    return (match.gameNumber > 1 ? Loc::TOr("tournament.phase.between", "Entre deux games")
                                 : Loc::TOr("tournament.phase.waiting_start", "En attente de début")) +
           " · {0}";
  if (match.status == "scheduled") return Loc::TOr("tournament.phase.scheduled", "Attend la fin de la vague");
  if (match.status == "pending") return Loc::TOr("tournament.phase.pending", "Adversaire inconnu");
  if (match.status != "done") return {};
  return match.forfeit ? Loc::TOr("tournament.phase.forfeit", "Terminé (forfait)")
                       : Loc::TOr("tournament.finished", "Terminé");
}

std::string DateAndTime(std::int64_t moment) { return NewsTemplates::FormatDateTime(moment); }

int MinutesOfRegistration(const Summary& tournament) {
  // Divided as a double, so that 100 seconds round to 2 minutes, where integer division would give
  // 1.
  return static_cast<int>(
      std::nearbyint(static_cast<double>(tournament.startAt - tournament.registrationOpensAt) / 60'000));
}

}  // namespace features::tournament_page
