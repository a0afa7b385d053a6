#pragma once
// A transform in space. Drawing looks along z, so a flattened one tells where things stand on the screen.

#include "base/vector.h"

namespace engine {

struct Matrix {
  base::Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1};  // where the axes go
  base::Vec3 move;

  // Turned about z first, then x, then y.
  static Matrix From(base::Vec3 position, base::Vec3 degrees, base::Vec3 scale);

  base::Vec3 ApplyVector(base::Vec3 v) const { return x * v.x + y * v.y + z * v.z; }
  base::Vec3 Apply(base::Vec3 point) const { return ApplyVector(point) + move; }
  base::Vec2 Apply(base::Vec2 point) const { return (x * point.x + y * point.y + move).Flat(); }
  base::Affine Flat() const { return {x.x, x.y, y.x, y.y, move.x, move.y}; }
  Matrix Inverse() const;  // a flattened transform has none: everything maps to the origin

  friend Matrix operator*(const Matrix& outer, const Matrix& inner) {
    return {outer.ApplyVector(inner.x), outer.ApplyVector(inner.y), outer.ApplyVector(inner.z),
            outer.Apply(inner.move)};
  }
  friend bool operator==(const Matrix&, const Matrix&) = default;
};

}  // namespace engine
