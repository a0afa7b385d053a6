#pragma once
// Where a player's energy came from and went in the last turn, and what the plan of this one reserves. No amount is
// below 0.

#include "core/model/turn_events.h"
#include "match/common.h"

namespace match {

struct EnergyBreakdown {
  int StartEnergy = 0, EndEnergy = 0;
  int TileIncome = 0, RecoveredFromKills = 0, PassiveIncome = 0;
  int StealGain = 0, StealLoss = 0;
  int SpellCost = 0, EvolveCost = 0, ResurrectCost = 0;
  int TDIncome = 0, TDSendCost = 0;
  int PendingEvolveCost = 0, PendingResurrectCost = 0;
  bool IsTDMultiplayer = false;
  bool HasPreviousTurnData = false;

  // What tower defence against others has beyond the board.
  struct Versus {
    Name userId;  // on its board every player is called "player1"
    core::TurnEvents globalEvents;
    int killBonusEnergy = 0;
  };
  static EnergyBreakdown Compute(Name localPlayerId, int startEnergy, int endEnergy,
                                 const core::TurnEvents& boardEvents, const std::optional<Versus>& versus = {});
  std::string ToTooltipText() const;
};

}  // namespace match
