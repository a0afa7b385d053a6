#pragma once
// All that champions can say, as screens list it: by champion, the rarest first.

#include <deque>
#include <vector>

#include "content/cosmetics/champion_voice_so.h"

namespace content {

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
