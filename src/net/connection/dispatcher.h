#pragma once
// Reads each server message into the record that its type names, and hands it to who waits for it:
//
//   dispatcher.On<MatchRewards>([this](const MatchRewards& rewards) { ... });
//   dispatcher.Raise(OnRankingPage);  // an event that hands the record on
//
// All of them are named before anything is received.

#include <functional>
#include <string>
#include <unordered_map>

#include "base/event.h"
#include "net/wire/message.h"

namespace net {

class Dispatcher {
 public:
  using Task = std::function<void()>;

  template <Message M, class Handle>
  void On(Handle handle) {
    Listen(M::type, [handle](const base::Json& json) {
      auto message = std::make_shared<M>();
      auto problem = ReadMessage(json, *message);
      if (problem) LogUnreadable(M::type, *problem);
      return problem ? Task() : [handle, message] { handle(*message); };
    });
  }
  // Also what fails while the message is handled, in the subscribers too, is logged and ends there.
  template <Message M, class Handle>
  void OnGuarded(Handle handle) {
    On<M>([handle](M& message) { Guard(M::type, [&] { handle(message); }); });
  }

  template <Message M>
  void Raise(const base::Event<const M&>& event) {
    On<M>([&event](const M& message) { event.Raise(message); });
  }
  template <Message M>
  void Raise(const base::Event<>& event) {
    On<M>([&event](const M&) { event.Raise(); });
  }

  // For who reads the keys himself.
  using TreeHandler = std::function<void(const std::string& type, const base::Json&)>;
  void OnTree(std::initializer_list<std::string_view> types, const TreeHandler& handle);

  std::vector<std::string> Types() const;  // all that are listened to

  // On any thread. The task is for the main thread, and there is none for a message that nobody can read.
  Task Read(std::string text) const;

 private:
  using Reader = std::function<Task(const base::Json&)>;
  using Readers = std::unordered_map<std::string, Reader>;

  static void LogUnreadable(std::string_view type, std::string_view why);
  static void Guard(std::string_view type, const std::function<void()>& handle);
  void Listen(std::string_view type, Reader reader) { (*_readers)[std::string(type)] = std::move(reader); }

  // Shared with the copies on network threads, which may outlive this one.
  std::shared_ptr<Readers> _readers = std::make_shared<Readers>();
};

}  // namespace net
