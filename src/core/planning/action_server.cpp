#include "core/planning/action_server.h"

#include <memory>

namespace core {

bool IsAccepted(IActionServer& planner, const GameAction& action) {
  auto isAccepted = std::make_shared<bool>(false);  // a later answer still finds it
  planner.SubmitAction(action, [isAccepted](const ActionResponse& response) { *isAccepted = response.Success; });
  return *isAccepted;
}

}  // namespace core
