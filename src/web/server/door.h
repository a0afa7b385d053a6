#pragma once
// Takes the connections of a server in this folder.

#include "web/io_thread.h"
#include "web/server/listen.h"

namespace web {

class Door {
 public:
  using Socket = boost::asio::ip::tcp::socket;

  // Throws when the port is taken. Nobody comes in before the first `TakeNext`.
  Door(boost::asio::io_context& io, Listen listen, std::function<void(Socket)> came);
  int Port() const { return _acceptor.local_endpoint().port(); }
  void TakeNext();

 private:
  boost::asio::ip::tcp::acceptor _acceptor;
  boost::asio::steady_timer _pause;
  bool _isStuck = false;
  std::function<void(Socket)> _came;
};

std::string AddressOf(const Door::Socket& socket);  // of who came; empty when he is gone

}  // namespace web
