/*
 * Holds the tournaments in memory, answers the players' requests about them and passes on to the
 * referee what happens in lobbies and games. Keep ties it together: it has the referee do what is
 * due, saves the tournament and sets a timer that calls Keep again, so a tournament goes on
 * between requests. A change that must last or that can move a deadline therefore has to be
 * followed by Keep. GoOn brings the stored tournaments back after a restart, and new ones are
 * announced from the calendar when a player asks for the list. Methods that can refuse a request
 * return an error text, and an empty one means success.
 */
#include "server/tournaments/tournament_desk.h"

#include "base/json.h"
#include "base/text.h"
#include "server/actions.h"
#include "server/clock.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/players/users.h"
#include "server/store.h"
#include "server/tournaments/tournament_messages.h"

namespace server {
namespace {

using base::Json;
using Attendance = Referee::Attendance;

constexpr std::string_view storedKind = "tournament";
constexpr int mostGuesses = 5, lockSeconds = 30;
// Counted separately, so that the many tournaments that only bots played do not push out those of
// people.
constexpr int keptOfPeople = 20, keptOfBots = 3;  // of those that are over

struct DetailRequest {
  std::string tournamentId;
  FIELDS(DetailRequest, tournamentId)
};

// Only an estimate, used to find overlaps: nothing ends a tournament at this time.
std::int64_t EndOf(const Tournament& tournament) {
  return tournament.terms.startAt + tournament.terms.estimatedDurationMin * minute;
}

}  // namespace

struct TournamentDesk::Registration {
  std::string tournamentId, password;
  // The state that is wanted, not a switch: true to be entered, false to be out. Asking twice thus
  // does no harm.
  bool Register = false;
  FIELDS(Registration, tournamentId, password, Register)
};

struct TournamentDesk::LobbyRequest {
  // `op` is one of info, ping, join, ready, unready and leave.
  std::string tournamentId, matchId, op;
  FIELDS(LobbyRequest, tournamentId, matchId, op)
};

TournamentDesk::TournamentDesk(const DeskParts& parts) : referee(parts), _parts(parts) {
  // The handlers hold `this`, so the desk must stay where it is for as long as they can be called.
  Actions& actions = _parts.actions;
  actions.On("getTournaments", [this](const UserId& sender) { List(sender); });
  actions.On<DetailRequest>("getTournament",
                            [this](const UserId& sender, auto& ask) { Describe(sender, ask.tournamentId); });
  actions.On<Registration>("tournamentRegistration", std::bind_front(&TournamentDesk::Register, this));
  actions.On<LobbyRequest>("tournamentLobby", [this](const UserId& sender, const LobbyRequest& ask) {
    if (std::string error = VisitLobby(sender, ask); !error.empty())
      _parts.connections.Send(sender, net::TournamentLobbyError{error});
  });
  _parts.matches.decided.Connect([this](const Duel& game, const Outcome& outcome) {
    // Games outside of tournaments are reported here too and are passed over, as are those whose
    // tournament is no longer held.
    Tournament* tournament = game.tournament ? Find(game.tournament->lobby.tournamentId) : nullptr;
    if (!tournament) return;
    referee.GameEnded(*tournament, game, outcome);
    // Saves the result and sets the timer for the lobbies that it has opened.
    Keep(*tournament);
  });
}

// --- keeping ----------------------------------------------------------------------------------------

Tournament* TournamentDesk::Find(const std::string& id) {
  auto found = _tournaments.find(id);
  return found == _tournaments.end() ? nullptr : &found->second;
}

void TournamentDesk::Keep(Tournament& tournament) {
  const std::string& id = tournament.Id();
  // Comes first, so that what is saved and the next due time already include it.
  referee.DoWhatIsDue(tournament);
  _parts.store.Save(storedKind, id, tournament);
  std::optional<std::int64_t> due = referee.NextDue(tournament);
  // The timer takes a copy of the id and looks the tournament up when it fires, so it holds no
  // reference to it. Setting it replaces the one before.
  if (due) _timers[id] = _parts.clock.In(*due - _parts.clock.Now(), [this, id] { Keep(*Find(id)); });
  else _timers.erase(id);
}

// Nobody could come to a lobby while the server was down: each gets its time anew.
void TournamentDesk::GoOn() {
  // Has to run before the first List: FollowCalendar would otherwise find nothing open and
  // announce the plans again.
  for (Tournament& stored : _parts.store.LoadAll<Tournament>(storedKind)) {
    // Copied before the move below, which empties the string that Id() refers to.
    std::string id = stored.Id();
    Tournament& tournament = _tournaments[id] = std::move(stored);
    for (Pairing& match : tournament.matches) {
      // Matches of two bots are "ingame" and keep their old deadline; if it has passed, Keep
      // tosses the coin at once.
      if (match.status != "lobby") continue;
      // People have to come again, whereas bots are there at once.
      match.present1 = match.ready1 = tournament.IsBot(match.p1);
      match.present2 = match.ready2 = tournament.IsBot(match.p2);
      match.lobbyDeadline = _parts.clock.Now() + std::int64_t{tournament.terms.prepDelaySec} * 1000;
    }
    Keep(tournament);
  }
}

Tournament& TournamentDesk::Announce(const TournamentPlan& plan, std::int64_t opensAt, std::int64_t startAt) {
  // The count is stored apart from the tournaments and outlives them, so an id is not given again
  // after its tournament was forgotten. The third one of plan "cup" is "cup-3".
  int number = _parts.store.Load<int>("tournamentCount", plan.id).value_or(0) + 1;
  _parts.store.Save("tournamentCount", plan.id, number);
  std::string id = base::Format("{0}-{1}", plan.id, number);
  // The start time is the first seed, so that the tournaments of a plan differ in what chance
  // decides.
  Tournament& tournament = _tournaments[id] = {.planId = plan.id, .terms = plan.terms, .draws = startAt};
  tournament.terms.tournamentId = id;
  tournament.terms.status = "registration";
  tournament.terms.registrationOpensAt = opensAt;
  tournament.terms.startAt = startAt;
  Keep(tournament);
  return tournament;
}

// Only when somebody looks: a server that is left alone comes to rest.
void TournamentDesk::FollowCalendar() {
  for (const TournamentPlan& plan : _parts.data.tournaments.plans) {
    auto isAnnounced = [&](const auto& one) { return one.second.planId == plan.id && one.second.IsOpen(); };
    // A plan without a period is never announced from here, and the division below never meets a
    // zero. Each plan has one open tournament at most.
    if (plan.everyMinutes < 1 || std::ranges::any_of(_tournaments, isAnnounced)) continue;
    std::int64_t period = plan.everyMinutes * minute, shift = plan.atMinute * minute;
    // The next start after now, on a grid of periods moved by the shift. In minutes, with a period
    // of 60 and a shift of 15: at 130 it is 135, and at exactly 135 it is already 195.
    std::int64_t startAt = ((_parts.clock.Now() - shift) / period + 1) * period + shift;
    Announce(plan, startAt - plan.opensMinutesBefore * minute, startAt);
  }
  ForgetOldOnes();
}

void TournamentDesk::ForgetOldOnes() {
  std::vector<const Tournament*> over;
  for (const auto& [id, tournament] : _tournaments)
    if (!tournament.IsOpen() && !tournament.IsRunning()) over.push_back(&tournament);
  // The latest starts come first, so the counting below keeps the newest.
  std::ranges::sort(over, std::greater(), [](const Tournament* one) { return one->terms.startAt; });
  int ofPeople = 0, ofBots = 0;
  for (const Tournament* tournament : over) {
    // Only the counter of its own kind goes up. A tournament called off without entrants has no
    // people and counts among those of bots.
    if (tournament->HasPeople() ? ++ofPeople <= keptOfPeople : ++ofBots <= keptOfBots) continue;
    // A copy, because the string belongs to the tournament that is erased two lines below.
    std::string id = tournament->Id();
    _parts.store.Remove(storedKind, id);
    _tournaments.erase(id);
  }
}

// --- looking ----------------------------------------------------------------------------------------

void TournamentDesk::List(const UserId& sender) {
  FollowCalendar();
  net::TournamentList list;
  for (auto& [id, tournament] : _tournaments) {
    TournamentTelling telling(tournament, sender, _parts.clock);
    const net::TournamentSummaryInfo& summary = list.tournaments.emplace_back(telling.Summary());
    // Without an active match the id is empty and nothing is found.
    const Pairing* own = tournament.FindMatch(summary.activeMatchId);
    if (own && own->status == "lobby") list.activeLobby = telling.Lobby(*own, _parts.users);
    // Past this line the sender has a final rank and must be an entrant, so Find is not checked.
    // Whoever was away at the end hears of it now.
    if (summary.finalRank < 1 || tournament.Find(sender)->knowsEnd) continue;
    referee.TellEnd(tournament, *tournament.Find(sender));
    // Saves the mark that he knows, or he would be told again after a restart.
    Keep(tournament);
  }
  _parts.connections.Send(sender, list);
}

void TournamentDesk::Describe(const UserId& sender, const std::string& id) {
  Tournament* found = Find(id);
  if (!found) return _parts.connections.Send(sender, net::TournamentDetail{.error = "tournamentNotFound"});
  _parts.connections.Send(
      sender, net::TournamentDetail{TournamentTelling(*found, sender, _parts.clock).Detail(_parts.matches)});
}

bool TournamentDesk::IsCaster(const UserId& userId, const std::string& tournamentId) {
  const Tournament* tournament = Find(tournamentId);
  return tournament && std::ranges::count(tournament->casters, userId) > 0;
}

// --- registration -----------------------------------------------------------------------------------

void TournamentDesk::Register(const UserId& sender, const Registration& ask) {
  Tournament* tournament = Find(ask.tournamentId);
  std::string error = tournament ? ChangeRegistration(sender, *tournament, ask) : "tournamentNotFound";
  net::TournamentRegistration answer{error.empty(), ask.tournamentId, ask.Register, net::UnlessEmpty(error)};
  if (tournament) answer.summary = TournamentTelling(*tournament, sender, _parts.clock).Summary();
  _parts.connections.Send(sender, answer);
  // Comes after the answer because Keep can begin a tournament that has just become full. The
  // sender thus learns that he is in before he hears of the start.
  if (error.empty()) Keep(*tournament);
}

std::string TournamentDesk::ChangeRegistration(const UserId& sender, Tournament& tournament, const Registration& ask) {
  bool isEntered = tournament.Find(sender);
  if (ask.Register == isEntered) return {};  // whose line broke before the answer asks again
  // Holds for leaving as well: after the start nobody can take back his entry.
  if (!tournament.IsOpen()) return "registrationClosed";
  if (!ask.Register) std::erase_if(tournament.entrants, [&](const Entrant& one) { return one.userId == sender; });
  if (!ask.Register) return {};
  if (_parts.clock.Now() < tournament.terms.registrationOpensAt) return "registrationNotOpen";
  if (tournament.IsFull()) return "full";
  // Checked after the free places, so that a full tournament costs nobody a guess.
  if (std::string error = CheckPassword(sender, tournament, ask.password); !error.empty()) return error;
  User user = _parts.users.Get(sender);
  if (!user.Exists()) return "noUsername";
  if (const Tournament* other = FindOverlap(sender, tournament)) return "overlap:" + other->NameIn(user.language);
  Enter(tournament, user);
  return {};
}

void TournamentDesk::Enter(Tournament& tournament, const User& user) {
  Entrant& entrant = tournament.entrants.emplace_back();
  // These are copies of the moment; nothing here follows later changes of the account.
  entrant.userId = user.id;
  entrant.pseudo = user.username;
  entrant.avatarId = user.avatarId.empty() ? _parts.data.shop.commonItems.defaultAvatarId : user.avatarId;
  entrant.borderId = user.borderId;
  entrant.nameStyleId = user.nameStyleId;
  entrant.rating = user.eloRating;
}

std::string TournamentDesk::CheckPassword(const UserId& sender, const Tournament& tournament,
                                          const std::string& password) {
  if (!tournament.password) return {};
  // Guesses are counted by player and not by tournament, so trying another one gives no new
  // guesses.
  Guesses& guesses = _guesses[sender];
  std::int64_t now = _parts.clock.Now();
  // While the lock holds, no password is looked at, not even the right one. An empty one is not
  // counted as a guess.
  if (now >= guesses.lockedUntil) {
    if (password.empty()) return "passwordRequired";
    if (tournament.password->Fits(password)) return {};
    // Four wrong ones are answered with "wrongPassword"; the fifth locks for 30 seconds and falls
    // through to the answer below.
    if (++guesses.wrong < mostGuesses) return "wrongPassword";
    guesses = {.lockedUntil = now + lockSeconds * 1000};
  }
  // Rounded up to whole seconds: 29001 ms are told as 30 and the last millisecond as 1, so the
  // wait is never given as 0.
  return base::Format("tooManyAttempts:{0}", (guesses.lockedUntil - now + 999) / 1000);
}

const Tournament* TournamentDesk::FindOverlap(const UserId& userId, const Tournament& wanted) const {
  for (const auto& [id, other] : _tournaments) {
    const Entrant* own = other.Find(userId);
    // Whoever is already out, or whose other tournament is over, is free to enter.
    if (!own || own->eliminated || !(other.IsOpen() || other.IsRunning())) continue;
    // The bounds are strict: one that is to end at 11:00 does not overlap one that starts at
    // 11:00.
    if (other.terms.startAt < EndOf(wanted) && wanted.terms.startAt < EndOf(other)) return &other;
  }
  return nullptr;
}

// --- lobbies ----------------------------------------------------------------------------------------

std::string TournamentDesk::VisitLobby(const UserId& sender, const LobbyRequest& ask) {
  Tournament* tournament = Find(ask.tournamentId);
  if (!tournament) return "tournamentNotFound";
  Pairing* match = tournament->FindMatch(ask.matchId);
  if (!match) return "matchNotFound";
  bool isOwn = Plays(sender, *match), onlyAsks = ask.op == "info" || ask.op == "ping";
  if (!isOwn && !onlyAsks) return "notYourMatch";
  // Others may only look, and looking makes them followers. The two players need no such entry, as
  // the referee tells them of each result.
  if (!isOwn) referee.Follow(sender, *tournament, *match);
  // When no lobby is open, any request is answered with the state of the match and changes
  // nothing; only "leave" gets no answer.
  if (onlyAsks || match->status != "lobby") {
    if (ask.op != "leave") referee.TellLobby(*tournament, *match, sender);
    return {};
  }

  // Lets a player who joins again after a lost connection stay ready, provided he was not
  // withdrawn in between.
  bool wasReady = match->p1 == sender ? match->ready1 : match->ready2;
  Attendance attendance = Attendance::Absent;
  if (ask.op == "ready" || (ask.op == "join" && wasReady)) attendance = Attendance::Ready;
  else if (ask.op == "unready" || ask.op == "join") attendance = Attendance::Present;
  else if (ask.op != "leave") return "unknownOp";
  // Leaving remains possible during another game; being there does not, as the game could start at
  // any moment.
  if (attendance != Attendance::Absent && _parts.matches.IsPlaying(sender)) return "alreadyInGame";
  referee.Attend(*tournament, *match, sender, attendance);
  Keep(*tournament);
  return {};
}

void TournamentDesk::Withdraw(const UserId& userId) {
  for (auto& [id, tournament] : _tournaments)
    for (Pairing& match : tournament.matches)
      if (match.status == "lobby" && Plays(userId, match) && (match.p1 == userId ? match.present1 : match.present2))
        referee.Attend(tournament, match, userId, Attendance::Absent);
}

}  // namespace server
