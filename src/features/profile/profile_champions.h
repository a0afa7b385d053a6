#pragma once
// The champions that profiles show, and their pictures.

#include "content/pawns/pawn_so.h"
#include "features/common.h"

namespace features {

struct ProfileChampions {
  using Champion = content::PawnSO;
  static constexpr std::size_t TeamSize = 5;

  static const Champion* Find(std::string_view id);
  static bool IsHidden(std::string_view id);
  static std::vector<std::string> PlayableChampionIds();
  static std::vector<const Champion*> PlayableFromNames(const std::vector<std::string>& names);  // a team at most
  static int CountChampions(const std::vector<std::string>& unlocked);  // of the playable ones
  static int CountSkins(const std::vector<std::string>& items);         // but those that everybody has

  static std::string NameOf(const std::string& id);  // the id, for one that is unknown
  static Ref<Sprite> Portrait(const Champion& champion);
  // Covers the picture's parent, with the head where cards have it.
  static void ShowSplash(Ref<Picture> picture, const std::string& id, float zoomFactor = 1);
};

}  // namespace features
