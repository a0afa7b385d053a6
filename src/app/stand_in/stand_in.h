#pragma once
// Game server and user pool in this process, without sockets: for benches, pictures and tests. While one lives the
// program talks to it. Its time is that of `base/clock.h`.
//
//   StandIn& standIn = StandIn::SignedIn(world);      the player is "Ann"
//   standIn.Command("grant Ann gold 500");
//   OtherPlayer& bob = standIn.AddPlayer("Bob");
//   bob.network.match.JoinGame();
//   standIn.Settle();

#include <map>

#include "net/servers.h"
#include "server/host/lines.h"

namespace engine {
class World;
}
namespace server {
class Server;
}

namespace app {

class OtherPlayer;

class StandIn : public net::Servers {
 public:
  static constexpr std::string_view Password = "Passw0rd!";
  static std::string EmailOf(const std::string& name) { return name + "@example.org"; }

  StandIn();
  ~StandIn() override;
  static StandIn& SignedIn(engine::World& world);  // one that lives as long as the world

  struct Account {
    std::string userId, idToken;
  };
  Account AccountOf(const std::string& name);       // made on first use: named, terms accepted, past the first steps
  void SignIn(const std::string& name);             // the program: connected, with profile, inventory and balances
  OtherPlayer& AddPlayer(const std::string& name);  // connected
  std::string Command(std::string_view line);       // see server/control/control.h
  void Settle();                                    // until all that was said is answered and heard; no time passes

  std::unique_ptr<net::Transport> Open(std::string url, std::shared_ptr<web::SocketListener> listener) override;
  void Ask(web::HttpRequest request, web::HttpClient::Handler answered) override;
  void Poll() override;

 private:
  void Register(const std::string& name);
  std::string AskForToken(const std::string& name);
  bool Exchange();  // whether anything went to or fro

  std::unique_ptr<server::Server> _server;
  server::Lines _lines;
  std::map<std::string, std::string> _userIds;  // by name
  std::vector<std::unique_ptr<OtherPlayer>> _players;
};

}  // namespace app
