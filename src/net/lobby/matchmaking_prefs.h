#pragma once
// What the player chose for the search for a match.

#include "base/storage.h"

namespace net {

struct MatchmakingPrefs {
  static constexpr std::string_view AllowBotKey = "Quenvale.AllowBotMatch";

  static bool AllowBot(base::Storage& settings = base::StoredSettings()) { return settings.Int(AllowBotKey, 1) == 1; }
  static void SetAllowBot(bool allows) {
    base::StoredSettings().SetInt(AllowBotKey, allows ? 1 : 0);
    base::StoredSettings().Flush();
  }
};

}  // namespace net
