/*
 * Fills a plan with purchases for one player, mostly the cheapest, until what is left of half the
 * player's energy no longer pays for one; the energy itself is not touched here. A player who is
 * out or has no board gets an empty plan.
 */
#include "core/td/td_send_ai.h"

namespace core {

PlayerActions TDSendAI::GenerateSendActions(const MultiboardGameState& state, base::Name playerId) {
  constexpr float thriftiness = 0.7f;  // how often the cheapest enemy is good enough
  PlayerActions plan{playerId, {}};
  const TDPlayerState* player = state.GetPlayerState(playerId);
  const GameState* board = state.Boards.Find(playerId);
  const Player* owner = board ? board->GetPlayer("player1") : nullptr;
  if (!player || player->IsEliminated || !owner || state.EnemyCatalog.empty()) return plan;

  std::vector<const TDSendableEnemy*> enemies;
  for (const TDSendableEnemy& enemy : state.EnemyCatalog) enemies.push_back(&enemy);
  std::ranges::stable_sort(enemies, {}, &TDSendableEnemy::SendCost);
  int budget = owner->Energy / 2;
  while (budget >= enemies[0]->SendCost) {
    // With costs 2, 3 and 5 and a budget of 4, two enemies are affordable, so the random choice is
    // among the first two.
    auto affordable = std::ranges::upper_bound(enemies, budget, {}, &TDSendableEnemy::SendCost) - enemies.begin();
    int choice = _random.Real() < thriftiness ? 0 : _random.Below(static_cast<int>(affordable));
    budget -= std::max(1, enemies[choice]->SendCost);  // even free enemies come to an end
    plan.Actions.push_back({.Type = ActionType::SendEnemy, .PawnId = playerId, .SpellId = enemies[choice]->EnemyId});
  }
  return plan;
}

}  // namespace core
