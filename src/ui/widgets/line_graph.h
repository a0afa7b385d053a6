#pragma once
// A curve, with the area between it and a level line:
//
//   graph->areaBaseline = 0.5f;                   from the middle, up and down
//   SetPoints(graph, {{0, 0.5f}, {1, 0.8f}});     fractions of its rectangle, from the lower left corner

#include <span>
#include <vector>

#include "engine/graphics/graphic.h"

namespace ui {

struct UILineGraph : engine::Graphic {
  static constexpr bool needsRectangle = true;
  float thickness = 4;
  base::Color areaColor{0.89f, 0.71f, 0.38f, 0.14f};
  float areaBaseline = 0;  // a fraction of the height
  std::vector<base::Vec2> points;
  FIELDS_AFTER(Graphic, UILineGraph, thickness, areaColor, areaBaseline, points)

  base::Color Tint() const override { return {}; }  // line and area have colours of their own

 protected:
  bool HasChanged() override;
  void Fill(engine::Mesh& mesh) override;

 private:
  struct Looks {
    float thickness = 0, areaBaseline = 0;
    base::Color color, areaColor;
    base::Rect rect;
    bool operator==(const Looks&) const = default;
  };
  void AddArea(engine::Mesh& mesh) const;
  void AddLine(engine::Mesh& mesh) const;
  base::Vec2 Place(base::Vec2 point) const;
  Looks _shown;
  std::vector<base::Vec2> _shownPoints;
};

void SetPoints(engine::Ref<UILineGraph> graph, std::vector<base::Vec2> points);  // fewer than two: nothing is drawn

}  // namespace ui
