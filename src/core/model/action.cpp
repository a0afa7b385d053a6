/*
 * Picks the actions of given types out of a plan. The lists are copies in planned order, so
 * changing one leaves the plan as it is, and an action of type SendEnemy is in none of them.
 */
#include "core/model/action.h"

namespace core {
namespace {

std::vector<GameAction> Only(const std::vector<GameAction>& actions, std::initializer_list<ActionType> types) {
  std::vector<GameAction> found;
  for (const GameAction& action : actions)
    if (std::ranges::find(types, action.Type) != types.end()) found.push_back(action);
  return found;
}

}  // namespace

std::vector<GameAction> PlayerActions::Movements() const { return Only(Actions, {ActionType::Move}); }
std::vector<GameAction> PlayerActions::Spells() const { return Only(Actions, {ActionType::CastSpell}); }
std::vector<GameAction> PlayerActions::KingActions() const {
  return Only(Actions, {ActionType::Resurrect, ActionType::Evolve});
}

}  // namespace core
