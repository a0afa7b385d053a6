#pragma once
// Lets a test bench dress both sides of an opening. In the game nothing is active, and nothing here changes anything.

#include <optional>

#include "content/cosmetics/emotes.h"
#include "match/versus/player_info.h"

namespace match {

// What is empty stays as the match has it.
struct IntroBenchSide {
  std::string name, sub, kingSkinId, boatId, ridozId, startEmoteId, avatarId, borderId, nameStyleId, plateId;
};

struct IntroBenchConfig {
  IntroBenchSide local, opponent;
};

struct IntroBench {
  static inline std::optional<IntroBenchConfig> Active;
  static inline bool IsSkipped = false;  // for benches and tests of what comes after it: the board is there at once

  static void ApplyToScene();
  static PlayerInfo ApplyVersus(PlayerInfo info, bool isLocal);
  static const content::EmoteSO* StartEmote(bool isLocal);
  static bool Has(std::string_view text) { return !text.empty(); }
  static void ResetStatics();
};

}  // namespace match
