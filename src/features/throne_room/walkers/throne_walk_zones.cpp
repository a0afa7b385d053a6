#include "features/throne_room/walkers/throne_walk_zones.h"

#include "base/maths.h"
#include "engine/graphics/sprite_renderer.h"
#include "features/collection/holdings.h"
#include "features/throne_room/throne_room_controller.h"

namespace features {
namespace {

using Zone = Ref<ChampionWalkableZone>;

bool OwnerHas(const content::PawnSO& champion, const content::SkinSO& skin) {
  const ThroneVisit* visit = ThroneRoomController::Visiting();
  if (!visit) return Holdings::CanWear(champion, skin);
  return visit->OwnsChampion(champion.pawnId.String()) &&
         (&skin == champion.DefaultSkin() || visit->OwnsSkin(skin.skinId.String()));
}

}  // namespace

std::vector<ThroneGuest> ThroneWalkZones::DesiredCombos(const std::vector<ThroneGuest>& slots) {
  std::vector<ThroneGuest> wanted;
  for (const content::PawnSO* champion : ThroneLoadout::Champions())
    for (const content::SkinSO& skin : champion->skinAssets) {
      ThroneGuest guest{champion->pawnId.String(), skin.skinId.String()};
      if (OwnerHas(*champion, skin) && !std::ranges::count(slots, guest.Key(), &ThroneGuest::Key))
        wanted.push_back(guest);
    }
  return wanted;
}

const std::vector<Zone>& ThroneWalkZones::Zones() {
  if (!_zones.empty() || !walkableZone) return _zones;
  _zones.push_back(walkableZone);
  for (const WalkZoneSpec& spec : extraWalkZones) AddExtraZone(spec);
  return _zones;
}

void ThroneWalkZones::AddExtraZone(const WalkZoneSpec& spec) {
  Object& main = walkableZone->object();
  Object& copy = *Clone(main, main.Parent(), std::string(main.Name()) + "_Extra" + std::to_string(_zones.size()));
  base::Vec3 mainPlace = main.transform().Position();
  copy.transform().SetPosition({spec.center, mainPlace.z});
  Zone zone = copy.Get<ChampionWalkableZone>();
  zone->Configure(spec.radii / std::max(std::abs(main.transform().Scale().x), 0.0001f), false);
  _zones.push_back(zone);

  // Each zone sorts only its own: one that lies further back must not be drawn over one in front.
  constexpr float ordersPerUnit = 40;
  if (auto* marker = copy.Get<engine::SpriteRenderer>())
    marker->sortingOrder += base::Round((mainPlace.y - spec.center.y) * ordersPerUnit);
}

// Newcomers go where the fewest are, which deals an empty floor out in turns.
void ThroneWalkZones::Sync(const std::vector<ThroneGuest>& slots) {
  if (Zones().empty()) return;
  std::vector<ThroneGuest> wanted = DesiredCombos(slots);
  ChampionWalkableZone::Keys keep, present;
  for (const ThroneGuest& guest : wanted) keep.insert(guest.Key());
  for (Zone zone : _zones) zone->KeepOnly(keep, present);
  for (const ThroneGuest& guest : wanted)
    if (!present.contains(guest.Key()))
      std::ranges::min(_zones, {}, [](Zone zone) { return zone->WandererCount(); })->AddWanderer(guest);
}

void ThroneWalkZones::DropWalker(const ThroneGuest& guest, Vec2 floor, float height) {
  std::string key = guest.Key();
  auto source = std::ranges::find_if(_zones, [&](Zone zone) { return zone->Find(key); });
  if (source == _zones.end()) return;
  ThroneWanderer& wanderer = *(*source)->Find(key);
  Zone target = std::ranges::min(_zones, {}, [&](Zone zone) { return zone->EllipseDistance(floor); });
  target->Adopt(**source, wanderer);
  target->Land(wanderer, floor, height);
}

std::vector<Rect> ThroneWalkZones::Extents() const {
  std::vector<Rect> extents;
  for (auto [center, radii] : extraWalkZones)
    extents.push_back({center.x - radii.x, center.y - radii.y, 2 * radii.x, 2 * radii.y});
  if (!walkableZone) return extents;
  base::Vec3 middle = walkableZone->transform().Position();
  extents.push_back({middle.x, middle.y, 0, 0});
  return extents;
}

}  // namespace features
