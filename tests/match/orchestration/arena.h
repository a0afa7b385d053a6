#pragma once
// The scene "Game" without a screen: a board, and who runs matches on it.

#include <doctest/doctest.h>

#include <chrono>

#include "engine/objects/world.h"
#include "match/orchestration/game_manager.h"

struct Arena {
  enum class Turns { Skipped, Played };  // whether they are animated
  explicit Arena(Turns turns = Turns::Skipped);

  void Run(float seconds);
  // Until it holds, half a minute at most: the computer's players think in real time.
  template <class Condition>
  void RunUntil(Condition condition) {
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    while (!condition() && std::chrono::steady_clock::now() < end) Frame();
    REQUIRE(condition());
  }
  void StartSolo();
  void Plan(const core::GameAction& action);  // must be accepted
  void PlayTurn();                            // submits the plan and waits for the next one, or for the end

  engine::World world;
  match::GameManager* game;
  bool isOver = false;
  base::Name winner;

 private:
  void Frame();
};
