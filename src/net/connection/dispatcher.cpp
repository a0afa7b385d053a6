#include "net/connection/dispatcher.h"

#include "base/log.h"
#include "base/text.h"
#include "net/connection/server_clock.h"

namespace net {

void Dispatcher::LogUnreadable(std::string_view type, std::string_view why) {
  base::LogWarning(base::Format("[NetworkManager] {0} illisible : {1}", type, why));
}

void Dispatcher::Guard(std::string_view type, const std::function<void()>& handle) {
  try {
    handle();
  } catch (const std::exception& error) { LogUnreadable(type, error.what()); }
}

void Dispatcher::OnTree(std::initializer_list<std::string_view> types, const TreeHandler& handle) {
  for (std::string_view type : types)
    Listen(type, [handle, type = std::string(type)](const base::Json& json) {
      return [handle, type, json] { handle(type, json); };
    });
}

Dispatcher::Task Dispatcher::Read(std::string text) const {
  std::string problem;
  auto json = base::Json::Parse(text, &problem);
  if (!json) {
    base::LogError(base::Format("Failed to parse message ({0} chars): {1}", base::Utf16Length(text), problem));
    return {};
  }
  std::string type(json->AnyCase("type").Text());
  auto reader = _readers->find(type);
  if (reader == _readers->end()) {
    base::LogWarning("Unknown message type: " + type);
    return {};
  }
  Task task = reader->second(*json);
  if (!task) return task;
  return [now = json->AnyCase("serverNowUtc").Int(), task] {
    ServerClock::Hear(now);
    task();
  };
}

void Dispatcher::On(std::string_view type, Handler handler) {
  Listen(type, [handler](const base::Json& json) -> Task {
    auto message = std::make_shared<ServerMessage>();
    if (auto problem = ReadMessage(json.Write(), *message)) {
      base::LogError("Failed to parse message: " + *problem);
      return {};
    }
    return [handler, message] { handler(*message); };
  });
}

void Dispatcher::OnGuarded(std::string_view type, Handler handler) {
  On(type,
     [handler = std::move(handler)](const ServerMessage& message) { Guard(*message.type, [&] { handler(message); }); });
}

bool Dispatcher::ReadAnswer(const ServerMessage& message, const base::Type& type, void* answer) {
  std::string broken;
  auto json = base::Json::Parse(message.rawJson, &broken);
  auto error = json ? base::ReadJson(*json, type, answer) : std::optional(broken);
  if (error) LogUnreadable(*message.type, *error);
  return !error;
}

}  // namespace net
