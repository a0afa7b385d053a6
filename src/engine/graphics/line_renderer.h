#pragma once
// A line through some points, with its own width and colour along the way.

#include "base/maths.h"
#include "engine/graphics/graphic.h"

namespace engine {

struct LineRenderer : Graphic {
  std::vector<Vec2> points;
  bool inWorld = true;                          // where the points lie; otherwise they follow the object
  base::Curve width = base::Curve::Line(1, 1);  // from the first point (0) to the last (1)
  float widthFactor = 1;
  Color startColor, endColor;
  bool roundEnds = true;
  FIELDS_AFTER(Graphic, LineRenderer, points, inWorld, width, widthFactor, startColor, endColor, roundEnds)

  void SetWidth(float start, float end) { width = base::Curve::Line(start, end); }

 protected:
  bool HasChanged() override;
  void Fill(Mesh& mesh) override;

 private:
  struct Shown {
    std::vector<Vec2> points;
    std::vector<base::CurveKey> width;
    float widthFactor;
    Color startColor, endColor;
    bool roundEnds, inWorld;
    std::uint32_t place;
  };
  bool Shows() const;
  Shown _shown{};
};

}  // namespace engine
