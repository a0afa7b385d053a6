#pragma once
// Where an object stands. A rectangle is a transform with anchors, a pivot and a size.
// Writing an equal value changes nothing.

#include <array>

#include "engine/objects/matrix.h"

namespace engine {

class Object;

class Transform {
 public:
  explicit Transform(Object& object) : _object(object) {}
  Transform(const Transform&) = delete;

  // Relative to the parent. Rotations are degrees about each axis; a negative scale mirrors, 0 hides.
  base::Vec3 LocalPosition() const { return _position; }
  void SetLocalPosition(base::Vec3 position);  // moves a rectangle's anchored position along
  base::Vec3 LocalRotation() const { return _rotation; }
  void SetLocalRotation(base::Vec3 degrees);
  void SetLocalAngle(float degrees) { SetLocalRotation({_rotation.x, _rotation.y, degrees}); }
  base::Vec3 LocalScale() const { return _scale; }
  void SetLocalScale(base::Vec3 scale);
  void SetLocalScale(float scale) { SetLocalScale({scale, scale, scale}); }

  // In the world; under a canvas these are screen pixels.
  base::Vec3 Position() const { return ToWorld().move; }
  void SetPosition(base::Vec3 position);
  float Angle() const;
  void SetAngle(float degrees);
  base::Vec3 Scale() const;  // the length of each axis, negative where mirrored
  const Matrix& ToWorld() const;
  Matrix FromWorld() const { return ToWorld().Inverse(); }
  base::Vec3 ToWorld(base::Vec3 point) const { return ToWorld().Apply(point); }
  base::Vec3 FromWorld(base::Vec3 point) const { return FromWorld().Apply(point); }
  // Grows whenever `ToWorld` may have changed since it was last read.
  std::uint32_t Version() const { return _version; }

  // --- rectangles: the pivot is the local origin ---
  bool IsRectangle() const { return _isRectangle; }
  void MakeRectangle();
  base::Vec2 AnchorMin() const { return _anchorMin; }
  base::Vec2 AnchorMax() const { return _anchorMax; }
  void SetAnchors(base::Vec2 min, base::Vec2 max);  // keeps the anchored position and the size delta
  base::Vec2 Pivot() const { return _pivot; }
  void SetPivot(base::Vec2 pivot);                  // the same
  base::Vec2 AnchoredPosition() const { return _anchored; }
  void SetAnchoredPosition(base::Vec2 position);
  base::Vec2 SizeDelta() const { return _sizeDelta; }
  void SetSizeDelta(base::Vec2 delta);
  base::Vec2 OffsetMin() const { return _anchored - _sizeDelta * _pivot; }  // corners from the anchors' corners
  base::Vec2 OffsetMax() const { return _anchored + _sizeDelta * (base::Vec2{1, 1} - _pivot); }
  void SetOffsets(base::Vec2 min, base::Vec2 max);

  base::Vec2 Size() const { return _size; }
  void SetSize(base::Vec2 size);                    // whatever the anchors are
  base::Rect Rect() const;                          // in local units
  std::array<base::Vec2, 4> Corners() const;        // world: lower left, upper left, upper right, lower right

 private:
  friend class Cloner;
  friend class Object;
  void CopyFrom(const Transform& source);
  void Place();      // size and position from anchors and parent, then the children's
  void MarkMoved();  // this and everything below
  void PutBack(base::Vec3 position, float angle, base::Vec3 scale);  // where it stood in the world, under a new parent
  const Transform* Parent() const;

  Object& _object;
  base::Vec3 _position, _rotation, _scale{1, 1, 1};
  base::Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f};
  base::Vec2 _anchored, _sizeDelta{100, 100}, _size, _placedPivot;
  mutable Matrix _world;
  std::uint32_t _version = 1;
  mutable bool _isStale = true;
  bool _isRectangle = false;
};

}  // namespace engine
