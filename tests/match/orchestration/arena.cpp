/*
 * Runs whole matches without a player's screen. The constructor loads a scene with the board and
 * listens for the end of the match; StartSolo then begins one. Plan adds actions to the current
 * turn, and PlayTurn submits it and runs frames until the next turn is open or the match is over.
 */
#include "match/orchestration/arena.h"

#include <chrono>
#include <thread>

#include "engine/assets/template.h"
#include "match/board/board_renderer.h"
#include "match/board/table.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/solo/game_bootstrapper.h"
#include "match/orchestration/solo/local_turns.h"
#include "match/playback/animation_player.h"

using namespace engine;

Arena::Arena(Turns turns) {
  SetUpMatchAssets();
  world.scenes().Add("Game", [turns](World& built) {
    auto* board = Spawn<match::BoardRenderer>("match/board", &built.Create("Scene"));
    REQUIRE(board);
    if (turns == Turns::Played) built.Create("Animations").Add<match::AnimationPlayer>().boardRenderer = board;
  });
  world.scenes().Add("MainMenu", [](World&) {});
  world.scenes().Load("Game");
  // Load alone is not enough: the scene has to be built before the game is fetched below.
  world.scenes().CarryOut();
  game = &match::GameManager::Instance();
  // The number of plans bounds the search, not the clock: a busy machine plays the same match.
  game->localTurns().opponents = {.timeLimitMs = 10000, .maxEvaluations = 50};
  game->orchestrator.WhileAlive(game->OnGameOverEvent, [this](base::Name id) {
    isOver = true;
    winner = id;
  });
}

void Arena::Frame() {
  world.RunFrame(0.05);
  std::this_thread::sleep_for(std::chrono::microseconds(200));  // others think meanwhile
}

void Arena::Run(float seconds) {
  // Rounds up to whole frames: 0.12 seconds take three.
  for (float time = 0; time < seconds; time += 0.05f) Frame();
}

void Arena::StartSolo() {
  world.Create("Bootstrapper").Add<match::GameBootstrapper>();
  Frame();
  REQUIRE(game->CurrentState());
}

void Arena::Plan(const core::GameAction& action) {
  auto answer = game->planning().AddActionAsync(action);
  REQUIRE(answer.IsDone());
  INFO(answer.Result().ErrorMessage().value_or(""));
  CHECK(answer.Result().Success);
}

void Arena::PlayTurn() {
  // Read before submitting, since the wait below compares against it.
  int turn = game->CurrentState()->TurnNumber;
  REQUIRE(game->planning().SubmitTurn());
  // A higher turn number does not suffice: TurnSubmitted must be cleared too before new actions
  // are planned. isOver ends the wait when no further turn comes.
  RunUntil([&] { return isOver || (game->CurrentState()->TurnNumber > turn && !game->TurnSubmitted); });
}
