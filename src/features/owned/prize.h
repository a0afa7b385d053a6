#pragma once
// What a player has won, and the card on which every window of rewards shows it: shop/prize.xml.

#include "content/cosmetics/cosmetic_rarity.h"
#include "engine/ui/group.h"
#include "features/common.h"

namespace features {

struct Prize {
  Ref<Sprite> icon;
  std::string value, label;  // how much, or its name; and what kind of thing it is
  Color tone;
  std::optional<content::CosmeticRarity> rarity;

  static Prize Gold(std::string value);
  static Prize Diamonds(std::string value);
  static Prize Xp(std::string value);
  static Prize Chest(std::string_view id, int count = 1);
  static Prize Item(std::string_view id);
};

struct PrizeCard : Component {
  Ref<Group> group;
  Ref<Picture> band, light, icon;
  Ref<Text> value, label;
  FIELDS(PrizeCard, group, band, light, icon, value, label)

  void Show(const Prize& prize);
};

}  // namespace features
