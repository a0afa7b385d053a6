/*
 * Turns what clients ask about lobbies into calls on Lobbies and the matchmaker. The handlers are
 * registered at construction, and a request refused with a thrown Ignored has changed nothing yet.
 * InLobby puts the common checks before a handler, which then gets a lobby that exists. Starting a
 * match closes the lobby, so a handler mustn't touch it after that.
 */
#include "server/lobby/lobby_desk.h"

#include "net/wire/lobby_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/players/users.h"

namespace server {
namespace {

struct MemberRequest {
  std::string targetUserId;
  bool accept = false;
  FIELDS(MemberRequest, targetUserId, accept)
};

constexpr int shortestTurn = 10, longestTurn = 600;  // seconds

// Both ends of the range are allowed: turns of 10 and 600 pass, 9 and 601 don't. The length must
// fit even when noTurnLimit is set.
void Check(const LobbyTerms& terms) {
  if (terms.gameMode != "Duel" && !terms.IsVersus()) throw Ignored("there is no such mode");
  if (terms.turnDurationSeconds < shortestTurn || terms.turnDurationSeconds > longestTurn)
    throw Ignored("turns can't be that long");
  if (terms.botDifficulty < 0 || terms.botDifficulty > 2) throw Ignored("there is no such bot");
}

void RequireRest(const Lobby& lobby) {
  if (lobby.isSearching) throw Ignored("the lobby searches");
}

// Needs terms that have passed Check: 0, 1 and 2 pick normal, easy and hard, and 3 would read past
// the array.
Matches::Wish WishOf(const LobbyTerms& terms) {
  constexpr BotLevel levels[] = {BotLevel::Normal, BotLevel::Easy, BotLevel::Hard};
  return {.bot = levels[terms.botDifficulty],
          .draft = terms.noBans ? Matches::DraftKind::Picks : Matches::DraftKind::BansAndPicks,
          .turnSeconds = terms.TurnSeconds()};
}

}  // namespace

LobbyDesk::LobbyDesk(const Lobbies::Parts& parts, Actions& actions, bool isDev)
    : lobbies(parts), _parts(parts), _actions(actions) {
  AnswerMembers();
  AnswerTerms();
  AnswerStarts();
  if (isDev)
    InLobby<MemberRequest>("debugBotNow", Who::Member,
                           [this](Lobby& lobby, const UserId&, auto&) { _matchmaker.CallBot(lobby); });
}

// Who was away while his lobby ended still believes in it, and would ask in vain for ever.
template <class Request, class Answer>
void LobbyDesk::InLobby(std::string_view action, Who who, Answer answer) {
  _actions.On<Request>(action, [this, who, answer](const UserId& sender, const Request& ask) {
    // Asked before the lobby is looked up: StartMatch has closed it, and a player in a match would
    // otherwise be told that it was disbanded.
    if (_parts.matches.IsPlaying(sender)) throw Ignored("the player is in a match");
    Lobby* lobby = lobbies.Of(sender);
    if (!lobby) return lobbies.TellDisbanded(sender, "lobbyNotFound");
    if (who == Who::Host && lobby->Host() != sender) throw Ignored("the player isn't the host");
    answer(*lobby, sender, ask);
  });
}

void LobbyDesk::AnswerMembers() {
  _actions.On<LobbyTerms>("createLobby", [this](const UserId& sender, const LobbyTerms& terms) {
    // All checks come before Create, which takes the sender out of the lobby he has.
    Check(terms);
    if (!_parts.users.Get(sender).Exists()) throw Ignored("the player has no name yet");
    if (_parts.matches.IsPlaying(sender)) throw Ignored("the player is in a match");
    _parts.connections.Send(sender, net::LobbyCreated{lobbies.Told(lobbies.Create(sender, terms))});
  });
  _actions.On("leaveLobby", [this](const UserId& sender) { lobbies.Leave(sender); });
  InLobby<MemberRequest>("kickFromLobby", Who::Host, [this](Lobby& lobby, const UserId& host, auto& ask) {
    // A host who kicked himself would close the whole lobby through Leave.
    if (ask.targetUserId == host || !lobby.Find(ask.targetUserId)) throw Ignored("no guest of the lobby");
    // He goes first, so that the update reaches those who stay; his own letter follows.
    lobbies.Leave(ask.targetUserId);
    lobbies.TellDisbanded(ask.targetUserId, "kicked");
  });
  InLobby<MemberRequest>("lobbyReady", Who::Member, [this](Lobby& lobby, const UserId& sender, auto&) {
    lobby.Find(sender)->isReady ^= true;
    lobbies.TellUpdate(lobby);
  });
  InLobby<MemberRequest>("lobbyPresent", Who::Member, [this](Lobby& lobby, const UserId& sender, auto&) {
    lobby.Find(sender)->isPresent = true;
    lobbies.TellUpdate(lobby);
    // The last one back sets off the start that the host asked for. The lobby may be gone after
    // this call.
    if (lobby.isStartPending) StartWhenAllAreThere(lobby);
  });
}

void LobbyDesk::AnswerTerms() {
  InLobby<LobbyTerms>("changeGameMode", Who::Host, [this](Lobby& lobby, const UserId& host, const LobbyTerms& ask) {
    RequireRest(lobby);
    Check(ask);
    // Only the mode of the request is used. Three players in TDMultiplayer, with 4 seats, can't go
    // over to Duel, with 2.
    if (lobby.Size() > ask.Seats()) return _parts.connections.Send(host, net::ChangeGameModeError{"tooManyPlayers"});
    lobby.terms.gameMode = ask.gameMode;
    lobbies.TellUpdate(lobby);
  });
  InLobby<LobbyTerms>("changeTurnDuration", Who::Host, [this](Lobby& lobby, const UserId&, LobbyTerms ask) {
    RequireRest(lobby);
    // The lobby's own mode replaces the one sent, so the number of seats stays and the members
    // need no counting.
    ask.gameMode = lobby.terms.gameMode;
    Check(ask);
    lobby.terms = ask;
    lobbies.TellUpdate(lobby);
  });
}

void LobbyDesk::AnswerStarts() {
  using Mood = Matchmaker::Mood;
  InLobby<Mood>("lobbySearch", Who::Member, [this](Lobby& lobby, const UserId& sender, const Mood& mood) {
    // Any member may stop a search, but only the host may start one.
    if (lobby.isSearching) {
      _matchmaker.Stop(lobby);
      return lobbies.TellUpdate(lobby);
    }
    if (lobby.Host() != sender || !lobby.HasRoom()) throw Ignored("only the host of a lobby with room may search");
    _matchmaker.Start(lobby, mood);
  });
  _actions.On<Mood>("lobbyMatchmakingTick", [this](const UserId& sender, const Mood& mood) {
    // Without InLobby, a tick that comes after the lobby has ended is dropped silently instead of
    // being answered.
    if (Lobby* lobby = lobbies.Of(sender)) _matchmaker.Tick(*lobby, mood);
  });
  _actions.On<MemberRequest>("respondMatchAcceptance", [this](const UserId& sender, const MemberRequest& ask) {
    _matchmaker.Answer(sender, ask.accept);
  });
  InLobby<MemberRequest>("startLobbyGame", Who::Host, [this](Lobby& lobby, const UserId&, auto&) {
    RequireRest(lobby);
    if (lobby.Size() < 2) throw Ignored("there is nobody to play with");
    StartWhenAllAreThere(lobby);
  });
  InLobby<MemberRequest>("startBotMatch", Who::Host, [this](Lobby& lobby, const UserId&, auto&) {
    RequireRest(lobby);
    if (lobby.Size() > 1) throw Ignored("the player has guests");
    // Whatever mode was set, a match against a bot is a duel.
    lobby.terms.gameMode = "Duel";
    lobbies.StartMatch({&lobby}, 1, WishOf(lobby.terms));
  });
}

void LobbyDesk::StartWhenAllAreThere(Lobby& lobby) {
  std::vector<std::string> missing;
  for (const Lobby::Member& member : lobby.members)
    if (!member.isPresent) missing.push_back(_parts.users.Get(member.userId).username);
  if (missing.empty()) return lobbies.StartMatch({&lobby}, 0, WishOf(lobby.terms));
  // While this is set, lobbyPresent tries again; anybody's leaving clears it. With B and C away,
  // the return of B names C as missing, and the return of C starts the match.
  lobby.isStartPending = true;
  lobbies.Tell(lobby, net::LobbyStartPending{std::move(missing)});
}

}  // namespace server
