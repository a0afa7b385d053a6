/*
 * Opens, reads, writes and ends a TCP connection, with or without TLS, and lets coroutines wait
 * for operations that report to a function. `Connect` looks up the host, connects and, for a
 * secure address, adds the encrypted stream, through which `Read` and `Write` go from then on. A
 * `Deadline` breaks the wire when its time is up, and the pending operation then ends with an
 * error.
 */
#include "web/wire.h"

#include <boost/asio/ssl.hpp>
#include <boost/beast/http/error.hpp>

#include "web/io_thread.h"

namespace web {
namespace {

namespace ssl = asio::ssl;

constexpr auto ConnectLimit = std::chrono::seconds(15), HearOutLimit = std::chrono::seconds(2);

// The error lands in the variable instead of being thrown, so the variable has to outlive the
// wait.
auto Into(Error& error) { return asio::redirect_error(asio::use_awaitable, error); }

}  // namespace

struct Wire::Tls {
  // Only a certificate for this host counts, signed by somebody we trust.
  Tls(asio::ip::tcp::socket& socket, const std::string& host, const Trust& trust) : stream(socket, context) {
    Error missing;  // then no certificate is believed
    if (trust.authorities.empty()) context.set_default_verify_paths(missing);
    else context.load_verify_file(trust.authorities, missing);
    stream.set_verify_mode(ssl::verify_peer);
    stream.set_verify_callback(ssl::host_name_verification(host));
    // Names the host in the TLS greeting, so that a server with several certificates can pick the
    // one that the check above expects.
    SSL_set_tlsext_host_name(stream.native_handle(), host.c_str());
  }
  // Has to stand before the stream, which is built from it.
  ssl::context context{ssl::context::tls_client};
  ssl::stream<asio::ip::tcp::socket&> stream;
};

// `begin` must see to it that its `Done` is called once and no more: the call moves the
// coroutine's handler away.
asio::awaitable<Outcome> Until(std::function<void(Done)> begin) {
  Outcome outcome;
  auto token = Into(outcome.error);
  outcome.size = co_await asio::async_initiate<decltype(token), void(Error, std::size_t)>(
      [](auto handler, std::function<void(Done)> begin) { begin(Copyable(std::move(handler))); }, token,
      std::move(begin));
  co_return outcome;
}

Wire::Wire(asio::io_context& io) : _socket(io), _resolver(io) {}
Wire::Wire(asio::ip::tcp::socket socket) : _socket(std::move(socket)), _resolver(_socket.get_executor()) {}
Wire::~Wire() = default;

asio::awaitable<Error> Wire::Connect(Address address, Trust trust) {
  Deadline deadline(*this, ConnectLimit);
  Error error;
  auto places = co_await _resolver.async_resolve(address.host, address.port, Into(error));
  // `BreakOff` may come after a step has succeeded but before the coroutine goes on. Without the
  // flag, `async_connect` would open the closed socket again.
  if (!error && !_isBroken) co_await asio::async_connect(_socket, places, Into(error));
  if (!error && !_isBroken) _socket.set_option(asio::ip::tcp::no_delay(true), error);
  if (!error && !_isBroken && address.isSecure) {
    _tls = std::make_unique<Tls>(_socket, address.host, trust);
    co_await _tls->stream.async_handshake(ssl::stream_base::client, Into(error));
  }
  // The deadline ends the pending step as a cancelled one; the caller is told the real reason.
  co_return deadline.IsOver() ? asio::error::timed_out : error;
}

void Wire::BreakOff() {
  _isBroken = true;
  _resolver.cancel();
  Error ignored;
  // Lingering for zero seconds makes the close drop unsent data and reset the connection, so
  // nothing is waited for.
  _socket.set_option(asio::socket_base::linger(true, 0), ignored);
  _socket.close(ignored);
}

void Wire::HangUp(boost::beast::role_type role, std::function<void()> done) {
  Spawn(get_executor(), Part(role, std::move(done)));
}

// A client has nothing to wait for: the server parts after him.
asio::awaitable<void> Wire::Part(boost::beast::role_type role, std::function<void()> done) {
  bool isServer = role == boost::beast::role_type::server;
  Error ignored;
  // A server ends only its sending side, since it still has to read until the client parts.
  _socket.shutdown(isServer ? asio::socket_base::shutdown_send : asio::socket_base::shutdown_both, ignored);
  if (isServer) co_await HearOut();
  asio::post(get_executor(), std::move(done));
}

asio::awaitable<void> Wire::HearOut() {
  std::vector<char> ignored(8 << 10);
  Deadline deadline(*this, HearOutLimit);
  // Ends when the other side closes or, after two seconds, when the deadline breaks the wire; both
  // show as an error of the read.
  for (Error end; !end;)
    end = (co_await Until([&](Done done) { Read({asio::buffer(ignored)}, std::move(done)); })).error;
}

asio::any_io_executor Wire::get_executor() { return _socket.get_executor(); }

void Wire::Read(const std::vector<asio::mutable_buffer>& room, Done done) {
  if (_tls) _tls->stream.async_read_some(room, std::move(done));
  else _socket.async_read_some(room, std::move(done));
}

void Wire::Write(const std::vector<asio::const_buffer>& data, Done done) {
  if (_tls) _tls->stream.async_write_some(data, std::move(done));
  else _socket.async_write_some(data, std::move(done));
}

Deadline::Deadline(Wire& wire, std::chrono::seconds length)
    : _state(std::make_shared<State>(wire)), _timer(wire.get_executor(), length) {
  // Destroying the deadline cancels the timer, but the handler still runs later, when the wire may
  // be gone. The weak pointer then finds no state, and the wire isn't touched.
  _timer.async_wait([running = std::weak_ptr(_state)](Error) {
    auto state = running.lock();
    if (!state) return;
    state->isOver = true;
    state->wire.BreakOff();
  });
}

int RefusalOf(Error error) {
  using Fault = boost::beast::http::error;
  constexpr int badRequest = 400, tooLarge = 413, headersTooLarge = 431;
  // Errors of the network, and success, belong to other categories than those of HTTP parsing.
  if (error.category() != make_error_code(Fault::bad_method).category()) return 0;
  switch (static_cast<Fault>(error.value())) {
    case Fault::end_of_stream:
    case Fault::partial_message: return 0;
    case Fault::body_limit: return tooLarge;
    case Fault::header_limit: return headersTooLarge;
    default: return badRequest;
  }
}

// Beast finds this through the namespace of its argument and calls it when one of its own time
// limits runs out.
void beast_close_socket(Wire& wire) { wire.BreakOff(); }

}  // namespace web
