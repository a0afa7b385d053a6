#include <iostream>

#include "arena.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "content/tower_defence/td_level_rules.h"
#include "core/ai/game_ai.h"
#include "core/planning/local_action_server.h"
#include "core/rules/energy_tiles.h"
#include "core/td/td_multiplayer_resolver.h"
#include "core/td/td_send_ai.h"
#include "core/td/tower_defence_ai.h"

namespace arena {
namespace {

// With few options for each pawn and many plans, so that the king gets its turn.
core::PlayerActions Defend(const core::GameState& board) {
  core::LocalActionServer planner;
  core::GameAI defender({.timeLimitMs = 2000,
                         .maxEvaluations = 40'000,
                         .maxMovesPerPawn = 4,
                         .maxSpellTargets = 2,
                         .predictionBudgetRatio = 0.2f,
                         .humanPlayerId = "player2"});
  return defender.GenerateActions(board, "player1", planner);
}

core::GameState NewBoard(const content::MapData& map, std::vector<core::Pawn> team, int energy) {
  core::GameState board{.GameId = "arena",
                        .Phase = core::GamePhase::Preparation,
                        .BoardWidth = map.width,
                        .BoardHeight = map.height,
                        .MapId = map.mapId,
                        .Map = map.ToMapDefinition(),
                        .IsTowerDefense = true};
  board.Players = {{.Id = "player1", .Name = "the defender", .Energy = energy, .TeamId = 0, .SlotIndex = 0},
                   {.Id = "player2", .Name = "the enemies", .TeamId = 1, .SlotIndex = 1}};
  PlaceAtStarts(team, map, 0);
  for (core::Pawn& pawn : team) board.Pawns.push_back(std::move(pawn));
  core::TurnResolver::EnsurePassiveSpellEffects(board);
  core::SpawnEnergyPickups(board);
  return board;
}

void Show(const core::GameState& board) {
  std::cout << Draw(board, core::Notation(board)) << "energy " << board.Players[0].Energy << "\n\n";
}

const content::TDLevelSO& FindLevel(std::string_view levelId) {
  for (const content::TDCourseSO& course : content::Get().courses)
    for (const content::TDLevelSO& level : course.levels)
      if (levelId.empty() || level.levelId == levelId) return level;
  throw std::runtime_error("there is no level " + std::string(levelId));
}

}  // namespace

int PlayLevel(std::string_view levelId, int difficulty) {
  const content::TDLevelSO& level = FindLevel(levelId);
  auto [config, costs] = content::SettingsOf(level, static_cast<content::TDDifficulty>(difficulty));
  core::GameState board =
      NewBoard(*level.mapData, CreateTDPlayerTeam(level, content::Get().pawns, costs), config.EnergyStart);
  content::TowerDefenseManager waves(config, "player2");
  core::TowerDefenseAI enemies;
  core::TurnResolver resolver;
  waves.SpawnInitialWave(board);
  auto outcome = content::TDLevelOutcome::None;
  while (outcome == content::TDLevelOutcome::None) {
    core::TurnResolver::EnsurePassiveSpellEffects(board);
    std::cout << level.displayName << ", turn " << board.TurnNumber + 1 << ", wave " << waves.CurrentWave << "\n";
    Show(board);
    core::PlayerActions plan = Defend(board);
    board = resolver.Resolve(board, plan, enemies.GenerateActions(board, "player2", &plan)).NewState;
    outcome = content::OutcomeOf(level, board, waves);
    board.Phase = core::GamePhase::Preparation;
    board.WinnerId.reset();
    waves.OnTurnResolved(board);
    waves.SpawnPending(board);
    core::SpawnEnergyPickups(board);
  }
  Show(board);
  std::cout << level.displayName << ": " << base::NameOf(outcome) << " after " << board.TurnNumber << " turns and "
            << waves.CurrentWave << " waves\n";
  return 0;
}

int PlayVersus(int players) {
  const content::MapData& map = *content::Get().FindMap("MapTD_Multiplayer_Official_desert");
  core::MultiboardGameState match;
  for (int i = 0; i < players; ++i) {
    std::string id = "player" + std::to_string(i + 1);
    match.Players.push_back({.PlayerId = id, .DisplayName = id, .SlotIndex = i});
    match.Boards[id] = NewBoard(map, MakeTeam("player1"), 5);
  }
  for (const auto& [pawnId, cost] :
       std::initializer_list<std::pair<const char*, int>>{{"td_walker", 2}, {"td_dasher", 3}, {"td_archer", 4}})
    match.EnemyCatalog.push_back(
        {.EnemyId = pawnId, .DisplayName = pawnId, .SendCost = cost, .IncomeBonus = 1, .DispatchValue = cost});

  core::TDMultiplayerResolver resolver;
  core::TowerDefenseAI enemies;
  core::TDSendAI buyer;
  resolver.GenerateEnemyAI = [&](const core::GameState& board, base::Name id) {
    return enemies.GenerateActions(board, id);
  };
  resolver.CreateEnemyPawn = [](base::Name enemyId, base::Name playerId,
                                core::Position tile) -> std::optional<core::Pawn> {
    const content::PawnSO* kind = content::Get().FindPawnAsset(enemyId);
    return kind ? std::optional(kind->ToPawnModel(playerId, tile)) : std::nullopt;
  };
  while (match.Phase != core::GamePhase::Finished && match.TurnNumber < 100) {
    core::PlansByPlayer plans;
    for (const core::TDPlayerState& player : match.ActivePlayers()) {
      plans[player.PlayerId] = Defend(*match.Boards.Find(player.PlayerId));
      for (const core::GameAction& send : buyer.GenerateSendActions(match, player.PlayerId).Actions)
        plans[player.PlayerId].Actions.push_back(send);
    }
    core::MultiboardTurnResult result = resolver.Resolve(match, plans);
    match = *result.NewState;
    std::cout << "turn " << match.TurnNumber << "\n";
    for (const core::TDPlayerState& player : match.Players) {
      core::GameState& board = match.Boards[player.PlayerId];
      std::cout << player.DisplayName
                << (player.IsEliminated ? ", out, place " + std::to_string(player.EliminationOrder) : "") << ", income "
                << player.IncomePerTurn << "\n";
      if (player.IsEliminated) continue;
      core::SpawnEnergyPickups(board);
      Show(board);
    }
  }
  std::cout << (match.WinnerId ? match.WinnerId->String() : "nobody") << " wins after " << match.TurnNumber
            << " turns\n";
  return 0;
}

}  // namespace arena
