#pragma once
// Plans an online turn: the game server answers for every action. In duels an action that the rules allow stands in the
// plan at once, and is taken back if the server refuses it; one that stays unanswered is paler until the whole plan is
// sent. What the player cancels leaves the plan at once, too. The plan stays as the player sees the board; what is sent
// is turned into the server's frame.

#include "match/orchestration/match_session.h"

namespace net {
struct ActionResultMessage;
}

namespace match {

class RemoteActionServer : public core::IActionServer {
 public:
  explicit RemoteActionServer(const MatchSession& match) : _match(match) {}

  void SubmitAction(const core::GameAction& action, Answer answer) override;
  void CancelActionsForPawn(Name pawnId, Answer answer) override;
  void Reset(Name playerId) override;

  bool HasUnconfirmed() const { return !_unconfirmed.empty() || _unconfirmedCancels > 0; }
  std::function<void(const core::RefusalMessage& why)> onTakenBack;  // after the player was told of a success

 private:
  bool TryAtOnce(const core::GameAction& action);
  bool TryCancelAtOnce(Name pawnId);
  void Confirm(const core::GameAction& action, const net::ActionResultMessage& reply);
  Sequence ShowIfLate(Name pawnId);
  void DropActionsOf(Name pawnId);

  const MatchSession& _match;
  std::string _gameId;
  std::vector<core::GameAction> _unconfirmed;  // also what was cancelled since: each answer is for one of them
  int _unconfirmedCancels = 0;
  std::shared_ptr<int> _turn = std::make_shared<int>();  // answers for an earlier one come too late
};

// As the server wants it: in its frame, with its names.
core::PlayerActions ForServer(core::PlayerActions plan, const MatchSession& match);

}  // namespace match
