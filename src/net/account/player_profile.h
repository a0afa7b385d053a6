#pragma once
// The signed-in player's level, balances and standing, as last heard from the server.

#include <string>

#include "base/event.h"

namespace net {

class PlayerProfile {
 public:
  struct Values {
    int Level = 1;
    int Xp = 0;
    int XpForNextLevel = 0;
    int EloRating = 100;
    int Gold = 0;
    int Diamonds = 0;
    bool IsGuest = false;
    int TermsVersion = -1;  // as accepted; -1 when the server doesn't say
    std::string AgeBracket;
    bool HasSeenOnboarding = false;
    bool IsLoaded = false;  // since the first profile arrived
  };
  const Values& Cached() const { return _values; }

  // For the handlers of the server's messages.
  Values& Edit() { return _values; }
  void TakeLevel(int level, int xp, int xpForNextLevel);
  void ReceiveCurrency(int gold, int diamonds);
  void RaiseXpUpdated() { OnXpUpdated.Raise(_values.Level, _values.Xp, _values.XpForNextLevel); }

  base::Event<int /*gold*/, int /*diamonds*/> OnCurrencyReceived;
  base::Event<int /*level*/, int /*xp*/, int /*xpForNextLevel*/> OnXpUpdated;
  base::Event<bool /*isGuest*/> OnGuestStatusChanged;

 private:
  Values _values;
};

}  // namespace net
