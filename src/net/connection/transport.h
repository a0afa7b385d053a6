#pragma once
// What carries the connection: a web socket, or a test that plays the server.

#include <functional>
#include <memory>
#include <string>

#include "web/socket.h"

namespace net {

class Transport {
 public:
  virtual ~Transport() = default;  // breaks off, unless it was closed
  virtual bool IsOpen() const = 0;
  virtual void Send(std::string message, web::Socket::Sent sent) = 0;
  virtual void Close(int code, std::string reason) = 0;
};

// Begins to connect. The listener may be called on any thread, until it was told the end.
using OpenTransport = std::function<std::unique_ptr<Transport>(std::string url, std::shared_ptr<web::SocketListener>)>;

OpenTransport WebSockets(web::Trust trust = {});

}  // namespace net
