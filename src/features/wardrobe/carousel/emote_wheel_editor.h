#pragma once
// The carousel's card on which the wheel of emotes is arranged: they are dragged onto its slots and between them, and
// a right click empties one. Every change is stored at once.

#include "features/wardrobe/carousel/carousel_card.h"
#include "features/wardrobe/carousel/emote_wheel_preview.h"

namespace features {

class EmoteWheelEditor : public match::EmoteWheelGestures, public ICarouselCard {
 public:
  using Event = engine::PointerEvent;

  Ref<Object> scrollContent;
  Ref<CarouselSlot> slotTemplate;
  Ref<EmoteWheelPreview> wheelEmote;
  Ref<Button> equipButton;
  Ref<Text> equipLabel;
  Ref<CarouselBuyButtons> buyButtons;
  FIELDS(EmoteWheelEditor, scrollContent, slotTemplate, wheelEmote, equipButton, equipLabel, buyButtons)

  void Populate(CarouselShop shop);
  void PreviewItem(const std::string& id) override;
  void OnEquipClicked();  // on a full wheel the next click on a slot says where
  OPERATIONS(EmoteWheelEditor, OnEquipClicked)

  engine::Transform& Rectangle() const override { return transform(); }
  Group* CanvasGroup() const override { return object().Get<Group>(); }

  void SurfaceClick(Event& event) override;
  void SurfaceBeginDrag(Event& event) override;
  void MoveGhost(Event& event) override;
  void EndDrag(Event& event) override;

  void Frame() override;
  void Disabled() override { SetActive(_dragGhost, false); }

 private:
  Ref<Sprite> GetIcon(const std::string& id) const;
  int SlotIndexAt(Vec2 pixel) const { return wheelEmote ? wheelEmote->SlotIndexAt(pixel) : -1; }
  void BuildList();
  void Refresh();
  void UpdateActionButtons();
  void OnListItemClicked(const std::string& id);
  void OnWheelSlotClicked(int slot);
  void SetEquipArmed(const std::string& pendingId);  // none: no longer
  void BeginDrag(const std::string& id, int fromSlot, Event& event);
  void Commit();

  std::vector<CosmeticEntry> _emotes;
  EmoteWheel _wheel;
  std::vector<Ref<CarouselSlot>> _listItems;
  CarouselShop _shop;
  std::string _previewedId, _pendingEquipId, _dragEmoteId;
  int _dragSourceSlot = -1;  // -1: the list
  Ref<Picture> _dragGhost;
};

}  // namespace features
