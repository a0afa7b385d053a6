/*
 * Makes a flat card look turned in depth by moving the vertices of its graphics. Rescan puts a
 * modifier on the graphics below the card, SetYaw marks their meshes for rebuilding, and Modify
 * then takes each vertex into the card's space, through Project and back. The rigid part is
 * shifted and scaled as a whole by PlaceRigid.
 */
#include "features/wardrobe/cards/wardrobe_views.h"

#include <cmath>

namespace features {
namespace {

constexpr float radiansPerDegree = 0.017453292f;

}  // namespace

void WardrobePerspectiveVertex::Modify(engine::Mesh& mesh, const Rect&) {
  if (!owner || !owner->IsTurned()) return;
  engine::Matrix toCard = owner->transform().FromWorld() * transform().ToWorld(), fromCard = toCard.Inverse();
  for (engine::Vertex& vertex : mesh.vertices)
    vertex.position = fromCard.Apply(owner->Project(toCard.Apply(vertex.position)));
  _bentAt = transform().Version();
}

void WardrobePerspectiveVertex::Mark() {
  if (Graphic* graphic = object().Get<Graphic>()) graphic->MarkMesh();
}

void WardrobePerspective::SetYaw(float degrees) {
  if (std::abs(degrees - _yaw) < 0.001f) return;
  bool wasTurned = IsTurned();
  _yaw = degrees;
  // Also refreshes when the card has just become flat, or its meshes would stay bent.
  if (wasTurned || IsTurned()) Refresh();
}

void WardrobePerspective::Rescan() {
  for (Graphic* graphic : object().AllInChildren<Graphic>(engine::Inactive::Include)) {
    Object& part = graphic->object();
    // Skipping parts that have a modifier lets Rescan run repeatedly; parts inside rigid would
    // otherwise be turned twice.
    if (part.Get<WardrobePerspectiveVertex>() || (rigid && part.IsInside(*rigid))) continue;
    _bent.push_back(part.Add<WardrobePerspectiveVertex>());
    _bent.back()->owner = *this;
  }
  if (IsTurned()) Refresh();
}

void WardrobePerspective::Refresh() {
  std::erase_if(_bent, [](Ref<WardrobePerspectiveVertex> bent) { return !bent; });
  for (Ref<WardrobePerspectiveVertex> bent : _bent) bent->Mark();
  PlaceRigid();
}

// How a part is bent depends on where it lies on the card.
void WardrobePerspective::Late() {
  if (!IsTurned()) return;
  for (Ref<WardrobePerspectiveVertex> bent : _bent)
    if (bent && bent->IsOn() && bent->HasMoved()) bent->Mark();
}

float WardrobePerspective::SizeAt(float x) const {
  // At 1700 and 40 degrees, a point 300 to the right lies at depth 1893 and is drawn at 0.90; 300
  // to the left gives 1507 and 1.13.
  float depth = distance + (x - transform().Rect().Center().x) * std::sin(_yaw * radiansPerDegree);
  return distance / std::max(depth, 1.0f);
}

Vec2 WardrobePerspective::Project(Vec2 point) const {
  if (!IsTurned()) return point;
  Vec2 centre = transform().Rect().Center();
  return centre + (point - centre) * Vec2{std::cos(_yaw * radiansPerDegree), 1} * SizeAt(point.x);
}

void WardrobePerspective::PlaceRigid() {
  if (!rigid || !rigid->Parent()) return;
  engine::Transform& place = rigid->transform();
  // Stored once; each placement starts from this home at scale 1, so shifts don't add up.
  if (!_rigidHome) _rigidHome = place.AnchoredPosition();
  place.SetAnchoredPosition(*_rigidHome);
  place.SetLocalScale(1);
  if (!IsTurned()) return;
  Vec2 middle = place.Rect().Center(), onCard = engine::LocalToLocal(rigid, middle, *this);
  Vec2 scale = Vec2{std::cos(_yaw * radiansPerDegree), 1} * SizeAt(onCard.x);
  Vec2 way = engine::LocalToLocal(*this, Project(onCard), rigid) - middle;
  // Scaling about the pivot also moves the middle, so that movement is taken off again.
  place.SetAnchoredPosition(*_rigidHome + way - (middle * scale - middle));
  place.SetLocalScale({scale, 1});
}

}  // namespace features
