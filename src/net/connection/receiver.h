#pragma once
// Hears one socket on the network thread: joins its fragments, unpacks its messages and has them read, and leaves them
// in the mailbox together with what else happens to the socket.

#include <atomic>

#include "net/connection/dispatcher.h"
#include "net/connection/mailbox.h"
#include "web/socket.h"

namespace net {

class Receiver : public web::SocketListener {
 public:
  // Called by the mailbox, on the main thread.
  struct Handlers {
    std::function<void()> opened;
    std::function<void(const Dispatcher::Task&)> received;
    std::function<void(const web::SocketEnd&)> ended;
  };
  Receiver(std::shared_ptr<Mailbox> mailbox, const Dispatcher& dispatcher, Handlers handlers)
      : _mailbox(std::move(mailbox)), _dispatcher(dispatcher), _handlers(std::move(handlers)) {}

  double LastReceived() const { return _lastReceived; }  // in seconds of uptime; any thread

  void Opened() override;
  void Received(std::string_view fragment, web::MessageKind kind, bool isLast) override;
  void Ended(const web::SocketEnd& end) override;

 private:
  void Understand(std::string text);

  const std::shared_ptr<Mailbox> _mailbox;
  const Dispatcher _dispatcher;
  const Handlers _handlers;
  std::string _growing;  // the network thread's own
  std::atomic<double> _lastReceived = 0;
};

}  // namespace net
