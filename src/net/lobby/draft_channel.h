#pragma once
// The blind draft before a duel.

#include "base/event.h"
#include "net/connection/connection.h"
#include "net/hooks.h"

namespace core {
struct DraftState;
}

namespace net {

class CurrentGame;

class DraftChannel {
 public:
  DraftChannel(Connection& server, Dispatcher& dispatcher, CurrentGame& game);

  void SendDraftReady(const std::string& gameId);
  void SendDraftSoftSelect(const std::string& gameId, const Text& pawnId);
  void SendDraftAction(const std::string& gameId, const Text& pawnId);  // a ban or a pick

  // For a screen that opens late; none of another game.
  base::Shared<core::DraftState> GetCachedDraftPhaseResult(const std::string& gameId) const;

  base::Event<const base::Shared<core::DraftState>&> OnDraftPhaseResult;
  base::Event<const base::Shared<core::GameState>&> OnDraftComplete;
  base::Event<> OnDraftWaiting;
  base::Event<const Text& /*forfeitPlayerId*/> OnDraftForfeit;

 private:
  Connection& _server;
  base::Shared<core::DraftState> _lastPhaseResult;
  std::string _lastPhaseResultGameId;
};

}  // namespace net
