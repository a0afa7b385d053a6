/*
 * Animates the marking of one row at a time. SetActiveRow picks the row and restarts the clock,
 * and each frame Late places the sweep and the sparks from the time since then, so nothing adds up
 * from frame to frame. The sparks follow a rounded rectangle by distance: the head runs ahead and
 * the others trail behind it, smaller and fainter.
 */
#include "match/hud/plan/action_row_edit_fx.h"

#include <algorithm>
#include <numbers>

#include "base/maths.h"

namespace match {
namespace {

constexpr float QuarterTurn = std::numbers::pi_v<float> / 2;

float LengthOfRoundedRect(const base::Rect& rect, float radius) {
  // Four quarter circles and what the corners leave of the edges: 100 by 40 with radius 10 gives
  // 62.8 + 200 = 262.8.
  return 4 * QuarterTurn * radius + 2 * (rect.width + rect.height - 4 * radius);
}

}  // namespace

// Four times an edge and the corner behind it.
Vec2 PointOnRoundedRect(const base::Rect& rect, float radius, float distance) {
  distance = base::Repeat(distance, LengthOfRoundedRect(rect, radius));
  // The centre of the corner's circle, not the corner itself; adding outwards times the radius
  // leads to the edge.
  Vec2 corner{rect.x + radius, rect.Top() - radius}, along{1, 0}, outwards{0, 1};
  for (int side = 0; side < 4; ++side) {
    float edge = (side % 2 == 0 ? rect.width : rect.height) - 2 * radius;
    if (distance <= edge) return corner + along * distance + outwards * radius;
    corner += along * edge;
    distance -= edge;
    if (distance < QuarterTurn * radius)
      return corner + (outwards * std::cos(distance / radius) + along * std::sin(distance / radius)) * radius;
    distance -= QuarterTurn * radius;
    // A quarter turn clockwise: along the top is right and outwards up, then along is down and
    // outwards right.
    outwards = std::exchange(along, -outwards);
  }
  // Reached only if rounding leaves a rest after all four sides; by then this is the starting
  // point again.
  return corner + outwards * radius;
}

void ActionRowEditFx::SetActiveRow(int index) {
  if (std::exchange(_active, index) == index) return;
  _t0 = engine::Time().realTime;
  ShowOnlyActiveRow();
}

void ActionRowEditFx::ShowOnlyActiveRow() {
  for (int i = 0; i < std::ssize(rows); ++i) engine::SetActive(rows[i].root, i == _active);
}

void ActionRowEditFx::Late() {
  if (_active < 0 || _active >= std::ssize(rows)) return;
  RowFx& fx = rows[_active];
  engine::SetActive(fx.root, engine::IsActive(fx.row));
  if (!engine::IsActive(fx.row)) return;
  float time = static_cast<float>(engine::Time().realTime - _t0);
  engine::SetActive(fx.sweep, sweepEnabled);
  engine::SetActive(fx.edge, edgeEnabled);
  if (fx.sweep && sweepEnabled) MoveSweep(fx, time);
  if (fx.edge && edgeEnabled && fx.sparkTemplate) MoveSparks(fx, time);
}

void ActionRowEditFx::MoveSweep(RowFx& fx, float time) const {
  float phase = base::Repeat(time, sweepPeriod) / sweepPeriod;
  // Far enough to start and end outside the row: for a row of 200 and a sweep of 40 the centre
  // runs from -160 to 160.
  float reach = fx.row->transform().Size().x / 2 + 1.5f * fx.sweep->transform().Size().x;
  engine::SetPosition(fx.sweep, {base::Lerp(-reach, reach, base::Smoothstep(phase / sweepTravel)), 0});
  engine::SetAngle(fx.sweep, sweepAngle);
  engine::SetAlpha(fx.sweep, phase < sweepTravel ? sweepAlpha : 0);
}

void ActionRowEditFx::MoveSparks(RowFx& fx, float time) const {
  engine::SetActive(fx.sparkTemplate, false);
  while (std::ssize(fx.sparks) < edgeTrail) {
    Object* spark = engine::Clone(fx.sparkTemplate, fx.edge, "Spark " + std::to_string(fx.sparks.size()));
    fx.sparks.push_back(spark->Get<engine::Graphic>());
  }
  Vec2 size = fx.row->transform().Size() - Vec2{edgeInset, edgeInset} * 2;
  base::Rect path{-size.x / 2, -size.y / 2, size.x, size.y};
  // A larger radius would make the straight edges negative.
  float radius = std::min({edgeCornerRadius, size.x / 2, size.y / 2});
  float length = LengthOfRoundedRect(path, radius);
  if (length <= 0) return;
  float head = length * time / std::max(0.1f, edgeLapSeconds);
  for (int i = 0; i < std::ssize(fx.sparks); ++i) {
    const auto& spark = fx.sparks[i];
    // Sparks are never removed, so those beyond a shortened trail are hidden.
    engine::SetActive(spark, i < edgeTrail);
    if (i >= edgeTrail) continue;
    // 1 at the tail, 0 at the head: of 22 sparks, number 0 gets 1 and number 21 gets 0.
    float behind = edgeTrail < 2 ? 0 : 1 - static_cast<float>(i) / static_cast<float>(edgeTrail - 1);
    float side = base::Lerp(edgeHeadSize, edgeTailSize, behind);
    engine::SetPosition(spark, PointOnRoundedRect(path, radius, head - behind * edgeTrailLength));
    engine::SetSize(spark, {side, side});
    engine::SetColor(spark, edgeColor.WithAlpha((1 - behind) * (1 - behind) * edgeColor.a));
  }
}

}  // namespace match
