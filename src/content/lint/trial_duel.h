#pragma once
// Duels that nobody watches: to try out champions, rules and opponents.

#include "base/random.h"
#include "core/model/action.h"
#include "core/model/turn_result.h"

namespace content {

using LineUp = std::vector<base::Name>;
using LineUps = std::array<LineUp, 2>;
using Opponent = std::function<core::PlayerActions(const core::GameState&, base::Name playerId)>;

LineUp Starters();
LineUps MixedLineUps(base::Random& random);  // no champion on both sides

std::vector<core::Pawn> MakeTeam(base::Name playerId, const LineUp& champions);  // with its king
core::GameState NewDuel(const LineUps& sides);

Opponent SimpleOpponent(base::Random random);

struct DuelOutcome {
  int winner = -1;  // the seat; none for a duel that did not end
  int turns = 0;
};
using TurnWatcher = std::function<void(const core::GameState& before, const core::TurnResult&)>;
DuelOutcome PlayDuel(core::GameState state, const std::array<Opponent, 2>& opponents, const TurnWatcher& watch = {});

struct Balance {
  struct Score {
    int played = 0, won = 0;
    int Percent() const { return played ? 100 * won / played : 0; }
  };
  std::map<std::string, Score> champions;
  int endless = 0;
};
// Of so many duels with mixed line-ups; always the same ones.
Balance MeasureBalance(int duels, const Opponent& opponent);

}  // namespace content
