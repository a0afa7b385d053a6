/*
 * Spreads the champions that stand in no slot over one or more walking zones. Zones builds the
 * list once, from the main zone and its configured copies, and Sync then matches the wanderers to
 * what the room's owner has. DropWalker moves one to the zone nearest to where it was let go. The
 * zone's own methods do the placing, sorting and ellipse sums on which both rely.
 */
#include "features/throne_room/walkers/throne_walk_zones.h"

#include "base/maths.h"
#include "base/random.h"
#include "engine/graphics/box_collider.h"
#include "engine/graphics/sprite_renderer.h"
#include "features/owned/holdings.h"
#include "features/parts.h"
#include "features/throne_room/throne_room_controller.h"

namespace features {
namespace {

using Zone = Ref<ChampionWalkableZone>;

// In a visited room the profile decides, otherwise the player's own holdings. The default skin
// comes with the champion and is recognised by its address, so the profile need not list it.
bool OwnerHas(const content::PawnSO& champion, const content::SkinSO& skin) {
  const ThroneVisit* visit = ThroneRoomController::Visiting();
  if (!visit) return Holdings::CanWear(champion, skin);
  return visit->OwnsChampion(champion.pawnId.String()) &&
         (&skin == champion.DefaultSkin() || visit->OwnsSkin(skin.skinId.String()));
}

}  // namespace

void ChampionWalkableZone::Configure(Vec2 localRadii, bool avoidNorthEast) {
  // Local units, before the zone's own scale. The lower bound keeps a floor to stand on even if a
  // radius is given as zero or less.
  radiusX = std::max(localRadii.x, 0.05f);
  radiusY = std::max(localRadii.y, 0.05f);
  avoidNorthEastSteps = avoidNorthEast;
}

// --- who walks --------------------------------------------------------------------------------------

void ChampionWalkableZone::AddWanderer(const ThroneGuest& guest) {
  Object& walker = object().AddChild("Wander_" + guest.pawnId + "_" + guest.skinId);
  SetPosition(walker, base::SharedRandom().InDisc() * Vec2{radiusX, radiusY});
  auto& box = walker.Add<engine::BoxCollider>();
  // The box takes the place and size for hovering over a champion, as a trigger.
  box.isTrigger = true;
  box.offset = championHoverBoxOffset;
  box.size = championHoverBoxSize;

  auto& wanderer = walker.Add<ThroneWanderer>();
  wanderer.Init(guest, AttachChampionName(walker, guest.Champion(), walker));
  _wanderers.emplace_back(wanderer);
  wanderer.Walk();
}

ThroneWanderer* ChampionWalkableZone::Find(const std::string& key) const {
  // Refs that have gone empty are passed over, so their keys are not asked for. Null means that
  // this zone does not hold the key.
  auto found = std::ranges::find_if(_wanderers, [&](Ref<ThroneWanderer> one) { return one && one->Key() == key; });
  return found == _wanderers.end() ? nullptr : found->Get();
}

void ChampionWalkableZone::KeepOnly(const Keys& keep, Keys& present) {
  // The order of the two tests matters: the key is inserted only after keep has accepted it, so
  // present ends up with the keys that really walk. Sync passes the same present from zone to
  // zone, which also removes a double held by a later zone.
  for (auto one = _wanderers.rbegin(); one != _wanderers.rend(); ++one)
    if (*one && !(keep.contains((*one)->Key()) && present.insert((*one)->Key()).second)) Destroy(*one);
  std::erase_if(_wanderers, [](Ref<ThroneWanderer> one) { return !one; });
}

void ChampionWalkableZone::ClearWanderers() { DestroyAll(_wanderers); }

void ChampionWalkableZone::Adopt(ChampionWalkableZone& from, ThroneWanderer& wanderer) {
  if (&from == this) return;
  // Taken out of the old list first, so that two zones never sort or count the same wanderer.
  // Keeping its world place avoids a jump when the parent changes.
  std::erase(from._wanderers, Ref(&wanderer));
  wanderer.object().SetParent(&object(), Object::Keep::World);
  _wanderers.emplace_back(wanderer);
  wanderer.Walk();
}

void ChampionWalkableZone::Land(ThroneWanderer& wanderer, Vec2 worldFloor, float dropHeightWorld) const {
  constexpr float outermost = 0.95f;
  float distance = EllipseDistance(worldFloor);
  // The local origin is the centre, so scaling the point scales its distance alike: 0.95 / 1.9 is
  // 0.5. A point within 0.95 stays where it was let go.
  SetPosition(wanderer, transform().FromWorld(worldFloor).Flat() * (distance > outermost ? outermost / distance : 1));
  // The height is turned into the wanderer's own units: 3 at a scale of 0.5 becomes 6. The sign is
  // dropped because a mirrored scale must not turn the fall round.
  wanderer.Land(dropHeightWorld / std::max(std::abs(wanderer.transform().Scale().y), 0.0001f));
}

// Who stands further back is drawn first.
void ChampionWalkableZone::Late() {
  const auto* marker = object().Get<engine::SpriteRenderer>();
  if (!marker) return;
  _sortScratch.clear();
  for (Ref<ThroneWanderer> one : _wanderers)
    if (one) _sortScratch.push_back(one);
  // A greater y is further back and comes first, so it gets the lower order and is covered by
  // those in front.
  std::ranges::sort(_sortScratch, std::greater(), [](auto one) { return one->transform().LocalPosition().y; });
  int order = marker->sortingOrder;
  for (Ref<ThroneWanderer> one : _sortScratch) one->SetOrder(++order, marker->sortingOrder);
}

// --- the ellipse ------------------------------------------------------------------------------------

float ChampionWalkableZone::EllipseDistance(Vec2 world) const {
  base::Vec3 local = transform().FromWorld(world);
  // With radii 4 and 2, the local point (2, 1) gives about 0.71, which is inside.
  return std::hypot(local.x / std::max(radiusX, 0.0001f), local.y / std::max(radiusY, 0.0001f));
}

Vec2 ChampionWalkableZone::PickDiagonalTarget(Vec2 from) const {
  base::Random& random = base::SharedRandom();
  Vec2 signs{random.Real() < 0.5f ? -1.0f : 1.0f, random.Real() < 0.5f ? -1.0f : 1.0f};
  if (avoidNorthEastSteps && from.x > 0 && from.y > 0 && signs == Vec2{1, 1}) signs.y = -1;
  auto slope = [&] { return random.Between(diagonalSlopeMin, diagonalSlopeMax); };
  // Both parts are drawn separately, so the angle varies while the signs keep the quarter.
  Vec2 direction = signs * Vec2{slope(), slope()};
  direction = direction / std::max(direction.Length(), 0.0001f);

  float free = RayEllipseMaxDistance(from, direction);
  // The walk covers a share of the free length, between legMin and legMax. With nearly no room
  // left, the target is the start itself.
  return free <= 0.001f ? from : from + direction * free * random.Between(legMin, legMax);
}

float ChampionWalkableZone::RayEllipseMaxDistance(Vec2 origin, Vec2 direction) const {
  Vec2 squares{std::max(radiusX * radiusX, 0.0001f), std::max(radiusY * radiusY, 0.0001f)};
  auto dot = [&](Vec2 u, Vec2 v) { return u.x * v.x / squares.x + u.y * v.y / squares.y; };
  // Terms of a quadratic in the length t, in coordinates where the ellipse is a unit circle. From
  // the centre along x with radius 4: a is 1/16, b is 0, c is -1, and t comes out as 4.
  float a = dot(direction, direction), b = 2 * dot(origin, direction), c = dot(origin, origin) - 1;
  float discriminant = b * b - 4 * a * c;
  if (a < 1e-8f || discriminant < 0) return 0;
  // The larger root is the way out ahead. It is negative when the start lies outside and heads
  // away, hence the 0.
  return std::max(0.0f, (std::sqrt(discriminant) - b) / (2 * a));
}

// Champion and skin pairs the owner has, less those already in a slot. Of three skins with two
// owned and one of these in a slot, one pair walks.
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

// Built on the first call that finds a main zone; until then the list stays empty and Sync does
// nothing.
const std::vector<Zone>& ThroneWalkZones::Zones() {
  if (!_zones.empty() || !walkableZone) return _zones;
  _zones.push_back(walkableZone);
  for (const WalkZoneSpec& spec : extraWalkZones) AddExtraZone(spec);
  return _zones;
}

void ThroneWalkZones::AddExtraZone(const WalkZoneSpec& spec) {
  Object& main = walkableZone->object();
  // The main zone is already in the list, so the first copy ends in _Extra1.
  Object& copy = *Clone(main, main.Parent(), std::string(main.Name()) + "_Extra" + std::to_string(_zones.size()));
  base::Vec3 mainPlace = main.transform().Position();
  copy.transform().SetPosition({spec.center, mainPlace.z});
  Zone zone = copy.Get<ChampionWalkableZone>();
  // The radii are given in world units and Configure wants local ones: 3 at a scale of 0.5 becomes
  // 6.
  zone->Configure(spec.radii / std::max(std::abs(main.transform().Scale().x), 0.0001f), false);
  _zones.push_back(zone);

  // Each zone sorts only its own: one that lies further back must not be drawn over one in front.
  constexpr float ordersPerUnit = 40;
  // A zone half a unit lower than the main one gets 20 orders more. Late counts on from this
  // number, so its wanderers move to the front with it.
  if (auto* marker = copy.Get<engine::SpriteRenderer>())
    marker->sortingOrder += base::Round((mainPlace.y - spec.center.y) * ordersPerUnit);
}

// Newcomers go where the fewest are, which deals an empty floor out in turns.
void ThroneWalkZones::Sync(const std::vector<ThroneGuest>& slots) {
  if (Zones().empty()) return;
  std::vector<ThroneGuest> wanted = DesiredCombos(slots);
  ChampionWalkableZone::Keys keep, present;
  for (const ThroneGuest& guest : wanted) keep.insert(guest.Key());
  // Comes before anyone is added: present must know the survivors of every zone, and the counts
  // below must no longer include those sent away.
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
  // Measured in each zone's own radii: 2 units from the middle of a zone with radius 4 is 0.5 and
  // beats 1 unit from one with radius 1. A point outside them all still finds a zone, and Land
  // draws it in.
  Zone target = std::ranges::min(_zones, {}, [&](Zone zone) { return zone->EllipseDistance(floor); });
  // Adopt comes before Land, which sets a place local to the new parent. If the zone is the same,
  // Adopt does nothing and Land still moves the wanderer.
  target->Adopt(**source, wanderer);
  target->Land(wanderer, floor, height);
}

std::vector<Rect> ThroneWalkZones::Extents() const {
  std::vector<Rect> extents;
  // Read from the specs and not from the built zones, so it also works before Zones has run. A
  // centre of 5 with a radius of 2 starts at 3 and is 4 wide.
  for (auto [center, radii] : extraWalkZones)
    extents.push_back({center.x - radii.x, center.y - radii.y, 2 * radii.x, 2 * radii.y});
  if (!walkableZone) return extents;
  base::Vec3 middle = walkableZone->transform().Position();
  // The main zone adds just its middle, as a rectangle without size.
  extents.push_back({middle.x, middle.y, 0, 0});
  return extents;
}

}  // namespace features
