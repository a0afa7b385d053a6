#pragma once
// Plans a turn without a server: the rules answer at once.

#include "core/planning/action_server.h"
#include "core/rules/action_validator.h"

namespace core {

class LocalActionServer : public IActionServer {
 public:
  void SubmitAction(const GameAction& action, Answer answer) override;
  void CancelActionsForPawn(base::Name pawnId, Answer answer) override;

 private:
  ActionResponse Submit(const GameAction& action);
  ActionResponse Cancel(base::Name pawnId);

  ActionValidator _validator;
};

}  // namespace core
