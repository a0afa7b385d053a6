#pragma once
// Additions to the graphic beside them. Their fields may be written at any time.

#include "engine/graphics/graphic.h"

namespace engine {

// Leans to the right, around the middle of the rectangle.
struct UiSkew : Component, MeshModifier {
  float angle = 6;  // degrees
  FIELDS(UiSkew, angle)

  void Enabled() override { Mark(); }
  void Disabled() override { Mark(); }
  void Late() override;
  void Modify(Mesh& mesh, const Rect& rect) override;

 private:
  void Mark();
  float _shown = 0;
};

// The graphic's shape once more on each side, below it.
struct Outline : Graphic {
  Vec2 distance{1, -1};
  FIELDS_AFTER(Graphic, Outline, distance)

  Outline();
  Color Tint() const override;  // fades with the graphic

 protected:
  bool HasChanged() override;
  void Fill(Mesh& mesh) override;

 private:
  struct Shown {
    std::uint64_t graphic = 0;
    std::uint32_t mesh = 0;
    Vec2 distance;
    bool operator==(const Shown&) const = default;
  };
  Graphic* Source() const;
  Shown _shown;
};

}  // namespace engine
