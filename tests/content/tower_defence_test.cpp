// Waves of solo tower defence, and levels at their difficulties.

#include <doctest/doctest.h>

#include "base/text.h"
#include "content/catalogues.h"
#include "content/services.h"
#include "content/tower_defence/td_level_rules.h"

using namespace content;

namespace {

// The configurations below hold pointers to these two, so they must outlive each manager.
const PawnSO walker{.pawnId = "td_walker", .displayName = "Walker"},
    queen{.pawnId = "td_queen", .displayName = "Queen"};

// The board is four tiles high, and player1's king takes one of them at his default position.
// Tests choose the width to decide how many enemies find room.
core::GameState Board(int width = 8) {
  core::GameState board{.BoardWidth = width, .BoardHeight = 4};
  board.Players = {{.Id = "player1"}, {.Id = "player2", .SlotIndex = 1}};
  board.Pawns.push_back({.Id = "player1_king", .PlayerId = "player1", .IsKing = true});
  return board;
}

std::string Ids(const std::vector<core::Pawn>& pawns) {
  return base::Join(pawns, " ", [](const core::Pawn& pawn) { return pawn.Id.Text(); });
}

}  // namespace

TEST_CASE("waves buy what their growing budget allows") {
  // One, two and three walkers at 2 each fit into the growing budget. The queen costs 0 and is
  // never bought, which also keeps the buying from going on without end.
  TowerDefenseManager waves({.EnemyPool = {{.pawnSO = &walker, .waveCost = 2}, {.pawnSO = &queen, .waveCost = 0}}},
                            "player2");
  CHECK(waves.GenerateWave(0, Board()).size() == 1);
  CHECK(waves.GenerateWave(1, Board()).size() == 2);
  // The numbers in the ids run on through the waves: the first two took 1 to 3, so this one starts
  // at 4.
  CHECK(Ids(waves.GenerateWave(2, Board())) == "player2_td_walker_4 player2_td_walker_5 player2_td_walker_6");
  CHECK(TowerDefenseManager({}, "player2").GenerateWave(3, Board()).empty());
}

TEST_CASE("a unique enemy comes once, and again only when it is gone") {
  TowerDefenseManager waves({.EnemyPool = {{.pawnSO = &queen, .waveCost = 1, .unique = true}}, .WavesInterval = 1},
                            "player2");
  core::GameState board = Board(0);  // no room: it waits
  waves.SpawnInitialWave(board);
  // The queen is still waiting for a place, and that counts as being there, so no second one is
  // bought.
  CHECK(waves.GenerateWave(5, board).empty());
  // The board is new but the manager is the same, and it still holds the queen who waits.
  board = Board();
  CHECK(Ids(waves.SpawnPending(board)) == "player2_td_queen_1");
  CHECK(waves.GenerateWave(5, board).empty());
  // A fallen pawn stays in the board's list. It is being alive, not being listed, that blocks
  // another unique enemy.
  board.FindPawn("player2_td_queen_1")->IsAlive = false;
  CHECK(waves.GenerateWave(5, board).size() == 1);
}

TEST_CASE("written waves come as written, an empty one is bought; buffs go to whom they name") {
  TDConfig config{.EnemyPool = {{.pawnSO = &walker}}, .ScriptedWaves = {{}, {{&queen, nullptr, &walker}}}};
  config.EnemyBuffs = {{.value = 2}, {.type = core::StatusEffectType::DuelBonus, .value = 1, .targetPawnId = "queen"}};
  TowerDefenseManager waves(config, "player2");
  // The first written wave is empty, so three walkers are bought in its place.
  CHECK(waves.GenerateWave(0, Board()).size() == 3);
  std::vector<core::Pawn> wave = waves.GenerateWave(1, Board());
  // The null entry is skipped and uses up no number: after the three bought walkers come 4 and 5.
  CHECK(Ids(wave) == "player2_td_queen_4 player2_td_walker_5");
  // A buff without a target goes to both enemies. The one for "queen" reaches the pawn with the id
  // "td_queen", so she has two effects and the walker one.
  CHECK(wave[0].StatusEffects.size() == 2);
  CHECK(wave[0].Shield == 2);
  CHECK(wave[0].TeamId == 1);
  CHECK(wave[1].StatusEffects.size() == 1);
}

TEST_CASE("who finds no place comes first when there is room; the boss counts once it stands there") {
  TDConfig config{
      .ScriptedWaves = {{{&walker, &walker, &walker, &walker, &queen}}}, .WavesInterval = 2, .BossPawnId = "td_queen"};
  TowerDefenseManager waves(config, "player2");
  core::GameState board = Board(1);  // three free tiles
  waves.SpawnInitialWave(board);
  // One column has four tiles and the king stands on one, so three of the five enemies are placed.
  // The fourth walker and the queen wait.
  CHECK(board.Pawns.size() == 1 + 3);
  CHECK(waves.SpawnPending(board).empty());
  // The boss is still waiting, and a boss who isn't on the board doesn't count as spawned.
  CHECK(!waves.BossSpawned());
  // The dead give their tiles free, although they stay in the list of pawns.
  for (core::Pawn& pawn : board.GetPlayerPawns("player2")) pawn.IsAlive = false;
  CHECK(Ids(waves.SpawnPending(board)) == "player2_td_walker_4 player2_td_queen_5");
  CHECK(waves.BossSpawned());

  // The initial wave has already moved the count to 1. With an interval of 2 the first resolved
  // turn changes nothing and the second brings the next wave.
  CHECK(waves.CurrentWave == 1);
  waves.OnTurnResolved(board);
  CHECK(waves.CurrentWave == 1);
  waves.OnTurnResolved(board);
  CHECK(waves.CurrentWave == 2);
}

TEST_CASE("on a map enemies start where its other teams do") {
  core::GameState board = Board();
  core::MapDefinition map(8, 4);
  map.SpawnPoints = {{{0, 0}, 0, true}, {{7, 1}, 1, false, 0}, {{7, 2}, 1, true}, {{0, 3}, 3, false, 0}};
  board.Map = map;
  // The point of team 0 is left out. Within team 1 the point flagged true comes before the other,
  // although it is listed later, and team 3 follows.
  CHECK(TowerDefenseManager::GetAvailableSpawnPositions(board) == std::vector<core::Position>{{7, 2}, {7, 1}, {0, 3}});
  board.Pawns.push_back({.Id = "player1_a", .PlayerId = "player1", .Position = {7, 1}});
  // An occupied start is no longer offered.
  CHECK(TowerDefenseManager::GetAvailableSpawnPositions(board).size() == 2);
}

TEST_CASE("the maluses of a level add up with its difficulty") {
  TDLevelSO level;
  level.wavesInterval = 3;
  // A multiplier of 0 counts as not set, that is as 1. The same holds for the second malus, which
  // leaves the costs at 1.5.
  level.playerEnergyCostMultiplier = 0;
  level.difficultyMaluses = {
      {.energyCostMultiplier = 1.5f, .waveBudgetMultiplier = 1.5f, .wavesIntervalDelta = -1},
      {.enemyBuffs = {{}}, .energyCostMultiplier = 0, .waveBudgetMultiplier = 1.5f, .wavesIntervalDelta = -2}};
  struct Case {
    TDDifficulty difficulty;
    int interval, budget;
    std::size_t buffs;
    float costs;
  };
  for (auto [difficulty, interval, budget, buffs, costs] :
       {Case{TDDifficulty::Normal, 3, 3, 0, 1}, Case{TDDifficulty::Hardcore, 2, 5, 0, 1.5f},
        Case{TDDifficulty::Enfer, 1, 7, 1, 1.5f}, Case{TDDifficulty::Impossible, 1, 7, 1, 1.5f}}) {
    TDLevelSettings settings = SettingsOf(level, difficulty);
    CHECK(settings.config.WavesInterval == interval);
    CHECK(settings.config.StartBudget == budget);
    CHECK(settings.config.EnemyBuffs.size() == buffs);
    CHECK(settings.energyCostMultiplier == costs);
  }
  level.startBudget = 100;
  level.difficultyMaluses = {{.waveBudgetMultiplier = 1.1f}, {.waveBudgetMultiplier = 1.1f}};
  // As a float 1.1 is slightly too large, so the product can lie a hair above 121. Plain rounding
  // up could make 122 of it.
  CHECK(SettingsOf(level, TDDifficulty::Enfer).config.StartBudget == 121);

  core::Pawn pawn{.RespawnCost = 3, .EvolutionCostSilver = 4, .EvolutionCostGold = 0};
  ApplyEnergyCostMultiplier(pawn, 1.5f);
  // 3 times 1.5 is 4.5 and becomes 5, while a cost of 0 stays 0.
  CHECK(pawn.RespawnCost == 5);
  CHECK(pawn.EvolutionCostSilver == 6);
  CHECK(pawn.EvolutionCostGold == 0);

  // The second argument allows difficulties up to one step above it: -1 allows the lowest and 0
  // the next. A lower choice is never raised, as the last check shows.
  CHECK(ClampTDDifficulty(TDDifficulty::Impossible, -1) == TDDifficulty::Normal);
  CHECK(ClampTDDifficulty(TDDifficulty::Impossible, 0) == TDDifficulty::Hardcore);
  CHECK(ClampTDDifficulty(TDDifficulty::Normal, 3) == TDDifficulty::Normal);
}

TEST_CASE("how a level ends") {
  TDLevelSO level;
  core::GameState board = Board();
  // The manager is told of its boss by id and the level, further down, by pointer. Both must name
  // the same pawn.
  TowerDefenseManager waves({.ScriptedWaves = {{{&queen}}}, .BossPawnId = "td_queen"}, "player2");
  board.TurnNumber = 14;
  CHECK(OutcomeOf(level, board, waves) == TDLevelOutcome::None);
  board.TurnNumber = 15;
  // The level's default condition is to survive, and by default that is achieved at turn 15.
  CHECK(OutcomeOf(level, board, waves) == TDLevelOutcome::Win);

  level.winCondition = TDWinCondition::KillBoss;
  level.bossPawnSO = &queen;
  CHECK(OutcomeOf(level, board, waves) == TDLevelOutcome::None);  // not there yet
  waves.SpawnInitialWave(board);
  // The boss now stands on the board alive. The win takes both: that she has appeared and that she
  // is dead.
  CHECK(OutcomeOf(level, board, waves) == TDLevelOutcome::None);
  board.FindPawn("player2_td_queen_1")->IsAlive = false;
  CHECK(OutcomeOf(level, board, waves) == TDLevelOutcome::Win);
  board.FindPawn("player1_king")->IsAlive = false;
  // King and boss are both dead, and neither side wins.
  CHECK(OutcomeOf(level, board, waves) == TDLevelOutcome::Draw);
  level.winCondition = TDWinCondition::SurviveNTurns;
  // Turn 15 is reached, but under this condition a dead king is a defeat and not a draw.
  CHECK(OutcomeOf(level, board, waves) == TDLevelOutcome::Lose);
}

TEST_CASE("courses, levels and difficulties have names in every language") {
  TDLevelSO level{.levelId = "l", .displayName = "Le puits", .description = "Tenez."};
  level.difficultyMaluses = {{.label = "Plus vite"}, {}};
  GetServices().text = [](std::string_view key, std::string_view french) {
    return std::string(key) + "|" + std::string(french);
  };
  CHECK(TDCourseSO{.courseId = "c", .displayName = "Route"}.LocalizedName() == "td.course.c.name|Route");
  CHECK(level.LocalizedName() == "td.level.l.name|Le puits");
  CHECK(level.LocalizedDescription() == "td.level.l.desc|Tenez.");
  CHECK(level.LocalizedMalus(0) == "td.level.l.malus0|Plus vite");
  // A malus without a label gives an empty name, without its key being shown.
  CHECK(level.LocalizedMalus(1) == "");
  CHECK(LocalizedDifficulty(TDDifficulty::Enfer) == "code.tdcourseselectpanel.enfer|Enfer");
  // A value outside the enum is named like the highest difficulty.
  CHECK(LocalizedDifficulty(static_cast<TDDifficulty>(7)) == "code.tdcourseselectpanel.impossible|Impossible");
  // The text function is global and would otherwise change the names in later tests.
  GetServices().text = nullptr;
}
