#pragma once
// All zones of the floor together. Every champion walks there once in each skin that the room's owner has, unless he
// stands on a slot in that skin.

#include "features/throne_room/walkers/champion_walkable_zone.h"

namespace features {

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
