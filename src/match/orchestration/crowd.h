#pragma once
// Who watches from beside the board. They are found in the world; there may be none, or several groups.

#include "engine/objects/world.h"
#include "match/common.h"

namespace match {

struct Crowd : Component {
  virtual void StartIdling() {}  // while the player thinks
  virtual void StopIdling() {}
  virtual void Cheer(float /*happyShare*/) {}
  virtual void Mourn(int /*turnsRemaining*/, int /*turnLimit*/) {}
};

template <class... Args>
void TellCrowds(const Component& orchestrator, void (Crowd::*reaction)(Args...), Args... args) {
  for (Crowd* crowd : orchestrator.world().All<Crowd>()) (crowd->*reaction)(args...);
}

}  // namespace match
