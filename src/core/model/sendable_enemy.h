#pragma once
// An enemy that tower-defence players can buy and send to the others' boards.

#include <string>

#include "core/model/spell_list.h"

namespace core {

struct TDSendableEnemy {
  base::Name EnemyId;
  std::string DisplayName;
  int SendCost = 0;
  int IncomeBonus = 0;  // for each one sent, every turn until the end of the match
  int DispatchValue = 0;
  int Health = 1;
  int Mobility = 2;
  int DuelScore = 1;
  int ShieldPerTurn = 0;
  int EnergyDropOverride = -1;
  PawnClass Class = PawnClass::Combattant;
  SpellList Spells;
  FIELDS(TDSendableEnemy, EnemyId, DisplayName, SendCost, IncomeBonus, DispatchValue, Health, Mobility, DuelScore,
         ShieldPerTurn, EnergyDropOverride, Class, Spells)
};

}  // namespace core
