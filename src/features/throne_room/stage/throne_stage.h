#pragma once
// The hall itself: the places of king, boat, mascot and champions, and who stands on them.

#include <optional>

#include "features/throne_room/stage/throne_figures.h"
#include "features/throne_room/stage/throne_places.h"
#include "features/throne_room/throne_visit.h"
#include "features/throne_room/walkers/throne_walk_zones.h"

namespace features {

struct ThroneLineup {
  std::string kingSkinId, ridozId, boatId;
  std::vector<ThroneGuest> slots;

  static ThroneLineup Of(const ThroneVisit* visit);  // none: the player's own
};

class ThroneStage : public ThroneNameWriter {
 public:
  Ref<Object> kingParent, boatParent, ridozParent;
  std::vector<Ref<Object>> championParents;
  Ref<ThroneWalkZones> walkZones;
  int championNameSortingOffset = 1;
  float ringWorldWidth = 0.85f, slotPickRadius = 0.55f, platformTopMargin = 0.8f;
  FIELDS_AFTER(ThroneNameWriter, ThroneStage, kingParent, boatParent, ridozParent, championParents, walkZones,
               championNameSortingOffset, ringWorldWidth, slotPickRadius, platformTopMargin)

  void Show(const ThroneLineup& lineup);

  // --- slots ---
  Object* SlotTransform(int slot) const;
  static Object* PreviewOf(Part anchor);
  static void SetPreviewVisible(Part anchor, bool visible) { SetActive(PreviewOf(anchor), visible); }
  int NearestSlot(Vec2 floor) const;  // -1: none is near enough
  void SetSlotHover(int slot, bool hover);

  // --- decor, which only the player's own room has ---
  void AddDecor(Ref<Sprite> portalRing);
  void RemoveDecor();
  Object& DecorContainer();  // at the world's scale
  ThroneSlotDecor* Decor(int slot) const;
  void ResetRings(int selectedSlot);

  // --- for the camera ---
  std::optional<Rect> RoomBounds() const;
  std::optional<Rect> PlatformBounds() const;

 private:
  static Object* SpawnPreview(Part anchor, Ref<engine::Template> model, float scale = 1);
  void ShowBoat(const std::string& boatId) const;
  void ShowRidoz(const std::string& ridozId) const;
  void ShowChampion(Object& anchor, const ThroneGuest& guest) const;
  void RefreshSlotDecor(const std::vector<ThroneGuest>& slots);

  Ref<Object> _decorContainer;
  std::vector<Ref<ThroneSlotDecor>> _decors;
  int _hoverSlot = -1;
};

}  // namespace features
