#pragma once
// Clients in the server's own process, without sockets. What they say reaches the server with the next exchange, as
// late as over a very good network.

#include "net/connection/transport.h"
#include "server/connections/packet.h"

namespace server {

class Server;

class Lines {
 public:
  explicit Lines(Server& server);
  ~Lines();

  std::unique_ptr<net::Transport> Open(std::string url, std::shared_ptr<web::SocketListener> listener);
  void Say(std::function<void(Server&)> what);  // in its turn between what the clients say
  ConnectionId NextId();                        // for who speaks to the server himself
  bool Exchange();                              // whether anything went to or fro
  bool IsBusy() const;                          // whether there is more already

 private:
  class Line;
  struct Ends;
  void Deliver(const Packet& packet);

  Server& _server;
  const std::shared_ptr<Ends> _ends;  // clients may outlive this
};

}  // namespace server
