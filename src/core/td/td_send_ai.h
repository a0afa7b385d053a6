#pragma once
// Buys enemies for computer players of tower-defence versus, with up to half of their energy.

#include "base/random.h"
#include "core/model/action.h"
#include "core/model/multiboard_state.h"

namespace core {

class TDSendAI {
 public:
  explicit TDSendAI(base::Random random = base::Random()) : _random(random) {}
  PlayerActions GenerateSendActions(const MultiboardGameState& state, base::Name playerId);

 private:
  base::Random _random;
};

}  // namespace core
