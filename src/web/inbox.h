#pragma once
// Collects what a socket hears until the owner asks for it on its own thread.

#include <mutex>
#include <optional>
#include <vector>

#include "web/socket.h"

namespace web {

class SocketInbox : public SocketListener {
 public:
  struct Message {
    std::string bytes;
    MessageKind kind;
  };

  std::vector<Message> Take();           // whole messages, in order of arrival
  std::optional<SocketEnd> End() const;  // none while the connection lives

  void Received(std::string_view fragment, MessageKind kind, bool isLast) override;
  void Ended(const SocketEnd& end) override;

 private:
  mutable std::mutex _lock;
  std::string _growing;  // the network thread's own
  std::vector<Message> _messages;
  std::optional<SocketEnd> _end;
};

}  // namespace web
