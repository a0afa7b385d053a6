#pragma once
// How the game is used, and two requests that only developers send.

#include <cstdint>

#include "net/connection/connection.h"

namespace net {

class CurrentGame;
struct CurrentLobby;

// A step of a tutorial that was entered, left or given up. Times in milliseconds.
struct TutorialStep {
  std::string tutorialId;
  std::string version;
  std::string phase;  // "start", "step", "complete" or "abandon"
  std::string stepId;
  int stepIndex = 0;
  std::int64_t stepMs = 0;
  std::string nextStepId;
  int nextStepIndex = 0;
  int stepCount = 0;
  std::int64_t wallMs = 0;
};

class Telemetry {
 public:
  Telemetry(Connection& server, const CurrentGame& game, const CurrentLobby& lobby)
      : _server(server), _game(game), _lobby(lobby) {}

  void SendTrackEvent(const std::string& eventName);
  void SendTutorialStep(const TutorialStep& step);
  void SendDebugForceResult(const std::string& outcome);  // "win", "loss" or "draw"
  void SendDebugBotNow();

 private:
  Connection& _server;
  const CurrentGame& _game;
  const CurrentLobby& _lobby;
};

}  // namespace net
