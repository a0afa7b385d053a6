#include "server/host/host.h"

#include "server/host/speakers.h"
#include "web/server/http_server.h"
#include "web/server/socket_server.h"

namespace server {
namespace {

// Brings what the network threads hear to the server's own thread, as long as somebody is there to hear the answer.
class Messenger {
 public:
  explicit Messenger(Server& server) : _tasks(server.tasks) {}
  auto WhileThere(auto task) const {
    return [isThere = std::weak_ptr(_isThere), task = std::move(task)](const auto&... given) {
      if (!isThere.expired()) task(given...);
    };
  }
  void Post(std::function<void()> task) { _tasks->Post(WhileThere(std::move(task))); }

 private:
  std::shared_ptr<Tasks> _tasks;
  std::shared_ptr<bool> _isThere = std::make_shared<bool>();
};

}  // namespace

class Host::Game : public web::SocketServer::Listener {
 public:
  using Id = web::SocketServer::Id;
  Game(Server& server, web::Listen listen) : _server(server), _messenger(server), sockets(*this, Patiently(listen)) {}

  void Knocked(Id id, const std::string& target) override {
    _messenger.Post([this, id, target] {
      constexpr int welcome = 101;
      int status = _server.Open(id, target);
      if (status == welcome)
        sockets.Admit(id);
      else
        sockets.Refuse(id, status);
    });
  }
  void Received(Id id, std::string message, web::MessageKind kind) override {
    if (kind != web::MessageKind::Text) message.clear();  // clients of ours send none
    Say(id, std::move(message));
  }
  void Left(Id id) override { Say(id, std::nullopt); }

  void Send(const Packet& packet) {
    switch (packet.kind) {
      case Packet::Kind::Text:
        return sockets.Send(packet.to, packet.text, web::MessageKind::Text, packet.frames);
      case Packet::Kind::Binary:
        return sockets.Send(packet.to, packet.text, web::MessageKind::Binary);
      case Packet::Kind::Close:
        return sockets.Close(packet.to, packet.code, packet.text);
      case Packet::Kind::BreakOff:
        return sockets.BreakOff(packet.to);
    }
  }

 private:
  static web::Listen Patiently(web::Listen listen) {
    listen.mostUnheard = 8;
    return listen;
  }
  void Say(Id id, Speakers::Words words) {
    _speakers.Add(id, std::move(words));
    _messenger.Post([this] { HearNext(); });
  }
  void HearNext() {
    auto [id, words] = _speakers.TakeNext();
    if (!words) return _server.Closed(id);
    auto start = std::chrono::steady_clock::now();
    _server.Receive(id, *words);
    _speakers.Charge(id, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    sockets.Heard(id);
  }

  Server& _server;
  Messenger _messenger;
  Speakers _speakers;

 public:
  web::SocketServer sockets;  // last: its thread uses the others
};

class Host::Questions : public web::HttpServer::Listener {
 public:
  using Reply = std::function<void(const Server::Answer&)>;
  using Answer = std::function<void(const web::HttpCall&, Reply)>;
  Questions(Server& server, web::Listen listen, Answer answer)
      : _messenger(server), _answer(std::move(answer)), http(*this, listen) {}

  void Called(web::HttpServer::Id id, const web::HttpCall& call) override {
    _messenger.Post([this, id, call] {
      _answer(call, _messenger.WhileThere([this, id](const Server::Answer& answer) {
        if (answer.status) http.Answer(id, {.status = answer.status, .body = answer.body});
      }));
    });
  }

 private:
  Messenger _messenger;
  Answer _answer;

 public:
  web::HttpServer http;  // last, as above
};

Host::Host(Server& server, const Ports& ports) : _server(server) {
  _game = std::make_unique<Game>(server, ports.game);
  _pool = std::make_unique<Questions>(server, ports.pool, [&server](const web::HttpCall& call, auto reply) {
    auto target = call.headers.find("x-amz-target");
    server.AskPool(target == call.headers.end() ? "" : target->second, call.body, call.caller, std::move(reply));
  });
  if (!ports.control) return;
  auto obey = [&server](const web::HttpCall& call, auto reply) {
    if (call.headers.contains("origin")) return reply({403, "not for web pages\n"});
    reply({200, server.Command(call.body) + "\n"});
  };
  _control = std::make_unique<Questions>(server, web::Listen{.port = *ports.control}, obey);
}
Host::~Host() = default;

int Host::GamePort() const {
  return _game->sockets.Port();
}
int Host::PoolPort() const {
  return _pool->http.Port();
}
int Host::ControlPort() const {
  return _control ? _control->http.Port() : 0;
}

void Host::Work(std::chrono::milliseconds atMost) {
  _server.Work(atMost);
  for (const Packet& packet : _server.Take()) _game->Send(packet);
}

}  // namespace server
