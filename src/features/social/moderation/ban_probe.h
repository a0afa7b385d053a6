#pragma once
// A second connection to the game server, without a sign-in. The server accepts it only from a device or address that
// is blocked, tells why, and takes an appeal over it. A refusal, the usual case, passes in silence.

#include "base/event.h"
#include "base/json.h"
#include "net/connection/transport.h"
#include "web/inbox.h"

namespace features {

class BanProbe {
 public:
  static constexpr double ConnectSeconds = 10;

  base::Event<const base::Json&> OnMessage;

  void Connect(const std::string& serverUrl, const std::string& deviceId);
  bool IsOpen() const { return _isAccepted && _socket && _socket->IsOpen(); }
  void Send(const base::Json& message);
  void Update();  // once a frame

 private:
  void Greet();

  std::shared_ptr<web::SocketInbox> _inbox;
  std::unique_ptr<net::Transport> _socket;
  double _giveUpAt = 0;
  bool _isAccepted = false;
};

}  // namespace features
