/*
 * Builds a transform from position, angles and scale, and inverts one through cross products of
 * its axes.
 */
#include "engine/objects/matrix.h"

#include <cmath>

namespace engine {

using base::Vec3;

Matrix Matrix::From(Vec3 position, Vec3 degrees, Vec3 scale) {
  constexpr float radians = 3.14159265358979f / 180;
  // With no turn about x or y the general formula below shrinks to this; 90 degrees about z sends
  // x to {0, 1, 0} and y to {-1, 0, 0}.
  if (degrees.x == 0 && degrees.y == 0) {
    float c = std::cos(degrees.z * radians), s = std::sin(degrees.z * radians);
    return {Vec3{c, s} * scale.x, Vec3{-s, c} * scale.y, Vec3{0, 0, scale.z}, position};
  }
  float cx = std::cos(degrees.x * radians), sx = std::sin(degrees.x * radians);
  float cy = std::cos(degrees.y * radians), sy = std::sin(degrees.y * radians);
  float cz = std::cos(degrees.z * radians), sz = std::sin(degrees.z * radians);
  return {Vec3{cy * cz + sy * sx * sz, cx * sz, -sy * cz + cy * sx * sz} * scale.x,
          Vec3{-cy * sz + sy * sx * cz, cx * cz, sy * sz + cy * sx * cz} * scale.y,
          Vec3{sy * cx, -sx, cy * cx} * scale.z, position};
}

Matrix Matrix::Inverse() const {
  auto cross = [](Vec3 a, Vec3 b) { return Vec3{a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; };
  auto dot = [](Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; };
  // Divided by the determinant, these are the rows of the inverse; the matrix stores columns, so
  // they go in transposed below.
  Vec3 yz = cross(y, z), zx = cross(z, x), xy = cross(x, y);
  float determinant = dot(x, yz);
  if (determinant == 0) return {{0, 0, 0}, {0, 0, 0}, {0, 0, 0}, {0, 0, 0}};
  float k = 1 / determinant;
  Matrix inverse{Vec3{yz.x, zx.x, xy.x} * k, Vec3{yz.y, zx.y, xy.y} * k, Vec3{yz.z, zx.z, xy.z} * k, {}};
  // Undoes the move after the axes are inverted: with scale 2 and move 10 the inverse has scale
  // 0.5 and move -5.
  inverse.move = inverse.ApplyVector(move) * -1;
  return inverse;
}

}  // namespace engine
