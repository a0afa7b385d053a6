/*
 * Plays the clients of a server that runs in the same process: accounts are made through the
 * server's pool, and connections and messages are plain calls on the server. Replies have to be
 * fetched: Deliver takes the waiting packets and sorts them into the queues of the clients, and
 * Connect, Drop, Say and Wait end with it. A test that calls the server directly must go through
 * one of these before it can hear the result. Hear and Types then empty a queue from its front.
 */
#pragma once
// Players without a network: what they say goes straight to the server, and what it says back is kept as JSON.

#include <doctest/doctest.h>

#include <deque>
#include <map>

#include "base/encoding.h"
#include "base/json.h"
#include "base/log.h"
#include "base/text.h"
#include "server/server.h"

using base::Json;

struct TestClient {
  // Renewed by each Connect. Ids count from 1, so 0 means that the client has never connected.
  server::ConnectionId id = 0;
  std::string userId, idToken, refreshToken, email;
  std::deque<Json> heard;  // but pongs
  bool pings = true;
};

class Clients {
 public:
  static server::Settings Defaults() {
    return {.isDev = true, .startTime = 1'700'000'000'000, .thinksAtOnce = true, .seed = 7, .passwordRounds = 1};
  }
  explicit Clients(const server::Settings& settings = Defaults()) : server(settings) {}

  // With an account, a connection and a name.
  TestClient& Enter(const std::string& name) {
    TestClient& client = SignUp(name + "@example.org");
    Connect(client);
    Say(client, R"({"action":"setUsername","username":")" + name + "\"}");
    REQUIRE(Hear(client, "usernameResult")["success"].Bool());
    return client;
  }
  TestClient& SignUp(const std::string& email) {
    TestClient& client = _clients.emplace_back();
    client.email = email;
    Json user = Ask("SignUp", {{"Username", email}, {"Password", "Passw0rd!"}});
    // An account that isn't confirmed at once gets its code from a server command, so no mail has
    // to be read.
    if (!user["UserConfirmed"].Bool())
      Ask("ConfirmSignUp", {{"Username", email}, {"ConfirmationCode", server.Command("code " + email)}});
    client.userId = user["UserSub"].Text();
    Json tokens =
        Ask("InitiateAuth", {{"AuthFlow", "USER_PASSWORD_AUTH"},
                             {"AuthParameters", Json::Object({{"USERNAME", email}, {"PASSWORD", "Passw0rd!"}})}});
    client.idToken = tokens["AuthenticationResult"]["IdToken"].Text();
    client.refreshToken = tokens["AuthenticationResult"]["RefreshToken"].Text();
    return client;
  }
  // With a token of an earlier run of the server.
  TestClient& Return(const std::string& idToken) {
    TestClient& client = _clients.emplace_back(TestClient{.idToken = idToken});
    REQUIRE(Connect(client) == 101);
    return client;
  }
  Json Ask(std::string_view operation, std::vector<Json::Member> keys) {
    std::string target = "AWSCognitoIdentityProviderService." + std::string(operation);
    return Json::Parse(server.AskPool(target, Json::Object(std::move(keys)).Write()).body).value();
  }

  int Connect(TestClient& client) {
    client.id = ++_lastId;
    int status = server.Open(client.id, "/?token=" + base::PercentEncode(client.idToken) + "&device=test");
    Deliver();
    return status;
  }
  void Drop(TestClient& client) {
    // The id stays in the client, so Wait goes on pinging under it unless pings is switched off.
    server.Closed(client.id);
    Deliver();
  }
  void Say(TestClient& client, std::string_view message) {
    server.Receive(client.id, message);
    Deliver();
  }
  // Clients in a match show every ten seconds that they are there.
  void Wait(int milliseconds) {
    // Wait(25'000) advances 10, 10 and 5 seconds with a ping after the first two. Wait(10'000) is
    // a single step without a ping, and Wait(0) merely collects what the server has ready.
    for (; milliseconds > 10'000; milliseconds -= 10'000) {
      server.Advance(10'000);
      for (TestClient& client : _clients)
        if (client.pings) server.Receive(client.id, R"({"action":"ping"})");
    }
    server.Advance(milliseconds);
    Deliver();
  }

  // All that clients may ask for.
  std::vector<std::string> KnownActions() {
    std::vector<std::string> actions;
    std::string counts = server.Command("actions");
    for (std::string_view line : base::Split(counts, "\n")) actions.emplace_back(line.substr(0, line.find(' ')));
    return actions;
  }

  // The next message of this type, with all that came before it thrown away. Missing when there is none.
  Json Hear(TestClient& client, std::string_view type) {
    while (!client.heard.empty()) {
      Json message = std::move(client.heard.front());
      client.heard.pop_front();
      if (message["type"].Text() == type) return message;
    }
    return {};
  }
  std::string Types(TestClient& client) {
    std::string types;
    for (const Json& message : std::exchange(client.heard, {})) types += std::string(message["type"].Text()) + " ";
    return types;
  }

  // Declared before the server, so that it is built first and destroyed last.
  base::LogCapture logged;
  server::Server server;
  std::vector<server::Packet> odd;  // packets that are no ordinary messages

 private:
  static std::string Unpack(const std::string& text) {
    // The wrapper is 8 characters in front and 2 behind, hence the 10. Text that can't be decoded
    // becomes empty.
    if (!text.starts_with("{\"_gz\":\"")) return text;
    return base::Gunzip(base::FromBase64(text.substr(8, text.size() - 10)).value_or("")).value_or("");
  }
  void Deliver() {
    for (server::Packet& packet : server.Take()) {
      auto message = packet.kind == server::Packet::Kind::Text ? Json::Parse(Unpack(packet.text)) : std::nullopt;
      bool isPong = message && (*message)["type"].Text() == "pong";
      // A message for an id that no client holds any more, as after a second Connect, is dropped
      // without a trace.
      for (TestClient& client : _clients)
        if (message && !isPong && client.id == packet.to) client.heard.push_back(*message);
      if (!message) odd.push_back(std::move(packet));
    }
  }

  // A deque, because tests hold references to its elements while more clients sign up; a vector
  // would move them.
  std::deque<TestClient> _clients;
  server::ConnectionId _lastId = 0;
};
