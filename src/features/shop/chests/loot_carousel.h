#pragma once
// The cards of one chest: they fly out into a row, come to the front one by one, and gather in a grid at the end.

#include "features/shop/chests/chest_loot_card_view.h"
#include "ui/identity/rarity_reveal_fx.h"

namespace features {

struct CardPose {
  Vec2 position;
  float scale = 1, alpha = 1, dim = 0;
};

CardPose SlotPose(int index, int front);
CardPose RecapPose(int index, int count, float stageHeight);

class LootCarousel : public Component {
 public:
  Ref<Object> cardsRoot, pipsRoot;
  Ref<ChestLootCardView> cardTemplate;
  Ref<Graphic> pipTemplate;
  FIELDS(LootCarousel, cardsRoot, cardTemplate, pipsRoot, pipTemplate)

  int Count() const { return static_cast<int>(_cards.size()); }
  bool IsAtLast() const { return _index >= Count() - 1; }

  Sequence Deal(std::vector<net::ChestLootInfo> loot, ChestLook chest);  // until the last card has landed
  Sequence RevealCurrent();
  Sequence RevealNext();
  Sequence RevealAll();
  Sequence Gather();
  void StopRarityFx();
  void Clear();

  void Created() override;

 private:
  Sequence Fly(int index, Vec2 from);
  Sequence SlideTo(int front, float seconds);
  CardPose GatheredPose(int index) const;
  std::vector<CardPose> Poses() const;
  void Put(int index, const CardPose& pose);
  void UpdatePips();
  void PlayRarityFx(ChestLootCardView& card);

  std::vector<Ref<ChestLootCardView>> _cards;
  std::vector<Ref<Graphic>> _pips;
  int _index = 0;  // of the card in front
  bool _isGathered = false;
  Ref<ui::RarityRevealFx> _rarityFx;
};

}  // namespace features
