/*
 * Starts a versus game of tower defence against computer players. It selects the map, takes
 * enemies and numbers from the content catalogue, and adds a mascot and a boat for each seat. The
 * finished config goes to the versus flow together with the function that builds teams. Restart
 * drops the old match and runs the same start again.
 */
#include "match/orchestration/tower_defence/td_multiplayer_bootstrapper.h"

#include "base/log.h"
#include "base/storage.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "content/tower_defence/td_level_rules.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/solo/solo_match.h"
#include "match/orchestration/tower_defence/versus_flow.h"
#include "net/wardrobe/loadout_store.h"

namespace match {
namespace {

// The player's own, then one by chance for each computer player.
template <class Item>
std::vector<std::string> Draw(int seats, std::string own, const std::vector<Item>& catalogue, Name Item::* id) {
  // The local player sits in seat 0, so the own id has to stay first.
  std::vector<std::string> ids{std::move(own)};
  // Picks are independent, so two computer players may get the same item. An empty catalogue still
  // yields an entry, and the list reaches its full length.
  while (std::ssize(ids) < seats)
    ids.push_back(catalogue.empty() ? "" : (base::SharedRandom().Pick(catalogue).*id).String());
  return ids;
}

}  // namespace

void TDMultiplayerBootstrapper::StartTDMultiplayer() {
  GameManager& game = GameManager::Instance();
  if (game.mapManager) game.mapManager->SelectMapForTDMulti();
  const content::Catalogues& content = content::Get();
  net::LoadoutStore loadout(base::StoredSettings());
  content::TDMultiplayerConfig config = content::ConfigOf(content.versus);
  // A playerCount of 1 becomes 2, while 4 stays 4. The draws below use this corrected number, not
  // the setting.
  config.PlayerCount = std::max(2, playerCount);
  config.RidozIds =
      Draw(config.PlayerCount, loadout.GetPersistedRidozId(), content.ridoz.allReraze, &content::RidozSO::ridozId);
  config.BoatIds =
      Draw(config.PlayerCount, loadout.GetPersistedBoatId(), content.boats.allBoats, &content::BoatSO::boatId);
  base::LogInfo(base::Format("TDMultiplayerBootstrapper: ridoz=[{0}], boats=[{1}]", base::Join(config.RidozIds, ", "),
                             base::Join(config.BoatIds, ", ")));
  config.CreatePlayerTeam = &CreatePlayerTeam;
  // The runtime state of the last game is reset before the versus flow builds on it.
  game.ResetPerGameRuntimeState();
  game.versus().StartTDMultiplayer(config);
  base::LogInfo(base::Format("TDMultiplayerBootstrapper: Started with {0} players, {1} enemy types in catalog.",
                             config.PlayerCount, config.EnemyCatalog.size()));
}

void TDMultiplayerBootstrapper::Restart() {
  GameManager::Instance().solo().RestartGame();
  StartTDMultiplayer();
}

std::vector<Pawn> TDMultiplayerBootstrapper::CreatePlayerTeam(Name playerId) {
  // Only "player1" wears the king skin saved on this device; other ids pass an empty name.
  Name kingSkinId = playerId == "player1" ? Name(SavedKingSkinId()) : Name();
  return content::CreateTDTeam(playerId, content::Get().versus.playerPawns, content::Get().pawns, kingSkinId);
}

}  // namespace match
