// The same client over real connections to this machine.

#include <doctest/doctest.h>
#include <unistd.h>

#include <filesystem>
#include <mutex>

#include "base/encoding.h"
#include "base/log.h"
#include "base/storage.h"
#include "net/connection/connection.h"
#include "net/liveness/reconnection.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"
#include "web/server/socket_server.h"
#include "web/wait.h"

namespace {

// Plays the server's side. Its callbacks run on the server's thread while the test reads from its
// own, hence the lock around the text and the atomic visitor.
struct GameServer : web::SocketServer::Listener {
  std::mutex lock;
  std::string heard;
  std::atomic<web::SocketServer::Id> visitor = 0;
  web::SocketServer server{*this};  // last: its thread uses the others

  void Knocked(web::SocketServer::Id id, const std::string& target, const std::string&) override {
    // The ampersand makes the token match as a whole, so "token=goodbye" is refused, and it
    // requires another parameter after the token.
    if (target.find("token=good&") == std::string::npos) return server.Refuse(id, 401);
    server.Admit(id);
    // Set after the admission, so a client may count as connected while this is still 0. A test
    // that sends to the visitor has to wait for it.
    visitor = id;
  }
  void Received(web::SocketServer::Id id, std::string message, web::MessageKind) override {
    std::scoped_lock guard(lock);
    heard += message + "\n";
    // Answers a request to resume with the same game "g", which lets a client that reconnects get
    // back into its match.
    if (message.find("resumeGame") != std::string::npos)
      server.Send(id, R"({"type": "gameResume", "found": true, "gameId": "g", "state": {}})");
  }
  void Left(web::SocketServer::Id) override {}
  bool Heard(std::string_view part) {
    std::scoped_lock guard(lock);
    return heard.find(part) != std::string::npos;
  }
};

struct SignedIn : net::SignIn {
  std::string token = "good";
  std::string UserId() const override { return "me"; }
  std::string IdToken() const override { return token; }
  // Answers at once with no new session, so a refused token can't be replaced.
  void RefreshSession(Refreshed refreshed) override { refreshed(std::nullopt); }
};

// The order of the members matters: the network needs the server's port, the settings and the
// hooks when it is made, and as the last member it is destroyed before them.
struct Player {
  base::LogCapture logged;
  GameServer game;
  SignedIn signIn;
  net::MatchHooks match;
  net::TournamentHooks tournaments;
  net::ScreenHooks screens;
  // The process id keeps test runs at the same time from sharing a settings file.
  std::string path = std::filesystem::temp_directory_path().string() + "/quenvale-sockets-" + std::to_string(getpid());
  base::Storage settings{path};
  net::NetworkManager network{{"ws://127.0.0.1:" + std::to_string(game.server.Port()) + "/", "device"},
                              settings,
                              {signIn, match, tournaments, screens}};

  ~Player() { std::filesystem::remove(path); }
  // Calls Update before each look at the condition, since nothing else here drives the client.
  bool Until(auto done) {
    return Wait([&] {
      network.Update();
      return done();
    });
  }
};

}  // namespace

TEST_CASE("compressed messages in many frames, and a goodbye") {
  Player player;
  player.network.Connect("good");
  REQUIRE(player.Until([&] { return player.network.IsConnected(); }));
  // Having heard a message also means that the visitor is set, as it is needed below.
  CHECK(player.Until([&] { return player.game.Heard("setLanguage"); }));
  int speed = 0;
  player.network.match.OnOpponentSpeed.Connect([&](int now) { speed = now; });
  std::string json = R"({"type": "opponentSpeed", "speed": 3, "content": ")" + std::string(50'000, 'x') + "\"}";
  player.game.server.Send(player.game.visitor, "{\"_gz\":\"" + base::Base64(base::Gzip(json)) + "\"}", {}, 5);
  CHECK(player.Until([&] { return speed == 3; }));
  player.network.Disconnect();
  CHECK_FALSE(player.network.IsConnected());
}

TEST_CASE("a refused token is told, and never named") {
  Player player;
  std::string problem;
  // Connected before the attempt, so that the refusal can't be missed.
  player.network.connection.OnError.Connect([&](const std::string& error) { problem = error; });
  player.network.Connect("stale");
  CHECK(player.Until([&] { return !problem.empty(); }));
  CHECK(problem.find("401") != std::string::npos);
  CHECK_FALSE(player.logged.Has("stale"));
}

TEST_CASE("a match survives a broken line") {
  Player player;
  player.network.Connect("good");
  REQUIRE(player.Until([&] { return player.game.visitor != 0 && player.network.IsConnected(); }));
  player.game.server.Send(player.game.visitor, R"({"type": "gameStart", "gameId": "g"})");
  REQUIRE(player.Until([&] { return player.network.CurrentGameId() == "g"; }));
  bool isResumed = false;
  player.network.match.OnGameResume.Connect([&](bool is) { isResumed = is; });
  player.game.server.BreakOff(player.game.visitor);
  // Waits for the reconnection to begin first; otherwise the checks below could pass before the
  // client notices the break.
  CHECK(player.Until([&] { return player.network.reconnection.IsAutoReconnecting(); }));
  CHECK(player.Until([&] { return isResumed && !player.network.reconnection.IsRunning(); }));
  CHECK(player.network.IsConnected());
  CHECK(player.network.CurrentGameId() == "g");
}
