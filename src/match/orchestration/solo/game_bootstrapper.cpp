/*
 * Sets up a solo match: it creates a king and the starter pawns for each player the mode needs,
 * clears what the last game left in the manager and hands the teams to the solo match. Restart
 * does the same after the solo match has had its own restart.
 */
#include "match/orchestration/solo/game_bootstrapper.h"

#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/solo/solo_match.h"

namespace match {

void GameBootstrapper::StartNewGame() {
  GameManager& game = GameManager::Instance();
  if (gameMode == core::GameMode::Duel && game.mapManager) game.mapManager->SelectMapForDuel();
  std::vector<SoloMatch::Team> teams;
  for (int i = 0; i < GetPlayerCount(gameMode); ++i) teams.push_back(CreateTeam(PlayerIds[i]));
  game.ResetPerGameRuntimeState();
  game.solo().StartNewGame(std::move(teams), gameMode);
  base::LogInfo(base::Format("GameBootstrapper: {0} game started with {1} teams, {2} champions + king each.",
                             base::NameOf(gameMode), GetPlayerCount(gameMode), std::size(StarterPawnIds)));
}

void GameBootstrapper::Restart() {
  GameManager::Instance().solo().RestartGame();
  StartNewGame();
}

// Must not exceed the length of `PlayerIds`, which StartNewGame indexes up to this count. Modes
// not named here have two players.
int GameBootstrapper::GetPlayerCount(core::GameMode mode) {
  switch (mode) {
    case core::GameMode::FFA3: return 3;
    case core::GameMode::FFA4:
    case core::GameMode::Teams2v2: return 4;
    default: return 2;
  }
}

std::vector<Pawn> GameBootstrapper::CreateTeam(Name playerId) {
  const content::PawnDatabase& pawns = content::Get().pawns;
  // Only the first player's king wears the saved skin.
  std::vector<Pawn> team{
      pawns.CreateKing(playerId, {0, 0}, playerId == PlayerIds[0] ? Name(SavedKingSkinId()) : Name())};
  for (std::size_t i = 0; i < std::size(StarterPawnIds); ++i) {
    std::optional<Pawn> pawn = pawns.CreatePawn(StarterPawnIds[i], playerId, {0, 0});
    // A starter that isn't found makes the team smaller but doesn't stop the match.
    if (!pawn) {
      base::LogWarning("GameBootstrapper: Pawn '" + std::string(StarterPawnIds[i]) + "' not found in database.");
      continue;
    }
    // The index keeps ids apart even if a starter is listed twice: "player1_x_0", "player1_x_1".
    pawn->Id = playerId.String() + "_" + std::string(StarterPawnIds[i]) + "_" + std::to_string(i);
    team.push_back(std::move(*pawn));
  }
  return team;
}

}  // namespace match
