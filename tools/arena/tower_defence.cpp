/*
 * Plays tower defence with computers on all sides and prints each turn to standard output. In a
 * level one board goes round a loop: a plan for the defender, the enemies' answer to that plan,
 * the resolver, then the next waves, until the level has an outcome. In a versus match each active
 * player has a board of his own, and the plans for all boards are resolved together. Both share
 * the same defender and the same picture of a board.
 */
#include <iostream>

#include "arena.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "content/tower_defence/td_level_rules.h"
#include "content/tower_defence/td_versus.h"
#include "core/ai/game_ai.h"
#include "core/planning/local_action_server.h"
#include "core/rules/energy_tiles.h"
#include "core/td/tower_defence_ai.h"

namespace arena {
namespace {

// Plans for the seat "player1" on whatever board comes in, so a board of a versus match is played
// from that seat too. Planner and AI are built anew for each call and carry nothing from one turn
// or board to the next.
core::PlayerActions Defend(const core::GameState& board) {
  core::LocalActionServer planner;
  core::GameAI defender({.timeLimitMs = 2000, .maxEvaluations = 40'000, .humanPlayerId = "player2"});
  return defender.GenerateActions(board, "player1", planner);
}

void Show(const core::GameState& board) {
  std::cout << Draw(board, core::Notation(board)) << "energy " << board.Players[0].Energy << "\n\n";
}

// An empty id takes the first level of the first course that has any.
const content::TDLevelSO& FindLevel(std::string_view levelId) {
  for (const content::TDCourseSO& course : content::Get().courses)
    for (const content::TDLevelSO& level : course.levels)
      if (levelId.empty() || level.levelId == levelId) return level;
  throw std::runtime_error("there is no level " + std::string(levelId));
}

}  // namespace

int PlayLevel(std::string_view levelId, int difficulty) {
  const content::TDLevelSO& level = FindLevel(levelId);
  auto [config, costs, budgets] = content::SettingsOf(level, static_cast<content::TDDifficulty>(difficulty));
  core::GameState board = content::NewTDBoard(level.mapData, CreateTDPlayerTeam(level, content::Get().pawns, costs),
                                              "the defender", config.EnergyStart);
  content::TowerDefenseManager waves(config, "player2");
  core::TowerDefenseAI enemies;
  core::TurnResolver resolver;
  waves.SpawnInitialWave(board);
  auto outcome = content::TDLevelOutcome::None;
  while (outcome == content::TDLevelOutcome::None) {
    // Before the picture and the plan, so that both also see these effects on what was spawned at
    // the end of the last turn.
    core::TurnResolver::EnsurePassiveSpellEffects(board);
    std::cout << level.displayName << ", turn " << board.TurnNumber + 1 << ", wave " << waves.CurrentWave << "\n";
    Show(board);
    core::PlayerActions plan = Defend(board);
    // The enemies are given the defender's plan, so it has to be made first.
    board = resolver.Resolve(board, plan, enemies.GenerateActions(board, "player2", &plan)).NewState;
    // Judged before phase and winner are wiped and before new enemies come, so on the board as the
    // turn left it.
    outcome = content::OutcomeOf(level, board, waves);
    // Only the outcome ends a level, not the phase or winner that a turn leaves on the board. The
    // steps from here on also run after the deciding turn, so the last picture can show what came
    // after it.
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
  const content::TDVersusSO& versus = content::Get().versus;
  content::TDMultiplayerConfig config = content::ConfigOf(versus);
  config.PlayerCount = players;
  config.CreatePlayerTeam = [&](base::Name id) {
    return CreateTDTeam(id, versus.playerPawns, content::Get().pawns, {});
  };
  core::MultiboardGameState match = content::BuildVersus(config, versus.mapData);
  content::TDVersusTurns turns(versus.mapData);
  // The limit ends a match that nobody wins; the last line then says "nobody".
  while (match.Phase != core::GamePhase::Finished && match.TurnNumber < 100) {
    core::PlansByPlayer plans;
    for (const core::TDPlayerState& player : match.ActivePlayers()) {
      // The defence comes first and the computer's versus actions are added behind it, so that
      // each player hands in one plan.
      plans[player.PlayerId] = Defend(*match.Boards.Find(player.PlayerId));
      for (const core::GameAction& send : turns.PlanOfComputer(match, player.PlayerId).Actions)
        plans[player.PlayerId].Actions.push_back(send);
    }
    core::MultiboardTurnResult result = turns.Resolve(match, plans);
    match = *result.NewState;
    std::cout << "turn " << match.TurnNumber << "\n";
    for (const core::TDPlayerState& player : match.Players) {
      core::GameState& board = match.Boards[player.PlayerId];
      std::cout << player.DisplayName
                << (player.IsEliminated ? ", out, place " + std::to_string(player.EliminationOrder) : "") << ", income "
                << player.IncomePerTurn << "\n";
      if (!player.IsEliminated) Show(board);
    }
  }
  std::cout << (match.WinnerId ? match.WinnerId->String() : "nobody") << " wins after " << match.TurnNumber
            << " turns\n";
  return 0;
}

}  // namespace arena
