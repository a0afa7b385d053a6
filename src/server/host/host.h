#pragma once
// Carries the server's texts over the network: players by WebSocket, the user pool and the control commands by HTTP.

#include <memory>
#include <optional>

#include "server/server.h"
#include "web/server/listen.h"

namespace server {

class Host {
 public:
  struct Ports {
    web::Listen game, pool;
    std::optional<int> control;  // open to this machine only
  };
  Host(Server& server, const Ports& ports);  // throws when a port is taken
  ~Host();
  int GamePort() const;
  int PoolPort() const;
  int ControlPort() const;

  void Work(std::chrono::milliseconds atMost);  // does what has come in and what is due, and waits a while for it

 private:
  class Game;
  class Questions;
  Server& _server;
  std::unique_ptr<Game> _game;
  std::unique_ptr<Questions> _pool, _control;
};

}  // namespace server
