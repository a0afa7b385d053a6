#pragma once
// Plans an online turn: the game server answers for every action. The plan stays as the player sees the board; what is
// sent is turned into the server's frame.

#include "match/orchestration/match_session.h"

namespace match {

class RemoteActionServer : public core::IActionServer {
 public:
  explicit RemoteActionServer(const MatchSession& match) : _match(match) {}

  void SubmitAction(const core::GameAction& action, Answer answer) override;
  void CancelActionsForPawn(Name pawnId, Answer answer) override;
  void Reset(Name playerId) override;

 private:
  void DropActionsOf(Name pawnId);

  const MatchSession& _match;
  std::string _gameId;
  std::shared_ptr<int> _turn = std::make_shared<int>();  // answers for an earlier one come too late
};

// As the server wants it: in its frame, with its names.
core::PlayerActions ForServer(core::PlayerActions plan, const MatchSession& match);

}  // namespace match
