/*
 * Ties menu, stage, HUD and camera together in one component. Code that wants to open a room looks
 * it up with FindInScene, while code that reacts to the room on show goes through Active by way of
 * Own or Visiting. The public calls for entering lead through Open to the private enter and exit
 * pair, which sets and clears Active, _visit and _inThroneRoom together.
 */
#pragma once
// The throne room, which lies over the main menu: the player's own, which he arranges, or that of somebody he visits.
//
//   if (auto* room = ThroneRoomController::FindInScene()) room->VisitThroneRoom(ThroneVisit::Of(profile));

#include <memory>

#include "features/collection/champion_collection_panel.h"
#include "features/owned/cosmetic_entries.h"
#include "features/throne_room/throne_visit.h"
#include "features/throne_room/view/throne_menu_cover.h"
#include "menu/shell/navigation/menu_navigator.h"

namespace features {

class ThroneDragController;
class ThroneRoomHud;
class ThroneRoomZoom;
class ThroneStage;

class ThroneRoomController : public Component, public ThroneRoomReturn {
 public:
  using Visit = ThroneVisit;
  static constexpr std::string_view CastleObjectName = "Palace", BackLabelCollection = "Collection";

  // Must be set: EnterRoomInternal refuses to open without it, and Stage dereferences it.
  Ref<ThroneStage> salleDuTroneRoot;
  Vec2 castlePipOffset{30, 70};
  static std::span<const base::Field> DescribedFields();

  static ThroneRoomController* FindInScene();
  static inline Ref<ThroneRoomController> Active;  // whose room is shown
  // Null both when no room is shown and during a visit, so one check is enough before changing
  // anything.
  static ThroneRoomController* Own() { return Active && !Active->IsVisiting() ? Active.Get() : nullptr; }
  // The pointer is borrowed from _visit and must not be kept beyond the room's exit.
  static const Visit* Visiting() { return Active ? Active->_visit.get() : nullptr; }
  static std::string BackLabelRoom();

  // --- coming and going ---
  void EnterThroneRoom();
  void VisitThroneRoom(Visit visit);
  void EnterAndOpenCosmetic(CosmeticType type, const std::string& itemId);
  void ExitThroneRoom();
  bool IsVisiting() const { return _visit != nullptr; }

  // --- arranging ---
  void OpenCosmetic(CosmeticType type);
  void OpenChampionSlot(int slotIndex);
  void OpenCollectionForSlot(int slotIndex, base::Name pawnId = {});  // none: who stands there
  void OpenCollectionForChampion(int slotIndex, base::Name pawnId);
  void ReturnFromCollection() override;
  void RefreshAllPreviews();
  void SetSlotHover(int slot, bool hover);
  void ResetRings();

  ThroneStage& Stage() const;
  ThroneRoomHud* Hud() const;                    // neither during a visit
  ThroneDragController* DragController() const;

  void Created() override;
  void Started() override;

 private:
  std::string OwnLabel() const;
  void Open(std::shared_ptr<const Visit> visit);
  void EnterRoomInternal(std::shared_ptr<const Visit> visit);
  void ExitRoomInternal();
  bool HandleBack();
  void FollowBelongings();
  void SetupInteractiveRoom();
  void TeardownInteractiveRoom();
  void FrameRoom();
  void ShowCollection(bool isShown);

  // Null for the own room and also when no room is open. The navigator's callbacks share it.
  std::shared_ptr<const Visit> _visit;
  // _isFramed tells whether the last FrameRoom found the stage visible and could measure it.
  bool _inThroneRoom = false, _collectionOpen = false, _isFramed = false;
  ThroneMenuCover _menu;
  Ref<ThroneRoomHud> _hud;
  Ref<Object> _visitCard;
};

}  // namespace features
