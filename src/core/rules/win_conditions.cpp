/*
 * Decides after a turn whether somebody has won, by one of three rules that CheckWinCondition
 * picks from the game mode. They all rest on HasFallen and leave the turn undecided when their
 * condition is not met. A winner is written to both the state and the result, while the draw flag
 * is set in the state. GoOnUndecided takes the verdict back, in the state alone.
 */
#include "core/rules/win_conditions.h"

#include "core/model/turn_events.h"
#include "core/rules/turn.h"

namespace core {
namespace {

// A player without a king counts as fallen, and so does one whose king has no health left though
// IsAlive is still set.
bool HasFallen(const GameState& state, const Player& player) {
  const Pawn* king = state.GetKing(player.Id);
  return !king || !king->IsAlive || king->Health < 1;
}

void DeclareWinner(Turn& turn, base::Name playerId) { turn.state.WinnerId = turn.result.WinnerId = playerId; }

void DeclareDraw(Turn& turn) {
  turn.state.WinnerId.reset();
  turn.result.WinnerId.reset();
  turn.state.IsDraw = true;
}

void CheckKings(Turn& turn) {
  const GameState& state = turn.state;
  const Player* survivor = nullptr;
  bool hasAnyFallen = false;
  for (const Player& player : state.Players) {
    if (HasFallen(state, player)) hasAnyFallen = true;
    else if (!survivor) survivor = &player;
  }
  if (!hasAnyFallen) return;
  if (survivor) DeclareWinner(turn, survivor->Id);
  else DeclareDraw(turn);
}

// Players knocked out in the same turn take their places in player order, the earlier one the worse.
void CheckLastPlayerStanding(Turn& turn) {
  GameState& state = turn.state;
  for (Player& player : state.Players) {
    if (player.IsEliminated || !HasFallen(state, player)) continue;
    // The flag must be set before the placement is computed, because the count of active players
    // is to leave this player out. If two of four fall together, the first gets 3 + 1 = 4 and the
    // second 2 + 1 = 3.
    player.IsEliminated = true;
    for (Pawn& pawn : state.GetPlayerPawns(player.Id)) pawn.IsAlive = false;
    turn.Emit([&] { return EliminationEvent{.PlayerId = player.Id, .Placement = state.ActivePlayerCount() + 1}; });
  }
  int active = state.ActivePlayerCount();
  if (active == 0) DeclareDraw(turn);
  if (active == 1) DeclareWinner(turn, std::ranges::find(state.Players, false, &Player::IsEliminated)->Id);
}

void CheckTeams(Turn& turn) {
  GameState& state = turn.state;
  // A team is dead when every one of its members has fallen; players of other teams count as
  // fulfilled in the test.
  auto isDead = [&state](int team) {
    return std::ranges::all_of(state.Players,
                               [&](const Player& player) { return player.TeamId != team || HasFallen(state, player); });
  };
  const Player* survivor = nullptr;  // the first player of the first team that lives
  bool isAnyDead = false;
  for (const Player& player : state.Players) {
    // A negative number means no team, so such players neither lose nor win here.
    if (player.TeamId < 0) continue;
    if (isDead(player.TeamId)) isAnyDead = true;
    else if (!survivor) survivor = &player;
  }
  if (!isAnyDead) return;
  if (!survivor) return DeclareDraw(turn);
  state.WinnerTeamId = survivor->TeamId;
  // The winner stands for the team and may have fallen: if player 1 is down but the partner lives,
  // player 1 is still the one named.
  DeclareWinner(turn, survivor->Id);
}

}  // namespace

void CheckWinCondition(Turn& turn) {
  switch (turn.state.Mode) {
    case GameMode::FFA3:
    case GameMode::FFA4: return CheckLastPlayerStanding(turn);
    case GameMode::Teams2v2: return CheckTeams(turn);
    default: return CheckKings(turn);
  }
}

// Players stay eliminated and pawns stay dead; just the verdict and the phase are set back.
void GoOnUndecided(GameState& state) {
  state.WinnerId.reset();
  state.WinnerTeamId = -1;
  state.IsDraw = false;
  state.Phase = GamePhase::Preparation;
}

}  // namespace core
