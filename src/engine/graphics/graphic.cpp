/*
 * Keeps a graphic's mesh up to date on demand. `CurrentMesh` compares the fields, the stale mark
 * and the material with what the mesh was filled from, and calls `Refresh` if one differs.
 * `Refresh` fills the mesh, lets the modifiers beside the graphic change it, then measures it, so
 * bounds and mesh number belong to the finished shape.
 */
#include "engine/graphics/graphic.h"

#include <algorithm>

#include "engine/graphics/counters.h"
#include "engine/objects/world.h"

namespace engine {
namespace {

// Never destroyed, so it can still be used while the program shuts down.
std::vector<base::Name>& Layers() {
  static auto& layers = *new std::vector<base::Name>{"Default"};
  return layers;
}

}  // namespace

std::uint64_t NextSerial() {
  static std::uint64_t last = 0;
  return ++last;
}

Graphic::Graphic() : _serial(NextSerial()) {}

// If a stale mark skipped `HasChanged`, the change would be noticed only on the next call and the
// mesh filled twice. A material that has died counts as 0, which differs from its old id and so
// leads to a refill.
const Mesh& Graphic::CurrentMesh() {
  bool hasChanged = HasChanged();  // always asked: it remembers what it saw
  if (hasChanged || _isStale || _filledWith != (material ? material.Id() : 0)) Refresh();
  return _mesh;
}

void Graphic::Refresh() {
  // Cleared before filling, so that a `MarkMesh` from within `Fill` or a modifier survives and
  // leads to another refill.
  _isStale = false;
  _filledWith = material ? material.Id() : 0;
  _mesh.Clear();
  Fill(_mesh);
  ++Count().meshes;
  // Modifiers run in component order, each on what the one before left. Without a rectangle they
  // get the bounds as they are at that moment.
  for (const auto& component : object().Components())
    if (auto* modifier = As<MeshModifier>(component.get()); modifier && component->IsOn()) {
      if (_mesh.places.empty()) _mesh.KeepPlaces();
      modifier->Modify(_mesh, transform().IsRectangle() ? transform().Rect() : _mesh.Bounds());
    }
  _bounds = _mesh.Bounds();
  ++_meshNumber;
}

// All four corners are needed once the place turns: a square of side 2 around the origin, turned
// by 45 degrees, gets bounds of about 2.83 a side.
Rect BoundsOf(const Rect& rect, const Affine& place) {
  Vec2 corners[] = {rect.Min(), {rect.x, rect.Top()}, {rect.Right(), rect.Top()}, {rect.Right(), rect.y}};
  Vec2 low = place.Apply(corners[0]), high = low;
  for (Vec2 corner : corners) {
    Vec2 at = place.Apply(corner);
    low = {std::min(low.x, at.x), std::min(low.y, at.y)};
    high = {std::max(high.x, at.x), std::max(high.y, at.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect Graphic::WorldBounds() { return BoundsOf(LocalBounds(), transform().ToWorld().Flat()); }

bool Graphic::IsHit(Vec2 point) const { return transform().Rect().Contains(point); }

// One frame of grace, since this frame may not be drawn yet: seen in frame 9, it still counts in
// 10 but not in 11.
bool Graphic::IsSeen() const { return _seenFrame >= world().clock().frame - 1; }

// A host that is switched off counts too, so its graphics don't slip into the world meanwhile.
bool Graphic::IsInWorld() const { return !object().InParents<GraphicHost>(Inactive::Include); }

void SetColor(Ref<Graphic> graphic, Color color) {
  if (graphic) graphic->color = color;
}
void SetTint(Ref<Graphic> graphic, Color color) {
  if (graphic) graphic->color = color.WithAlpha(graphic->color.a);
}
void SetAlpha(Ref<Graphic> graphic, float alpha) {
  if (graphic) graphic->color.a = alpha;
}
void SetOrder(Ref<Graphic> graphic, int order) {
  if (graphic) graphic->sortingOrder = order;
}

void SetSortingLayers(std::vector<base::Name> layers) { Layers() = std::move(layers); }
int SortingLayerIndex(base::Name layer) {
  auto found = std::ranges::find(Layers(), layer);
  return found == Layers().end() ? 0 : static_cast<int>(found - Layers().begin());
}

}  // namespace engine
