/*
 * Writes level and balances into the cache. The balances raise their event here; for the level the
 * caller uses RaiseXpUpdated.
 */
#include "net/account/player_profile.h"

namespace net {

void PlayerProfile::TakeLevel(int level, int xp, int xpForNextLevel) {
  // A level of 0 becomes 1.
  _values.Level = std::max(level, 1);
  _values.Xp = xp;
  _values.XpForNextLevel = xpForNextLevel;
}

void PlayerProfile::ReceiveCurrency(int gold, int diamonds) {
  _values.Gold = gold;
  _values.Diamonds = diamonds;
  OnCurrencyReceived.Raise(gold, diamonds);
}

}  // namespace net
