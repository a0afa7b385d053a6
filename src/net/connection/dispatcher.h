#pragma once
// Finds the handler of a server message by its type.

#include <functional>
#include <string>
#include <unordered_map>

#include "base/json.h"
#include "net/wire/server_message.h"

namespace net {

class Dispatcher {
 public:
  using Handler = std::function<void(const ServerMessage&)>;

  void On(std::string_view type, Handler handler) { _handlers[std::string(type)] = std::move(handler); }
  void On(std::initializer_list<std::string_view> types, const Handler& handler) {
    for (std::string_view type : types) On(type, handler);
  }

  // For a message with keys of its own. Whatever goes wrong with it, also in the subscribers, is logged and ends there.
  template <class Answer, class Handle>
  void OnAnswer(std::string_view type, Handle handle) {
    OnGuarded(type, [handle](const ServerMessage& message) {
      if (std::optional<Answer> answer = ReadAnswer<Answer>(message)) handle(message, *answer);
    });
  }
  void OnGuarded(std::string_view type, Handler handler);

  // The keys that a message has beside the common ones; none, and a line in the log, when they can't be read.
  template <class Answer>
  static std::optional<Answer> ReadAnswer(const ServerMessage& message) {
    Answer answer;
    return ReadAnswer(message, base::TypeOf<Answer>(), &answer) ? std::optional(std::move(answer)) : std::nullopt;
  }

  void ProcessMessage(const ServerMessage& message) const;

 private:
  static bool ReadAnswer(const ServerMessage& message, const base::Type& type, void* answer);

  std::unordered_map<std::string, Handler> _handlers;
};

}  // namespace net
