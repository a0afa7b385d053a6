/*
 * Draws a rounded rectangle as two shapes in one mesh: the body first, then the border on top.
 * Each shape has only nine vertices; the round edge is left to the shader, which gets distances
 * and widths through them. The same radius also scales a round sprite that serves as the shape for
 * clipping.
 */
#include "engine/ui/panel.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "base/maths.h"
#include "engine/graphics/material.h"
#include "engine/objects/object.h"

namespace engine {
namespace {

Material& PanelMaterial() {
  static Material& material = *new Material("Panel", "panel");
  return material;
}

struct Corners {
  float radius, border, softness;
};

// Nine vertices: in each quarter the shader gets the way from the centre of the corner's arc.
void AddRounded(Mesh& mesh, const Rect& rect, const Corners& corners, Color top, Color bottom) {
  float rim = 1 + corners.softness / 2;  // room for the smooth edge
  Vec2 center = rect.Center(), half = rect.Size() / 2;
  auto first = static_cast<std::uint32_t>(mesh.vertices.size());
  for (int y = -1; y <= 1; ++y)
    for (int x = -1; x <= 1; ++x) {
      // Away is zero at the centre of the corner's arc: a 100 x 60 rectangle with radius 10 gets
      // (-40, -20) in the middle and, without softness, (11, 11) at the corners.
      Vec2 reach{x ? half.x + rim : 0, y ? half.y + rim : 0};
      Vec2 away = reach - half + Vec2{corners.radius, corners.radius};
      Color color = base::Lerp(bottom, top, 0.5f + 0.5f * static_cast<float>(y));
      mesh.AddVertex({center + reach * Vec2{static_cast<float>(x), static_cast<float>(y)},
                      away,
                      color,
                      {corners.radius, corners.border},
                      corners.softness});
    }
  // The first vertex of each quarter, in rows of three: at + 1 is its neighbour in the row, at + 3
  // the one in the next row.
  for (std::uint32_t corner : {0u, 1u, 3u, 4u}) {
    std::uint32_t at = first + corner;
    mesh.AddTriangle(at, at + 3, at + 4);
    mesh.AddTriangle(at, at + 4, at + 1);
  }
}

// White, cut into nine: a disc when its borders meet.
Sprite& Disc() {
  constexpr int size = 128;
  static Texture& texture = *new Texture("disc", size, size, [] {
    Image image(size, size);
    for (int y = 0; y < size; ++y)
      for (int x = 0; x < size; ++x) {
        float away = std::hypot(static_cast<float>(x) + 0.5f - size / 2, static_cast<float>(y) + 0.5f - size / 2);
        std::uint8_t* pixel = image.At(x, y);
        std::fill_n(pixel, 3, std::uint8_t{255});
        // Alpha falls over one pixel: full up to 63.5 from the centre, half at 64, nothing from
        // 64.5 on.
        pixel[3] = static_cast<std::uint8_t>(base::Clamp01(size / 2 - away + 0.5f) * 255);
      }
    return std::optional(std::move(image));
  });
  constexpr float half = size / 2;
  static Sprite& disc = *new Sprite(&texture, {0.5f, 0.5f}, 100, {half, half, half, half});
  return disc;
}

}  // namespace

float Panel::Radius() const {
  Vec2 size = transform().Rect().Size();
  // A rectangle of 200 x 40 allows at most 20, which makes a pill.
  return base::Clamp(radius, 0.0f, std::min(size.x, size.y) / 2);
}

bool Panel::HasChanged() {
  // Opacity is left out because Tint() carries it: fading a panel needs no new mesh.
  Shown now{color.WithAlpha(1), borderColor, radius, border, sheen, body, softness, transform().Rect()};
  return !(std::exchange(_shown, now) == now);
}

void Panel::Fill(Mesh& mesh) {
  Rect rect = transform().Rect();
  if (rect.width <= 0 || rect.height <= 0) return;
  Color bottom = color.WithAlpha(body), top = (color * (1 + sheen)).WithAlpha(body);
  mesh.Use(nullptr, material ? material : &PanelMaterial());
  // A border of 4 gives an inset of 3, a border of 1 gives 0.5.
  float round = Radius(),
        inset = border - std::min(border / 2, 1.0f);  // a little below the border, so that nothing shows between
  Rect inner = Edges{inset, inset, inset, inset}.Inside(rect);
  if (inner.width > 0 && inner.height > 0 && body > 0)
    AddRounded(mesh, inner, {std::max(round - inset, 0.0f), 0, softness}, top, bottom);
  if (border > 0) AddRounded(mesh, rect, {round, border, softness}, borderColor, borderColor);
}

void Panel::Shape(ClipArea& area) const {
  if (Radius() <= 0) return;
  area.shape = &Disc();
  // The disc's border is 64, so a radius of 16 scales it by 0.25.
  area.sliceScale = Radius() / Disc().border.left;
}

}  // namespace engine
