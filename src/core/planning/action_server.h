#pragma once
// Where one player's turn is planned: actions go in one by one, are checked, and stand in the plan until it is
// submitted.
//
// An answer comes as a call, so nobody needs an engine for it. The planner of offline matches calls before it returns;
// one that asks a server calls in a later frame, or never when it is gone by then. A sequence awaits it through a task:
//
//   TaskSource<ActionResponse> answer;
//   planner.SubmitAction(action, [answer](const ActionResponse& response) { answer.Complete(response); });
//   ActionResponse response = co_await answer.GetTask();

#include <functional>
#include <optional>
#include <string>

#include "core/model/action.h"
#include "core/rules/validation_result.h"

namespace core {

struct GameState;

struct ActionResponse {
  bool Success = false;
  RefusalMessage Refusal;

  std::optional<std::string> ErrorMessage() const { return Success ? std::nullopt : std::optional(Refusal.Message); }

  static ActionResponse Ok() { return {true, {}}; }
  template <class... Values>
  static ActionResponse Fail(const Reason& why, const Values&... about) {
    return {false, core::Refusal(why, core::Refusal::Value(about)...).Message()};
  }
  static ActionResponse Of(const ValidationResult& result) { return {result.IsValid, result.Refusal.Message()}; }
};

class IActionServer {
 public:
  using Answer = std::function<void(const ActionResponse&)>;

  virtual ~IActionServer() = default;
  virtual void SubmitAction(const GameAction& action, Answer answer) = 0;
  virtual void CancelActionsForPawn(base::Name pawnId, Answer answer) = 0;

  // The plan itself, which changes with every accepted action. None before the first reset.
  PlayerActions* GetPendingActions() { return _plan ? &*_plan : nullptr; }
  virtual void Reset(base::Name playerId) { _plan = PlayerActions{playerId, {}}; }
  void RestorePendingActions(PlayerActions actions) { _plan = std::move(actions); }
  // The state that actions are checked against. It is not copied: it must stay until another one is set.
  void SetGameState(const GameState* state) { _state = state; }

 protected:
  std::optional<PlayerActions> _plan;
  const GameState* _state = nullptr;
};

// For those who plan in one go: whether the action was accepted. A later answer counts as none.
bool IsAccepted(IActionServer& planner, const GameAction& action);

}  // namespace core
