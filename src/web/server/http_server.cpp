/*
 * Reads requests and writes replies as coroutines on one io thread, with the listener deciding in
 * between. Hear reads a request, parks its Caller under a new id and calls the listener; Answer or
 * BreakOff takes it out again, and after the reply a kept connection goes back to Hear. The public
 * methods post to the io thread, so the table of waiting callers is touched there alone and needs
 * no lock.
 */
#include "web/server/http_server.h"

#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>

#include "web/server/door.h"
#include "web/wire.h"

namespace web {

namespace beast = boost::beast;
namespace http = beast::http;

namespace {

constexpr auto RequestLimit = std::chrono::seconds(15);
constexpr auto ReplyLimit = std::chrono::seconds(60);

}  // namespace

class HttpServer::Impl {
 public:
  Impl(Listener& listener, Listen listen)
      : door(io.context, listen, [this](Door::Socket socket) { Welcome(std::move(socket)); }),
        _listener(listener),
        _longestBody(listen.longestMessage) {
    // Comes last because the io thread already runs: a caller may be welcomed at once, and that
    // needs the members below.
    door.TakeNext();
  }
  // Joins the thread before any member goes, since coroutines and posted calls use this object.
  ~Impl() { io.Stop(); }

  void Answer(Id id, HttpReply reply) {
    if (auto caller = Take(id)) Spawn(Reply(std::move(caller), std::move(reply)));
  }
  void BreakOff(Id id) {
    if (auto caller = Take(id)) caller->wire.BreakOff();
  }

  IoThread io;
  Door door;

 private:
  struct Caller {
    explicit Caller(Door::Socket socket) : address(AddressOf(socket)), wire(std::move(socket)) {}
    std::string address;
    Wire wire;
    beast::flat_buffer buffer;
    bool staysOn = false;
  };
  using CallerRef = std::shared_ptr<Caller>;

  void Spawn(asio::awaitable<void> work) { web::Spawn(io.context.get_executor(), std::move(work)); }
  void Welcome(Door::Socket socket) { Spawn(Hear(std::make_shared<Caller>(std::move(socket)))); }
  CallerRef Take(Id id) {
    // Taking the entry out makes a second answer for the same id find nothing.
    auto entry = _waiting.extract(id);
    return entry ? entry.mapped() : nullptr;
  }

  asio::awaitable<void> Hear(CallerRef caller) {
    http::request_parser<http::string_body> parser;
    parser.body_limit(_longestBody);
    {
      // Lives for this block only, so it spans the reading and not the time the listener takes.
      Deadline deadline(caller->wire, RequestLimit);
      auto [error, size] =
          co_await Until([&](Done done) { http::async_read(caller->wire, caller->buffer, parser, std::move(done)); });
      if (int refusal = RefusalOf(error)) co_await TurnAway(caller, refusal);
      if (error) co_return;
    }
    http::request<http::string_body>& request = parser.get();
    caller->staysOn = request.keep_alive();
    HttpCall call{std::string(request.method_string()), std::string(request.target()), std::move(request.body()),
                  caller->address};
    for (auto& field : request) {
      std::string name(field.name_string());
      for (char& letter : name) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
      call.headers[name] = std::string(field.value());
    }
    _waiting[++_lastId] = caller;
    _listener.Called(_lastId, call);
  }

  asio::awaitable<void> TurnAway(CallerRef caller, int status) {
    // The rest of a refused request may still be on its way, so no further one can be read from
    // this connection.
    caller->staysOn = false;
    co_await Reply(caller, {.status = status});
    co_await caller->wire.HearOut();
  }

  asio::awaitable<void> Reply(CallerRef caller, HttpReply reply) {
    Deadline deadline(caller->wire, ReplyLimit);
    http::response<http::string_body> response;
    response.result(static_cast<unsigned>(reply.status));
    for (auto& [name, value] : reply.headers) response.set(name, value);
    response.body() = std::move(reply.body);
    response.keep_alive(caller->staysOn);
    // Sets Content-Length from the body and so has to follow it; on a kept connection the client
    // finds the end of the reply by that.
    response.prepare_payload();
    auto [error, size] = co_await Until([&](Done done) { http::async_write(caller->wire, response, std::move(done)); });
    // The buffer stays with the Caller, because the last read may already hold the start of the
    // next request.
    if (!error && caller->staysOn) Spawn(Hear(caller));
  }

  Listener& _listener;
  const std::size_t _longestBody;
  std::map<Id, CallerRef> _waiting;
  Id _lastId = 0;
};

HttpServer::HttpServer(Listener& listener, Listen listen) : _impl(std::make_unique<Impl>(listener, listen)) {}
HttpServer::~HttpServer() = default;
int HttpServer::Port() const { return _impl->door.Port(); }

void HttpServer::Answer(Id id, HttpReply reply) {
  asio::post(_impl->io.context,
             [impl = _impl.get(), id, reply = std::move(reply)]() mutable { impl->Answer(id, std::move(reply)); });
}
void HttpServer::BreakOff(Id id) {
  asio::post(_impl->io.context, [impl = _impl.get(), id] { impl->BreakOff(id); });
}

}  // namespace web
