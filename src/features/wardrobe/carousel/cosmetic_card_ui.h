/*
 * Presents one kind of cosmetic as a list of slots, with a name and buttons to equip or buy.
 * PopulateSkins has to come first, as it supplies the items, callbacks and shop that the other
 * methods read.
 */
#pragma once
// A card of the carousel that lists king skins, mascots or boats: one is looked at, and then worn or bought.

#include "engine/skeleton/skeleton_graphic.h"
#include "features/wardrobe/carousel/carousel_card.h"

namespace features {

class CosmeticCardUI : public Component, public ICarouselCard {
 public:
  using Told = std::function<void(const std::string& id)>;

  Ref<Object> skinContent;
  Ref<CarouselSlot> skinSlotTemplate;
  Ref<Button> equipButton;
  Ref<CarouselBuyButtons> buyButtons;
  Ref<Text> itemName;
  // The card only holds this; the popup loads a skeleton into it when _onPreview reports an id.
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
  // Equal while the worn item is being looked at. Previewing changes only the second, equipping
  // copies it into the first.
  std::string _equippedId, _previewedId;
  Told _onPreview, _onEquip;
  CarouselShop _shop;
};

}  // namespace features
