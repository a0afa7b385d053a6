// Real clients over real sockets. Their clock and the server's runs faster than ours.

#include "server/host/host.h"

#include <chrono>
#include <iostream>
#include <thread>

#include "base/clock.h"
#include "clients.h"
#include "core/rules/turn_resolver.h"
#include "robot_player.h"
#include "web/http.h"

namespace {

// A server host and its players on one thread, with a clock that Live moves. The members depend on
// their order: clients is built from settings, and host works on clients.server, so host has to
// come last and be the first to go.
struct Hall {
  base::FakeClock clock{1'700'000'000'000};
  server::Settings settings = [] {
    server::Settings settings = Clients::Defaults();
    settings.startTime.reset();
    settings.thinksAtOnce = false;
    return settings;
  }();
  Clients clients{settings};
  server::Host host{clients.server, {}};

  std::unique_ptr<RobotPlayer> Enter(int number) {
    TestClient& account = clients.SignUp("guest-" + std::to_string(number) + "@guest.quenvale.example");
    return std::make_unique<RobotPlayer>(number, account.userId, account.idToken, host.GamePort());
  }
  // A moment of ours is twenty of the players'.
  void Live(std::span<const std::unique_ptr<RobotPlayer>> players) {
    host.Work(std::chrono::milliseconds(1));
    for (auto& player : players) player->Update();
    clock.Advance(0.02);
  }
  bool Until(std::span<const std::unique_ptr<RobotPlayer>> players, auto done, int seconds = 60) {
    // The limit counts real seconds, not those of the fake clock. done is asked once more after
    // the loop, so success in the last round still counts.
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
    while (!done() && std::chrono::steady_clock::now() < end) Live(players);
    return done();
  }
};

// The server's match as its replay tells it must be the one that the player has seen.
void CheckSameEnd(const RobotPlayer& player) {
  REQUIRE(player.replay);
  core::GameState state = player.replay->StartState, seen = player.state;
  // Plays the replay's plans again. A player who missed the end has a state from an earlier turn,
  // so the loop then stops changing state once it has reached that turn number, and equal turns
  // are compared.
  for (const auto& plans : player.replay->Turns)
    if (!player.missedTheEnd || state.TurnNumber < seen.TurnNumber)
      state = core::TurnResolver().Resolve(state, plans).NewState;
  // Pawns hidden from the player have no position in its state. Those are filled in from the
  // replay, while a position that it does know stays as it is and has to agree.
  for (const core::Pawn& pawn : state.Pawns)
    if (core::Pawn* same = seen.FindPawn(pawn.Id); same && same->Position.IsNone()) same->Position = pawn.Position;
  CHECK(seen.TurnNumber == state.TurnNumber);
  CHECK(base::WriteJson(seen.Players) == base::WriteJson(state.Players));
  CHECK(base::WriteJson(seen.Pawns) == base::WriteJson(state.Pawns));
}

}  // namespace

TEST_CASE("two clients play over sockets, with torn and packed messages and a lost connection") {
  Hall hall;
  std::unique_ptr<RobotPlayer> players[] = {hall.Enter(1), hall.Enter(2)};
  hall.clients.server.Command("fault * gameStart Split 1 7");
  hall.clients.server.Command("fault * turnResult Split 2 5");
  hall.clients.server.Command("fault * actionsReceived Reset");  // in the first turn: some matches have only two
  CHECK(hall.Until(players, [&] { return players[0]->isDone && players[1]->isDone; }));
  // The one Reset costs one of the two its connection, so exactly one resumption has to come of
  // it.
  CHECK(players[0]->resumptions + players[1]->resumptions == 1);
  CHECK(players[0]->winnerId == players[1]->winnerId);
  for (auto& player : players) CheckSameEnd(*player);
}

TEST_CASE("a refused token; the user pool and the commands by HTTP") {
  Hall hall;
  TestClient& account = hall.clients.SignUp("guest-1@guest.quenvale.example");
  RobotPlayer stranger(1, account.userId, "made up", hall.host.GamePort());
  std::string problem;
  stranger.network.connection.OnError.Connect([&](const std::string& error) { problem = error; });
  // The stranger isn't among Until's players, so the condition itself updates it, through the
  // comma, before it looks at problem.
  CHECK(hall.Until({}, [&] { return stranger.Update(), !problem.empty(); }));
  CHECK(problem.find("401") != std::string::npos);

  // A second host on the same server. Port 0 lets the system choose a free one, which ControlPort
  // then tells.
  server::Host host(hall.clients.server, {.control = 0});
  web::HttpClient http;
  auto post = [&](int port, const std::string& body) {
    std::optional<web::HttpAnswer> answer;
    http.Send({.url = "http://127.0.0.1:" + std::to_string(port) + "/",
               .headers = {{"X-Amz-Target", "AWSCognitoIdentityProviderService.SignUp"}},
               .body = body},
              [&](const web::HttpAnswer& came) { answer = came; });
    // Server and client share this thread, so they have to take turns; a plain wait would block
    // the side that answers. Without an answer in 20,000 rounds, a default HttpAnswer goes back.
    for (int i = 0; i < 20'000 && !answer; ++i) {
      host.Work(std::chrono::milliseconds(1));
      http.Poll();
    }
    return answer.value_or(web::HttpAnswer());
  };
  web::HttpAnswer answer = post(host.PoolPort(), R"({"Username":"nobody","Password":"Passw0rd!"})");
  CHECK(answer.status == 400);
  CHECK(answer.body.find("InvalidParameterException") != std::string::npos);
  CHECK(post(host.ControlPort(), "pool broken").body == "ok\n");
  CHECK(post(host.PoolPort(), "{}").status == 500);
}

// On demand: build/release/server_test -ns -tc="soak*"
TEST_CASE("soak: hundreds of matches with bad luck end the same on both sides" * doctest::skip()) {
  constexpr int matches = 300, atOnce = 24, mostSeconds = 900;
  constexpr std::string_view faults[] = {"Reset",     "Close", "RefuseOpen", "Hold 1 300",
                                         "Split 1 9", "Gzip",  "NoGzip",     "Twice"};
  Hall hall;
  base::Random luck(1);
  std::vector<std::unique_ptr<RobotPlayer>> players;
  int entered = 0, finished = 0, resumptions = 0, missed = 0;
  auto end = std::chrono::steady_clock::now() + std::chrono::seconds(mostSeconds);
  while (finished < matches && std::chrono::steady_clock::now() < end) {
    if (players.size() < atOnce && entered < matches) players.push_back(hall.Enter(++entered));
    if (luck.Below(20) == 0) {
      // Clears the earlier fault first, so that one at a time lies in wait.
      hall.clients.server.Command("nofaults");  // one that nobody has met yet
      hall.clients.server.Command("fault * * " + std::string(faults[luck.Below(std::size(faults))]));
    }
    hall.Live(players);
    // Checks and counts a finished player in the same pass that removes it, which makes room for
    // the next one, up to 24 at once.
    std::erase_if(players, [&](const auto& player) {
      if (!player->isDone) return false;
      CheckSameEnd(*player);
      resumptions += player->resumptions;
      missed += player->missedTheEnd;
      if (++finished % 50 == 0) std::cout << finished << " matches, " << resumptions << " resumed" << std::endl;
      return true;
    });
  }
  CHECK(finished == matches);
  // 300 / 20 is 15, so at most 14 may have missed the end.
  CHECK(missed < matches / 20);
}
