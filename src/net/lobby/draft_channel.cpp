#include "net/lobby/draft_channel.h"

#include "base/log.h"
#include "core/model/game_state.h"
#include "net/connection/dispatcher.h"
#include "net/match/current_game.h"

namespace net {

DraftChannel::DraftChannel(Connection& server, Dispatcher& dispatcher, CurrentGame& game) : _server(server) {
  dispatcher.On("draftPhaseResult", [this, &game](const ServerMessage& message) {
    base::LogInfo("Draft phase result received");
    _lastPhaseResult = message.draftState;
    _lastPhaseResultGameId = IsEmpty(message.gameId) ? game.Id() : *message.gameId;
    OnDraftPhaseResult.Raise(message.draftState);
  });
  dispatcher.On("draftComplete", [this](const ServerMessage& message) {
    base::LogInfo("Draft complete!");
    OnDraftComplete.Raise(message.state);
  });
  dispatcher.On("draftWaiting", [this](const ServerMessage&) {
    base::LogInfo("Opponent is still choosing...");
    OnDraftWaiting.Raise();
  });
  dispatcher.On("draftForfeit", [this, &game](const ServerMessage& message) {
    base::LogInfo("Draft forfeit: " + OrEmpty(message.forfeitPlayerId) + " (winner " + OrEmpty(message.winnerId) + ")");
    game.GiveUp();
    OnDraftForfeit.Raise(message.forfeitPlayerId);
  });
}

void DraftChannel::SendDraftReady(const std::string& gameId) {
  if (!gameId.empty()) _server.SendMessage("draftReady", {{"gameId", gameId}});
}

void DraftChannel::SendDraftSoftSelect(const std::string& gameId, const Text& pawnId) {
  if (!gameId.empty()) _server.SendMessage("draftSoftSelect", {{"gameId", gameId}, {"pawnId", pawnId}});
}

void DraftChannel::SendDraftAction(const std::string& gameId, const Text& pawnId) {
  if (!_server.IsConnected() || gameId.empty()) return base::LogError("Not in a game");
  _server.SendMessage("draftAction", {{"gameId", gameId}, {"pawnId", pawnId}});
}

base::Shared<core::DraftState> DraftChannel::GetCachedDraftPhaseResult(const std::string& gameId) const {
  return !gameId.empty() && gameId == _lastPhaseResultGameId ? _lastPhaseResult : nullptr;
}

}  // namespace net
