#pragma once
// The carousel's card on which the wheel of emotes is arranged: they are dragged onto its slots and between them, and
// a right click empties one. Every change is stored at once.

#include "features/common.h"
#include "features/wardrobe/carousel/carousel_card.h"
#include "match/companions/wheel/emote_wheel_surface.h"

namespace features {

// The ring of slots on which the editor shows the wheel. Its geometry is measured, so any arrangement will do.
class EmoteWheelPreview : public Component {
 public:
  static constexpr float HighlightScale = 1.08f;
  static constexpr Color MoveHighlight{0, 0.85f, 1, 1}, BorderHighlight{0.2f, 0.5f, 0.9f, 1};

  // By slot.
  std::vector<Ref<Graphic>> moveableParts, borders;
  std::vector<Ref<Picture>> emoteImages;
  FIELDS(EmoteWheelPreview, moveableParts, borders, emoteImages)

  void Prepare(match::EmoteWheelGestures& editor);  // who hears of all clicks and drags on it
  void Show(const std::vector<Ref<Sprite>>& icons);
  int SlotIndexAt(Vec2 pixel) const;  // -1 in the hub and outside the ring
  void HighlightSlot(int slot);       // -1: none
  int Highlighted() const { return _highlighted; }

 private:
  void Measure();

  std::vector<float> _angles;  // degrees
  Vec2 _center;
  float _meanRadius = 0;
  Ref<match::EmoteWheelSurface> _surface;
  int _highlighted = -1;
  Color _restingBorder;
};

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
