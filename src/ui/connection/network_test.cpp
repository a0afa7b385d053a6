/*
 * Drives a small test screen that connects, asks for a match and shows what the network reports.
 * Buttons and keys lead to the same two methods, which start something and return. What comes of
 * it arrives through the handlers set up in Subscribe, which write to the log and mostly to the
 * status line too.
 */
#include "ui/connection/network_test.h"

#include "base/log.h"
#include "base/text.h"
#include "core/model/turn_result.h"
#include "engine/ui/devices.h"
#include "net/connection/connection.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"

namespace ui {

using base::LogInfo;
using net::NetworkManager;

void NetworkTest::Started() {
  WhenClicked(connectButton, *this, &NetworkTest::Connect);
  WhenClicked(joinGameButton, *this, &NetworkTest::JoinGame);
  Subscribe();
  UpdateStatus("Ready to connect");
}

// Reacts to the frame in which a key goes down, so holding it doesn't ask again.
void NetworkTest::Frame() {
  if (engine::Input()[engine::Key::C].wentDown) Connect();
  if (engine::Input()[engine::Key::J].wentDown) JoinGame();
}

void NetworkTest::UpdateStatus(const std::string& status) {
  SetText(statusText, status);
  LogInfo("[NetworkTest] " + status);
}

// Sets the status before the call, so that whatever a handler reports during the call isn't
// overwritten. Success shows up in OnConnected, not here.
void NetworkTest::Connect() {
  UpdateStatus("Connecting...");
  NetworkManager::Instance().Connect(testUserId);
}

void NetworkTest::JoinGame() {
  NetworkManager& network = NetworkManager::Instance();
  // Without a connection nothing is sent, and the status says why.
  if (!network.IsConnected()) return UpdateStatus("Not connected!");
  UpdateStatus("Joining matchmaking...");
  network.match.JoinGame();
}

// Called once, from Started, before the screen says that it is ready.
void NetworkTest::Subscribe() {
  NetworkManager& network = NetworkManager::Instance();
  WhileAlive(network.connection.OnConnected, [this] {
    UpdateStatus("Connected as " + testUserId);
    LogInfo("=== CONNECTED TO SERVER ===");
  });
  WhileAlive(network.connection.OnDisconnected, [this] {
    UpdateStatus("Disconnected");
    LogInfo("=== DISCONNECTED FROM SERVER ===");
  });
  WhileAlive(network.connection.OnError, [this](const std::string& error) {
    UpdateStatus("Error: " + error);
    base::LogError("Network error: " + error);
  });
  WhileAlive(network.lobby.OnMatchmaking, [this] {
    UpdateStatus("Waiting for opponent...");
    LogInfo("=== IN MATCHMAKING QUEUE ===");
  });
  WhileAlive(network.match.OnGameStart, [this](const std::string& gameId, const auto& playerIds, const auto&) {
    UpdateStatus(base::Format("Game started! {0} players", playerIds.size()));
    LogInfo("=== GAME STARTED ===\nGame ID: " + gameId + "\nPlayers: " + base::Join(playerIds, ", "));
  });
  // Goes to the log alone, so the status line keeps its last text.
  WhileAlive(network.match.OnOpponentSubmitted, [] { LogInfo("=== OPPONENT SUBMITTED ACTIONS ==="); });
  WhileAlive(network.match.OnTurnResult, [this](const base::Shared<core::TurnResult>& result) {
    // The result may be null. It is then passed over, since both lines below read from it.
    if (!result) return;
    UpdateStatus(base::Format("Turn {0} resolved", result->NewState.TurnNumber));
    LogInfo(base::Format("=== TURN RESULT ===\nEvents: {0}", result->Events.size()));
  });
  WhileAlive(network.match.OnGameEnd, [this, &network](const net::Text& winnerId) {
    UpdateStatus(winnerId == network.UserId() ? "You won!" : "You lost!");
    LogInfo("=== GAME OVER === Winner: " + net::OrEmpty(winnerId));
  });
}

}  // namespace ui
