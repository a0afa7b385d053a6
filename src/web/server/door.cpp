/*
 * Accepts connections one after the other and hands each socket to the owner's callback. A success
 * leads straight to the next accept and a failure to one after a pause, until either is aborted.
 * The handlers use the Door itself, so the io thread has to stop before it goes.
 */
#include "web/server/door.h"

#include "base/log.h"

namespace web {
namespace {

using boost::asio::ip::tcp;

tcp::endpoint PlaceOf(Listen listen) {
  auto port = static_cast<unsigned short>(listen.port);
  if (listen.isOpenToNetwork) return {tcp::v4(), port};
  return {boost::asio::ip::address_v4::loopback(), port};
}

}  // namespace

Door::Door(boost::asio::io_context& io, Listen listen, std::function<void(Socket)> came)
    : _acceptor(io, PlaceOf(listen)), _pause(io), _came(std::move(came)) {}

void Door::TakeNext() {
  _acceptor.async_accept([this](boost::system::error_code error, Socket socket) {
    if (error == boost::asio::error::operation_aborted) return;
    // Kept for the next round, so that a run of failures is logged once and a success clears it.
    bool wasStuck = std::exchange(_isStuck, error.failed());
    if (!error) {
      _came(std::move(socket));
      return TakeNext();
    }
    // Usually the process has as many files open as it may.
    if (!wasStuck) base::LogError("Nobody can come in at port " + std::to_string(Port()) + ": " + error.message());
    // A lasting failure would otherwise be retried in a busy loop; this makes it ten tries a
    // second at most.
    _pause.expires_after(std::chrono::milliseconds(100));
    _pause.async_wait([this](boost::system::error_code stopped) {
      if (!stopped) TakeNext();
    });
  });
}

std::string AddressOf(const Door::Socket& socket) {
  boost::system::error_code isGone;
  return socket.remote_endpoint(isGone).address().to_string();
}

}  // namespace web
