#pragma once
// One end of a WebSocket connection, the client's or the server's. Everything here runs on the network thread, and who
// waits for an operation keeps the peer meanwhile.

#include <boost/asio/awaitable.hpp>
#include <boost/asio/ip/tcp.hpp>

#include "web/socket.h"

namespace web {

struct Outgoing {
  std::vector<std::string> frames;  // none closes the connection
  MessageKind kind = MessageKind::Text;
  int goodbyeCode = 0;
  std::string goodbye;
  Socket::Sent sent;
};

class SocketPeer : public std::enable_shared_from_this<SocketPeer> {
 public:
  explicit SocketPeer(boost::asio::io_context& io);                        // a client's
  SocketPeer(boost::asio::ip::tcp::socket socket, std::size_t mostHeard);  // a server's; in bytes of a message
  ~SocketPeer();

  boost::asio::awaitable<std::string> Connect(Address address, Trust trust);  // answers with what went wrong

  boost::asio::awaitable<std::optional<std::string>> Knock();  // the address asked for; none from a stranger
  boost::asio::awaitable<bool> Admit();
  boost::asio::awaitable<void> Refuse(int status);

  // Hands over what comes in until the connection ends. While so many messages wait for `Heard`, nothing more is read.
  using Received = std::function<void(std::string_view fragment, MessageKind kind, bool isLast)>;
  boost::asio::awaitable<SocketEnd> Hear(Received received, int mostUnheard = 0);
  void Heard();
  // Goes out in order, at the earliest when the connection is open. Who reads nothing while megabytes wait is cut off.
  void Send(Outgoing message);

  void Abort();
  bool IsAborted() const;

 private:
  void Write();

  struct Impl;
  std::unique_ptr<Impl> _impl;
};

}  // namespace web
