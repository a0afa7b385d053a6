#pragma once
// One line that a champion can say.

#include <string>

#include "content/cosmetics/cosmetic_rarity.h"
#include "content/services.h"

namespace content {

struct ChampionVoiceSO {
  static constexpr std::string_view Prefix = "voice_";

  base::Name pawnId;
  std::string kind;
  std::string frenchName;
  ClipId clip;
  float volume = 1;
  CosmeticRarity rarity = CosmeticRarity::Common;
  bool tournament = false;   // won there; so is the next one
  bool killTheKing = false;
  FIELDS(ChampionVoiceSO, pawnId, kind, frenchName, clip, volume, rarity, tournament, killTheKing)

  std::string Id() const { return std::string(Prefix) + pawnId.String() + "_" + kind; }
  bool Exclusive() const { return tournament || killTheKing; }
  float Duration() const { return SecondsOf(clip); }
};

}  // namespace content
