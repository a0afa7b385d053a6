// What the server says of tournaments, and what the client makes of it.
#include <algorithm>

#include "base/log.h"
#include "match/orchestration/online/spectating.h"
#include "match/tournament/tournament_state.h"
#include "net/lobby/tournament_channel.h"
#include "net/network_manager.h"

namespace match {
namespace {

using base::Json;
using Client = TournamentClient;

TournamentState& Kept() { return TournamentState::Get(); }

// What can't be read counts as absent.
template <class Record>
base::Shared<Record> Read(const Json& json, const std::string& what) {
  // A missing key and an explicit null are ordinary absences and are not logged; only a record
  // that fails to read is.
  if (!json.Exists() || json.IsNull()) return nullptr;
  Record record;
  std::optional<std::string> fault = base::ReadJson(json, record);
  if (!fault) return record;
  base::LogError("[Tournament] '" + what + "' illisible : " + *fault);
  return nullptr;
}

template <class Record>
base::Shared<Record> ReadKey(const Json& message, const std::string& key) {
  return Read<Record>(message[key], key);
}

std::string TextOf(const Json& message, std::string_view key) { return std::string(message[key].Text()); }

// No lobby matches no id, so callers needn't test for null first.
bool IsOfMatch(const Client::Lobby& lobby, std::string_view matchId) {
  return lobby && lobby->match.matchId == matchId;
}

// --- one function for each message ------------------------------------------------------------------------------

void TakeList(const Json& message) {
  auto list = ReadKey<Client::Summaries>(message, "tournaments");
  // A list that is missing or can't be read empties the known one.
  Kept().tournaments = list ? *list : Client::Summaries();
  if (list && !list->empty()) Client::SyncClock(list->front().serverNow);
  // Without an "activeLobby" this passes null and so clears the known lobby. It comes before the
  // list's event, whose listeners then find both up to date.
  Client::SetActiveLobby(ReadKey<TournamentLobbyInfo>(message, "activeLobby"));
  Client::OnListReceived.Raise(Kept().tournaments);
}

void TakeDetail(const Json& message) {
  auto detail = ReadKey<TournamentDetailInfo>(message, "detail");
  // A missing detail is reported through the lobby error event, with "tournamentNotFound" where
  // the server gave no reason.
  if (!detail) return Client::OnLobbyError.Raise(std::string(message["error"].Text("tournamentNotFound")));
  Client::SyncClock(detail->summary.serverNow);
  Client::OnDetailReceived.Raise(*detail);
}

void TakeRegistration(const Json& message) {
  if (auto summary = ReadKey<TournamentSummaryInfo>(message, "summary")) {
    Client::Summaries& all = Kept().tournaments;
    // A known tournament is replaced in its place and a new one goes to the end, so the order of
    // the list holds. Without a summary the list stays, but the answer is still announced.
    auto listed = std::ranges::find(all, summary->tournamentId, &TournamentSummaryInfo::tournamentId);
    if (listed == all.end()) all.push_back(*summary);
    else *listed = *summary;
  }
  Client::OnRegistration.Raise(message["success"].Bool(), TextOf(message, "error"), TextOf(message, "tournamentId"),
                               message["register"].Bool());
}

void TakeLobby(const Json& message, bool isMatchReady) {
  Client::Lobby lobby = ReadKey<TournamentLobbyInfo>(message, "lobby");
  if (!lobby) return;
  Client::SyncClock(lobby->serverNow);
  TournamentState& state = Kept();
  const std::string& matchId = lobby->match.matchId;
  std::string userId = Client::LocalUserId();
  // An empty user id must not count, or it would match a player's place that is empty as well.
  bool isOwn = !userId.empty() && (lobby->p1.userId == userId || lobby->p2.userId == userId);
  // The second test lets through a lobby that has moved on: if the active match now says "ingame",
  // `SetActiveLobby` gets it and clears the active lobby.
  if (isOwn && (lobby->match.status == "lobby" || IsOfMatch(state.activeLobby, matchId))) Client::SetActiveLobby(lobby);
  if (isOwn && IsOfMatch(state.lobbyModeMatch, matchId)) state.lobbyModeMatch = lobby;
  if (IsOfMatch(state.currentGameMatch, matchId) && state.currentGameMatch->tournamentId == lobby->tournamentId)
    state.currentGameMatch = lobby;
  // Raised after the state is updated, so listeners may read it. Only the match's own players get
  // this alert, while the lobby event below goes out for every match.
  if (isOwn && isMatchReady) Client::OnMatchReady.Raise(*lobby);
  Client::OnLobbyState.Raise(*lobby);
}

void TakeResult(const Json& message) {
  Client::Result result = ReadKey<TournamentMatchResultInfo>(message, "result");
  if (!result) return;
  Client::SyncClock(result->serverNow);
  Kept().lastResult = result;
  // Only the match part is renewed; the rest of the lobby stays as it was.
  if (IsOfMatch(Kept().currentGameMatch, result->match.matchId)) Kept().currentGameMatch.Edit().match = result->match;
  Client::OnMatchResult.Raise(*result);
}

// Types not named here are dropped without a word.
void Dispatch(const std::string& type, const Json& message) {
  if (type == "tournamentList") TakeList(message);
  else if (type == "tournamentDetail") TakeDetail(message);
  else if (type == "tournamentRegistration") TakeRegistration(message);
  else if (type == "tournamentLobbyState") TakeLobby(message, false);
  else if (type == "tournamentMatchReady") TakeLobby(message, true);
  else if (type == "tournamentLobbyError") Client::OnLobbyError.Raise(TextOf(message, "error"));
  else if (type == "tournamentMatchResult") TakeResult(message);
  else if (type == "tournamentStarted")
    Client::OnTournamentStarted.Raise(TextOf(message, "tournamentId"), TextOf(message, "name"));
  else if (type == "tournamentFinished") {
    // This record is the message itself, not a value under one of its keys.
    if (auto finished = Read<TournamentFinishedInfo>(message, type)) Client::OnTournamentFinished.Raise(*finished);
  } else if (type == "casterActions") {
    if (auto actions = Read<CasterActionsInfo>(message, type)) Client::OnCasterActions.Raise(*actions);
  }
}

// --- games that begin -------------------------------------------------------------------------------------------

void BeginGame(std::string spectatedGameId = {}, bool isCaster = false) {
  // Clears what belonged to the game before. The hooks call this first, because it also drops the
  // match that they then fill in.
  Kept().isCasterSpectating = isCaster;
  Kept().spectateGameId = std::move(spectatedGameId);
  Kept().currentGameMatch = nullptr;
}

// A single game stands in for the match until the server has answered.
void AskForMatch(const std::string& tournamentId, const std::string& matchId) {
  Kept().currentGameMatch = TournamentLobbyInfo{.tournamentId = tournamentId, .match = {.matchId = matchId, .bo = 1}};
  net::NetworkManager::Instance().tournaments.TournamentLobby(tournamentId, matchId, "info");
}

// While the game still runs the answer gives nothing away, and the stands wait for it.
bool AnswersForMatch(const std::string& type, const Json& message) {
  const Client::Lobby& standIn = Kept().currentGameMatch;
  const net::NetworkManager& network = net::NetworkManager::Instance();
  if (type != "tournamentLobbyState" || !standIn || !standIn->match.stage.empty()) return false;
  auto told = [&](std::string_view key) { return message["lobby"]["match"][key].Text(); };
  // The id must not be empty, since two empty ids would be equal without any game running.
  return told("status") == "ingame" && !told("currentGameId").empty() &&
         told("currentGameId") == network.CurrentGameId();
}

std::string IdOf(const std::optional<base::Name>& id) { return id ? id->String() : ""; }

struct ClientHooks final : net::TournamentHooks {
  void HandleMessage(const std::string& type, const Json& message) override {
    // The answer is tested first, so it passes even when other messages are waiting. `TryHold`
    // would put it behind them.
    if (AnswersForMatch(type, message) || !Kept().held.TryHold(type, message)) Dispatch(type, message);
  }

  void OnGameStart(const base::Shared<core::GameState>& game,
                   const std::optional<TournamentLobbyInfo>& match) override {
    BeginGame();
    if (!game || IdOf(game->TournamentId).empty()) return;
    // Without a match the field stays null, as `BeginGame` left it.
    if (match) Kept().currentGameMatch = *match;
    if (Kept().currentGameMatch) Client::SyncClock(Kept().currentGameMatch->serverNow);
    // The lobby's wait is over once its own match begins; the lobby of another match is kept.
    if (IsOfMatch(Kept().activeLobby, IdOf(game->TournamentMatchId))) Client::SetActiveLobby(nullptr);
    Kept().lastResult = nullptr;
    // No "leave" is sent, because the player goes on from the lobby into its game.
    Client::ExitLobbyMode(false);
  }

  void OnGameResume(const base::Shared<core::GameState>& game) override {
    BeginGame();
    Kept().lastResult = nullptr;
    if (!game) return;
    std::string tournamentId = IdOf(game->TournamentId), matchId = IdOf(game->TournamentMatchId);
    // Unlike a start, a resume brings no match record, so it has to be asked for, and that takes
    // both ids.
    if (!tournamentId.empty() && !matchId.empty()) AskForMatch(tournamentId, matchId);
  }

  void OnSpectateStart(const std::string& gameId, bool caster, const net::Text& tournamentId,
                       const net::Text& matchId) override {
    BeginGame(gameId, caster);
    // Turns kept from a game cast earlier must not mix with this one's.
    CastBacklog::Clear();
    if (tournamentId && !tournamentId->empty()) AskForMatch(*tournamentId, matchId.value_or(""));
  }

  void OnCastBacklogTurn(const std::string& gameId, int turn, const base::Shared<core::TurnResult>& result,
                         const std::vector<core::PlayerActions>& plans) override {
    // Drops turns of a game that is no longer watched. The test for an empty id matters because
    // `spectateGameId` is empty while nothing is watched, and the two would be equal.
    if (!result || gameId.empty() || gameId != Kept().spectateGameId) return;
    CastBacklog::Keep(gameId, turn, *result);
    // The turn is kept before its plans are announced. A plan without a player is passed over.
    for (const core::PlayerActions& plan : plans)
      if (plan.PlayerId) Client::OnCasterActions.Raise({gameId, plan.PlayerId.String(), turn, plan, true});
  }

  std::optional<Lobby> WaitingLobby() const override {
    Client::Lobby lobby = Client::LobbyModeMatch();
    // Outside the lobby mode there is none to report.
    return lobby ? std::optional(Lobby{lobby->tournamentId, lobby->match.matchId}) : std::nullopt;
  }
};

}  // namespace

// Made on first use and kept until the program ends, so the reference stays valid for the
// connection.
net::TournamentHooks& TournamentClient::Hooks() {
  static ClientHooks hooks;
  return hooks;
}

void TournamentClient::PumpHeldMessages() {
  while (auto due = Kept().held.TakeDue()) Dispatch(due->Type, due->Json);
}

}  // namespace match
