#pragma once
// A TCP connection, encrypted or not, for the sources in this folder that talk to Boost. Whatever waits is told by one
// type of function, so that the compiler builds Boost's long operations once.

#include <boost/asio.hpp>
#include <boost/beast/core/role.hpp>
#include <functional>

#include "web/address.h"

namespace web {

namespace asio = boost::asio;
using Error = boost::system::error_code;
using Done = std::function<void(Error, std::size_t)>;

// Boost's own handlers can't be copied.
template <class Handler>
Done Copyable(Handler handler) {
  auto shared = std::make_shared<Handler>(std::move(handler));
  return [shared](Error error, std::size_t size) { std::move (*shared)(error, size); };
}

struct Outcome {
  Error error;
  std::size_t size = 0;
};
// Lets a coroutine wait until the function given to `begin` was called.
asio::awaitable<Outcome> Until(std::function<void(Done)> begin);

class Wire {
 public:
  explicit Wire(asio::io_context& io);
  explicit Wire(asio::ip::tcp::socket socket);
  ~Wire();
  Wire(Wire&&) = delete;

  asio::awaitable<Error> Connect(Address address, Trust trust);
  void BreakOff();  // at once, as in a tunnel; also while it connects
  void HangUp(boost::beast::role_type role, std::function<void()> done);  // after the last word
  // What the other one still says, for a moment: a closed door would take our last word from him.
  asio::awaitable<void> HearOut();

  // What Boost asks of a stream.
  using executor_type = asio::any_io_executor;
  executor_type get_executor();
  template <class Buffers, class Handler>
  auto async_read_some(const Buffers& buffers, Handler&& handler) {
    std::vector<asio::mutable_buffer> room(asio::buffer_sequence_begin(buffers), asio::buffer_sequence_end(buffers));
    return Start(std::forward<Handler>(handler), [this, room](Done done) { Read(room, std::move(done)); });
  }
  template <class Buffers, class Handler>
  auto async_write_some(const Buffers& buffers, Handler&& handler) {
    std::vector<asio::const_buffer> data(asio::buffer_sequence_begin(buffers), asio::buffer_sequence_end(buffers));
    return Start(std::forward<Handler>(handler), [this, data](Done done) { Write(data, std::move(done)); });
  }

 private:
  template <class Handler, class Begin>
  static auto Start(Handler&& handler, Begin begin) {
    return asio::async_initiate<Handler, void(Error, std::size_t)>(
        [](auto handler, Begin begin) { begin(Copyable(std::move(handler))); }, handler, std::move(begin));
  }
  asio::awaitable<void> Part(boost::beast::role_type role, std::function<void()> done);
  void Read(const std::vector<asio::mutable_buffer>& room, Done done);
  void Write(const std::vector<asio::const_buffer>& data, Done done);

  struct Tls;
  asio::ip::tcp::socket _socket;
  asio::ip::tcp::resolver _resolver;
  std::unique_ptr<Tls> _tls;
  bool _isBroken = false;
};

// Breaks a wire off that isn't done in time.
class Deadline {
 public:
  Deadline(Wire& wire, std::chrono::seconds length);
  bool IsOver() const { return _state->isOver; }

 private:
  struct State {
    Wire& wire;
    bool isOver = false;
  };
  std::shared_ptr<State> _state;
  asio::steady_timer _timer;
};

// The status that tells a caller what is wrong with a request that can't be read; 0 when there is nobody to tell.
int RefusalOf(Error error);

void beast_close_socket(Wire& wire);
template <class Handler>
void async_teardown(boost::beast::role_type role, Wire& wire, Handler&& handler) {
  auto shared = std::make_shared<std::decay_t<Handler>>(std::forward<Handler>(handler));
  wire.HangUp(role, [shared] { std::move (*shared)(Error()); });
}

}  // namespace web
