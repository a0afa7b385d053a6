#pragma once
// A rectangle with round corners and a border: windows, cards, buttons, discs, bars. Sharp at every size.

#include "engine/graphics/graphic.h"
#include "engine/ui/clip.h"

namespace engine {

struct Panel : Graphic, ClipShape {
  static constexpr bool needsRectangle = true;
  float radius = 0;               // of the corners; more than fits gives a disc or a pill
  float border = 0;               // its width, inside the rectangle
  Color borderColor;
  float sheen = 0;                // how much lighter the top is
  float body = 1;                 // opacity inside the border
  float softness = 0;             // how far the edge fades: shadows and lights
  FIELDS_AFTER(Graphic, Panel, radius, border, borderColor, sheen, body, softness)

  Color Tint() const override { return Color{}.WithAlpha(color.a); }  // the border has a colour of its own
  void Shape(ClipArea& area) const override;

 protected:
  bool HasChanged() override;
  void Fill(Mesh& mesh) override;

 private:
  struct Shown {
    Color color, borderColor;
    float radius = 0, border = 0, sheen = 0, body = 0, softness = 0;
    Rect rect;
    bool operator==(const Shown&) const = default;
  };
  float Radius() const;
  Shown _shown;
};

}  // namespace engine
