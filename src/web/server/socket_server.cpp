/*
 * Serves message connections on one io thread and reports to the listener. Welcome gives a visitor
 * an id once his target is known, and he then waits until the listener calls Admit or Refuse.
 * Admit starts Serve, which hears him until the connection ends, puts fragments together and
 * passes on whole messages. The public methods post to the io thread, so the table of visitors
 * needs no lock, and an id that is no longer in it is let pass.
 */
#include "web/server/socket_server.h"

#include <map>

#include "web/server/door.h"
#include "web/socket_peer.h"

namespace web {
namespace {

namespace asio = boost::asio;

// About equal pieces, some of them empty when there are more frames than bytes.
std::vector<std::string> Split(std::string message, std::size_t frames) {
  std::vector<std::string> pieces;
  for (std::size_t i = 0; i < frames; ++i) {
    // Each piece ends where the next begins, so no byte is lost or doubled: 10 bytes in 4 frames
    // give 2, 3, 2 and 3.
    std::size_t begin = message.size() * i / frames, end = message.size() * (i + 1) / frames;
    pieces.push_back(message.substr(begin, end - begin));
  }
  return pieces;
}

}  // namespace

class SocketServer::Impl {
 public:
  Impl(Listener& listener, Listen listen)
      : door(io.context, listen, [this](Door::Socket socket) { Spawn(Welcome(std::move(socket))); }),
        _listener(listener),
        _mostUnheard(listen.mostUnheard),
        _longestMessage(listen.longestMessage) {
    // Last, as the io thread already runs and Welcome needs the members below.
    door.TakeNext();
  }
  // Posted calls hold a bare pointer to this object, so the thread has to be gone before the
  // members are.
  ~Impl() { io.Stop(); }

  void Admit(Id id) {
    if (Visitor visitor = Find(id)) Spawn(Serve(id, visitor));
  }
  void Refuse(Id id, int status) {
    // The coroutine holds a reference of its own, so the entry can go at once. Refusing doesn't
    // lead through Serve, so the listener gets no Left for it.
    if (Visitor visitor = Find(id)) Spawn(TurnAway(visitor, status));
    _visitors.erase(id);
  }
  void Send(Id id, Outgoing message) {
    if (Visitor visitor = Find(id)) visitor->Send(std::move(message));
  }
  void Close(Id id, int code, std::string reason) {
    Visitor visitor = Find(id);
    if (!visitor) return;
    // He stays in the table until Serve takes him out at the end of the connection. Until then his
    // messages are dropped, and the half-received one is freed here.
    visitor->isDismissed = true;
    visitor->growing = {};
    visitor->Send({.goodbyeCode = code, .goodbye = std::move(reason)});
  }
  void BreakOff(Id id) {
    if (Visitor visitor = Find(id)) visitor->Abort();
  }
  void Heard(Id id) {
    if (Visitor visitor = Find(id)) visitor->Heard();
  }

  IoThread io;
  Door door;

 private:
  struct Peer : SocketPeer {
    using SocketPeer::SocketPeer;
    std::string growing;       // the message that is coming in
    bool isDismissed = false;  // nothing counts that he says now, and some take their time to go
  };
  using Visitor = std::shared_ptr<Peer>;

  void Spawn(asio::awaitable<void> work) { web::Spawn(io.context.get_executor(), std::move(work)); }
  Visitor Find(Id id) const {
    auto found = _visitors.find(id);
    return found == _visitors.end() ? nullptr : found->second;
  }

  asio::awaitable<void> Welcome(Door::Socket socket) {
    std::string caller = AddressOf(socket);
    auto visitor = std::make_shared<Peer>(std::move(socket), _longestMessage);
    std::optional<std::string> target = co_await visitor->Knock();
    // Who doesn't get this far has no id, and the listener never learns of him.
    if (!target) co_return;
    _visitors[++_lastId] = visitor;
    _listener.Knocked(_lastId, *target, caller);
  }

  static asio::awaitable<void> TurnAway(Visitor visitor, int status) { co_await visitor->Refuse(status); }

  asio::awaitable<void> Serve(Id id, Visitor visitor) {
    if (co_await visitor->Admit())
      co_await visitor->Hear(
          [&](std::string_view fragment, MessageKind kind, bool isLast) {
            if (!visitor->isDismissed) visitor->growing += fragment;
            if (!isLast) return;
            // The listener doesn't see this message and so can't report it as heard; that is done
            // here in his place.
            if (visitor->isDismissed) return visitor->Heard();
            _listener.Received(id, std::exchange(visitor->growing, {}), kind);
          },
          _mostUnheard);
    // Reached also when admitting fails, so the listener learns that the visitor he let in is
    // gone.
    _visitors.erase(id);
    _listener.Left(id);
  }

  Listener& _listener;
  const int _mostUnheard;
  const std::size_t _longestMessage;
  std::map<Id, Visitor> _visitors;
  Id _lastId = 0;
};

SocketServer::SocketServer(Listener& listener, Listen listen) : _impl(std::make_unique<Impl>(listener, listen)) {}
SocketServer::~SocketServer() = default;
int SocketServer::Port() const { return _impl->door.Port(); }

void SocketServer::Admit(Id id) {
  asio::post(_impl->io.context, [impl = _impl.get(), id] { impl->Admit(id); });
}
void SocketServer::Refuse(Id id, int status) {
  asio::post(_impl->io.context, [impl = _impl.get(), id, status] { impl->Refuse(id, status); });
}
void SocketServer::Send(Id id, std::string message, MessageKind kind, int frames) {
  asio::post(_impl->io.context, [impl = _impl.get(), id, message = std::move(message), kind, frames]() mutable {
    impl->Send(id, {.frames = Split(std::move(message), frames), .kind = kind});
  });
}
void SocketServer::Close(Id id, int code, std::string reason) {
  asio::post(_impl->io.context,
             [impl = _impl.get(), id, code, reason = std::move(reason)] { impl->Close(id, code, reason); });
}
void SocketServer::BreakOff(Id id) {
  asio::post(_impl->io.context, [impl = _impl.get(), id] { impl->BreakOff(id); });
}
void SocketServer::Heard(Id id) {
  asio::post(_impl->io.context, [impl = _impl.get(), id] { impl->Heard(id); });
}

}  // namespace web
