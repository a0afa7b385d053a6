/*
 * Carries the server's word on puzzles and tower defence into the stored progress.
 * ListenToProgress ties the events of the progress channel to handlers for as long as the listener
 * lives. Each handler builds a temporary PuzzleProgress or TDProgress, which is enough because
 * both hold nothing but a reference to the settings.
 */
#include "match/orchestration/progress/progress.h"

#include "match/orchestration/progress/puzzle_progress.h"
#include "match/orchestration/progress/td_progress.h"
#include "net/account/progress_channel.h"
#include "net/network_manager.h"

namespace match {

net::NetworkManager* ConnectedServer() {
  net::NetworkManager& network = net::NetworkManager::Instance();
  return network.IsConnected() ? &network : nullptr;
}

std::string ProgressOwner() { return net::NetworkManager::Instance().hooks.signIn.UserId(); }

void ListenToProgress(Component& listener) {
  using net::Progress;
  net::ProgressChannel& server = net::NetworkManager::Instance().progress;
  listener.WhileAlive(server.OnProgressReceived, [](const Progress& medals, bool hasSeenOnboarding) {
    PuzzleProgress().OnProgressReceived(medals, hasSeenOnboarding);
  });
  listener.WhileAlive(server.OnPuzzleProgressUpdated,
                      [](const std::string& id, int medal) { PuzzleProgress().OnSinglePuzzleConfirmed(id, medal); });
  listener.WhileAlive(server.OnPuzzleProgressSynced,
                      [](const Progress& medals) { PuzzleProgress().OnPuzzleProgressSynced(medals); });
  // Both tower defence lists, received and synced, are merged into the stored levels by
  // AdoptTDProgress, while a puzzle list replaces what is stored.
  listener.WhileAlive(server.OnTDProgressReceived,
                      [](const Progress& levels) { TDProgress().AdoptTDProgress(levels); });
  listener.WhileAlive(server.OnTDLevelProgressUpdated, [](const std::string& id, int difficulty) {
    TDProgress().OnTDLevelProgressConfirmed(id, difficulty);
  });
  listener.WhileAlive(server.OnTDProgressSynced, [](const Progress& levels) { TDProgress().AdoptTDProgress(levels); });
}

}  // namespace match
