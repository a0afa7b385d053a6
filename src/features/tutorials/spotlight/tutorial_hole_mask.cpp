/*
 * Builds the dark mesh around the holes from a grid of cuts. SetHoles() stores the holes and marks
 * the mesh, Fill() cuts the rectangle along their edges, and IsInHole() decides both which cells
 * stay open and where the pointer gets through.
 */
#include "features/tutorials/spotlight/tutorial_hole_mask.h"

#include <algorithm>

#include "base/maths.h"

namespace features {

static void SortCuts(std::vector<float>& cuts) {
  constexpr float hair = 0.001f;
  // A hole wholly outside is pressed flat onto a bound, and the cuts it adds there merge away
  // below.
  for (float& cut : std::span(cuts).subspan(2)) cut = base::Clamp(cut, cuts[0], cuts[1]);
  std::ranges::sort(cuts);
  cuts.erase(std::unique(cuts.begin(), cuts.end(), [](float a, float b) { return b - a < hair; }), cuts.end());
}

void TutorialHoleMask::SetHoles(std::span<const Rect> holes) {
  // Lets callers pass the same holes in each frame without a new mesh.
  if (std::ranges::equal(holes, _holes)) return;
  _holes.assign(holes.begin(), holes.end());
  MarkMesh();
}

bool TutorialHoleMask::IsInHole(Vec2 point) const {
  return std::ranges::any_of(_holes, [&](const Rect& hole) { return hole.Contains(point); });
}

// Cut along all edges of all holes, no cell lies partly in one: nothing is drawn twice, and no seam shows.
void TutorialHoleMask::Fill(engine::Mesh& mesh) {
  Rect whole = transform().Rect();
  _xs = {whole.x, whole.Right()};
  _ys = {whole.y, whole.Top()};
  for (const Rect& hole : _holes) {
    _xs.insert(_xs.end(), {hole.x, hole.Right()});
    _ys.insert(_ys.end(), {hole.y, hole.Top()});
  }
  SortCuts(_xs);
  SortCuts(_ys);

  mesh.Use(nullptr, material);
  for (std::size_t x = 1; x < _xs.size(); ++x)
    for (std::size_t y = 1; y < _ys.size(); ++y) {
      Rect cell{_xs[x - 1], _ys[y - 1], _xs[x] - _xs[x - 1], _ys[y] - _ys[y - 1]};
      // The centre speaks for the whole cell. One hole well inside gives nine cells and eight
      // quads.
      if (!IsInHole(cell.Center())) mesh.AddQuad(cell, {}, {});
    }
}

}  // namespace features
