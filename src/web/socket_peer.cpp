/*
 * Carries one WebSocket connection over a `Wire`, in either role. A client begins with `Connect`;
 * a server reads the request with `Knock` and answers it with `Admit` or `Refuse`. `Hear` then
 * opens the way for sending and reads until the connection ends. Messages wait in one queue, which
 * a single writing coroutine empties, so `Send` may come before `Hear`. `Abort` breaks the wire,
 * and whatever operation is pending ends with an error.
 */
#include "web/socket_peer.h"

#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>

#include "web/io_thread.h"
#include "web/wire.h"

namespace web {
namespace {

namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;

constexpr std::size_t FragmentBytes = 8192, MaxWaitingBytes = 2 * MaxMessageBytes;
constexpr auto KnockLimit = std::chrono::seconds(15);

std::size_t SizeOf(const Outgoing& message) {
  std::size_t size = 0;
  for (const std::string& frame : message.frames) size += frame.size();
  return size;
}

// An IPv6 address has colons of its own and needs brackets: "::1" with port 8080 gives
// "[::1]:8080". The scheme's usual port is left out, so 443 disappears on a secure address but
// stays on a plain one.
std::string HostHeader(const Address& address) {
  std::string host = address.host.find(':') == std::string::npos ? address.host : "[" + address.host + "]";
  return address.port == (address.isSecure ? "443" : "80") ? host : host + ":" + address.port;
}

}  // namespace

struct SocketPeer::Impl {
  template <class From>
  Impl(From&& from, std::size_t mostHeard)
      : socket(std::forward<From>(from)), heard(socket.get_executor(), asio::steady_timer::time_point::max()) {
    socket.read_message_max(mostHeard);
    // Each entry of `Outgoing::frames` is to go out as exactly one frame, so Beast must not split
    // them further.
    socket.auto_fragment(false);
  }
  void SetLimits(beast::role_type role) {
    auto limits = websocket::stream_base::timeout::suggested(role);
    limits.handshake_timeout = std::chrono::seconds(15);
    socket.set_option(limits);
  }
  asio::awaitable<Error> Write(const Outgoing& message);
  asio::awaitable<void> WriteAll(std::shared_ptr<SocketPeer>);

  websocket::stream<Wire, false> socket;
  http::request<http::empty_body> knock;  // a server's
  std::deque<Outgoing> outgoing;
  std::size_t waitingBytes = 0;
  asio::steady_timer heard;  // never rings; cancelled, it wakes who waits for it
  // Complete messages handed over for which `Heard` wasn't called yet.
  int unheard = 0;
  bool isOpen = false, isWriting = false, isAborted = false;
};

SocketPeer::SocketPeer(asio::io_context& io) : _impl(std::make_unique<Impl>(io, MaxMessageBytes)) {}
SocketPeer::SocketPeer(asio::ip::tcp::socket socket, std::size_t mostHeard)
    : _impl(std::make_unique<Impl>(std::move(socket), mostHeard)) {}
SocketPeer::~SocketPeer() = default;

asio::awaitable<std::string> SocketPeer::Connect(Address address, Trust trust) {
  auto& socket = _impl->socket;
  if (Error error = co_await socket.next_layer().Connect(address, std::move(trust))) co_return error.message();
  _impl->SetLimits(beast::role_type::client);
  websocket::response_type answer;
  auto [error, size] = co_await Until([&](Done done) {
    socket.async_handshake(answer, HostHeader(address), address.target, [done](Error error) { done(error, 0); });
  });
  if (error == websocket::error::upgrade_declined)
    co_return "refused by the server (" + std::to_string(answer.result_int()) + ")";
  co_return error ? error.message() : "";
}

asio::awaitable<std::optional<std::string>> SocketPeer::Knock() {
  beast::flat_buffer buffer;
  // Lives until the coroutine returns, so the 15 seconds cover the reading of the request and a
  // refusal together.
  Deadline deadline(_impl->socket.next_layer(), KnockLimit);
  auto [error, size] = co_await Until(
      [&](Done done) { http::async_read(_impl->socket.next_layer(), buffer, _impl->knock, std::move(done)); });
  // `RefusalOf` gives 0 on success and when the caller is gone; then nothing is sent.
  if (int refusal = RefusalOf(error)) co_await Refuse(refusal);
  if (error) co_return std::nullopt;
  if (websocket::is_upgrade(_impl->knock)) co_return std::string(_impl->knock.target());
  co_await Refuse(426);
  co_return std::nullopt;
}

asio::awaitable<bool> SocketPeer::Admit() {
  _impl->SetLimits(beast::role_type::server);
  auto [error, size] = co_await Until(
      [&](Done done) { _impl->socket.async_accept(_impl->knock, [done](Error error) { done(error, 0); }); });
  co_return !error;
}

asio::awaitable<void> SocketPeer::Refuse(int status) {
  http::response<http::empty_body> response(static_cast<http::status>(status), 11);
  response.keep_alive(false);
  response.prepare_payload();
  co_await Until([&](Done done) { http::async_write(_impl->socket.next_layer(), response, std::move(done)); });
}

asio::awaitable<SocketEnd> SocketPeer::Hear(Received received, int mostUnheard) {
  _impl->isOpen = true;
  // Starts on what was queued before the connection was open; until now `Write` returned without
  // doing anything.
  Write();
  auto& socket = _impl->socket;
  std::vector<char> buffer(FragmentBytes);
  for (;;) {
    // With a limit of 2, two unheard messages stop the reading, and one `Heard` lets it go on.
    // Every cancelled wait ends here, so the count is looked at again after each. A limit of 0
    // never waits.
    while (mostUnheard && _impl->unheard >= mostUnheard && !_impl->isAborted)
      co_await Until([&](Done done) { _impl->heard.async_wait([done](Error error) { done(error, 0); }); });
    auto [error, size] =
        co_await Until([&](Done done) { socket.async_read_some(asio::buffer(buffer), std::move(done)); });
    // Comes before the error is looked at, because `Abort` makes the read fail too and that isn't
    // to be reported as a fault.
    if (_impl->isAborted) co_return SocketEnd{};
    if (error && socket.reason()) co_return SocketEnd{.code = socket.reason().code};  // whoever closed first
    if (error) co_return SocketEnd{.error = error.message()};
    // Counted before the message is handed over, so that `received` may call `Heard` at once
    // without the count falling below zero. Fragments before the last don't count.
    if (socket.is_message_done()) ++_impl->unheard;
    // The view points into the buffer that the next read overwrites; who needs the fragment longer
    // has to copy it.
    received({buffer.data(), size}, socket.got_text() ? MessageKind::Text : MessageKind::Binary,
             socket.is_message_done());
  }
}

void SocketPeer::Heard() {
  --_impl->unheard;
  _impl->heard.cancel();
}

// The message being written still counts as waiting. Two messages of 4 MiB just fit the limit of 8
// MiB; one byte more ends the connection.
void SocketPeer::Send(Outgoing message) {
  _impl->waitingBytes += SizeOf(message);
  _impl->outgoing.push_back(std::move(message));
  if (_impl->waitingBytes > MaxWaitingBytes) return Abort();
  Write();
}

void SocketPeer::Write() {
  if (!_impl->isOpen || _impl->isWriting || _impl->outgoing.empty()) return;
  // Set before the coroutine is spawned, so that another `Send` can't start a second one: Beast
  // allows one write at a time.
  _impl->isWriting = true;
  Spawn(_impl->socket.get_executor(), _impl->WriteAll(shared_from_this()));
}

asio::awaitable<void> SocketPeer::Impl::WriteAll(std::shared_ptr<SocketPeer>) {
  // The message stays at the front while it is written; a deque keeps references to its elements
  // valid when `Send` appends. After an error the loop goes on, so that each waiting message's
  // `sent` gets its answer.
  for (; !outgoing.empty(); outgoing.pop_front()) {
    Error error = co_await Write(outgoing.front());
    waitingBytes -= SizeOf(outgoing.front());
    if (auto& sent = outgoing.front().sent) sent(error ? error.message() : "");
  }
  isWriting = false;
}

asio::awaitable<Error> SocketPeer::Impl::Write(const Outgoing& message) {
  if (message.frames.empty()) {
    websocket::close_reason goodbye(static_cast<websocket::close_code>(message.goodbyeCode), message.goodbye);
    auto [error, size] =
        co_await Until([&](Done done) { socket.async_close(goodbye, [done](Error error) { done(error, 0); }); });
    co_return error;
  }
  socket.text(message.kind == MessageKind::Text);
  for (const std::string& frame : message.frames) {
    // Compares addresses and not contents: of two equal frames only the second is the last.
    bool isLast = &frame == &message.frames.back();
    auto [error, size] =
        co_await Until([&](Done done) { socket.async_write_some(isLast, asio::buffer(frame), std::move(done)); });
    if (error) co_return error;
  }
  co_return Error();
}

void SocketPeer::Abort() {
  // The flag comes first, so that the reader finds it set when the cancelled timer or the broken
  // wire wakes him.
  _impl->isAborted = true;
  _impl->heard.cancel();
  _impl->socket.next_layer().BreakOff();
}

bool SocketPeer::IsAborted() const { return _impl->isAborted; }

}  // namespace web
