/*
 * Runs WebSocket clients on one shared network thread. Constructing a socket spawns a coroutine
 * there that connects, reports the opening, hands over fragments and finally reports the end.
 * Calls made on the socket are posted to the same thread, so they reach the link in the order they
 * were made. Each posted call shares ownership of the link, which can therefore outlive the
 * socket.
 */
#include "web/socket.h"

#include "web/io_thread.h"
#include "web/socket_peer.h"

namespace web {
namespace {

namespace asio = boost::asio;

// Lives as long as the process: a socket may go away on this very thread.
asio::io_context& Network() {
  static IoThread& thread = *new IoThread;
  return thread.context;
}

void Post(auto action) { asio::post(Network(), std::move(action)); }

}  // namespace

class Socket::Link : public SocketPeer {
 public:
  explicit Link(std::shared_ptr<SocketListener> listener) : SocketPeer(Network()), _listener(std::move(listener)) {}

  // The unnamed pointer keeps the link alive in the coroutine until `Ended` has returned, even if
  // the socket is gone by then.
  asio::awaitable<void> Run(std::shared_ptr<Link>, Address address, Trust trust) {
    SocketEnd end{.error = address.error};
    if (end.error.empty()) end.error = co_await Connect(std::move(address), std::move(trust));
    if (end.error.empty() && !IsAborted()) {
      isOpen = true;
      _listener->Opened();
      end = co_await Hear([this](auto... fragment) { _listener->Received(fragment...); });
      isOpen = false;
    }
    _listener->Ended(IsAborted() ? SocketEnd{} : end);
  }

  std::atomic<bool> isOpen = false;

 private:
  const std::shared_ptr<SocketListener> _listener;
};

Socket::Socket(std::string url, std::shared_ptr<SocketListener> listener, Trust trust)
    : _link(std::make_shared<Link>(std::move(listener))) {
  Address address = ReadAddress(url, "ws", trust);
  Spawn(Network().get_executor(), _link->Run(_link, std::move(address), std::move(trust)));
}

Socket::~Socket() {
  if (!_isClosing) Abort();
}

bool Socket::IsOpen() const { return _link->isOpen && !_isClosing; }

void Socket::Send(std::string message, Sent sent, MessageKind kind) {
  Outgoing outgoing{.kind = kind, .sent = std::move(sent)};
  outgoing.frames.push_back(std::move(message));
  Post([link = _link, outgoing = std::move(outgoing)]() mutable {
    // Checked on the network thread: a message that arrives there before the connection is open is
    // not queued but answered with "not connected".
    if (link->isOpen) link->Send(std::move(outgoing));
    else if (outgoing.sent) outgoing.sent("not connected");
  });
}

void Socket::Close(int code, std::string reason) {
  if (std::exchange(_isClosing, true)) return;
  Post([link = _link, code, reason = std::move(reason)] {
    // An `Outgoing` without frames is a goodbye and queues behind earlier messages. A connection
    // still being set up has nobody to say it to and is broken off.
    if (link->isOpen) link->Send({.goodbyeCode = code, .goodbye = reason});
    else link->Abort();
  });
}

void Socket::Abort() {
  Post([link = _link] { link->Abort(); });
}

}  // namespace web
