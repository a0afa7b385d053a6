#pragma once
// Rectangles that size themselves.

#include "engine/ui/layout.h"

namespace engine {

enum class Fit { None, Width, Height, Both };
ENUM(Fit, None, Width, Height, Both)

// As large as its contents want: <text fit="both">, <column fit="height">.
struct Fitter : LayoutController {
  static constexpr std::string_view attribute = "fit";
  Fit fit = Fit::Both;
  FIELDS(Fitter, fit)

  bool IsSettled() override;
  void Arrange(Axis axis) override;

 private:
  bool Fits(Axis axis) const { return fit == Fit::Both || fit == (axis == Horizontal ? Fit::Width : Fit::Height); }
};

enum class AspectFit {
  Inside,
  Cover,
  WidthLeads,
  HeightLeads
};  // of its parent's rectangle; or one side follows the other
ENUM(AspectFit, Inside, Cover, WidthLeads, HeightLeads)

// Keeps its width by its height: <picture aspect="1.5">.
struct AspectFitter : LayoutController {
  static constexpr std::string_view attribute = "aspect";
  float aspect = 1;
  AspectFit aspectFit = AspectFit::Inside;
  FIELDS(AspectFitter, aspect, aspectFit)

  bool IsSettled() override;
  void Arrange(Axis axis) override;

 private:
  Vec2 Wanted() const;
};

}  // namespace engine
