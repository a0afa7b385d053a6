/*
 * Holds small value types for geometry and colour that are copied freely and own nothing. Vec2 is
 * the common currency: rectangles hand out their corner, size and centre as one, and Affine maps
 * points and directions given as one. Transforms are built from move, angle and scale, chained
 * with * and undone with Inverse. Color also carries a descriptor, through which generic code
 * reads and writes it by its own functions.
 */
#pragma once
// Points, sizes, colours and flat transforms. y points up.

#include <cmath>

#include "base/descriptor.h"

namespace base {

struct Vec2 {
  float x = 0, y = 0;
  FIELDS(Vec2, x, y)

  friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  // Multiplies side by side and is no dot product: (2, 3) * (4, 5) is (8, 15).
  friend constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  friend constexpr Vec2 operator*(Vec2 a, float k) { return {a.x * k, a.y * k}; }
  friend constexpr Vec2 operator/(Vec2 a, float k) { return {a.x / k, a.y / k}; }
  constexpr Vec2 operator-() const { return {-x, -y}; }
  Vec2& operator+=(Vec2 b) { return *this = *this + b; }
  Vec2& operator-=(Vec2 b) { return *this = *this - b; }
  // Compares exactly, without tolerance, so results of different calculations may differ in the
  // last bit.
  friend constexpr bool operator==(const Vec2&, const Vec2&) = default;
  float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vec3 {
  float x = 0, y = 0, z = 0;
  FIELDS(Vec3, x, y, z)

  constexpr Vec3() = default;
  constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  // Not explicit, so a Vec2 can stand wherever a Vec3 is wanted, with z at 0. The way back drops z
  // and must be asked for with Flat.
  constexpr Vec3(Vec2 flat, float z = 0) : x(flat.x), y(flat.y), z(z) {}
  constexpr Vec2 Flat() const { return {x, y}; }
  friend constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend constexpr Vec3 operator*(Vec3 a, float k) { return {a.x * k, a.y * k, a.z * k}; }
  friend constexpr bool operator==(const Vec3&, const Vec3&) = default;
};

// Channels from 0 to 1; tints may exceed 1.
struct Color {
  // The default is opaque white, which changes nothing when multiplied as a tint.
  float r = 1, g = 1, b = 1, a = 1;

  friend constexpr bool operator==(const Color&, const Color&) = default;
  friend constexpr Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
  // Alpha is scaled along with the rest: half of opaque white is half transparent too. WithAlpha
  // sets it back. None of the operators clamp.
  friend constexpr Color operator*(Color a, float k) { return {a.r * k, a.g * k, a.b * k, a.a * k}; }
  friend constexpr Color operator+(Color a, Color b) { return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a}; }
  friend constexpr Color operator-(Color a, Color b) { return {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a}; }
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

// x and y are the lower left corner, as y points up. Sizes should not be negative, or Contains is
// false everywhere.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  FIELDS(Rect, x, y, width, height)

  constexpr float Right() const { return x + width; }
  constexpr float Top() const { return y + height; }
  constexpr Vec2 Min() const { return {x, y}; }
  constexpr Vec2 Size() const { return {width, height}; }
  constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  // The left and bottom edges belong to the rectangle, the right and top ones don't, so a point on
  // the border of two neighbours lies in just one. An empty rectangle contains nothing.
  constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
  friend constexpr bool operator==(const Rect&, const Rect&) = default;
};

// A flat affine transform: x' = a x + c y + tx, y' = b x + d y + ty.
struct Affine {
  // The defaults leave every point where it is.
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  // Scales first, then turns counterclockwise, then moves. With a quarter turn, scale (2, 1) and
  // move (5, 0), the point (1, 0) goes to (2, 0), (0, 2) and at last (5, 2).
  static Affine From(Vec2 move, float radians, Vec2 scale) {
    float cosine = std::cos(radians), sine = std::sin(radians);
    return {cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, move.x, move.y};
  }
  constexpr Vec2 Apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  // For directions and distances, which a move doesn't change.
  constexpr Vec2 ApplyVector(Vec2 v) const { return {a * v.x + c * v.y, b * v.x + d * v.y}; }
  // The factor by which areas grow; negative if the transform mirrors, zero if it flattens.
  constexpr float Determinant() const { return a * d - b * c; }
  // The transform that applies `inner` first.
  friend constexpr Affine operator*(const Affine& outer, const Affine& inner) {
    // The inner move is a point to the outer transform and takes its move along; the inner axes
    // below are directions and must not.
    Vec2 move = outer.Apply({inner.tx, inner.ty});
    Vec2 x = outer.ApplyVector({inner.a, inner.b}), y = outer.ApplyVector({inner.c, inner.d});
    return {x.x, x.y, y.x, y.y, move.x, move.y};
  }
  constexpr Affine Inverse() const {  // a flattened transform has none: everything maps to the origin
    float det = Determinant();
    if (det == 0) return {0, 0, 0, 0, 0, 0};
    Affine inverse{d / det, -b / det, -c / det, a / det, 0, 0};
    // The move has to be undone in the turned and scaled back space. Scale 2 with move (6, 0)
    // gives scale 0.5 and move (-3, 0), which takes 6 back to 0.
    Vec2 move = inverse.ApplyVector({tx, ty});
    inverse.tx = -move.x;
    inverse.ty = -move.y;
    return inverse;
  }
  friend constexpr bool operator==(const Affine&, const Affine&) = default;
};

// Written as "#RRGGBB" or "#RRGGBBAA", or as a list of three or four numbers where channels exceed 1.
template <>
struct Describe<Color> {
  // Make needs only the address, so it stays constexpr although the functions are set in the
  // source file.
  static const CustomOps ops;
  static constexpr Type Make() {
    return {.kind = Kind::Custom,
            .name = "Color",
            .size = sizeof(Color),
            .assign = &detail::Assign<Color>,
            .equal = &detail::Same<Color>,
            .custom = &ops};
  }
};

std::optional<Color> ParseColor(std::string_view text);  // also "#RGB", "#RGBA", without "#", and common names
std::string ColorText(Color color);

// Hue is a share of the full circle, with red at 0, green at 1/3 and blue at 2/3.
struct Hsv {
  float hue = 0, saturation = 0, value = 0;  // 0 to 1
};
Hsv ToHsv(Color color);
Color FromHsv(float hue, float saturation, float value, float alpha = 1);

}  // namespace base
