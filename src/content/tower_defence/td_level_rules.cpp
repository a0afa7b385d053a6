/*
 * Turns a level and a chosen difficulty into the settings, the team and the board of a solo game,
 * and tells how that game stands. SettingsOf folds the maluses into a config and two multipliers.
 * The energy one changes no pawn until it is handed to CreateTDPlayerTeam, whose pawns NewTDBoard
 * then places. OutcomeOf builds on CheckTDLevelWin and adds the state of the player's king; both
 * only read the game.
 */
#include "content/tower_defence/td_level_rules.h"

#include <cmath>

#include "base/random.h"
#include "base/text.h"
#include "content/maps/spawns.h"
#include "core/rules/energy_tiles.h"
#include "core/rules/turn_resolver.h"

namespace content {
namespace {

// Zero or less counts as not set, so an unfilled field can't wipe out a whole product of factors.
float FactorOf(float multiplier) { return multiplier > 0 ? multiplier : 1; }

// Rounded up; what lies above a whole number only by the way floats are counted is that number.
int Multiplied(int value, float factor) {
  // A product of 6.0000005 becomes 6 and not 7, while 3 * 1.5 = 4.5 still becomes 5; 0 stays 0.
  constexpr float nothing = 0.0005f;
  return static_cast<int>(std::ceil(static_cast<float>(value) * factor - nothing));
}

}  // namespace

TDDifficulty HighestOpenDifficulty(int bestWon) {
  // With nothing won, -1 + 1 gives Normal. With Impossible won, 3 + 1 is held at 3.
  return static_cast<TDDifficulty>(std::clamp(bestWon + 1, 0, static_cast<int>(TDDifficulty::Impossible)));
}

// A difficulty that is still closed falls back to the highest open one: Enfer with bestWon 0
// becomes Hardcore.
TDDifficulty ClampTDDifficulty(TDDifficulty wanted, int bestWon) {
  return std::clamp(wanted, TDDifficulty::Normal, HighestOpenDifficulty(bestWon));
}

TDLevelSettings SettingsOf(const TDLevelSO& level, TDDifficulty difficulty) {
  float costs = FactorOf(level.playerEnergyCostMultiplier), budgets = 1;
  int interval = level.wavesInterval;
  std::vector<TDEnemyBuff> buffs = level.enemyBuffs;
  // The difficulty's number is the number of maluses that apply: none for Normal, the first two
  // for Enfer. A shorter list gives what it has.
  auto count = std::min(static_cast<std::size_t>(difficulty), level.difficultyMaluses.size());
  for (const TDDifficultyMalus& malus : std::span(level.difficultyMaluses).first(count)) {
    // Factors multiply while interval deltas add up: 1.5 and then 2 make costs three times as
    // high.
    costs *= FactorOf(malus.energyCostMultiplier);
    budgets *= FactorOf(malus.waveBudgetMultiplier);
    interval += malus.wavesIntervalDelta;
    buffs.insert(buffs.end(), malus.enemyBuffs.begin(), malus.enemyBuffs.end());
  }
  // The floors hold against heavy maluses: an interval of 3 with two deltas of -2 would be -1 and
  // becomes 1, a wave every turn.
  return {{.EnemyPool = level.enemyPool,
           .ScriptedWaves = level.scriptedWaves,
           .EnergyStart = level.playerStartEnergy,
           .WavesInterval = std::max(1, interval),
           .StartBudget = std::max(1, Multiplied(level.startBudget, budgets)),
           .BudgetIncrement = std::max(0, Multiplied(level.budgetIncrement, budgets)),
           .EnemyBuffs = std::move(buffs),
           .BossPawnId = level.bossPawnSO ? level.bossPawnSO->pawnId : base::Name()},
          costs,
          budgets};
}

std::vector<core::Pawn> CreateTDTeam(base::Name playerId, std::span<const Link<PawnSO>> champions,
                                     const PawnDatabase& pawns, base::Name kingSkinId) {
  std::vector<core::Pawn> team{pawns.CreateKing(playerId, {0, 0}, kingSkinId)};
  for (std::size_t i = 0; i < champions.size(); ++i) {
    // An empty link still uses up its index, so the ids of the champions after it don't shift.
    if (!champions[i]) continue;
    core::Pawn& pawn = team.emplace_back(champions[i]->ToPawnModel(playerId, {0, 0}));
    // The index keeps the ids apart when the same champion is listed twice.
    pawn.Id = base::Format("{0}_{1}_{2}", playerId, champions[i]->pawnId, i);
  }
  return team;
}

std::vector<core::Pawn> CreateTDPlayerTeam(const TDLevelSO& level, const PawnDatabase& pawns,
                                           float energyCostMultiplier, base::Name kingSkinId) {
  std::vector<core::Pawn> team = CreateTDTeam("player1", level.playerPawns, pawns, kingSkinId);
  for (core::Pawn& pawn : team) ApplyEnergyCostMultiplier(pawn, FactorOf(energyCostMultiplier));
  return team;
}

// Takes the factor as it is, without FactorOf: 0 would make all three costs 0.
void ApplyEnergyCostMultiplier(core::Pawn& pawn, float multiplier) {
  for (int* cost : {&pawn.RespawnCost, &pawn.EvolutionCostSilver, &pawn.EvolutionCostGold})
    *cost = Multiplied(*cost, multiplier);
}

core::GameState NewTDBoard(const MapData* map, std::vector<core::Pawn> team, std::string playerName, int energy) {
  core::GameState board{.GameId = base::NewGuid(), .Phase = core::GamePhase::Preparation, .IsTowerDefense = true};
  board.Players = {{.Id = "player1", .Name = playerName, .Energy = energy, .TeamId = 0, .SlotIndex = 0},
                   {.Id = "player2", .Name = "TD Enemies", .Energy = 0, .TeamId = 1, .SlotIndex = 1}};
  // Without a map the board keeps its default size and the pawns stay where the team had them.
  if (map) {
    board.BoardWidth = map->width;
    board.BoardHeight = map->height;
    board.MapId = map->mapId;
    board.Map = map->ToMapDefinition();
    PositionPawnsAtSpawns(team, 0, *map);
  }
  // The pawns move in after they are placed, and the two calls below come last, so that they get a
  // board with its map and pawns.
  for (core::Pawn& pawn : team) board.Pawns.push_back(std::move(pawn));
  core::TurnResolver::EnsurePassiveSpellEffects(board);
  core::SpawnEnergyPickups(board);
  return board;
}

bool CheckTDLevelWin(const TDLevelSO& level, const core::GameState& state, const TowerDefenseManager& manager) {
  if (level.winCondition == TDWinCondition::SurviveNTurns) return state.TurnNumber >= level.surviveTurns;
  // The boss must have come first; otherwise its absence in the early waves would count as a win.
  if (level.winCondition != TDWinCondition::KillBoss || !level.bossPawnSO || !manager.BossSpawned()) return false;
  // MakeEnemy puts the pawn id in the middle of a longer id, so the boss is found by a part of it.
  for (const core::Pawn& pawn : state.GetPlayerPawns("player2"))
    if (pawn.Id.Text().find(level.bossPawnSO->pawnId.Text()) != std::string_view::npos) return false;
  return true;
}

TDLevelOutcome OutcomeOf(const TDLevelSO& level, const core::GameState& state, const TowerDefenseManager& manager) {
  const core::Pawn* king = state.GetKing("player1");
  bool isKingDead = !king || !king->IsAlive || king->Health < 1;
  bool isWon = CheckTDLevelWin(level, state, manager);
  if (!isKingDead) return isWon ? TDLevelOutcome::Win : TDLevelOutcome::None;
  // A king who falls on the turn the boss dies makes a draw; in a survival level his death loses
  // even when the last turn is reached.
  return isWon && level.winCondition == TDWinCondition::KillBoss ? TDLevelOutcome::Draw : TDLevelOutcome::Lose;
}

}  // namespace content
