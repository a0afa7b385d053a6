#pragma once
// The zones of the floor in which champions stroll.

#include <set>

#include "features/throne_room/walkers/throne_wanderer.h"

namespace features {

// An ellipse of the floor around its object, and those who stroll in it. They are drawn just above its own sprite.
class ChampionWalkableZone : public ThroneNameWriter {
 public:
  using Keys = std::set<std::string>;

  float radiusX = 3, radiusY = 1.5f;
  float diagonalSlopeMin = 0.5f, diagonalSlopeMax = 1;
  bool avoidNorthEastSteps = true;  // in its upper right quarter
  float moveSpeed = 1.2f, pauseMin = 0.6f, pauseMax = 2;
  float legMin = 0.35f, legMax = 0.9f;  // of the way to the edge
  float arriveThreshold = 0.05f;
  Vec2 championHoverBoxOffset{0, 2.2f}, championHoverBoxSize{3, 4.4f};
  float landFallTime = 0.3f;
  Vec2 landBounces{0.24f, 0.08f};  // of the drop's height
  float landSquash = 0.25f;
  FIELDS_AFTER(ThroneNameWriter, ChampionWalkableZone, radiusX, radiusY, diagonalSlopeMin, diagonalSlopeMax,
               avoidNorthEastSteps, moveSpeed, pauseMin, pauseMax, legMin, legMax, arriveThreshold,
               championHoverBoxOffset, championHoverBoxSize, landFallTime, landBounces, landSquash)

  void Configure(Vec2 localRadii, bool avoidNorthEast);

  void AddWanderer(const ThroneGuest& guest);  // anywhere
  int WandererCount() const { return static_cast<int>(_wanderers.size()); }
  ThroneWanderer* Find(const std::string& key) const;
  void KeepOnly(const Keys& keep, Keys& present);  // and not those who are present elsewhere; adds its own
  void ClearWanderers();
  void Adopt(ChampionWalkableZone& from, ThroneWanderer& wanderer);
  void Land(ThroneWanderer& wanderer, Vec2 worldFloor, float dropHeightWorld) const;

  float EllipseDistance(Vec2 world) const;  // below 1: inside
  Vec2 PickDiagonalTarget(Vec2 from) const;
  float RayEllipseMaxDistance(Vec2 origin, Vec2 direction) const;

  void Late() override;
  void Disabled() override { ClearWanderers(); }

 private:
  std::vector<Ref<ThroneWanderer>> _wanderers, _sortScratch;
};

// All zones of the floor together. Every champion walks there once in each skin that the room's owner has, unless he
// stands on a slot in that skin.
struct WalkZoneSpec {
  Vec2 center, radii;  // in the world
  FIELDS(WalkZoneSpec, center, radii)
};

class ThroneWalkZones : public Component {
 public:
  Ref<ChampionWalkableZone> walkableZone;  // the extra ones are copies of it
  std::vector<WalkZoneSpec> extraWalkZones{
      {{-5.3f, -0.3f}, {1.3f, 0.6f}}, {{1.2f, -3.2f}, {1.8f, 0.55f}}, {{6.2f, -0.6f}, {1.3f, 0.6f}}};
  FIELDS(ThroneWalkZones, walkableZone, extraWalkZones)

  static std::vector<ThroneGuest> DesiredCombos(const std::vector<ThroneGuest>& slots);

  const std::vector<Ref<ChampionWalkableZone>>& Zones();  // the main one first
  void Sync(const std::vector<ThroneGuest>& slots);       // those who go on walking are left alone
  void DropWalker(const ThroneGuest& guest, Vec2 floor, float height);  // nothing for one who doesn't walk
  std::vector<Rect> Extents() const;                      // of the main zone only its middle

 private:
  void AddExtraZone(const WalkZoneSpec& spec);

  std::vector<Ref<ChampionWalkableZone>> _zones;
};

}  // namespace features
