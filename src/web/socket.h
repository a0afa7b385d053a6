#pragma once
// WebSocket client. Any number of sockets share one network thread.

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "web/address.h"

namespace web {

enum class MessageKind : std::uint8_t { Text, Binary };

inline constexpr std::size_t MaxMessageBytes = 4 << 20;  // many times the largest that a game needs

struct SocketEnd {
  int code = 0;       // of the other side's close message
  std::string error;  // what broke or refused the connection; empty after a close in order and after `Abort`
};

// Is told what happens, on the network thread and in order. The socket shares its ownership, so that a call
// that is under way while the socket is destroyed still finds it.
class SocketListener {
 public:
  virtual ~SocketListener() = default;
  virtual void Opened() {}
  virtual void Received(std::string_view fragment, MessageKind kind, bool isLast) = 0;  // at most 8192 bytes at once
  virtual void Ended(const SocketEnd& end) = 0;  // once, also for a connection that never opened
};

class Socket {
 public:
  using Sent = std::function<void(const std::string& error)>;  // on the network thread; empty when all went out

  // Begins to connect.
  Socket(std::string url, std::shared_ptr<SocketListener> listener, Trust trust = {});
  ~Socket();  // aborts; after `Close` the goodbyes run on by themselves
  Socket(const Socket&) = delete;

  bool IsOpen() const;
  void Send(std::string message, Sent sent = {}, MessageKind kind = MessageKind::Text);  // goes out in order of calls
  void Close(int code = 1000, std::string reason = "Closing");  // once all that was sent before is out
  void Abort();

  class Link;  // what lives on the network thread

 private:
  std::shared_ptr<Link> _link;
  bool _isClosing = false;
};

}  // namespace web
