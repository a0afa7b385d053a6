/*
 * Turns sprites, sliced sprites and lines into vertices and triangles that are appended to the
 * caller's mesh. Sprites become one quad, or up to nine when sliced, with texture coordinates from
 * the sprite itself. Lines go point by point through AddBend(), which hands cross sections to a
 * LineStrip; the strip joins each one to the one before, so they have to come in order along the
 * line. Round ends are added last, as separate fans.
 */
#include "engine/graphics/shapes.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/graphics/material.h"

namespace engine {
namespace {

constexpr float pi = 3.14159265f;

float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
Vec2 LeftOf(Vec2 v) { return {-v.y, v.x}; }

// A strip of cross sections. Across the line uv2.y runs from -1 to 1, which tells the shader where its edges are.
class LineStrip {
 public:
  explicit LineStrip(Mesh& mesh) : _mesh(mesh) {}

  // Joins this cross section to the last one by two triangles; the first has nothing to join and
  // is just remembered. The order of right and left matters, as it decides the sign of uv2.y and
  // the winding.
  void Add(Vec2 right, Vec2 left, Color color) {
    std::uint32_t next = Corner(right, -1, color);
    // Has to follow the right corner directly: the triangles find the left one at the right one's
    // index plus 1.
    Corner(left, 1, color);
    if (_hasLast) {
      _mesh.AddTriangle(_last, _last + 1, next + 1);
      _mesh.AddTriangle(_last, next + 1, next);
    }
    _last = next;
    _hasLast = true;
  }

  // Half a disc around the end of a line that runs in `direction` there.
  void AddEnd(const LinePoint& point, Vec2 direction) {
    constexpr int parts = 8;
    std::uint32_t center = Corner(point.place, 0, point.color), before = 0;
    // Nine rim points from -90 to 90 degrees make eight triangles. The first and the last lie on
    // the line's two sides, so the half disc meets the strip without a gap.
    for (int i = 0; i <= parts; ++i) {
      float turn = pi * (static_cast<float>(i) / parts - 0.5f);
      Vec2 out = direction * std::cos(turn) + LeftOf(direction) * std::sin(turn);
      std::uint32_t rim = Corner(point.place + out * (point.width / 2), 1, point.color);
      if (i > 0) _mesh.AddTriangle(center, before, rim);
      before = rim;
    }
  }

 private:
  std::uint32_t Corner(Vec2 place, float across, Color color) {
    return _mesh.AddVertex({place, {0.5f, 0.5f}, color, {0, across}});
  }

  Mesh& _mesh;
  std::uint32_t _last = 0;
  bool _hasLast = false;
};

// Around a corner the inner side stands still while the outer one goes round.
void AddBend(LineStrip& strip, const LinePoint& point, Vec2 before, Vec2 after) {
  // Positive for a turn to the left, from -pi to pi.
  float turn = std::atan2(Cross(before, after), Dot(before, after));
  float half = point.width / 2;
  Vec2 middle = before + after;
  float length = middle.Length();
  // When the line turns straight back, the two directions cancel out and have no middle to divide
  // by.
  Vec2 normal = length > 1e-3f ? LeftOf(middle / length) : LeftOf(before);
  // A slanted cross section must be longer to keep the line's width: at 90 degrees it is half /
  // 0.707, about 1.41 times as long. The 0.35 stops this at about 2.86 times, since the cosine
  // goes to 0 for a line that turns back.
  float reach = half / std::max(std::cos(turn / 2), 0.35f);
  constexpr float gentle = 0.25f;
  if (std::abs(turn) < gentle)
    return strip.Add(point.place - normal * reach, point.place + normal * reach, point.color);
  bool isLeftTurn = turn > 0;
  Vec2 inner = point.place + normal * (isLeftTurn ? reach : -reach);
  // No step turns by more than 0.25 radians. A right angle, 1.571, takes 7 steps and so 8 cross
  // sections.
  int steps = static_cast<int>(std::ceil(std::abs(turn) / gentle));
  for (int i = 0; i <= steps; ++i) {
    float angle = turn * static_cast<float>(i) / static_cast<float>(steps);
    Vec2 direction = before * std::cos(angle) + LeftOf(before) * std::sin(angle);
    Vec2 outer = point.place + LeftOf(direction) * (isLeftTurn ? -half : half);
    if (isLeftTurn) strip.Add(outer, inner, point.color);
    else strip.Add(inner, outer, point.color);
  }
}

}  // namespace

void AddSprite(Mesh& mesh, const Sprite& sprite, const Rect& rect, Color color, float margin) {
  // Also keeps the divisions below from dividing by zero.
  if (sprite.size.x <= 0 || sprite.size.y <= 0) return;
  Vec2 scale{rect.width / sprite.size.x, rect.height / sprite.size.y};
  Rect drawn{rect.x + sprite.offset.x * scale.x, rect.y + sprite.offset.y * scale.y, sprite.pixels.width * scale.x,
             sprite.pixels.height * scale.y};
  // Rectangle and texture coordinates grow by the same fraction, so the picture itself keeps its
  // place and size and only room around it is added.
  auto grown = [margin](const Rect& r) {
    return Rect{r.x - margin * r.width, r.y - margin * r.height, r.width * (1 + 2 * margin),
                r.height * (1 + 2 * margin)};
  };
  mesh.AddQuad(grown(drawn), grown(sprite.Uv()), color);
  // Goes over the four vertices just added. With a margin of 0.1, a uv2 of 0 becomes -0.1 and 1
  // becomes 1.1, so 0 to 1 still marks the sprite itself.
  for (std::size_t i = mesh.vertices.size() - 4; margin > 0 && i < mesh.vertices.size(); ++i)
    mesh.vertices[i].uv2 = mesh.vertices[i].uv2 * (1 + 2 * margin) - Vec2{margin, margin};
}

// The outermost ring of the glow shader samples exactly _GlowWidth away, as a fraction of the
// sprite, so a margin of that size is just enough. Other materials, and none, get 0.
float MarginOf(Ref<Material> material) {
  static const base::Name glow = "UI/SpriteGlow", width = "_GlowWidth";
  return material && material->ShaderName() == glow ? material->Float(width) : 0;
}

void AddSliced(Mesh& mesh, const Sprite& sprite, const Rect& rect, float scale, Color color, bool withMiddle) {
  const Edges& border = sprite.border;
  Vec2 fit{scale, scale};
  // Borders of 30 and 30 in a width of 40 are scaled by 40 / 60 to 20 each, which leaves a middle
  // of width 0 that is skipped below. Each axis shrinks on its own.
  if (border.Width() * scale > rect.width) fit.x = rect.width / border.Width();
  if (border.Height() * scale > rect.height) fit.y = rect.height / border.Height();
  std::array xs{0.0f, border.left * fit.x, rect.width - border.right * fit.x, rect.width};
  std::array ys{0.0f, border.bottom * fit.y, rect.height - border.top * fit.y, rect.height};
  // Cuts in the picture's own pixels, unscaled, while xs and ys are in the units of the rectangle.
  // Equal indices belong together.
  std::array us{0.0f, border.left, sprite.size.x - border.right, sprite.size.x};
  std::array vs{0.0f, border.bottom, sprite.size.y - border.top, sprite.size.y};
  for (int y = 0; y < 3; ++y)
    for (int x = 0; x < 3; ++x) {
      Rect part{rect.x + xs[x], rect.y + ys[y], xs[x + 1] - xs[x], ys[y + 1] - ys[y]};
      if (part.width <= 0 || part.height <= 0 || (x == 1 && y == 1 && !withMiddle)) continue;
      mesh.AddQuad(part, sprite.UvOf({us[x], vs[y], us[x + 1] - us[x], vs[y + 1] - vs[y]}), color);
    }
}

void AddLine(Mesh& mesh, std::span<const LinePoint> points, bool roundEnds) {
  // Points on top of each other have no direction.
  std::vector<LinePoint> line;
  // Compares with the last point kept, not the last one given, so many tiny steps still add up to
  // a new point. The distance it guarantees keeps direction() from dividing by zero.
  for (const LinePoint& point : points)
    if (line.empty() || (point.place - line.back().place).Length() > 1e-5f) line.push_back(point);
  if (line.size() < 2) return;
  auto direction = [&](std::size_t i) {
    Vec2 way = line[i + 1].place - line[i].place;
    return way / way.Length();
  };
  LineStrip strip(mesh);
  std::size_t last = line.size() - 1;
  for (std::size_t i = 0; i <= last; ++i) {
    // At either end both directions are the same, so AddBend() sees no turn and adds one straight
    // cross section.
    Vec2 before = direction(i == 0 ? 0 : i - 1), after = direction(i == last ? last - 1 : i);
    AddBend(strip, line[i], before, after);
  }
  if (!roundEnds) return;
  strip.AddEnd(line[0], -direction(0));
  strip.AddEnd(line[last], direction(last - 1));
}

Material& LineMaterial() {
  // Never deleted, so the reference stays valid even while other static objects are destroyed.
  static Material& material = *new Material("Line", "line");
  return material;
}

}  // namespace engine
