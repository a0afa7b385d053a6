/*
 * Turns the text of a server message into a task in two steps. Read parses it, finds the reader
 * for its type and lets that build the record, on whatever thread received it; the returned task
 * calls the handler later, on the main thread. The map of readers has no lock, so listening has to
 * be finished before the first Read.
 */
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
      // The tree belongs to Read and is gone when the task runs, so the task keeps a copy.
      return [handle, type, json] { handle(type, json); };
    });
}

std::vector<std::string> Dispatcher::Types() const {
  std::vector<std::string> types;
  for (const auto& [type, reader] : *_readers) types.push_back(type);
  return types;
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
  // Passed on as it is: wrapped below, an empty task would look like one with work to do.
  if (!task) return task;
  return [now = json->AnyCase("serverNowUtc").Int(), task] {
    // The clock is set first, so that the handler measures deadlines by the time this message
    // brought.
    ServerClock::Hear(now);
    task();
  };
}

}  // namespace net
