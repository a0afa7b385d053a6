/*
 * Joins the server, which works on one thread, to sockets and HTTP servers that hear on threads of
 * their own. What they hear is queued in one set of Speakers under the name of an account or a
 * caller, and a chain of tasks on the server's queue takes one request at a time. Answers to HTTP
 * calls leave from within these tasks. Packets for players gather in the server until Host::Work
 * takes them and sends them through the game's sockets. Requests and replies that outlast their
 * listener are dropped.
 */
#include "server/host/host.h"

#include "server/host/speakers.h"
#include "web/server/http_server.h"
#include "web/server/socket_server.h"

namespace server {
namespace {

// Brings what the network threads hear to the server's own thread, as long as somebody is there to hear the answer.
class Messenger {
 public:
  Messenger(Server& server, std::shared_ptr<Speakers> speakers)
      : _tasks(server.tasks), _speakers(std::move(speakers)) {}
  // Wraps a task so that it does nothing once this messenger is gone. The check doesn't keep the
  // messenger alive while the task runs, so the listener that owns it has to be destroyed on the
  // thread that runs the tasks, or between two of them.
  auto WhileThere(auto task) const {
    return [isThere = std::weak_ptr(_isThere), task = std::move(task)](const auto&... given) {
      if (!isThere.expired()) task(given...);
    };
  }
  void Post(std::function<void()> task) { _tasks->Post(WhileThere(std::move(task))); }
  void Ask(const std::string& speaker, std::function<void()> request) {  // when it is his turn
    // Add says true only when no chain of tasks is running. Otherwise the running one will come to
    // this request, and a second chain would take two requests for each round of the queue.
    if (_speakers->Add(speaker, WhileThere(std::move(request)))) HearNext(*_tasks, _speakers);
  }

 private:
  // One at a time: bots' plans and passwords that are ready don't wait for all who speak.
  static void HearNext(Tasks& tasks, std::shared_ptr<Speakers> speakers) {
    // The queue is captured by reference because this task lies inside it: a shared_ptr here would
    // make the queue own itself. The speakers are shared, since they may have to outlast the
    // messenger that started the chain.
    tasks.Post([&tasks, speakers = std::move(speakers)] {
      if (speakers->HearNext()) HearNext(tasks, speakers);
    });
  }

  std::shared_ptr<Tasks> _tasks;
  std::shared_ptr<Speakers> _speakers;
  std::shared_ptr<bool> _isThere = std::make_shared<bool>();
};

}  // namespace

class Host::Game : public web::SocketServer::Listener {
 public:
  using Id = web::SocketServer::Id;
  Game(Server& server, Messenger messenger, web::Listen listen)
      : _server(server), _messenger(std::move(messenger)), sockets(*this, Patiently(listen)) {}

  // Many may share an address, so whoever has an account speaks in its name.
  void Knocked(Id id, const std::string& target, const std::string& caller) override {
    // Found out before anything is queued, since the name decides whose turn the request waits
    // for.
    std::string account = _server.AccountIn(target), speaker = account.empty() ? caller : account;
    _messenger.Ask(speaker, [this, id, target, speaker] {
      constexpr int welcome = 101;
      int status = _server.Open(id, target);
      if (status != welcome) return sockets.Refuse(id, status);
      std::scoped_lock guard(_lock);
      // The name has to be there before the socket is admitted: NameOf looks it up with at(),
      // which throws for an id that has none. Refused sockets don't get one.
      _names[id] = speaker;
      sockets.Admit(id);
    });
  }
  void Received(Id id, std::string message, web::MessageKind kind) override {
    // An emptied message still goes through the queue, so the server receives an empty text and
    // the socket is told that it was heard.
    if (kind != web::MessageKind::Text) message.clear();  // clients of ours send none
    _messenger.Ask(NameOf(id), [this, id, message = std::move(message)] {
      _server.Receive(id, message);
      sockets.Heard(id);
    });
  }
  void Left(Id id) override {
    // Queued under the same name as the player's messages, so those he sent before he left are
    // dealt with first. The name goes last, when the server has closed the connection.
    _messenger.Ask(NameOf(id), [this, id] {
      _server.Closed(id);
      std::scoped_lock guard(_lock);
      _names.erase(id);
    });
  }

  void Send(const Packet& packet) {
    switch (packet.kind) {
      case Packet::Kind::Text: return sockets.Send(packet.to, packet.text, web::MessageKind::Text, packet.frames);
      case Packet::Kind::Binary: return sockets.Send(packet.to, packet.text, web::MessageKind::Binary);
      case Packet::Kind::Close: return sockets.Close(packet.to, packet.code, packet.text);
      case Packet::Kind::BreakOff: return sockets.BreakOff(packet.to);
    }
  }

 private:
  static web::Listen Patiently(web::Listen listen) {
    // Replaces whatever limits the caller had set for the game's port.
    listen.mostUnheard = 8;
    listen.longestMessage = Server::longestMessage;
    return listen;
  }
  std::string NameOf(Id id) {
    std::scoped_lock guard(_lock);
    return _names.at(id);
  }

  Server& _server;
  Messenger _messenger;
  std::mutex _lock;
  std::map<Id, std::string> _names;  // of those who are in, as `Speakers` knows them

 public:
  web::SocketServer sockets;  // last: its thread uses the others
};

class Host::Questions : public web::HttpServer::Listener {
 public:
  using Reply = std::function<void(const Server::Answer&)>;
  using Answer = std::function<void(const web::HttpCall&, Reply)>;
  Questions(Messenger messenger, web::Listen listen, Answer answer)
      : _messenger(std::move(messenger)), _answer(std::move(answer)), http(*this, listen) {}

  void Called(web::HttpServer::Id id, const web::HttpCall& call) override {
    _messenger.Ask(call.caller, [this, id, call] {
      // The reply is wrapped a second time because it may be kept and called long after this
      // request is over. An answer with status 0 sends nothing.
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
  // Shared by the listeners, so that one chain serves them and a caller's requests to the pool and
  // to control are charged to one account.
  auto speakers = std::make_shared<Speakers>();
  _game = std::make_unique<Game>(server, Messenger(server, speakers), ports.game);
  web::Listen pool = ports.pool;
  pool.longestMessage = 8 << 10;  // tokens are the longest that anybody has to say here
  auto askPool = [&server](const web::HttpCall& call, auto reply) {
    auto target = call.headers.find("x-amz-target");
    server.AskPool(target == call.headers.end() ? "" : target->second, call.body, call.caller, std::move(reply));
  };
  _pool = std::make_unique<Questions>(Messenger(server, speakers), pool, askPool);
  if (!ports.control) return;
  auto obey = [&server](const web::HttpCall& call, auto reply) {
    // Browsers add this header to the POST requests of web pages, so such a call is turned away
    // before its body is taken for a command.
    if (call.headers.contains("origin")) return reply({403, "not for web pages\n"});
    reply({200, server.Command(call.body) + "\n"});
  };
  _control = std::make_unique<Questions>(Messenger(server, speakers), web::Listen{.port = *ports.control}, obey);
}
// Stands here because the unique_ptrs can only destroy Game and Questions where these are
// complete.
Host::~Host() = default;

int Host::GamePort() const { return _game->sockets.Port(); }
int Host::PoolPort() const { return _pool->http.Port(); }
int Host::ControlPort() const { return _control ? _control->http.Port() : 0; }

void Host::Work(std::chrono::milliseconds atMost) {
  _server.Work(atMost);
  for (const Packet& packet : _server.Take()) _game->Send(packet);
}

}  // namespace server
