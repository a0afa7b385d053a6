/*
 * Draws the momentum curve as a mesh and turns pointer positions back into turns. New data, a new
 * cursor or a new size only mark the mesh, and Fill later builds it whole from the stored values.
 * XOf and YOf place everything drawn, and TurnAt reverses XOf for clicks and hovering, so the
 * three must agree on the plot.
 */
#include "match/end/report/momentum_graph.h"

#include <numbers>

#include "core/report/momentum_calculator.h"
#include "engine/graphics/shapes.h"

namespace match {
namespace {

using base::Rect, engine::Mesh;

constexpr Vec2 CrownPts[] = {{0, 21}, {3, 6}, {9, 13}, {13, 2}, {18, 13}, {23, 6}, {26, 21}};
constexpr Vec2 Edge{0, 1};  // of a stroke, which the material smooths

void AddSegment(Mesh& mesh, Vec2 from, Vec2 to, float width, Color color) {
  // The two points must differ, as the offset is divided by their distance. Neighbouring turns do
  // whenever the plot has a width.
  Vec2 way = to - from, aside = Vec2{-way.y, way.x} / way.Length() * (width / 2);
  mesh.AddQuad({from - aside, {}, color, -Edge}, {from + aside, {}, color, Edge}, {to + aside, {}, color, Edge},
               {to - aside, {}, color, -Edge});
}

template <class RimPoint>
void AddFan(Mesh& mesh, Vec2 center, std::uint32_t corners, Color color, RimPoint rimPoint) {
  std::uint32_t middle = mesh.AddVertex({center, {}, color});
  for (std::uint32_t k = 0; k < corners; ++k) mesh.AddVertex({center + rimPoint(k), {}, color, Edge});
  // The remainder joins the last corner to the first: with 7 corners, k = 6 links corners 6 and 0.
  for (std::uint32_t k = 0; k < corners; ++k) mesh.AddTriangle(middle, middle + 1 + k, middle + 1 + (k + 1) % corners);
}

void AddDisc(Mesh& mesh, Vec2 center, float radius, std::uint32_t segments, Color color) {
  AddFan(mesh, center, segments, color, [&](std::uint32_t k) {
    float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(k) / static_cast<float>(segments);
    return Vec2{std::cos(angle), std::sin(angle)} * radius;
  });
}

void AddCrown(Mesh& mesh, Vec2 center, float scale, Color color) {
  AddFan(mesh, center, std::size(CrownPts), color, [&](std::uint32_t k) {
    // The points are drawn with y downwards, so y is flipped and (13, 14) becomes the centre. The
    // tip (13, 2) lands at (0, 12), or 9.6 above the centre at scale 1.
    return Vec2{CrownPts[k].x - 13, 14 - CrownPts[k].y} * (0.8f * scale);
  });
}

}  // namespace

void MomentumGraph::SetData(std::vector<float> values, std::vector<Mark> marks) {
  _values = std::move(values);
  _marks = std::move(marks);
  float largest = core::MomentumCalculator::LargestLead(_values);
  // Leaves a fifth of headroom, rounded up and kept within the limits: a lead of 5 gives 6, a lead
  // of 9 gives 11 and is cut to 10, and no lead gives 2.
  if (autoScale) maxAbs = base::Clamp(std::ceil(largest * 6 / 5), minAutoAbs, maxAutoAbs);
  MarkMesh();
}

void MomentumGraph::SetCursor(int turn) {
  _cursor = turn;
  MarkMesh();
}

// --- places ---------------------------------------------------------------------------------------------------------

Rect MomentumGraph::Plot() const {
  return engine::Edges{padLeft, padBottom, padRight, padTop}.Inside(transform().Rect());
}

float MomentumGraph::XOf(int turn) const {
  // A single turn sits at the left edge, as the divisor is never below 1.
  return Plot().x + Plot().width * static_cast<float>(turn) / static_cast<float>(std::max(Count() - 1, 1));
}

float MomentumGraph::YOf(float value) const {
  // Zero lies at mid-height, and values beyond the scale stay on the edge. With maxAbs 10, a value
  // of 5 is a quarter of the height above the middle.
  return Plot().Center().y + Plot().height * base::Clamp(value, -maxAbs, maxAbs) / maxAbs / 2;
}

int MomentumGraph::TurnAt(Vec2 point) const {
  if (_values.empty()) return -1;
  // Points outside the plot count as its nearest end. With 4 turns across 300, a point 140 along
  // gives 0.47 * 3 = 1.4, so turn 1.
  float along = base::Clamp01((point.x - Plot().x) / std::max(Plot().width, 1.0f));
  return base::Round(along * static_cast<float>(Count() - 1));
}

std::vector<MomentumGraph::PlacedMark> MomentumGraph::PlaceMarks() const {
  // Marks may rise into the top padding but not sink into the bottom one.
  float lowest = PlotBottom() + markRadius + 2, highest = PlotTop() + padTop - markRadius - 2;
  std::vector<PlacedMark> placed;
  for (const Mark& mark : _marks) {
    if (mark.turn < 0 || mark.turn >= Count()) continue;
    int stacked = 0, pushed = 0;
    for (const PlacedMark& earlier : placed)
      if (earlier.turn == mark.turn && earlier.mine == mark.mine) ++stacked, pushed += earlier.isPushed;
    Vec2 place = PointOf(mark.turn);
    // Marks of the same turn and side stack away from the curve, 12 apart: ordinary ones at 16, 28
    // and 40, upwards for mine and downwards for the others.
    place.y += static_cast<float>(((mark.king ? 18 : 16) + 12 * stacked) * (mark.mine ? 1 : -1));
    bool isPushed = place.y < lowest || place.y > highest;
    // Marks held back at a limit would cover each other, so they spread sideways by turns: 13
    // right, 13 left, 26 right, 26 left.
    if (isPushed) place.x += static_cast<float>(13 * ((pushed + 2) / 2) * (pushed % 2 ? -1 : 1));
    placed.push_back({mark, {place.x, base::Clamp(place.y, lowest, highest)}, isPushed});
  }
  return placed;
}

// --- the mesh -------------------------------------------------------------------------------------------------------

void MomentumGraph::Fill(Mesh& mesh) {
  Rect plot = Plot();
  if (_values.empty() || plot.width <= 0 || plot.height <= 0) return;
  mesh.Use(nullptr, &engine::LineMaterial());
  AddZeroLine(mesh);
  for (int i = 1; i < Count(); ++i) AddFill(mesh, PointOf(i - 1), PointOf(i));
  for (int i = 1; i < Count(); ++i) AddSegment(mesh, PointOf(i - 1), PointOf(i), lineWidth, lineColor);
  // Discs round the joints, where two segments meeting at an angle would leave a notch.
  for (int i = 0; i < Count(); ++i) AddDisc(mesh, PointOf(i), lineWidth * 0.55f, 10, lineColor);
  // The cursor can point past the end after shorter data arrives, until SetCursor is called again.
  if (_cursor >= 0 && _cursor < Count())
    mesh.AddQuad(Rect{XOf(_cursor) - cursorWidth / 2, plot.y - 4, cursorWidth, plot.height + 8}, {}, cursorColor);
  for (const PlacedMark& mark : PlaceMarks()) AddMark(mesh, mark);
}

void MomentumGraph::AddZeroLine(Mesh& mesh) const {
  Rect plot = Plot();
  // Dashes of 3 begin every 8, and the last is cut at the plot's right edge.
  for (float x = plot.x; x < plot.Right(); x += 8)
    mesh.AddQuad(Rect{x, YOf(0) - 0.75f, std::min(3.0f, plot.Right() - x), 1.5f}, {}, zeroColor);
}

void MomentumGraph::AddFill(Mesh& mesh, Vec2 from, Vec2 to) const {
  float mid = YOf(0);
  auto band = [&](Vec2 a, Vec2 b, bool isAhead) {
    Color fill = isAhead ? aheadFill : behindFill;
    mesh.AddQuad({{a.x, mid}, {}, fill}, {a, {}, fill}, {b, {}, fill}, {{b.x, mid}, {}, fill});
  };
  bool beginsAhead = from.y >= mid, endsAhead = to.y >= mid;
  if (beginsAhead == endsAhead) return band(from, to, beginsAhead);
  // Splits the area where the curve meets zero, so each part gets its own colour. From 30 above to
  // 10 below, the crossing is 30 / 40 = 0.75 of the way. The ends lie on different sides here, so
  // the divisor isn't zero.
  Vec2 crossing{base::Lerp(from.x, to.x, (mid - from.y) / (to.y - from.y)), mid};
  band(from, crossing, beginsAhead);
  band(crossing, to, endsAhead);
}

void MomentumGraph::AddMark(Mesh& mesh, const PlacedMark& mark) const {
  Color side = mark.mine ? mineMark : theirMark;
  if (mark.king) {
    // The larger shape goes first and stays visible as a rim around the smaller one.
    AddCrown(mesh, mark.place, 1.3f, markOutline);
    AddCrown(mesh, mark.place, 1, side);
  } else {
    AddDisc(mesh, mark.place, markRadius + 2, 16, markOutline);
    AddDisc(mesh, mark.place, markRadius, 16, side);
  }
}

// --- the pointer ----------------------------------------------------------------------------------------------------

void MomentumGraph::PointerClick(engine::PointerEvent& event) {
  std::optional<Vec2> point = engine::ScreenToLocal(this, event.position);
  if (point && Count() > 0) TurnClicked.Raise(TurnAt(*point));
}

void MomentumGraph::PointerEnter(engine::PointerEvent& event) {
  _pointer = &event;
  // Forgotten so that coming back at the same pixel still raises a hover.
  _hoveredPixel.reset();
}

void MomentumGraph::PointerExit(engine::PointerEvent&) {
  _pointer = nullptr;
  HoverEnded.Raise();
}

void MomentumGraph::Frame() {
  // The exchange stores the new position while comparing the old one, so a resting pointer raises
  // TurnHovered once, not every frame.
  if (!_pointer || std::exchange(_hoveredPixel, _pointer->position) == _pointer->position) return;
  std::optional<Vec2> point = engine::ScreenToLocal(this, _pointer->position);
  if (point && Count() > 0) TurnHovered.Raise(TurnAt(*point), *point);
}

}  // namespace match
