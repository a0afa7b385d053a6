/*
 * Lets clients in this process talk to the server as if over sockets. What lines say, open and
 * close is queued as functions in the shared Ends, and Exchange runs them in order, then hands the
 * server's packets to the listeners. Nothing reaches the server between two exchanges.
 */
#include "server/host/lines.h"

#include <map>

#include "base/text.h"
#include "server/server.h"

namespace server {
namespace {

// The HTTP status for switching protocols, with which a WebSocket begins.
constexpr int welcome = 101;

}  // namespace

struct Lines::Ends {
  std::map<ConnectionId, std::shared_ptr<web::SocketListener>> open;
  std::vector<std::function<void(Server&)>> underWay;
  ConnectionId lastId = 0;
};

class Lines::Line : public net::Transport {
 public:
  // The id is declared before the pointer and so is set first; the other way round, it would be
  // read from a pointer already moved away.
  explicit Line(std::shared_ptr<Ends> ends) : id(++ends->lastId), _ends(std::move(ends)) {}
  ~Line() override { Close(0, {}); }

  bool IsOpen() const override { return _ends->open.contains(id); }
  void Send(std::string message, web::Socket::Sent sent) override {
    _ends->underWay.push_back([id = id, message = std::move(message)](Server& server) { server.Receive(id, message); });
    sent({});
  }
  void Close(int, std::string) override {
    // Captures the id and not the line, which may be gone by the next exchange. Closing twice is
    // harmless: the second erase finds nothing, and the server isn't told again.
    _ends->underWay.push_back([id = id, &ends = *_ends](Server& server) {
      if (ends.open.erase(id)) server.Closed(id);
    });
  }

  const ConnectionId id;

 private:
  std::shared_ptr<Ends> _ends;
};

Lines::Lines(Server& server) : _server(server), _ends(new Ends) {}

Lines::~Lines() { _ends->open.clear(); }

std::unique_ptr<net::Transport> Lines::Open(std::string url, std::shared_ptr<web::SocketListener> listener) {
  auto line = std::make_unique<Line>(_ends);
  _ends->underWay.push_back([&ends = *_ends, id = line->id, url = std::move(url), listener](Server& server) {
    int status = server.Open(id, url);
    if (status != welcome) return listener->Ended({.error = base::Format("Refused with status {0}", status)});
    // Entered before Opened is called, so a listener that asks at once finds its line open.
    ends.open[id] = listener;
    listener->Opened();
  });
  return line;
}

void Lines::Say(std::function<void(Server&)> what) { _ends->underWay.push_back(std::move(what)); }

ConnectionId Lines::NextId() { return ++_ends->lastId; }

bool Lines::IsBusy() const { return !_ends->underWay.empty(); }

bool Lines::Exchange() {
  // Emptied first, as what is called below may queue more. That waits for the next exchange and
  // doesn't disturb the loop.
  auto said = std::exchange(_ends->underWay, {});
  for (const auto& arrive : said) arrive(_server);
  _server.Advance(0);
  std::vector<Packet> packets = _server.Take();
  for (const Packet& packet : packets) Deliver(packet);
  return !said.empty() || !packets.empty();
}

void Lines::Deliver(const Packet& packet) {
  using Kind = Packet::Kind;
  auto line = _ends->open.find(packet.to);
  if (line == _ends->open.end()) return;
  // Holds the listener while its entry is erased below.
  std::shared_ptr<web::SocketListener> listener = line->second;
  if (packet.kind == Kind::Text) return listener->Received(packet.text, web::MessageKind::Text, true);
  if (packet.kind == Kind::Binary) return listener->Received(packet.text, web::MessageKind::Binary, true);
  _ends->open.erase(line);
  _server.Closed(packet.to);
  listener->Ended({.code = packet.code, .error = packet.kind == Kind::BreakOff ? "Connection reset" : ""});
}

}  // namespace server
