#pragma once
// Random states and plans within the bounds of what is let in from outside: mostly plausible, sometimes absurd.

#include <random>

#include "core/model/action.h"
#include "core/model/game_state.h"

struct RandomMatch {
  explicit RandomMatch(unsigned seed) : random(seed) {}

  core::GameState State();
  std::vector<core::PlayerActions> Plans(const core::GameState& state);

 private:
  int Up(int most) { return std::uniform_int_distribution(0, most)(random); }
  bool OneIn(int count) { return Up(count - 1) == 0; }
  template <class List>
  const auto& Any(const List& list) {
    return list[static_cast<std::size_t>(Up(static_cast<int>(list.size()) - 1))];
  }
  core::Position Tile(const core::GameState& state) { return {Up(state.Width() - 1), Up(state.Height() - 1)}; }
  core::Spell Spell(int index);
  core::StatusEffect Effect(const core::GameState& state);

  std::mt19937 random;
};
