#pragma once
// Hears one socket on the network thread: joins its fragments, unpacks and reads its messages, and leaves them in the
// mailbox together with what else happens to the socket.

#include <atomic>

#include "net/connection/mailbox.h"
#include "net/wire/server_message.h"
#include "web/socket.h"

namespace net {

class Receiver : public web::SocketListener {
 public:
  // Called by the mailbox, on the main thread.
  struct Handlers {
    std::function<void()> opened;
    std::function<void(const ServerMessage&)> received;
    std::function<void(const web::SocketEnd&)> ended;
  };
  Receiver(std::shared_ptr<Mailbox> mailbox, Handlers handlers)
      : _mailbox(std::move(mailbox)), _handlers(std::move(handlers)) {}

  double LastReceived() const { return _lastReceived; }  // in seconds of uptime; any thread

  void Opened() override;
  void Received(std::string_view fragment, web::MessageKind kind, bool isLast) override;
  void Ended(const web::SocketEnd& end) override;

 private:
  void Understand(std::string text);

  const std::shared_ptr<Mailbox> _mailbox;
  const Handlers _handlers;
  std::string _growing;  // the network thread's own
  std::atomic<double> _lastReceived = 0;
};

}  // namespace net
