/*
 * Keeps a local position, rotation and scale and works out the world matrix from them when
 * somebody asks. Setters that change a local value go through MarkMoved, which makes the matrices
 * from here down stale; ToWorld rebuilds a stale one from the parent's and caches it. The world
 * setters turn their value into the parent's terms and hand it to the local ones. For a rectangle,
 * Place derives size and position from anchors, pivot and the parent's Rect, and passes a new size
 * on to the children.
 */
#include "engine/objects/transform.h"

#include <cmath>

#include "engine/objects/world.h"

namespace engine {

using base::Vec2, base::Vec3;
constexpr float pi = 3.14159265358979f;

const Transform* Transform::Parent() const {
  const Object* parent = _object.Parent();
  return parent ? &parent->transform() : nullptr;
}

void Transform::SetLocalPosition(Vec3 position) {
  if (position == _position) return;
  // Place works the position out from `_anchored`, so without the same shift here its next run
  // would pull the rectangle back.
  if (_isRectangle) _anchored += (position - _position).Flat();
  _position = position;
  MarkMoved();
}

void Transform::SetLocalRotation(Vec3 degrees) {
  if (degrees == _rotation) return;
  _rotation = degrees;
  MarkMoved();
}

void Transform::SetLocalScale(Vec3 scale) {
  if (scale == _scale) return;
  _scale = scale;
  MarkMoved();
}

const Matrix& Transform::ToWorld() const {
  // The parent is asked first and so is fresh before this one, which MarkMoved relies on when it
  // stops at a stale transform.
  if (_isStale) {
    Matrix local = Matrix::From(_position, _rotation, _scale);
    const Transform* parent = Parent();
    _world = parent ? parent->ToWorld() * local : local;
    _isStale = false;
  }
  return _world;
}

void Transform::SetPosition(Vec3 position) {
  if (position == Position()) return;
  const Transform* parent = Parent();
  SetLocalPosition(parent ? parent->FromWorld(position) : position);
}

float Transform::Angle() const {
  const Matrix& world = ToWorld();
  // The direction of the world x axis, from -180 to 180: after SetAngle(270) this reads -90.
  return std::atan2(world.x.y, world.x.x) * 180 / pi;
}

void Transform::SetAngle(float degrees) {
  float radians = degrees * pi / 180;
  Vec3 along{std::cos(radians), std::sin(radians)};
  // Under a parent turned by 90, a wish for 30 becomes a local angle of -60.
  if (const Transform* parent = Parent()) along = parent->FromWorld().ApplyVector(along);
  float angle = std::atan2(along.y, along.x) * 180 / pi;
  // A negative x scale turns the x axis round, so half a turn more makes Angle read what was asked
  // for.
  SetLocalAngle(_scale.x < 0 ? angle + 180 : angle);
}

Vec3 Transform::Scale() const {
  auto length = [](Vec3 v) { return std::sqrt(v.x * v.x + v.y * v.y + v.z * v.z); };
  const Matrix& world = ToWorld();
  Vec3 scale{length(world.x), length(world.y), length(world.z)};
  // Lengths carry no sign, so the mirrorings up the tree are counted, two of them cancelling out:
  // -2 under -3 gives 6, not -6.
  int mirrored[3] = {0, 0, 0};
  for (const Transform* at = this; at; at = at->Parent()) {
    mirrored[0] ^= at->_scale.x < 0;
    mirrored[1] ^= at->_scale.y < 0;
    mirrored[2] ^= at->_scale.z < 0;
  }
  return {mirrored[0] ? -scale.x : scale.x, mirrored[1] ? -scale.y : scale.y, mirrored[2] ? -scale.z : scale.z};
}

// The owner is new: nothing has been read from it yet.
void Transform::CopyFrom(const Transform& source) {
  _position = source._position;
  _rotation = source._rotation;
  _scale = source._scale;
  _anchorMin = source._anchorMin;
  _anchorMax = source._anchorMax;
  _pivot = source._pivot;
  _anchored = source._anchored;
  _sizeDelta = source._sizeDelta;
  _isRectangle = source._isRectangle;
  // The size is not copied but worked out here, against the new owner's own parent. A plain
  // transform returns at once.
  Place();
}

void Transform::PutBack(Vec3 position, float angle, Vec3 scale) {
  Vec3 around = Parent() ? Parent()->Scale() : Vec3{1, 1, 1};
  // A world scale of 6 under a parent of 3 becomes 2. Under a parent of 0 no factor would do, so
  // the present local scale stays.
  auto local = [](float world, float parent, float now) { return parent == 0 ? now : world / parent; };
  SetLocalScale(
      {local(scale.x, around.x, _scale.x), local(scale.y, around.y, _scale.y), local(scale.z, around.z, _scale.z)});
  // After the scale, because SetAngle looks at the sign of `_scale.x`.
  SetAngle(angle);
  SetPosition(position);
}

// Whatever lies below a stale transform is stale too, so the walk ends there.
void Transform::MarkMoved() {
  if (_isStale) return;
  _isStale = true;
  // Several moves without a ToWorld between them count once.
  ++_version;
  for (Object* child : _object.Children()) child->transform().MarkMoved();
}

// --- rectangles ---

void Transform::MakeRectangle() {
  if (_isRectangle) return;
  _isRectangle = true;
  _anchored = _position.Flat();
  Place();
}

void Transform::Place() {
  if (!_isRectangle) return;
  const Transform* parent = Parent();
  // Without a rectangle above, this is empty and the anchors add nothing: the position is
  // `_anchored` and the size is `_sizeDelta`.
  base::Rect around = parent ? parent->Rect() : base::Rect{};
  Vec2 span = _anchorMax - _anchorMin;
  // In a parent 200 by 100 with its pivot in the middle, anchors (0, 0) to (1, 0), pivot (0.5,
  // 0.5), anchored (0, 10) and size delta (-20, 20) give position (0, -40) and size (180, 20).
  Vec2 position = around.Min() + around.Size() * (_anchorMin + span * _pivot) + _anchored;
  Vec2 size = around.Size() * span + _sizeDelta;
  if (position != _position.Flat()) {
    // Written directly, since SetLocalPosition would add the move to `_anchored` once more.
    _position = {position, _position.z};
    MarkMoved();
  }
  // Children depend on this Rect alone, which is made of size and pivot. A mere move therefore
  // ends here, while a new pivot at the same size does not.
  if (size == _size && _pivot == _placedPivot) return;
  // Stored before the children are placed, as they read it through Rect.
  _size = size;
  _placedPivot = _pivot;
  _object.SizeChanged();
  for (Object* child : _object.Children()) child->transform().Place();
}

void Transform::SetAnchors(Vec2 min, Vec2 max) {
  if (min == _anchorMin && max == _anchorMax) return;
  _anchorMin = min;
  _anchorMax = max;
  Place();
}

void Transform::SetPivot(Vec2 pivot) {
  if (pivot == _pivot) return;
  _pivot = pivot;
  Place();
}

void Transform::SetAnchoredPosition(Vec2 position) {
  if (position == _anchored) return;
  _anchored = position;
  Place();
}

void Transform::SetSizeDelta(Vec2 delta) {
  if (delta == _sizeDelta) return;
  _sizeDelta = delta;
  Place();
}

void Transform::SetOffsets(Vec2 min, Vec2 max) {
  // OffsetMin and OffsetMax solved for their inputs: with the pivot at 0.5, offsets -10 and 30
  // give a delta of 40 and an anchored position of 10.
  Vec2 delta = max - min, anchored = min + delta * _pivot;
  if (delta == _sizeDelta && anchored == _anchored) return;
  _sizeDelta = delta;
  _anchored = anchored;
  Place();
}

void Transform::SetSize(Vec2 size) {
  const Transform* parent = Parent();
  Vec2 around = parent ? parent->Rect().Size() : Vec2{};
  // Place adds the anchors' span of the parent, so it is taken off first: 150 wide in a parent of
  // 200 with anchors 0 to 1 needs a delta of -50.
  SetSizeDelta(size - around * (_anchorMax - _anchorMin));
}

base::Rect Transform::Rect() const {
  if (!_isRectangle) return {};
  // The pivot lies at 0, so a width of 100 with pivot 0.25 reaches from -25 to 75.
  return {-_size.x * _pivot.x, -_size.y * _pivot.y, _size.x, _size.y};
}

std::array<Vec2, 4> Transform::Corners() const {
  const Matrix& world = ToWorld();
  // Empty for a plain transform, whose four corners then all fall on its position.
  base::Rect rect = Rect();
  return {world.Apply(rect.Min()), world.Apply(Vec2{rect.x, rect.Top()}), world.Apply(Vec2{rect.Right(), rect.Top()}),
          world.Apply(Vec2{rect.Right(), rect.y})};
}

}  // namespace engine
