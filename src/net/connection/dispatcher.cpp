#include "net/connection/dispatcher.h"

#include "base/log.h"
#include "net/connection/server_clock.h"

namespace net {
namespace {

void LogUnreadable(const ServerMessage& message, std::string_view why) {
  base::LogWarning("[NetworkManager] " + OrEmpty(message.type) + " illisible : " + std::string(why));
}

}  // namespace

void Dispatcher::OnGuarded(std::string_view type, Handler handler) {
  On(type, [handler = std::move(handler)](const ServerMessage& message) {
    try {
      handler(message);
    } catch (const std::exception& error) { LogUnreadable(message, error.what()); }
  });
}

bool Dispatcher::ReadAnswer(const ServerMessage& message, const base::Type& type, void* answer) {
  std::string broken;
  auto json = base::Json::Parse(message.rawJson, &broken);
  auto error = json ? base::ReadJson(*json, type, answer) : std::optional(broken);
  if (error) LogUnreadable(message, *error);
  return !error;
}

void Dispatcher::ProcessMessage(const ServerMessage& message) const {
  ServerClock::Hear(message.serverNowUtc);
  auto found = _handlers.find(OrEmpty(message.type));
  if (found == _handlers.end()) return base::LogWarning("Unknown message type: " + OrEmpty(message.type));
  found->second(message);
}

}  // namespace net
