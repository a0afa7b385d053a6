/*
 * Keeps the wanderers of one elliptical piece of floor, as children placed in its local space.
 * They come in through AddWanderer or Adopt, and leave through KeepOnly, ClearWanderers or another
 * zone's Adopt. PickDiagonalTarget gives the end of a walk, bounded by where the ray meets the
 * ellipse. Late sets their drawing order from their height on the floor.
 */
#include "features/throne_room/walkers/champion_walkable_zone.h"

#include "base/random.h"
#include "engine/graphics/box_collider.h"
#include "engine/graphics/sprite_renderer.h"
#include "features/parts.h"

namespace features {

void ChampionWalkableZone::Configure(Vec2 localRadii, bool avoidNorthEast) {
  // The radii are divided by later on, so neither may come down to zero.
  radiusX = std::max(localRadii.x, 0.05f);
  radiusY = std::max(localRadii.y, 0.05f);
  avoidNorthEastSteps = avoidNorthEast;
}

// --- who walks --------------------------------------------------------------------------------------

void ChampionWalkableZone::AddWanderer(const ThroneGuest& guest) {
  Object& walker = object().AddChild("Wander_" + guest.pawnId + "_" + guest.skinId);
  // A point of the disc stretched to the ellipse: (0.5, 0.5) with radii 4 and 2 becomes (2, 1).
  SetPosition(walker, base::SharedRandom().InDisc() * Vec2{radiusX, radiusY});
  auto& box = walker.Add<engine::BoxCollider>();
  box.isTrigger = true;
  box.offset = championHoverBoxOffset;
  box.size = championHoverBoxSize;

  auto& wanderer = walker.Add<ThroneWanderer>();
  wanderer.Init(guest, AttachChampionName(walker, guest.Champion(), walker));
  _wanderers.emplace_back(wanderer);
  wanderer.Walk();
}

ThroneWanderer* ChampionWalkableZone::Find(const std::string& key) const {
  auto found = std::ranges::find_if(_wanderers, [&](Ref<ThroneWanderer> one) { return one && one->Key() == key; });
  return found == _wanderers.end() ? nullptr : found->Get();
}

void ChampionWalkableZone::KeepOnly(const Keys& keep, Keys& present) {
  // Goes from the back, so of two wanderers with the same key the later one stays. A key enters
  // present only if it is wanted, and a key already there from another zone costs this wanderer
  // its place.
  for (auto one = _wanderers.rbegin(); one != _wanderers.rend(); ++one)
    if (*one && !(keep.contains((*one)->Key()) && present.insert((*one)->Key()).second)) Destroy(*one);
  std::erase_if(_wanderers, [](Ref<ThroneWanderer> one) { return !one; });
}

void ChampionWalkableZone::ClearWanderers() { DestroyAll(_wanderers); }

void ChampionWalkableZone::Adopt(ChampionWalkableZone& from, ThroneWanderer& wanderer) {
  // Dropped where it already belongs, a wanderer keeps its place in the list.
  if (&from == this) return;
  std::erase(from._wanderers, Ref(&wanderer));
  wanderer.object().SetParent(&object(), Object::Keep::World);
  _wanderers.emplace_back(wanderer);
  wanderer.Walk();
}

void ChampionWalkableZone::Land(ThroneWanderer& wanderer, Vec2 worldFloor, float dropHeightWorld) const {
  constexpr float outermost = 0.95f;
  float distance = EllipseDistance(worldFloor);
  // A point at distance 1.9 is halved towards the centre and so lands at 0.95, just inside the
  // edge.
  SetPosition(wanderer, transform().FromWorld(worldFloor).Flat() * (distance > outermost ? outermost / distance : 1));
  wanderer.Land(dropHeightWorld / std::max(std::abs(wanderer.transform().Scale().y), 0.0001f));
}

// Who stands further back is drawn first.
void ChampionWalkableZone::Late() {
  const auto* marker = object().Get<engine::SpriteRenderer>();
  if (!marker) return;
  _sortScratch.clear();
  for (Ref<ThroneWanderer> one : _wanderers)
    if (one) _sortScratch.push_back(one);
  std::ranges::sort(_sortScratch, std::greater(), [](auto one) { return one->transform().LocalPosition().y; });
  // Counts up from the marker: at order 10, three wanderers get 11, 12 and 13, the front one last.
  int order = marker->sortingOrder;
  for (Ref<ThroneWanderer> one : _sortScratch) one->SetOrder(++order, marker->sortingOrder);
}

// --- the ellipse ------------------------------------------------------------------------------------

float ChampionWalkableZone::EllipseDistance(Vec2 world) const {
  base::Vec3 local = transform().FromWorld(world);
  // 0 at the centre, 1 on the edge, more outside.
  return std::hypot(local.x / std::max(radiusX, 0.0001f), local.y / std::max(radiusY, 0.0001f));
}

Vec2 ChampionWalkableZone::PickDiagonalTarget(Vec2 from) const {
  base::Random& random = base::SharedRandom();
  Vec2 signs{random.Real() < 0.5f ? -1.0f : 1.0f, random.Real() < 0.5f ? -1.0f : 1.0f};
  // Only a start in the north-east quarter is turned away, to the south-east.
  if (avoidNorthEastSteps && from.x > 0 && from.y > 0 && signs == Vec2{1, 1}) signs.y = -1;
  auto slope = [&] { return random.Between(diagonalSlopeMin, diagonalSlopeMax); };
  Vec2 direction = signs * Vec2{slope(), slope()};
  direction = direction / std::max(direction.Length(), 0.0001f);

  float free = RayEllipseMaxDistance(from, direction);
  return free <= 0.001f ? from : from + direction * free * random.Between(legMin, legMax);
}

float ChampionWalkableZone::RayEllipseMaxDistance(Vec2 origin, Vec2 direction) const {
  Vec2 squares{std::max(radiusX * radiusX, 0.0001f), std::max(radiusY * radiusY, 0.0001f)};
  auto dot = [&](Vec2 u, Vec2 v) { return u.x * v.x / squares.x + u.y * v.y / squares.y; };
  // Solves for the length at which the ray meets the edge, where the scaled distance is 1. With a
  // radius of 4 along x, a start at (2, 0) heading right gives 2.
  float a = dot(direction, direction), b = 2 * dot(origin, direction), c = dot(origin, origin) - 1;
  float discriminant = b * b - 4 * a * c;
  // No direction or no meeting point gives 0, and PickDiagonalTarget then stays where it is.
  if (a < 1e-8f || discriminant < 0) return 0;
  return std::max(0.0f, (std::sqrt(discriminant) - b) / (2 * a));
}

}  // namespace features
