/*
 * Gathers teams, enemies and maps for tower defence and hands them to the flow that runs the game.
 * Begin resumes a course if one with levels is found and otherwise starts a free game from the
 * scene's settings. The versus starter draws mascots and boats for the computer players and passes
 * on a function that makes a team for a player id. In both modes the map is selected before the
 * flow starts, and a restart first drops the old match through the solo match.
 */
#include "match/orchestration/tower_defence/td_bootstrapper.h"

#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "content/tower_defence/td_level_rules.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/progress/td_progress.h"
#include "match/orchestration/solo/solo_match.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"
#include "match/orchestration/tower_defence/versus_flow.h"
#include "net/wardrobe/loadout_store.h"

namespace match {
namespace {

using base::Format, content::PawnSO;

std::vector<content::Link<PawnSO>> FindPawns(const std::vector<Name>& ids) {
  std::vector<content::Link<PawnSO>> pawns;
  for (Name id : ids) pawns.emplace_back(content::Get().FindPawnAsset(id));
  return pawns;
}

// The player's own, then one by chance for each computer player.
template <class Item>
std::vector<std::string> Draw(int seats, std::string own, const std::vector<Item>& catalogue, Name Item::*id) {
  // The first entry belongs to the local player, and the loop fills the rest. With 3 seats the
  // result is the own id and two drawn ones, which may be equal because the picks don't depend on
  // each other.
  std::vector<std::string> ids{std::move(own)};
  while (std::ssize(ids) < seats)
    ids.push_back(catalogue.empty() ? "" : (base::SharedRandom().Pick(catalogue).*id).String());
  return ids;
}

}  // namespace

void TowerDefenseBootstrapper::Begin() {
  const TDCourseSO* chosen = content::Get().FindCourse(course);
  // An unknown course and one without levels both lead to the free game.
  if (!chosen || chosen->levels.empty()) return StartTowerDefense();
  TowerDefenseFlow& flow = GameManager::Instance().towerDefense();
  // The difficulty is only a wish here, as StartTDLevel limits it to what the player's progress
  // allows.
  flow.StartTDLevel(*chosen, TDProgress().GetFirstUncompletedTDLevelIndex(*chosen), flow.CurrentTDDifficulty);
  base::LogInfo(Format("[TD] Parcours '{0}' resume at level {1}/{2}", chosen->courseId, flow.CurrentTDLevelIndex + 1,
                       flow.TDLevelCount()));
}

// --- a free game ---

void TowerDefenseBootstrapper::StartTowerDefense() {
  GameManager& game = GameManager::Instance();
  // Must come before the flow starts, since the flow builds its board from the map manager's
  // current map.
  if (game.mapManager) game.mapManager->SelectMapForTDSolo();
  std::vector<core::Pawn> team = CreatePlayerTeam();
  // Counted now because the team is moved away before the log line is written.
  std::size_t pawns = team.size();
  // Drops the course of an earlier game. With it still set, the flow would judge this free game by
  // that level's win condition.
  game.towerDefense().Forget();
  game.towerDefense().StartTowerDefense(std::move(team), FreeConfig());
  base::LogInfo(Format("TowerDefenseBootstrapper: TD started with {0} player pawns, {1} enemy types.", pawns,
                       tdEnemyPool.size()));
}

void TowerDefenseBootstrapper::Restart() {
  // Takes the old state and action server out of the session before the new game is built.
  GameManager::Instance().solo().RestartGame();
  StartTowerDefense();
}

std::vector<core::Pawn> TowerDefenseBootstrapper::CreatePlayerTeam() const {
  return content::CreateTDTeam("player1", FindPawns(playerPawns), content::Get().pawns, SavedKingSkinId());
}

content::TDConfig TowerDefenseBootstrapper::FreeConfig() const {
  content::TDConfig config{.EnergyStart = energyStart,
                           .WavesInterval = wavesInterval,
                           .StartBudget = startBudget,
                           .BudgetIncrement = budgetIncrement};
  // The settings name pawns by id, while the config needs the assets behind them.
  for (const Enemy& enemy : tdEnemyPool)
    config.EnemyPool.push_back(
        {.pawnSO = content::Get().FindPawnAsset(enemy.pawnSO), .waveCost = enemy.waveCost, .unique = enemy.unique});
  // One inner list is one wave, and the order of the list is kept.
  for (const std::vector<Name>& wave : scriptedWaves) config.ScriptedWaves.push_back({FindPawns(wave)});
  return config;
}

// --- versus -----------------------------------------------------------------------------------------------------

void TDMultiplayerBootstrapper::StartTDMultiplayer() {
  GameManager& game = GameManager::Instance();
  if (game.mapManager) game.mapManager->SelectMapForTDMulti();
  const content::Catalogues& content = content::Get();
  const net::LoadoutStore& loadout = net::Loadout();
  content::TDMultiplayerConfig config = content::ConfigOf(content.versus);
  // Versus needs an opponent, so a setting of 0 or 1 still gives 2 players.
  config.PlayerCount = std::max(2, playerCount);
  config.RidozIds =
      Draw(config.PlayerCount, loadout.GetPersistedRidozId(), content.ridoz.allReraze, &content::RidozSO::ridozId);
  config.BoatIds =
      Draw(config.PlayerCount, loadout.GetPersistedBoatId(), content.boats.allBoats, &content::BoatSO::boatId);
  base::LogInfo(Format("TDMultiplayerBootstrapper: ridoz=[{0}], boats=[{1}]", base::Join(config.RidozIds, ", "),
                       base::Join(config.BoatIds, ", ")));
  // The function is static, so the config can keep its address without tying itself to this
  // object.
  config.CreatePlayerTeam = &CreatePlayerTeam;
  // Clears what belongs to the game before, ahead of the flow setting up the new one.
  game.ResetPerGameRuntimeState();
  game.versus().StartTDMultiplayer(config);
  base::LogInfo(Format("TDMultiplayerBootstrapper: Started with {0} players, {1} enemy types in catalog.",
                       config.PlayerCount, config.EnemyCatalog.size()));
}

void TDMultiplayerBootstrapper::Restart() {
  GameManager::Instance().solo().RestartGame();
  StartTDMultiplayer();
}

std::vector<Pawn> TDMultiplayerBootstrapper::CreatePlayerTeam(Name playerId) {
  // The saved king skin is the local player's choice; the others get an empty skin name.
  Name kingSkinId = playerId == "player1" ? Name(SavedKingSkinId()) : Name();
  return content::CreateTDTeam(playerId, content::Get().versus.playerPawns, content::Get().pawns, kingSkinId);
}

}  // namespace match
