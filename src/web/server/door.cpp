#include "web/server/door.h"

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
    : _acceptor(io, PlaceOf(listen)), _came(std::move(came)) {}

void Door::TakeNext() {
  _acceptor.async_accept([this](boost::system::error_code error, Socket socket) {
    if (error == boost::asio::error::operation_aborted) return;
    if (!error) _came(std::move(socket));
    TakeNext();
  });
}

}  // namespace web
