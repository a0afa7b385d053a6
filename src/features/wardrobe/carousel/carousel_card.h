#pragma once
// The cards of the cosmetics carousel.

#include <functional>

#include "engine/skeleton/skeleton_graphic.h"
#include "features/owned/cosmetic_entries.h"
#include "features/owned/purchase/price.h"

namespace features {

// The carousel's side of a card.
struct CarouselShop {
  std::function<const core::ShopItemInfo*(const std::string& itemId)> priceLookup;
  std::function<void(const std::string& itemId, std::string_view currency)> onBuy;
};

struct ICarouselCard {
  virtual engine::Transform& Rectangle() const = 0;
  virtual Group* CanvasGroup() const = 0;
  virtual void PreviewItem(const std::string& id) = 0;  // nothing for an empty id

  void SetScale(float scale) const { Rectangle().SetLocalScale(scale); }
  void SetAlpha(float alpha) const;  // at a half or less it takes no pointer

 protected:
  ~ICarouselCard() = default;
};

// An item in a card's list, named by its id.
struct CarouselSlot : Component {
  Ref<Button> button;
  Ref<Picture> skinIcon;
  Ref<Object> isLocked, isDisplayedOne, selectedMark;
  FIELDS(CarouselSlot, button, skinIcon, isLocked, isDisplayedOne, selectedMark)

  void Show(const CosmeticEntry& item);
};

// Shown for an item that the player doesn't own.
class CarouselBuyButtons : public Component {
 public:
  PriceButtons gold, diamonds;
  FIELDS(CarouselBuyButtons, gold, diamonds)

  bool Offer(const std::string& itemId, const CarouselShop& shop);  // false: the shop knows no price
  void BuyWithGold() { Buy(Currency::Gold); }
  void BuyWithDiamonds() { Buy(Currency::Diamonds); }
  OPERATIONS(CarouselBuyButtons, BuyWithGold, BuyWithDiamonds)

 private:
  void Buy(std::string_view currency) const;

  std::string _itemId;
  CarouselShop _shop;
};

const CosmeticEntry* FindEntry(const std::vector<CosmeticEntry>& entries, const std::string& id);

// A card of the carousel that lists king skins, mascots or boats: one is looked at, and then worn or bought.
class CosmeticCardUI : public Component, public ICarouselCard {
 public:
  using Told = std::function<void(const std::string& id)>;

  Ref<Object> skinContent;
  Ref<CarouselSlot> skinSlotTemplate;
  Ref<Button> equipButton;
  Ref<CarouselBuyButtons> buyButtons;
  Ref<Text> itemName;
  Ref<engine::SkeletonGraphic> rig;
  FIELDS(CosmeticCardUI, skinContent, skinSlotTemplate, equipButton, buyButtons, itemName, rig)

  void PopulateSkins(std::vector<CosmeticEntry> items, const std::string& equippedId, Told onPreview, Told onEquip,
                     CarouselShop shop);
  void PreviewItem(const std::string& id) override;
  const std::string& PreviewedId() const { return _previewedId; }
  void Equip();
  OPERATIONS(CosmeticCardUI, Equip)

  engine::Transform& Rectangle() const override { return transform(); }
  Group* CanvasGroup() const override { return object().Get<Group>(); }

 private:
  bool IsOwned(const std::string& id) const;
  void ShowMarks() const;
  void ShowActionButtons() const;

  std::vector<CosmeticEntry> _items;
  std::vector<Ref<CarouselSlot>> _spawnedSlots;
  std::string _equippedId, _previewedId;
  Told _onPreview, _onEquip;
  CarouselShop _shop;
};

}  // namespace features
