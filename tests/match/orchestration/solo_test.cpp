/*
 * Plays solo matches from start to end, with the opponent's plans made by the computer, scripted,
 * or switched off. An order goes through planning, which accepts or refuses it; submitting closes
 * the plan, the turn is resolved and perhaps animated, and then the state moves on and planning
 * opens again. DisableAI keeps the other side still where a case depends on exact positions.
 */
#include "content/catalogues.h"
#include "core/ai/game_ai.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/arena.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/solo/game_bootstrapper.h"
#include "match/orchestration/solo/local_turns.h"
#include "match/orchestration/solo/staged_match.h"

using namespace match;

namespace {

// Plans as the computer would, through the same planner as a player.
void PlanTurn(Arena& arena) {
  // The roles are swapped: the planner acts for player1 and takes player2 for the human. Its
  // orders go into the game's action server, and 50 evaluations or ten seconds bound the search.
  core::GameAI player({.timeLimitMs = 10000, .maxEvaluations = 50, .humanPlayerId = "player2"});
  player.GenerateActions(*arena.game->CurrentState(), "player1", *arena.game->actionServer);
}

}  // namespace

TEST_CASE("a match against the computer goes on until a king falls") {
  Arena arena;
  arena.StartSolo();
  // Held through the whole match and read again at the end, so the game has to keep the same state
  // object from turn to turn.
  const GameState& state = *arena.game->CurrentState();
  CHECK(state.Players.size() == 2);
  CHECK(state.Pawns.size() == 12);
  CHECK(state.GetPlayer("player1")->Energy == 50);
  CHECK(state.EnergyPickups.size() == 4);
  // The limit of 80 turns makes a match that never ends fail at the check below instead of running
  // on.
  for (int turn = 0; turn < 80 && !arena.isOver; ++turn) {
    PlanTurn(arena);
    arena.PlayTurn();
  }
  REQUIRE(arena.isOver);
  const Pawn* king = state.GetKing("player1");
  const Pawn* enemy = state.GetKing("player2");
  // Both kings may fall in the same turn. The inner parentheses are needed because doctest can't
  // take an "||" apart.
  CHECK((!king->IsAlive || !enemy->IsAlive));
  CHECK_FALSE(arena.game->IsResolving);
}

TEST_CASE("a match of its own kind names its winner while both kings stand") {
  // Resolves turns like a solo match but decides the winner itself. Judge gets the result while it
  // can still be changed, and the winner written there ends the match. The first turn played does
  // not lead to turn number 2, the second does. Declared before the arena, the flow also outlives
  // it.
  struct TwoTurns : MatchFlow {
    TwoTurns() : MatchFlow(KindOf(GameMode::Solo)) {}
    void ResolveTurn() override { GameManager::Instance().localTurns().Begin(); }
    void Judge(core::TurnResult& result) override {
      if (result.NewState.TurnNumber == 2) result.WinnerId = "player2";
    }
  } flow;
  Arena arena;
  arena.StartSolo();
  arena.game->Run(flow);
  arena.PlayTurn();
  CHECK_FALSE(arena.isOver);
  arena.PlayTurn();
  CHECK(arena.isOver);
  CHECK(arena.winner == "player2");
}

TEST_CASE("turns are played on the board before their state counts") {
  Arena arena(Arena::Turns::Played);
  arena.StartSolo();
  arena.game->DisableAI = true;
  auto shark = [&arena] { return arena.game->CurrentState()->RequirePawn("player1_shark_2").Position; };
  Position from = shark(), to{from.X, from.Y + 1};
  arena.Plan({.PawnId = "player1_shark_2", .TargetPosition = to});
  REQUIRE(arena.game->planning().SubmitTurn());
  arena.RunUntil([&] { return arena.game->IsResolving; });
  // While the turn is being shown the state is still the old one. It has changed by the time
  // planning opens again.
  CHECK(shark() == from);
  arena.RunUntil([&] { return !arena.game->TurnSubmitted; });
  CHECK(shark() == to);
  CHECK(arena.game->PendingActions().empty());
  CHECK(engine::TimeScale() == 1);
}

TEST_CASE("an enemy that the player can't see goes on where it stands") {
  Arena arena;
  arena.StartSolo();
  arena.game->DisableAI = true;
  // Gives the pawn in the game's own state, open to changes, and looks it up anew at each call.
  auto shark = [&arena]() -> core::Pawn& { return arena.game->State()->RequirePawn("player2_shark_2"); };
  shark().StatusEffects.push_back({.Type = core::StatusEffectType::Invisibility, .RemainingTurns = 2});
  Position place = shark().Position;
  int turns = 0;
  // A hidden enemy has no position in the state. The loop plays until it has one again and fails
  // at the fourth hidden turn.
  for (arena.PlayTurn(); shark().Position.IsNone(); arena.PlayTurn()) REQUIRE(++turns < 4);
  CHECK(turns > 0);
  // With the computer switched off the enemy made no move, so it must reappear on the tile where
  // it vanished.
  CHECK(shark().Position == place);
}

TEST_CASE("planning is refused when it is not the time for it") {
  Arena arena;
  arena.StartSolo();
  TurnPlanning& planning = arena.game->planning();
  const core::GameAction move{.PawnId = "player1_shark_2", .TargetPosition = {0, 0}};
  // Turn 7 is not the current one, so the order is refused whatever it asks for.
  CHECK(planning.AddActionAsync(move, 7).Result().ErrorMessage() == "Action is for a different turn");
  planning.maxActingPawns = 1;
  Position beside = arena.game->CurrentState()->RequirePawn("player1_tioo_3").Position;
  arena.Plan({.PawnId = "player1_tioo_3", .TargetPosition = {beside.X, beside.Y + 1}});
  CHECK_FALSE(planning.AddActionAsync(move).Result().Success);
  // The refused move must leave no trace in the count: only Tioo's remains.
  CHECK(planning.PendingMoveCount() == 1);
  REQUIRE(planning.SubmitTurn());
  CHECK_FALSE(planning.SubmitTurn());
  CHECK(planning.AddActionAsync(move).Result().ErrorMessage() == "Turn already submitted");
  CHECK_FALSE(planning.RemoveActionsForPawnAsync("player1_tioo_3").Result().Success);  // the opponents answer this plan
}

TEST_CASE("lessons write both plans, and leave the opponents as they were") {
  Arena arena;
  arena.StartSolo();
  GameState state = *arena.game->CurrentState();
  arena.game->staged().StartLessonMatch(state, nullptr);
  // Started twice on purpose: the return to the menu must bring back the setting from before the
  // first lesson, not the one that the first lesson made.
  arena.game->staged().StartLessonMatch(state, nullptr);
  Position enemy = state.RequirePawn("player2_shark_2").Position, to{enemy.X, enemy.Y - 1};
  // The plan is filed under the player's id and takes the place of one by the computer.
  arena.game->ScriptedSoloActions["player2"] = {"player2", {{.PawnId = "player2_shark_2", .TargetPosition = to}}};
  arena.PlayTurn();
  CHECK(arena.game->CurrentState()->RequirePawn("player2_shark_2").Position == to);
  arena.game->ReturnToMainMenu();
  CHECK_FALSE(arena.game->DisableAI);
  CHECK_FALSE(arena.game->CurrentState());
}

TEST_CASE("an energy tile that is blown up is gone from the ground, until the next match") {
  Arena arena;
  arena.StartSolo();
  arena.game->DisableAI = true;
  // A copy from before the explosion, needed again to compare with the ground after the restart.
  std::vector<Position> tiles = arena.game->mapManager->GetEnergySpawnPositions();
  Pawn& bomber = arena.game->State()->RequirePawn("player1_shark_2");
  // Replaces the whole pawn, its id included, so the order below reads the id from the bomber
  // instead of using the shark's.
  bomber = *content::Get().pawns.CreatePawn("gobgg", "player1", tiles.front());
  bomber.SetStartingLevel(EvolutionLevel::Gold);
  arena.Plan({.Type = core::ActionType::CastSpell, .PawnId = bomber.Id, .TargetPosition = tiles[0], .SpellId = "boom"});
  arena.PlayTurn();
  // The boom counts down first, so the tiles are gone only after a second turn.
  arena.PlayTurn();
  std::vector<Position> standing = arena.game->CurrentState()->Map->EnergySpawnLocations;
  REQUIRE(standing.size() < tiles.size());
  // The ground and the state each know the tiles, and the two must agree after the loss.
  CHECK(arena.game->mapManager->GetEnergySpawnPositions() == standing);

  arena.world.Find<GameBootstrapper>()->Restart();
  CHECK(arena.game->mapManager->GetEnergySpawnPositions() == tiles);
  CHECK(arena.game->CurrentState()->EnergyPickups.size() == tiles.size());
}
