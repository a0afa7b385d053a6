/*
 * Keeps a list of the living `Servers` and provides two kinds: one over the network and one that
 * fails whatever it is asked. The base constructor adds an object to the list and the destructor
 * takes it out, so the latest one still alive is the current one.
 */
#include "net/servers.h"

#include "base/storage.h"

namespace net {
namespace {

// Allocated and never deleted, so that a `Servers` destroyed during program exit still finds the
// list to remove itself from.
std::vector<Servers*>& Made() {
  static auto& made = *new std::vector<Servers*>;
  return made;
}

struct Nowhere : Servers {
  static constexpr const char* reason = "No network";

  struct Unopened : Transport {
    bool IsOpen() const override { return false; }
    void Send(std::string, web::Socket::Sent sent) override { sent(reason); }
    void Close(int, std::string) override {}
  };

  std::unique_ptr<Transport> Open(std::string, std::shared_ptr<web::SocketListener> listener) override {
    // The listener is told of the end before `Open` has returned, so it can't count on having the
    // transport by then.
    listener->Ended({.error = reason});
    return std::make_unique<Unopened>();
  }
  void Ask(web::HttpRequest, web::HttpClient::Handler answered) override { answered({.error = reason}); }
  void Poll() override {}
};

class Network : public Servers {
 public:
  explicit Network(const web::Trust& trust) : _open(WebSockets(trust)), _http(trust) {}

  std::unique_ptr<Transport> Open(std::string url, std::shared_ptr<web::SocketListener> listener) override {
    return _open(std::move(url), std::move(listener));
  }
  void Ask(web::HttpRequest request, web::HttpClient::Handler answered) override {
    _http.Send(std::move(request), std::move(answered));
  }
  void Poll() override { _http.Poll(); }

 private:
  OpenTransport _open;
  web::HttpClient _http;
};

}  // namespace

Servers::Servers() { Made().push_back(this); }
Servers::~Servers() { std::erase(Made(), this); }

Servers& Servers::Current() {
  // The base constructor puts `Nowhere` into the list, so this happens once. If a network is made
  // later, the list is Nowhere, Network; once that is destroyed, `Nowhere` is current again.
  return Made().empty() ? *new Nowhere : *Made().back();  // which stays, below all later ones
}

std::unique_ptr<Servers> ServersOnTheNetwork(base::Storage& settings) {
  // Any value but 1 leaves local connections off. The choice is fixed when the object is made.
  auto servers = std::make_unique<Network>(web::Trust{.localNetwork = settings.Int("Developer.LocalNetwork") == 1});
  // The present address is the fallback, so a missing setting keeps the default.
  servers->gameUrl = settings.Text("Server.GameUrl", servers->gameUrl);
  servers->poolUrl = settings.Text("Server.PoolUrl", servers->poolUrl);
  return servers;
}

}  // namespace net
