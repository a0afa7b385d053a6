#include "net/account/player_profile.h"

namespace net {

void PlayerProfile::TakeLevel(const ServerMessage& message) {
  _values.Level = std::max(message.level, 1);
  _values.Xp = message.xp;
  _values.XpForNextLevel = message.xpForNextLevel;
}

void PlayerProfile::ReceiveCurrency(int gold, int diamonds) {
  _values.Gold = gold;
  _values.Diamonds = diamonds;
  OnCurrencyReceived.Raise(gold, diamonds);
}

}  // namespace net
