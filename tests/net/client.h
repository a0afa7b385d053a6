/*
 * Runs a real NetworkManager against a fake clock, fake hooks and sockets held in memory. Each
 * transport that the manager asks for is a Wire paired with a FakeSocket, which the test opens,
 * speaks through and ends. Frame() lets the manager work; Hear, Break, ComeBack and Wait run it
 * themselves. Outgoing messages gather until Sent() takes them, and the match, tournament and
 * screen hooks leave words in log. After Client(false) there is no socket yet, so a connection
 * must be made before one is used.
 */
#pragma once
// A client whose server is the test: what it sends can be read, and it hears what the test says.

#include <doctest/doctest.h>

#include <filesystem>

#include "base/clock.h"
#include "base/log.h"
#include "base/storage.h"
#include "core/model/game_state.h"
#include "net/account/player_profile.h"
#include "net/connection/connection.h"
#include "net/match/participants.h"
#include "net/network_manager.h"
#include "net/wire/match_records.h"

// Shared by the test and the Wire, so it can still be read after the transport is destroyed;
// isGone then becomes true. A close leaves its code and reason in goodbye.
struct FakeSocket {
  std::string url;
  std::shared_ptr<web::SocketListener> listener;
  bool isOpen = false;
  bool isGone = false;
  std::string goodbye;

  void Open() {
    // Set before the listener hears of it, so IsOpen() already gives the new state inside that
    // call. End keeps the same order.
    isOpen = true;
    listener->Opened();
  }
  // Runs no frame, so several messages can arrive before one Update.
  void Say(std::string_view text, web::MessageKind kind = web::MessageKind::Text) {
    listener->Received(text, kind, true);
  }
  void End(const std::string& error = {}) {
    isOpen = false;
    listener->Ended({.error = error});
  }
};

struct Client {
  explicit Client(bool connects = true) {
    std::filesystem::remove(path);
    network.emplace(net::NetworkSettings{"wss://game.test/play", "dev ice"}, settings,
                    net::Hooks{signIn, match, tournaments, screens}, [this](std::string url, auto listener) {
                      sockets.push_back(std::make_shared<FakeSocket>(url, listener));
                      return std::make_unique<Wire>(*this, sockets.back());
                    });
    if (!connects) return;
    network->Connect("token");
    Socket().Open();
    Frame();
    Sent();
  }
  ~Client() {
    // The manager goes first, while the hooks, settings and sockets it uses still exist, and
    // before the file is removed.
    network.reset();
    std::filesystem::remove(path);
  }

  FakeSocket& Socket() { return *sockets.back(); }
  void Frame() { network->Update(); }
  void Hear(std::string_view json) {
    Socket().Say(json);
    Frame();
  }
  void Break() {
    Socket().End("broken");
    Frame();
  }
  void ComeBack() {  // with another connection
    // Dropping first makes this work on a line that is still open, too. Unlike the constructor, it
    // leaves what was sent to be read.
    network->connection.Drop();
    network->Connect("token");
    Socket().Open();
    Frame();
  }
  // Frames go by, ten a second.
  void Wait(double seconds) {
    // Half is added to round: Wait(1) gives 10.5, cut to 10 frames of 0.1 seconds.
    for (int i = 0; i < static_cast<int>(seconds * 10 + 0.5); ++i) {
      clock.Advance(0.1);
      Frame();
    }
  }
  // What was sent since the last call, one message a line.
  std::string Sent() { return std::exchange(sent, ""); }

  base::LogCapture logged;
  std::string log;  // what the layers above were told

  struct SignIn : net::SignIn {
    std::string user = "me", token = "token";
    net::Text refreshError;
    bool answers = true;
    std::vector<Refreshed> waiting;
    int refreshes = 0;
    std::string UserId() const override { return user; }
    std::string IdToken() const override { return token; }
    void SetUsername(const std::string& name) override { username = name; }
    // With answers off, callbacks gather in waiting until the test calls them; the refresh is
    // counted either way.
    void RefreshSession(Refreshed refreshed) override {
      ++refreshes;
      if (answers) refreshed(refreshError);
      else waiting.push_back(refreshed);
    }
    std::string username;
  } signIn;

  struct Match : net::MatchHooks {
    std::string& log;
    std::optional<core::GameState> state;
    bool isWatching = false;
    bool IsLiveSpectator() const override { return isWatching; }
    explicit Match(std::string& to) : log(to) {}
    const core::GameState* CurrentState() const override { return state ? &*state : nullptr; }
    void MarkDraw() override { log += "draw "; }
    void ShowParticipants(const net::Participants& sides) override {
      log += "show:" + net::OrEmpty(sides.Local.Username) + " ";
    }
    void ResumeOnlineGame(const net::GameResume&) override { log += "resume "; }
    void ReturnToMainMenu() override { log += "menu "; }
  } match{log};

  struct Tournaments : net::TournamentHooks {
    std::string& log;
    std::optional<Lobby> lobby;
    explicit Tournaments(std::string& to) : log(to) {}
    void HandleMessage(const std::string& type, const base::Json&) override { log += type + " "; }
    void OnGameStart(const base::Shared<core::GameState>&, const std::optional<net::TournamentLobbyInfo>&) override {
      log += "tournamentStart ";
    }
    std::optional<Lobby> WaitingLobby() const override { return lobby; }
  } tournaments{log};

  struct Screens : net::ScreenHooks {
    std::string& log;
    explicit Screens(std::string& to) : log(to) {}
    void LoadScene(const std::string& name) override { log += "scene:" + name + " "; }
    void PlayGameMusic() override { log += "music "; }
    void PlayRewardClaim() override { log += "claim "; }
    void ShowError(const std::string& title, const std::string&) override { log += "error:" + title + " "; }
  } screens{log};

  base::FakeClock clock{1'700'000'000'000};
  // The process id keeps test programs that run side by side off each other's file.
  std::string path = "/tmp/quenvale_net_test_" + std::to_string(::getpid()) + ".json";
  base::Storage settings{path};
  std::vector<std::shared_ptr<FakeSocket>> sockets;
  std::string sent;
  // Declared last, since it is built with references to members above.
  std::optional<net::NetworkManager> network;

 private:
  struct Wire : net::Transport {
    Client& client;
    std::shared_ptr<FakeSocket> socket;
    Wire(Client& owner, std::shared_ptr<FakeSocket> made) : client(owner), socket(std::move(made)) {}
    ~Wire() override {
      socket->isOpen = false;
      socket->isGone = true;
    }
    bool IsOpen() const override { return socket->isOpen; }
    // Records the message whether the socket is open or not, and calls done before returning.
    void Send(std::string message, web::Socket::Sent done) override {
      client.sent += message + "\n";
      done("");
    }
    // Doesn't call the listener's Ended; that comes only from End.
    void Close(int code, std::string reason) override {
      socket->isOpen = false;
      socket->goodbye = std::to_string(code) + " " + reason;
    }
  };
};
