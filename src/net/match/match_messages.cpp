#include "base/log.h"
#include "base/text.h"
#include "content/services.h"
#include "core/model/multiboard_state.h"
#include "core/model/turn_events.h"
#include "net/connection/dispatcher.h"
#include "net/lobby/current_lobby.h"
#include "net/match/current_game.h"
#include "net/match/match_channel.h"
#include "net/match/participants.h"
#include "net/match/player_stats.h"

namespace net {

using base::Format;
using base::LogInfo;

MatchChannel::MatchChannel(Connection& server, Dispatcher& dispatcher, const Hooks& hooks, Parts parts)
    : _server(server), _hooks(hooks), _parts(parts) {
  ListenTo(dispatcher);
}

void MatchChannel::ListenTo(Dispatcher& dispatcher) {
  dispatcher.On("pong", [](const ServerMessage&) {});  // its arrival is what counts
  dispatcher.On("actionsReceived", [](const ServerMessage& message) {
    LogInfo(Format("Actions received by server: {0}", message.actionCount));
  });

  dispatcher.On("gameStart", [this](const ServerMessage& message) { GameStart(message); });
  dispatcher.On("gameResume", [this](const ServerMessage& message) { GameResume(message); });
  dispatcher.On("gameEnd", [this](const ServerMessage& message) { GameEnd(message); });
  dispatcher.On("tdMultiGameStart", [this](const ServerMessage& message) { VersusStart(message); });
  dispatcher.On("tdMultiTurnResult", [this](const ServerMessage& message) { VersusTurn(message); });
  dispatcher.On("turnResult", [this](const ServerMessage& message) {
    LogInfo(Format("Turn result received (resolution x{0})", message.resolutionSpeed));
    _lastResolutionSpeed = message.resolutionSpeed;
    _opponent.isReady = false;
    _opponent.actionCount = 0;
    OnTurnResult.Raise(message.turnResult);
  });
  dispatcher.On("boardViewResult", [this](const ServerMessage& message) {
    LogInfo("[NetworkManager] Received board view for " + OrEmpty(message.targetPlayerId));
    OnBoardViewReceived.Raise(OrEmpty(message.targetPlayerId), message.boardState);
  });

  dispatcher.On("gameReady", [this](const ServerMessage& message) {
    LogInfo(Format("Game ready — both players finished intro, deadline {0}", message.turnDeadlineUtc));
    if (message.turnDeadlineUtc > 0) OnTimerStarted.Raise(0, message.turnDeadlineUtc, message.serverNowUtc);
    OnGameReady.Raise();
  });
  dispatcher.On("timerStarted", [this](const ServerMessage& message) {
    LogInfo(Format("Timer started — turn {0}, deadline {1}", message.turnNumber, message.turnDeadlineUtc));
    OnTimerStarted.Raise(message.turnNumber, message.turnDeadlineUtc, message.serverNowUtc);
  });
  dispatcher.On("timerSync", [this](const ServerMessage& message) {
    OnTimerSync.Raise(message.turnNumber, message.turnDeadlineUtc, message.serverNowUtc);
  });
  ListenToOpponent(dispatcher);
}

void MatchChannel::ListenToOpponent(Dispatcher& dispatcher) {
  dispatcher.On("opponentSubmitted", [this](const ServerMessage&) {
    LogInfo("Opponent has submitted their actions");
    SeeOpponent();
    OnOpponentSubmitted.Raise();
  });
  dispatcher.On("opponentReady", [this](const ServerMessage&) {
    LogInfo("Opponent is ready");
    SeeOpponent();
    _opponent.isReady = true;
    OnOpponentReady.Raise();
  });
  dispatcher.On("opponentUnready", [this](const ServerMessage&) {
    LogInfo("Opponent retracted ready");
    SeeOpponent();
    _opponent.isReady = false;
    OnOpponentUnready.Raise();
  });
  dispatcher.On("opponentActionCount", [this](const ServerMessage& message) {
    LogInfo(Format("Opponent action count: {0}", message.actionCount));
    SeeOpponent();
    _opponent.actionCount = message.actionCount;
    OnOpponentActionCount.Raise(message.actionCount);
  });
  dispatcher.On("opponentSpeed", [this](const ServerMessage& message) {
    SeeOpponent();
    _opponentResolutionSpeed = message.speed;
    OnOpponentSpeed.Raise(message.speed);
  });
  dispatcher.On("opponentEmote", [this](const ServerMessage& message) {
    LogInfo("Emote from " + OrEmpty(message.senderPlayerId) + ": " + OrEmpty(message.emoteId));
    SeeOpponent();
    OnOpponentEmote.Raise(message.emoteId, OrEmpty(message.senderPlayerId));
  });
  dispatcher.On("opponentDisconnected", [this](const ServerMessage& message) {
    if (OrEmpty(message.gameId) != _parts.game.Id()) return;
    _opponent.awayId = OrEmpty(message.playerId);
    _opponent.awayUntilUtc = message.reconnectDeadlineUtc;
    OnOpponentDisconnected.Raise(OrEmpty(message.playerId), message.reconnectDeadlineUtc, message.serverNowUtc);
  });
  dispatcher.On("opponentReconnected", [this](const ServerMessage& message) {
    if (OrEmpty(message.gameId) != _parts.game.Id()) return;
    _opponent.awayId.clear();
    OnOpponentReconnected.Raise(OrEmpty(message.playerId));
  });
}

void MatchChannel::SeeOpponent() {
  if (std::string playerId = std::exchange(_opponent.awayId, {}); !playerId.empty())
    OnOpponentReconnected.Raise(playerId);
}

void MatchChannel::RaiseOpponentDisconnected(const std::string& playerId, std::int64_t deadlineUtc,
                                             std::int64_t serverNowUtc) {
  OnOpponentDisconnected.Raise(playerId, deadlineUtc, serverNowUtc);
}

void MatchChannel::RaiseOpponentTurnState(bool ready, int actionCount) {
  if (actionCount > 0) OnOpponentActionCount.Raise(actionCount);
  if (ready) OnOpponentReady.Raise();
}

// What all matches against others begin with.
void MatchChannel::Begin(const ServerMessage& message) {
  _parts.lobby.Leave();
  _parts.stats.CachePlayerStats(OrEmpty(message.playerStats));
  _vsBotOnDemand = false;
  _lastResolutionSpeed = _opponentResolutionSpeed = 0;
  _lastForfeitPlayerId.clear();
  _opponent = {};
}

void MatchChannel::BeginDuel(const ServerMessage& message) {
  Begin(message);
  _vsBotOnDemand = message.vsBotOnDemand;
  bool hasPlayers = message.state && !message.state->Players.empty();
  _parts.participants.TakeSeats(message, hasPlayers && message.state->Players[0].Id.Text() == _server.UserId());
  _hooks.match.ShowParticipants(_parts.participants);
  _parts.game.Play(OrEmpty(message.gameId));
}

void MatchChannel::GameStart(const ServerMessage& message) {
  LogInfo(Format("Game started! ID: {0}, Players: {1}", OrEmpty(message.gameId),
                 message.playerIds ? message.playerIds->size() : 2));
  BeginDuel(message);
  _hooks.tournaments.OnGameStart(message.state, message.rawJson);
  OnGameStart.Raise(OrEmpty(message.gameId), OrEmpty(message.playerIds), message.state);
}

void MatchChannel::GameResume(const ServerMessage& message) {
  if (!std::exchange(_resumeRequested, false)) return;
  bool isFound = message.found && message.state && !IsEmpty(message.gameId);
  if (isFound) {
    LogInfo(Format("[Resume] Reprise de la partie {0} (phase {1}, tour {2})", *message.gameId, message.phase,
                   message.state->TurnNumber));
    BeginDuel(message);
    _opponentResolutionSpeed = message.opponentSpeed;
    _opponent = {message.opponentReady, message.opponentActionCount,
                 message.opponentReconnectDeadlineUtc > 0 ? OrEmpty(message.opponentId) : "",
                 message.opponentReconnectDeadlineUtc};
    _hooks.tournaments.OnGameResume(message.state);
    _hooks.match.ResumeOnlineGame(message);
  } else {
    _parts.game.ForgetActiveGame();
    _lastForfeitPlayerId = OrEmpty(message.forfeitPlayerId);
  }
  OnGameResume.Raise(isFound);
}

std::string MatchChannel::HowItEnded() const {
  using content::Localized;
  if (_lastForfeitPlayerId.empty())
    return Localized("reconnect.game_over_while_away", "Ta partie s'est terminée pendant ta déconnexion.");
  if (_lastForfeitPlayerId == _server.UserId())
    return Localized("reconnect.lost_while_away", "Tu n'es pas revenu à temps : tu as perdu ta partie par forfait.");
  return Localized("reconnect.won_while_away", "Ton adversaire est parti : tu as gagné ta partie par forfait.");
}

void MatchChannel::GameEnd(const ServerMessage& message) {
  LogInfo(Format("Game ended! Winner: {0} draw={1} forfeit={2}", OrEmpty(message.winnerId), message.isDraw,
                 OrEmpty(message.forfeitPlayerId)));
  _parts.game.End();
  _lastForfeitPlayerId = OrEmpty(message.forfeitPlayerId);
  if (message.isDraw) _hooks.match.MarkDraw();
  OnGameEnd.Raise(message.winnerId);
}

void MatchChannel::VersusStart(const ServerMessage& message) {
  const std::string& gameId = OrEmpty(message.gameId);
  LogInfo("[NetworkManager] TD Multiplayer game started! ID: " + gameId);
  _parts.game.PlayVersus(gameId);
  Begin(message);
  OnTDMultiGameStart.Raise(gameId, OrEmpty(message.playerIds), message.multiboardState, message.state);
}

namespace {
void LogFirst(const core::TurnEvent& event) {
  LogInfo(Format("[NetworkManager] First event: type={0}, Order={1}", event.EventType(), event.Order));
  if (const auto* move = event.As<core::MoveEvent>())
    LogInfo(Format("[NetworkManager] MoveEvent: PawnId={0}, From={1}, To={2}", move->PawnId, move->From.ToString(),
                   move->To.ToString()));
}
}  // namespace

void MatchChannel::VersusTurn(const ServerMessage& message) {
  LogInfo("[NetworkManager] Received TD Multiplayer turn result");
  core::MultiboardTurnResult result{.NewState = message.multiboardState, .GlobalEvents = OrEmpty(message.globalEvents)};
  if (message.winnerId) result.WinnerId = *message.winnerId;
  if (const core::TurnResult* own = message.boardResult.get()) {
    LogInfo(Format("[NetworkManager] boardResult: Events={0}, NewState null={1}", own->Events.size(),
                   own->NewState.Players.empty()));
    if (!own->Events.empty()) LogFirst(*own->Events[0]);
    result.BoardResults[_server.UserId()] = *own;
  }
  OnMultiboardTurnResult.Raise(result);
}

}  // namespace net
