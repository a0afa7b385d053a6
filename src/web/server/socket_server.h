#pragma once
// WebSocket connections taken on this machine, for the stand-in of the game server and for tests.

#include <cstdint>
#include <memory>
#include <string>

#include "web/server/listen.h"
#include "web/socket.h"

namespace web {

class SocketServer {
 public:
  using Id = std::uint64_t;  // of a connection, never used again

  // Is told what happens, on the server's thread.
  class Listener {
   public:
    virtual ~Listener() = default;
    // Waits for `Admit` or `Refuse`, at once or later. The caller's address is that of the network.
    virtual void Knocked(Id id, const std::string& target, const std::string& caller) = 0;
    virtual void Received(Id id, std::string message, MessageKind kind) = 0;
    virtual void Left(Id id) = 0;  // once for all that were admitted, whoever ended it
  };

  explicit SocketServer(Listener& listener, Listen listen = {});  // throws when the port is taken
  ~SocketServer();  // breaks off what is open; nothing is told any more
  int Port() const;

  // Any thread may call these. Unknown ids and connections that are gone are let pass.
  void Admit(Id id);
  void Refuse(Id id, int status);
  // What is sent before the visitor is in waits for that.
  void Send(Id id, std::string message, MessageKind kind = MessageKind::Text, int frames = 1);
  void Close(Id id, int code = 1000, std::string reason = {});
  void BreakOff(Id id);
  // One of the visitor's messages is done with. While `Listen::mostUnheard` are not, he has to wait with the next.
  void Heard(Id id);

 private:
  class Impl;
  std::unique_ptr<Impl> _impl;
};

}  // namespace web
