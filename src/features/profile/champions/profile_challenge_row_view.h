#pragma once
// One of a champion's lifelong challenges, and how far the player has come with it.

#include "core/achievements/champion_challenges.h"
#include "features/common.h"
#include "net/wire/profile_records.h"

namespace features {

struct ProfileChallengeRowView : Component {
  static constexpr std::string_view Roman[] = {"I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX", "X"};
  Ref<Picture> icon;
  Ref<Text> nameText, tierText;
  Ref<Text> descText, progressText;  // cards have no room for these
  Ref<Graphic> barFill, tierBackground;
  FIELDS(ProfileChallengeRowView, icon, nameText, tierText, (descText, MayMiss), (progressText, MayMiss), barFill,
         tierBackground)

  void Fill(const core::ChampionChallengeDef& def, std::int64_t value, Ref<Sprite> spellIcon);
  static void FillAll(std::span<const Ref<ProfileChallengeRowView>> rows, const net::ChampionCareer& career);
  static Color TierColor(int tier);
  static Color TierTextColor(int tier);
};

struct ChampionChallengeIcons {
  static Ref<Sprite> Find(std::string_view championId, std::string_view spellId);  // among the champion's spells first
};

std::int64_t EternalOf(const net::ChampionCareer& career, std::string_view counter);

}  // namespace features
