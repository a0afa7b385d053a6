#pragma once
// All that champions can say, as screens list it: by champion, the rarest first.

#include <deque>
#include <string>
#include <vector>

#include "content/cosmetics/cosmetic_rarity.h"
#include "content/services.h"

namespace content {

// One line that a champion can say.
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

struct ChampionVoiceCatalog {
  using Voices = std::vector<const ChampionVoiceSO*>;
  static constexpr std::string_view ItemType = "VOICE";

  static const Voices& All();
  static bool IsVoiceId(std::string_view id) { return id.starts_with(ChampionVoiceSO::Prefix); }
  static const ChampionVoiceSO* Get(std::string_view id);
  static Voices ForPawn(base::Name pawnId);
  static std::string NameOf(const ChampionVoiceSO* voice);
  static std::string NameOf(std::string_view id) { return NameOf(Get(id)); }

  static Voices InDisplayOrder(const std::deque<ChampionVoiceSO>& voices);  // without those that lack champion or kind
};

}  // namespace content
