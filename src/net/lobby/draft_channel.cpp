/*
 * Passes the server's draft messages on as events and sends the player's choices. The last phase
 * result is kept with its game's id before listeners hear of it, so a screen that opens late can
 * still fetch it. A forfeit also gives up the current game.
 */
#include "net/lobby/draft_channel.h"

#include "base/log.h"
#include "core/model/game_state.h"
#include "net/connection/dispatcher.h"
#include "net/match/current_game.h"
#include "net/wire/match_records.h"

namespace net {

DraftChannel::DraftChannel(Connection& server, Dispatcher& dispatcher, CurrentGame& game) : _server(server) {
  dispatcher.On<DraftPhaseResult>([this, &game](const DraftPhaseResult& phase) {
    base::LogInfo("Draft phase result received");
    _lastPhaseResult = phase.draftState;
    // A message without a game id is taken to belong to the current game.
    _lastPhaseResultGameId = IsEmpty(phase.gameId) ? game.Id() : *phase.gameId;
    OnDraftPhaseResult.Raise(phase.draftState);
  });
  dispatcher.On<DraftComplete>([this](const DraftComplete& draft) {
    base::LogInfo("Draft complete!");
    OnDraftComplete.Raise(draft.state);
  });
  dispatcher.On<DraftWaiting>([this](const DraftWaiting&) {
    base::LogInfo("Opponent is still choosing...");
    OnDraftWaiting.Raise();
  });
  dispatcher.On<DraftForfeit>([this, &game](const DraftForfeit& end) {
    base::LogInfo("Draft forfeit: " + OrEmpty(end.forfeitPlayerId) + " (winner " + OrEmpty(end.winnerId) + ")");
    // Comes before the event, so listeners run after the game has been given up.
    game.GiveUp();
    OnDraftForfeit.Raise(end.forfeitPlayerId);
  });
}

void DraftChannel::SendDraftReady(const std::string& gameId) {
  if (!gameId.empty()) _server.SendMessage("draftReady", {{"gameId", gameId}});
}

void DraftChannel::SendDraftSoftSelect(const std::string& gameId, const Text& pawnId) {
  if (!gameId.empty()) _server.SendMessage("draftSoftSelect", {{"gameId", gameId}, {"pawnId", pawnId}});
}

void DraftChannel::SendDraftAction(const std::string& gameId, const Text& pawnId) {
  // Unlike in the two methods above, a choice that can't be sent is logged as an error.
  if (!_server.IsConnected() || gameId.empty()) return base::LogError("Not in a game");
  _server.SendMessage("draftAction", {{"gameId", gameId}, {"pawnId", pawnId}});
}

base::Shared<core::DraftState> DraftChannel::GetCachedDraftPhaseResult(const std::string& gameId) const {
  // The remembered id can be empty too, if a phase came without one outside of a game, so an empty
  // request is refused first.
  return !gameId.empty() && gameId == _lastPhaseResultGameId ? _lastPhaseResult : nullptr;
}

}  // namespace net
