/*
 * Turns the authored offers of versus into the enemies that a match can send, taken from the
 * override list or, if that is empty, from the pool.
 */
#include "content/tower_defence/td_versus_so.h"

namespace content {

core::TDSendableEnemy TDSendableEnemySO::ToModel() const {
  core::TDSendableEnemy enemy{
      .DisplayName = displayName, .SendCost = sendCost, .IncomeBonus = incomeBonus, .DispatchValue = dispatchValue};
  // Without a champion the offer keeps its prices and name but has no enemy id.
  if (!pawnSO) return enemy;
  enemy.EnemyId = pawnSO->pawnId;
  if (displayName.empty()) enemy.DisplayName = pawnSO->displayName;
  enemy.Mobility = pawnSO->mobility;
  enemy.DuelScore = pawnSO->duelScore;
  enemy.Class = pawnSO->pawnClass;
  // The spells are read from a throwaway pawn without owner or place.
  enemy.Spells = pawnSO->ToPawnModel({}, {}).Spells;
  return enemy;
}

std::vector<core::TDSendableEnemy> TDVersusSO::BuildEnemyCatalog() const {
  std::vector<core::TDSendableEnemy> catalogue;
  for (const TDSendableEnemySO& enemy : catalogOverride) catalogue.push_back(enemy.ToModel());
  if (!catalogue.empty()) return catalogue;
  // The pool's cost serves as both send cost and dispatch value, and the empty name lets ToModel
  // take the champion's.
  for (const auto& [champion, cost, incomeBonus, unique] : tdEnemyPool)
    if (champion) catalogue.push_back(TDSendableEnemySO{champion, {}, cost, incomeBonus, cost}.ToModel());
  return catalogue;
}

}  // namespace content
