#pragma once
// Where the game server and the user pool are, and what leads there: the network, a stand-in in this process, or
// nothing at all, as for pictures.

#include "net/connection/transport.h"
#include "web/http.h"

namespace base {
class Storage;
}

namespace net {

class Servers {
 public:
  // Those that were made last. Without any, whatever is asked fails at once.
  static Servers& Current();
  virtual ~Servers();
  Servers(const Servers&) = delete;

  // The defaults are those of `./play --server`.
  std::string gameUrl = "ws://127.0.0.1:7410/";
  std::string poolUrl = "http://127.0.0.1:7411/";

  virtual std::unique_ptr<Transport> Open(std::string url, std::shared_ptr<web::SocketListener> listener) = 0;
  virtual void Ask(web::HttpRequest request, web::HttpClient::Handler answered) = 0;
  virtual void Poll() = 0;  // once a frame: answers come here

 protected:
  Servers();
};

// Over real sockets. The settings "Server.GameUrl" and "Server.PoolUrl" say where; "Developer.LocalNetwork" = 1 allows
// unencrypted connections to other machines nearby.
std::unique_ptr<Servers> ServersOnTheNetwork(base::Storage& settings);

}  // namespace net
