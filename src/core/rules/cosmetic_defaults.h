#pragma once
// The cosmetic items that every player owns from the start.

#include <algorithm>
#include <array>
#include <string_view>

namespace core {

struct CosmeticDefaults {
  static constexpr std::array<std::string_view, 2> KingSkins{"roiApprenti", "princesseApprentie"};
  static constexpr std::array<std::string_view, 12> ChampionSkins{
  // as spelled in the catalogue
      "ClassicWakz",   "ClassicNarkuss", "classicShark", "classicSakor",    "classsicTioo",  "classicJeel",
      "classicJiraya", "classicHuz",     "classicGob",   "lyeGaia_classic", "kyria_classic", "classic_joel"};
  static constexpr std::array<std::string_view, 1> Reraze{"classic"};  // mascots
  static constexpr std::array<std::string_view, 1> Boats{"radeau"};
  static constexpr std::array<std::string_view, 1> Emotes{"0"};
  static constexpr std::array<std::string_view, 1> DefaultEmoteWheel{"0"};

  // No skin, mascot or boat chosen is the default one; no emote is none.
  static bool IsDefaultSkin(std::string_view id) { return id.empty() || Has(KingSkins, id) || Has(ChampionSkins, id); }
  static bool IsDefaultRidoz(std::string_view id) { return id.empty() || Has(Reraze, id); }
  static bool IsDefaultBoat(std::string_view id) { return id.empty() || Has(Boats, id); }
  static bool IsDefaultEmote(std::string_view id) { return Has(Emotes, id); }

 private:
  template <class Ids>
  static bool Has(const Ids& ids, std::string_view id) {
    return std::find(ids.begin(), ids.end(), id) != ids.end();
  }
};

}  // namespace core
