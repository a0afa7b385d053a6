/*
 * Takes what the server tells of a match, from its start or resumption through its turns to its
 * end, and passes it on as events. What is known of the match and the opponent is updated before
 * the event is raised, so that subscribers can ask the channel at once. Both kinds of start go
 * through `Begin`, which wipes what was left of the match before; values that belong to the new
 * match must therefore be set after it.
 */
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
#include "net/wire/match_records.h"

namespace net {

using base::Format;
using base::LogInfo;

// Any two surrenders count as the same. The handlers are registered last, when the members they
// use are ready.
MatchChannel::MatchChannel(const Sender& sender, Dispatcher& dispatcher, const Hooks& hooks, Parts parts)
    : _server(sender.server),
      _hooks(hooks),
      _parts(parts),
      _surrenders(sender, {.send = [this](const Surrender& one) { Send(one); },
                           .isSame = [](auto&, auto&) { return true; },
                           .storedAs = "quenvale.unsent_surrender"}) {
  ListenTo(dispatcher);
}

void MatchChannel::ListenTo(Dispatcher& dispatcher) {
  dispatcher.On<Pong>([](const Pong&) {});  // its arrival is what counts
  dispatcher.On<ActionsReceived>(
      [](const ActionsReceived& plan) { LogInfo(Format("Actions received by server: {0}", plan.actionCount)); });

  dispatcher.On<GameStart>([this](const GameStart& match) { Take(match); });
  dispatcher.On<GameResume>([this](const GameResume& match) { Take(match); });
  dispatcher.On<GameEnd>([this](const GameEnd& end) { Take(end); });
  dispatcher.On<TDMultiGameStart>([this](const TDMultiGameStart& match) { Take(match); });
  dispatcher.On<TDMultiTurnResult>([this](const TDMultiTurnResult& turn) { Take(turn); });
  dispatcher.On<TurnPlayed>([this](const TurnPlayed& turn) {
    LogInfo(Format("Turn result received (resolution x{0})", turn.resolutionSpeed));
    _lastResolutionSpeed = turn.resolutionSpeed;
    // The result closes the turn, so the opponent's plan starts afresh before subscribers hear of
    // it. His absence, if any, isn't touched.
    _opponent.isReady = false;
    _opponent.actionCount = 0;
    OnTurnResult.Raise(turn.turnResult);
  });
  dispatcher.On<BoardViewResult>([this](const BoardViewResult& view) {
    LogInfo("[NetworkManager] Received board view for " + view.targetPlayerId);
    OnBoardViewReceived.Raise(view.targetPlayerId, view.boardState);
  });

  dispatcher.On<GameReady>([this](const GameReady& timer) {
    LogInfo(Format("Game ready — both players finished intro, deadline {0}", timer.turnDeadlineUtc));
    // Without a deadline there is no timer to start, but the game is ready all the same. With one,
    // the timer of turn 0 is announced before `OnGameReady`.
    if (timer.turnDeadlineUtc > 0) OnTimerStarted.Raise(0, timer.turnDeadlineUtc, timer.serverNowUtc);
    OnGameReady.Raise();
  });
  dispatcher.On<TimerStarted>([this](const TimerStarted& timer) {
    LogInfo(Format("Timer started — turn {0}, deadline {1}", timer.turnNumber, timer.turnDeadlineUtc));
    OnTimerStarted.Raise(timer.turnNumber, timer.turnDeadlineUtc, timer.serverNowUtc);
  });
  dispatcher.On<TimerSync>([this](const TimerSync& timer) {
    OnTimerSync.Raise(timer.turnNumber, timer.turnDeadlineUtc, timer.serverNowUtc);
  });
  ListenToOpponent(dispatcher);
}

void MatchChannel::ListenToOpponent(Dispatcher& dispatcher) {
  dispatcher.On<OpponentSubmitted>([this](const OpponentSubmitted&) {
    LogInfo("Opponent has submitted their actions");
    // Called before the event here and in the handlers below, so that subscribers hear that he is
    // back before they hear what he did.
    SeeOpponent();
    OnOpponentSubmitted.Raise();
  });
  dispatcher.On<OpponentReady>([this](const OpponentReady&) {
    LogInfo("Opponent is ready");
    SeeOpponent();
    _opponent.isReady = true;
    OnOpponentReady.Raise();
  });
  dispatcher.On<OpponentUnready>([this](const OpponentUnready&) {
    LogInfo("Opponent retracted ready");
    SeeOpponent();
    _opponent.isReady = false;
    OnOpponentUnready.Raise();
  });
  dispatcher.On<OpponentActionCount>([this](const OpponentActionCount& plan) {
    LogInfo(Format("Opponent action count: {0}", plan.actionCount));
    SeeOpponent();
    _opponent.actionCount = plan.actionCount;
    OnOpponentActionCount.Raise(plan.actionCount);
  });
  dispatcher.On<OpponentSpeed>([this](const OpponentSpeed& wish) {
    SeeOpponent();
    // Unlike the ready flag and the action count, this isn't reset by a turn's result; it holds
    // until he changes it or another match begins.
    _opponentResolutionSpeed = wish.speed;
    OnOpponentSpeed.Raise(wish.speed);
  });
  dispatcher.On<OpponentEmote>([this](const OpponentEmote& emote) {
    LogInfo("Emote from " + emote.senderPlayerId + ": " + OrEmpty(emote.emoteId));
    SeeOpponent();
    OnOpponentEmote.Raise(emote.emoteId, emote.senderPlayerId);
  });
  dispatcher.On<OpponentDisconnected>([this](const OpponentDisconnected& loss) {
    // A late message about another game mustn't mark the present opponent as away.
    if (loss.gameId != _parts.game.Id()) return;
    _opponent.awayId = loss.playerId;
    _opponent.awayUntilUtc = loss.reconnectDeadlineUtc;
    OnOpponentDisconnected.Raise(loss.playerId, loss.reconnectDeadlineUtc, loss.serverNowUtc);
  });
  dispatcher.On<OpponentReconnected>([this](const OpponentReconnected& back) {
    if (back.gameId != _parts.game.Id()) return;
    _opponent.awayId.clear();
    OnOpponentReconnected.Raise(back.playerId);
  });
}

// The id is cleared before the event is raised, so an absence is reported as over only once here,
// even if a subscriber causes another call. If he wasn't away, nothing happens.
void MatchChannel::SeeOpponent() {
  if (std::string playerId = std::exchange(_opponent.awayId, {}); !playerId.empty())
    OnOpponentReconnected.Raise(playerId);
}

// Only raises the event; `_opponent` stays as it is, since `Take(GameResume)` has already filled
// it.
void MatchChannel::RaiseOpponentDisconnected(const std::string& playerId, std::int64_t deadlineUtc,
                                             std::int64_t serverNowUtc) {
  OnOpponentDisconnected.Raise(playerId, deadlineUtc, serverNowUtc);
}

// Only what differs from a fresh turn is told. With `ready` true and a count of 3, subscribers
// hear the count and then that he is ready; with false and 0 they hear nothing.
void MatchChannel::RaiseOpponentTurnState(bool ready, int actionCount) {
  if (actionCount > 0) OnOpponentActionCount.Raise(actionCount);
  if (ready) OnOpponentReady.Raise();
}

// What all matches against others begin with.
void MatchChannel::Begin(const List<PlayerStatsInfo>& stats) {
  _surrenders.ForgetAll();  // it was another one
  _parts.lobby.Leave();
  _parts.stats.CachePlayerStats(OrEmpty(stats));
  _vsBotOnDemand = false;
  _lastResolutionSpeed = _opponentResolutionSpeed = 0;
  _lastForfeitPlayerId.clear();
  // Wipes the absence too, so whoever still has to report his return must do so before calling
  // `Begin`.
  _opponent = {};
}

void MatchChannel::BeginDuel(const DuelBeginning& match) {
  Begin(match.playerStats);
  // Set after `Begin`, which has just reset it.
  _vsBotOnDemand = match.vsBotOnDemand;
  bool hasPlayers = match.state && !match.state->Players.empty();
  // The flag tells whether the player himself comes first in the state: true if `Players[0]` has
  // his user id, false if another player does. `hasPlayers` is tested first, as there may be no
  // state or nobody in it.
  _parts.participants.TakeSeats(match, hasPlayers && match.state->Players[0].Id.Text() == _server.UserId());
  _hooks.match.ShowParticipants(_parts.participants);
  _parts.game.Play(OrEmpty(match.gameId));
}

void MatchChannel::Take(const GameStart& match) {
  LogInfo(Format("Game started! ID: {0}, Players: {1}", OrEmpty(match.gameId),
                 match.playerIds ? match.playerIds->size() : 2));
  // The seats and the current game are in place before the tournament hook and the subscribers are
  // told.
  BeginDuel(match);
  _hooks.tournaments.OnGameStart(match.state, match.tournament);
  OnGameStart.Raise(OrEmpty(match.gameId), OrEmpty(match.playerIds), match.state);
}

void MatchChannel::Take(const GameResume& match) {
  // Only an answer to a request of this client counts. The flag is cleared at once, so a second
  // answer to the same request is ignored.
  if (!std::exchange(_resumeRequested, false)) return;
  // All three are needed to rebuild the match; if one is missing, it is treated as over.
  bool isFound = match.found && match.state && !IsEmpty(match.gameId);
  if (isFound) {
    LogInfo(Format("[Resume] Reprise de la partie {0} (phase {1}, tour {2})", *match.gameId, match.phase,
                   match.state->TurnNumber));
    if (match.opponentReconnectDeadlineUtc <= 0) SeeOpponent();  // he came back first, and nobody told
    BeginDuel(match);
    // This and the opponent's state must follow `BeginDuel`, which resets both. If he is ready
    // with 2 actions and the deadline is 0, the result is {true, 2, "", 0}: without a deadline he
    // isn't away, whatever `opponentId` says.
    _opponentResolutionSpeed = match.opponentSpeed;
    _opponent = {match.opponentReady, match.opponentActionCount,
                 match.opponentReconnectDeadlineUtc > 0 ? OrEmpty(match.opponentId) : "",
                 match.opponentReconnectDeadlineUtc};
    _hooks.tournaments.OnGameResume(match.state);
    _hooks.match.ResumeOnlineGame(match);
  } else {
    // He never heard what came of his surrender. Of versus the server doesn't know who has won.
    if (!_surrenders.Own().empty())
      Take(GameEnd{{match.winnerId, IsEmpty(match.winnerId) ? Text(_server.UserId()) : match.forfeitPlayerId}});
    // Without this the next start would try to resume a match that is gone. If a surrender was
    // pending, `Take(GameEnd)` has already removed the stored id, and the call changes nothing.
    _parts.game.ForgetActiveGame();
    // `HowItEnded` picks its text by this id, so it is set before `OnGameResume` reports false.
    _lastForfeitPlayerId = OrEmpty(match.forfeitPlayerId);
  }
  OnGameResume.Raise(isFound);
}

std::string MatchChannel::HowItEnded() const {
  using content::Localized;
  // No id means that nobody is known to have forfeited, so the text doesn't say who won. Otherwise
  // the player's own id means that he lost, and another id that he won.
  if (_lastForfeitPlayerId.empty())
    return Localized("reconnect.game_over_while_away", "Ta partie s'est terminée pendant ta déconnexion.");
  if (_lastForfeitPlayerId == _server.UserId())
    return Localized("reconnect.lost_while_away", "Tu n'es pas revenu à temps : tu as perdu ta partie par forfait.");
  return Localized("reconnect.won_while_away", "Ton adversaire est parti : tu as gagné ta partie par forfait.");
}

void MatchChannel::Take(const GameEnd& end) {
  LogInfo(Format("Game ended! Winner: {0} draw={1} forfeit={2}", OrEmpty(end.winnerId), end.isDraw,
                 OrEmpty(end.forfeitPlayerId)));
  // The end has been heard, so a surrender has nothing left to achieve and mustn't be sent again.
  _surrenders.ForgetAll();
  // Forgets the stored id as well, so the match isn't offered for resumption, but keeps the id for
  // emotes a while longer.
  _parts.game.End();
  _lastForfeitPlayerId = OrEmpty(end.forfeitPlayerId);
  // The event carries only the winner's id, so a draw is reported through the hook, and before the
  // event.
  if (end.isDraw) _hooks.match.MarkDraw();
  OnGameEnd.Raise(end.winnerId);
}

// Shares `Begin` with a duel, but assigns no seats and calls no hooks; the boards and the players
// go straight to the subscribers.
void MatchChannel::Take(const TDMultiGameStart& match) {
  LogInfo("[NetworkManager] TD Multiplayer game started! ID: " + match.gameId);
  _parts.game.Play(match.gameId);
  Begin(match.playerStats);
  OnTDMultiGameStart.Raise(match.gameId, match.playerIds, match.multiboardState, match.state);
  // When a resumption was asked for, this start is its answer. Subscribers hear
  // `OnTDMultiGameStart` first, so the match exists by the time `OnGameResume` comes.
  if (std::exchange(_resumeRequested, false)) OnGameResume.Raise(true);  // one that goes on begins like a new one
}

namespace {
void LogFirst(const core::TurnEvent& event) {
  LogInfo(Format("[NetworkManager] First event: type={0}, Order={1}", event.EventType(), event.Order));
  // The cast gives null for other kinds of event, which then get only the general line above.
  if (const auto* move = event.As<core::MoveEvent>())
    LogInfo(Format("[NetworkManager] MoveEvent: PawnId={0}, From={1}, To={2}", move->PawnId, move->From.ToString(),
                   move->To.ToString()));
}
}  // namespace

void MatchChannel::Take(const TDMultiTurnResult& turn) {
  LogInfo("[NetworkManager] Received TD Multiplayer turn result");
  core::MultiboardTurnResult result{.NewState = turn.multiboardState, .GlobalEvents = turn.globalEvents};
  // Left at its default while nobody has won.
  if (turn.winnerId) result.WinnerId = *turn.winnerId;
  // Only the player's own board comes with its events, and it is filed under his user id. The
  // other boards are known just through `NewState`. If his own is missing, `BoardResults` stays
  // empty and the event is raised all the same.
  if (const core::TurnResult* own = turn.boardResult.get()) {
    LogInfo(Format("[NetworkManager] boardResult: Events={0}, NewState null={1}", own->Events.size(),
                   own->NewState.Players.empty()));
    if (!own->Events.empty()) LogFirst(*own->Events[0]);
    result.BoardResults[_server.UserId()] = *own;
  }
  OnMultiboardTurnResult.Raise(result);
}

}  // namespace net
