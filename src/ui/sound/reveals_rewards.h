#pragma once
// What a component says of itself that shows the player, step by step, what he has won: balances and pips know of it
// already, and would ring for it before he sees it.

#include <algorithm>

#include "engine/objects/world.h"

namespace ui {

struct RevealsRewards {
  virtual bool IsRevealing() const = 0;

  static bool IsUnderWay(const engine::World& world) {
    return std::ranges::any_of(world.All<RevealsRewards>(), &RevealsRewards::IsRevealing);
  }

 protected:
  ~RevealsRewards() = default;
};

}  // namespace ui
