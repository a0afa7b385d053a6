#include "server/host/host.h"

#include "web/server/http_server.h"
#include "web/server/socket_server.h"

namespace server {
namespace {

// Brings what the network threads hear to the server's own thread, as long as somebody is there to hear the answer.
class Messenger {
 public:
  explicit Messenger(Server& server) : _tasks(server.tasks) {}
  void Post(std::function<void()> task) {
    _tasks->Post([isThere = std::weak_ptr(_isThere), task = std::move(task)] {
      if (!isThere.expired()) task();
    });
  }

 private:
  std::shared_ptr<Tasks> _tasks;
  std::shared_ptr<bool> _isThere = std::make_shared<bool>();
};

}  // namespace

class Host::Game : public web::SocketServer::Listener {
 public:
  using Id = web::SocketServer::Id;
  Game(Server& server, web::Listen listen) : _server(server), _messenger(server), sockets(*this, listen) {}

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
    if (kind == web::MessageKind::Text)
      _messenger.Post([this, id, message = std::move(message)] { _server.Receive(id, message); });
  }
  void Left(Id id) override {
    _messenger.Post([this, id] { _server.Closed(id); });
  }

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
  Server& _server;
  Messenger _messenger;

 public:
  web::SocketServer sockets;  // last: its thread uses the others
};

class Host::Questions : public web::HttpServer::Listener {
 public:
  using Answer = std::function<Server::Answer(const web::HttpCall&)>;
  Questions(Server& server, web::Listen listen, Answer answer)
      : _messenger(server), _answer(std::move(answer)), http(*this, listen) {}

  void Called(web::HttpServer::Id id, const web::HttpCall& call) override {
    _messenger.Post([this, id, call] {
      Server::Answer answer = _answer(call);
      if (answer.status) http.Answer(id, {.status = answer.status, .body = answer.body});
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
  _pool = std::make_unique<Questions>(server, ports.pool, [&server](const web::HttpCall& call) {
    auto target = call.headers.find("x-amz-target");
    return server.AskPool(target == call.headers.end() ? "" : target->second, call.body);
  });
  if (!ports.control) return;
  _control =
      std::make_unique<Questions>(server, web::Listen{.port = *ports.control}, [&server](const web::HttpCall& call) {
        if (call.headers.contains("origin")) return Server::Answer{403, "not for web pages\n"};
        return Server::Answer{200, server.Command(call.body) + "\n"};
      });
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
