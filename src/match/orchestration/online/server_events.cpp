// What the server says of the match that runs, and who takes it.
#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/online/match_clock.h"
#include "match/orchestration/online/online_match.h"
#include "match/orchestration/online/spectating.h"
#include "match/orchestration/tower_defence/versus_flow.h"
#include "net/lobby/draft_channel.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"

namespace match {

// Listening again takes the place of the first time.
void OnlineMatch::ListenTo(net::NetworkManager& network) {
  // Each subscription lives as long as the orchestrator and has a key of its own. The handlers
  // keep this object and the network by pointer or reference, so both have to outlive them.
  Component& game = _match.orchestrator;
  using Strings = std::vector<std::string>;
  using Text = std::string;
  // An absent id becomes an empty name.
  auto nameOf = [](const net::Text& id) { return Name(id.value_or("")); };

  game.WhileAlive(
      network.match.OnGameStart,
      [this](const Text& gameId, const Strings&, const State& state) { OnOnlineGameStart(gameId, state); },
      "gameStart");
  game.WhileAlive(
      network.match.OnTurnResult,
      [this](const base::Shared<core::TurnResult>& result) {
        // A turn result ends the readiness of all watched players. The marks are cleared before
        // the result is handled, and even if it is null.
        for (auto& [id, player] : _parts.spectating.Players) player.isReady = false;
        if (result) OnOnlineTurnResult(*result);
      },
      "turnResult");
  game.WhileAlive(
      network.match.OnGameEnd,
      [this, nameOf, &network](const net::Text& winnerId) {
        // The event names only the winner. Who forfeited is read from the channel at the moment
        // the event arrives.
        OnOnlineGameEnd(nameOf(winnerId), network.match.LastForfeitPlayerId());
      },
      "gameEnd");
  // Start and sync both go to the clock with turn and deadline; the third value is not used.
  game.WhileAlive(
      network.match.OnTimerStarted,
      [this](int turn, std::int64_t deadline, std::int64_t) { _parts.clock.OnServerTimerStarted(turn, deadline); },
      "timerStarted");
  game.WhileAlive(
      network.match.OnTimerSync,
      [this](int turn, std::int64_t deadline, std::int64_t) { _parts.clock.OnServerTimerSync(turn, deadline); },
      "timerSync");

  game.WhileAlive(
      network.match.OnTDMultiGameStart,
      [this](const Text&, const Strings&, const auto& boards, const State& main) {
        // Game id and player list of the message are not needed, as the boards carry their own.
        OnOnlineTDMultiGameStart(boards, main);
      },
      "tdMultiGameStart");
  game.WhileAlive(
      network.match.OnMultiboardTurnResult,
      [this](const core::MultiboardTurnResult& result) { _parts.versus.OnOnlineMultiboardTurnResult(result); },
      "tdMultiTurnResult");
  game.WhileAlive(
      network.match.OnBoardViewReceived,
      [this](const Text& playerId, const State& board) {
        _parts.versus.boards().OnOnlineBoardViewReceived(playerId, board);
      },
      "boardViewResult");

  game.WhileAlive(
      network.spectating.OnSpectateStart,
      [this, nameOf](const Text& gameId, const Strings&, const State& state, const net::Text& slot0) {
        OnOnlineSpectateStart(gameId, state, nameOf(slot0));
      },
      "spectateStart");
  game.WhileAlive(
      network.spectating.OnSpectateEnded,
      [this, nameOf](const net::Text& reason, const net::Text& winnerId) {
        // While a spectator's scene still loads, a regular end goes through OnOnlineGameEnd, which
        // holds it until the board stands. Any other reason, or an end with the board in place,
        // goes to the spectating part at once.
        bool awaitsBoard = HasPending() && _match.isLiveSpectator && !_match.IsReplay;
        if (awaitsBoard && reason == "gameEnded") OnOnlineGameEnd(nameOf(winnerId), {});
        else _parts.spectating.OnOnlineSpectateEnded(reason.value_or(""), nameOf(winnerId));
      },
      "spectateEnded");
  // An id not heard of before gets its entry here, so these messages may come in any order. The
  // handlers need the reference: on a copy their changes would be lost.
  auto watched = [this](const Text& id) -> auto& { return _parts.spectating.Players[Name(id)]; };
  game.WhileAlive(
      network.spectating.OnPlayerReady,
      [watched](const Text& playerId, bool isReady) { watched(playerId).isReady = isReady; }, "playerReady");
  game.WhileAlive(
      network.match.OnOpponentDisconnected,
      [watched](const Text& playerId, std::int64_t deadline, std::int64_t) {
        // The time until which the player may stay away; 0 stands for present, which is what a
        // reconnect sets.
        watched(playerId).awayUntilUtc = deadline;
      },
      "opponentDisconnected");
  game.WhileAlive(
      network.match.OnOpponentReconnected, [watched](const Text& playerId) { watched(playerId).awayUntilUtc = 0; },
      "opponentReconnected");

  game.WhileAlive(
      network.draft.OnDraftPhaseResult,
      [this](const base::Shared<core::DraftState>& draft) {
        // Only the draft inside the held state is exchanged. Without a held state the message has
        // no effect.
        if (_match.State()) _match.State()->Draft = draft;
      },
      "draftPhaseResult");
  game.WhileAlive(
      network.draft.OnDraftComplete, [this](const State& state) { OnDraftComplete(state); }, "draftComplete");
  // An absent id is passed on as empty text, and the pending match is left all the same.
  game.WhileAlive(
      network.draft.OnDraftForfeit, [this](const net::Text& id) { OnDraftForfeit(id.value_or("")); }, "draftForfeit");
}

}  // namespace match
