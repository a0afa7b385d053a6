#pragma once
// Darkens its rectangle but for some holes. Only there pointers get through.

#include <span>
#include <vector>

#include "features/common.h"

namespace features {

class TutorialHoleMask : public Graphic {
 public:
  static constexpr bool needsRectangle = true;

  Color darkColor{0, 0, 0, 0.78f};
  FIELDS_AFTER(Graphic, TutorialHoleMask, darkColor)

  void SetHoles(std::span<const Rect> holes);
  void ClearHoles() { SetHoles({}); }
  std::span<const Rect> Holes() const { return _holes; }

  Color Tint() const override { return darkColor; }
  bool IsHit(Vec2 point) const override { return Graphic::IsHit(point) && !IsInHole(point); }

 protected:
  bool HasChanged() override { return std::exchange(_filled, transform().Rect()) != transform().Rect(); }
  void Fill(engine::Mesh& mesh) override;

 private:
  bool IsInHole(Vec2 point) const;

  std::vector<Rect> _holes;
  std::vector<float> _xs, _ys;  // where the dark is cut into cells
  Rect _filled;
};

}  // namespace features
