#pragma once
// A real client that plays by itself, over real sockets.

#include <unistd.h>

#include <filesystem>

#include "base/clock.h"
#include "base/random.h"
#include "base/storage.h"
#include "core/ai/simple_ai.h"
#include "core/model/turn_result.h"
#include "core/planning/local_action_server.h"
#include "net/account/account_channel.h"
#include "net/connection/connection.h"
#include "net/liveness/reconnection.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"
#include "net/social/profile_channel.h"
#include "net/wire/match_records.h"
#include "net/wire/replay_payload.h"

class RobotPlayer : net::SignIn, net::MatchHooks {
 public:
  RobotPlayer(int number, const std::string& userId, const std::string& idToken, int port)
      : _userId(userId),
        _idToken(idToken),
        _random(static_cast<std::uint64_t>(number)),
        _ai(_random),
        _file(std::filesystem::temp_directory_path().string() + "/quenvale-robot-" + std::to_string(getpid()) + "-" +
              std::to_string(number)),
        _settings(_file),
        network({"ws://127.0.0.1:" + std::to_string(port) + "/", "robot"}, _settings,
                {*this, *this, _tournaments, _screens}) {
    Listen();
  }
  ~RobotPlayer() { std::filesystem::remove(_file); }

  void Update() {
    network.Update();
    // In a match the client reconnects by itself.
    if (!_isPlaying && !network.IsConnected() && !network.reconnection.IsRunning() && base::Uptime() > _nextTry) {
      _nextTry = base::Uptime() + 5;
      network.Connect(_idToken);
    }
    // A match that doesn't begin was lost on the way.
    if (!_isPlaying && !isDone && network.IsConnected() && base::Uptime() > _nextJoin) Join();
    if (_isPlaying && _isReadyToPlan) PlayTurn();
  }

  core::GameState state;
  bool isDone = false;  // with one match
  bool missedTheEnd = false;
  std::string gameId, winnerId;
  std::optional<net::ReplayPayload> replay;
  int resumptions = 0;

 private:
  std::string UserId() const override { return _userId; }
  std::string IdToken() const override { return _idToken; }
  void RefreshSession(Refreshed refreshed) override { refreshed(std::nullopt); }
  const core::GameState* CurrentState() const override { return _isPlaying ? &state : nullptr; }
  std::string LocalPlayerId() const override { return _userId; }
  void ReturnToMainMenu() override {  // the match ended without this player
    missedTheEnd = true;
    _isPlaying = false;
    _nextJoin = 0;
  }

  void ResumeOnlineGame(const net::GameResume& match) override {
    ++resumptions;
    Adopt(*match.state);
    if (state.TurnNumber == 0) network.match.SendIntroComplete();
    else network.match.SendAnimationDone(state.TurnNumber);
    _isReadyToPlan = !match.myReady;
  }

  void Listen() {
    network.account.OnProfileResult.Connect([this](const auto&, bool hasProfile) {
      if (!hasProfile) network.account.GuestSetup();
    });
    network.match.OnGameStart.Connect([this](const std::string& id, const auto&, const auto& beginning) {
      gameId = id;
      _isPlaying = true;
      Adopt(*beginning);
      network.match.SendIntroComplete();
    });
    network.match.OnGameReady.Connect([this] { _isReadyToPlan = true; });
    network.match.OnTimerStarted.Connect([this](int turn, auto, auto) { _isReadyToPlan = turn == state.TurnNumber; });
    network.match.OnTurnResult.Connect([this](const auto& result) {
      if (result->NewState.TurnNumber <= state.TurnNumber) return;  // heard twice
      Adopt(result->NewState);
      network.match.SendAnimationDone(state.TurnNumber);
    });
    network.match.OnGameEnd.Connect([this](const net::Text& winner) {
      winnerId = net::OrEmpty(winner);
      _isPlaying = false;
      network.profiles.RequestReplay(gameId);
    });
    network.profiles.OnReplayData.Connect([this](const auto& received, const auto&) {
      replay = received;
      isDone = true;
    });
  }

  void Join() {
    _nextJoin = base::Uptime() + 30;
    if (gameId.empty()) {
      network.account.GetProfile();
      network.match.JoinGame();
    } else {
      network.profiles.RequestReplay(gameId);
    }
  }

  void Adopt(const core::GameState& newState) {
    state = newState;
    _isReadyToPlan = false;
  }

  void PlayTurn() {
    core::LocalActionServer planner;
    planner.Reset(_userId);
    planner.SetGameState(&state);
    network.match.SubmitActions(_ai.GenerateActions(state, _userId, planner));
    network.match.Ready();
    _isReadyToPlan = false;
  }

  std::string _userId, _idToken;
  base::Random _random;
  core::SimpleAI _ai;
  bool _isPlaying = false, _isReadyToPlan = false;
  double _nextTry = 0, _nextJoin = 0;
  net::TournamentHooks _tournaments;
  net::ScreenHooks _screens;
  std::string _file;
  base::Storage _settings;

 public:
  net::NetworkManager network;
};
