#pragma once
// One thing that came out of a chest. It lies face down until it is turned.

#include "content/cosmetics/cosmetic_rarity.h"
#include "features/shop/chests/chest_effects.h"
#include "net/wire/economy_records.h"

namespace features {

class ChestLootCardView : public Component {
 public:
  Ref<Group> group;
  Ref<Object> inner, back, face, well, shine, tag;
  Ref<Graphic> backGlow, wellGlow, dim, flash;
  Ref<Picture> backChest, icon;
  Ref<Text> kindText, nameText, footText, shortText;
  Ref<Object> words;
  FIELDS(ChestLootCardView, group, inner, back, backGlow, backChest, face, well, wellGlow, icon, words, kindText,
         nameText, footText, shortText, shine, tag, dim, flash)

  void Fill(const net::ChestLootInfo& loot, const ChestLook& chest);
  std::optional<content::CosmeticRarity> Rarity() const { return _rarity; }
  bool IsRevealed() const { return _isRevealed; }  // or being turned

  Sequence Turn();
  void ShowFace();  // at once
  void Shorten();   // phones can't show more than the name on small cards

 private:
  void Write(const net::ChestLootInfo& loot);
  Sequence Shine();

  std::optional<content::CosmeticRarity> _rarity;
  bool _isRevealed = false, _isDuplicate = false;
};

}  // namespace features
