/*
 * Splits the overlay in two: a view with the references and offsets that a prefab supplies, and
 * the hud, which Create adds to the same object to drive it. A selected slot below zero stands for
 * a closed picker, and IsOpen rests on that.
 */
#pragma once
// What lies over the player's own room: tags on king, mascot and boat, badges on empty slots, pips, and the picker.

#include "features/throne_room/editing/throne_slot_picker.h"

namespace features {

struct ThroneRoomHudView : Component {
  Ref<Object> anchorsLayer;
  Ref<Button> kingTag, ridozTag, boatTag;
  Ref<ui::NotificationPip> kingPip, ridozPip, boatPip;
  // Badges and slot pips are both indexed by slot, so their order in the prefab has to be that of
  // the slots.
  std::vector<Ref<Object>> badges;
  std::vector<Ref<ui::NotificationPip>> slotPips;
  Ref<ThroneSlotPicker> panel;
  Ref<Sprite> portalRing, floorShadow;
  // In the world, from the anchors.
  Vec2 kingTagOffset{0, -0.18f}, ridozTagOffset{0, -0.55f}, boatTagOffset{0, -0.62f};
  Vec2 occupiedBadgeOffset{0.36f, -0.04f};
  FIELDS(ThroneRoomHudView, anchorsLayer, kingTag, ridozTag, boatTag, kingPip, ridozPip, boatPip, badges, slotPips,
         panel, portalRing, floorShadow, kingTagOffset, ridozTagOffset, boatTagOffset, occupiedBadgeOffset)
};

class ThroneRoomHud : public Component {
 public:
  static constexpr std::string_view PrefabPath = "UI/ThroneRoomHud";

  static ThroneRoomHud* Create(ThroneRoomController& room);
  ThroneRoomHudView& View() const { return *_v; }

  void OpenPicker(int slot);
  void Close();
  // Without a panel no slot can be selected, so the picker counts as closed.
  int SelectedSlot() const { return _v->panel ? _v->panel->Slot() : -1; }
  bool IsOpen() const { return SelectedSlot() >= 0; }
  void Refresh();  // after every change of the slots

  bool IsOverPanel(Vec2 pixel) const;
  void SetRemoveHighlight(bool on);
  void ClearGhost();

  void Enabled() override { Start(SeeWhoWalksAbout()); }
  void Late() override;

 private:
  // Written by UpdateNewPips and read by Late, which thus needn't ask loadout and tracker every
  // frame.
  struct SlotState {
    bool isEmpty = false;
    int newCount = 0;
  };

  void Init(ThroneRoomHudView& view, ThroneRoomController& room);
  void UpdateNewPips();
  Sequence SeeWhoWalksAbout();
  void KeepSlotsInSight() const;
  void Pin(Part label, Part anchor, Vec2 worldOffset, Vec2 shift = {}) const;

  Ref<ThroneRoomHudView> _v;
  Ref<ThroneRoomController> _room;
  std::array<SlotState, ThroneLoadout::Count> _slots;
};

}  // namespace features
