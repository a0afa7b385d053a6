/*
 * Puts a web socket behind the Transport interface. WebSockets returns a function that keeps the
 * trust settings and makes a new socket for each call, so the caller can connect again without
 * knowing what kind of transport it uses.
 */
#include "net/connection/transport.h"

namespace net {
namespace {

class WebSocket : public Transport {
 public:
  WebSocket(std::string url, std::shared_ptr<web::SocketListener> listener, web::Trust trust)
      : _socket(std::move(url), std::move(listener), std::move(trust)) {}
  bool IsOpen() const override { return _socket.IsOpen(); }
  void Send(std::string message, web::Socket::Sent sent) override { _socket.Send(std::move(message), std::move(sent)); }
  void Close(int code, std::string reason) override { _socket.Close(code, std::move(reason)); }

 private:
  web::Socket _socket;
};

}  // namespace

OpenTransport WebSockets(web::Trust trust) {
  return [trust = std::move(trust)](std::string url, std::shared_ptr<web::SocketListener> listener) {
    // The trust is copied, not moved, because the same function may open further connections.
    return std::make_unique<WebSocket>(std::move(url), std::move(listener), trust);
  };
}

}  // namespace net
