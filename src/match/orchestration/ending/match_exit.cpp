#include "match/orchestration/ending/match_exit.h"

#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/game_manager.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"

namespace match {

bool MatchExit::CanForfeit() const { return GameManager::Instance() && GameManager::Instance()->ending().CanForfeit(); }

void MatchExit::RequestForfeit() {
  if (GameManager* game = GameManager::Instance()) game->ending().RequestForfeit();
}

void MatchExit::Leave() {
  GameManager* game = GameManager::Instance();
  if (!game) return;
  net::NetworkManager* network = net::NetworkManager::Instance();
  if (network && game->IsLiveSpectator()) network->spectating.LeaveSpectate();
  else if (network && game->IsOnlineMode()) network->match.ForfeitGame();
  game->ReturnToMainMenu();
}

}  // namespace match
