#pragma once
// What clients ask for, and who answers. A desk takes the keys that it wants as a record:
//
//   struct NameRequest {
//     std::string username;
//     FIELDS(NameRequest, username)
//   };
//   actions.On<NameRequest>("checkUsername", [this](const UserId& sender, const NameRequest& ask) { ... });
//
// Only the sender is who he says he is: ids among the keys name others. A key of the wrong kind, or a plan that the
// rules could not bear, is a line in the log and no answer.

#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>

#include "base/json.h"
#include "server/players/user.h"

namespace server {

// Thrown by who cannot do what was asked and has no answer for that. Nothing of it stays.
struct Ignored : std::runtime_error {
  using std::runtime_error::runtime_error;
};

class Actions {
 public:
  template <class Request>
  void On(std::string_view action, std::function<void(const UserId& sender, const Request&)> answer) {
    _desks[std::string(action)] = {[answer = std::move(answer)](const UserId& sender, const base::Json& message) {
      Request request;
      if (auto problem = base::ReadJson(message, request, {.onlyKnownNames = true})) throw Ignored(*problem);
      answer(sender, request);
    }};
  }
  void On(std::string_view action, std::function<void(const UserId& sender)> answer) {
    _desks[std::string(action)] = {
        [answer = std::move(answer)](const UserId& sender, const base::Json&) { answer(sender); }};
  }

  void Answer(const UserId& sender, const base::Json& message) {
    auto found = _desks.find(std::string(message["action"].Text()));
    if (found == _desks.end()) throw Ignored("nobody answers that");
    found->second.answer(sender, message);
    ++found->second.answered;
  }

  // All that is known, and how often it was answered since the server began.
  std::map<std::string, int> Count() const {
    std::map<std::string, int> counts;
    for (const auto& [action, desk] : _desks) counts[action] = desk.answered;
    return counts;
  }

 private:
  struct Desk {
    std::function<void(const UserId&, const base::Json&)> answer;
    int answered = 0;
  };
  std::map<std::string, Desk> _desks;
};

}  // namespace server
