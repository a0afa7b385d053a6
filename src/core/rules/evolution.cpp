/*
 * Carries out the planned evolutions one after another, taking the price from the purse of the
 * pawn's player and raising the pawn by one level.
 */
#include "core/model/turn_events.h"
#include "core/rules/turn.h"

namespace core {

void ExecuteEvolveActions(Turn& turn) {
  for (const GameAction& action : turn.Planned(ActionType::Evolve)) {
    Pawn* pawn = turn.state.FindLivingPawn(action.TargetPawnId.value_or(action.PawnId));
    Player* player = pawn ? turn.state.GetPlayer(pawn->PlayerId) : nullptr;
    // Gold is the top level, so the + 1 below stays in range.
    if (!player || pawn->Level >= EvolutionLevel::Gold) continue;
    int cost = pawn->NextEvolutionCost();
    // Read anew for each action: with 5 energy and two evolutions at 3, the second is skipped.
    if (player->Energy < cost) continue;

    player->Energy -= cost;
    pawn->SetStartingLevel(static_cast<EvolutionLevel>(static_cast<int>(pawn->Level) + 1));  // as if it began there
    turn.Emit(
        [&] { return EvolveEvent{.PawnId = pawn->Id, .NewLevel = static_cast<int>(pawn->Level), .EnergyCost = cost}; });
  }
}

}  // namespace core
