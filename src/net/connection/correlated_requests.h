#pragma once
// Requests whose sender waits for the answer: each carries an id, which the answer repeats.

#include <functional>
#include <map>

#include "core/rules/refusal.h"
#include "net/connection/connection.h"
#include "net/wire/absent.h"

namespace core {
struct GameAction;
}

namespace net {

struct PlanAnswer;

struct ActionResultMessage {
  Text RequestId;
  bool Success = false;
  core::RefusalMessage Refusal;
};

class CorrelatedRequests {
 public:
  static constexpr double TimeoutSeconds = 5;
  using Answered = std::function<void(const ActionResultMessage&)>;  // called once, on the main thread

  CorrelatedRequests(Connection& server, Dispatcher& dispatcher);

  void PlanActionAsync(const std::string& gameId, const core::GameAction& gameAction, int turnNumber,
                       Answered answered);
  void CancelPawnActionsAsync(const std::string& gameId, const std::string& pawnId, Answered answered);
  void CancelSendEnemyAsync(const std::string& gameId, const std::string& enemyId, Answered answered);

  void CancelAll();
  void Update();  // once a frame

 private:
  struct Pending {
    Answered answered;
    double deadline;
  };
  void Ask(std::string_view action, const std::string& gameId, Key subject, std::optional<int> turnNumber,
           Answered answered);
  void CompleteRequest(const PlanAnswer& answer);

  Connection& _server;
  std::map<std::string, Pending> _pending;
  int _counter = 0;
};

}  // namespace net
