/*
 * Gives rectangles the size that their contents want, or one that keeps an aspect. Both fitters
 * work out the wanted size afresh in IsSettled and compare it to the present one, so they keep no
 * record of earlier rounds.
 */
#include "engine/ui/fitter.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// Sizes from a division rarely match to the last bit; without this slack the aspect fitter might
// never count as settled.
bool IsAsLarge(Vec2 a, Vec2 b) { return std::abs(a.x - b.x) < 0.01f && std::abs(a.y - b.y) < 0.01f; }

}  // namespace

bool Fitter::IsSettled() {
  Vec2 size = transform().Size();
  return (!Fits(Horizontal) || size.x == WantsOf(object(), Horizontal).preferred) &&
         (!Fits(Vertical) || size.y == WantsOf(object(), Vertical).preferred);
}

void Fitter::Arrange(Axis axis) {
  if (!Fits(axis)) return;
  Vec2 size = transform().Size();
  (axis == Horizontal ? size.x : size.y) = WantsOf(object(), axis).preferred;
  transform().SetSize(size);
}

Vec2 AspectFitter::Wanted() const {
  Vec2 size = transform().Size();
  if (aspect <= 0) return size;
  if (aspectFit == AspectFit::WidthLeads) return {size.x, size.x / aspect};
  if (aspectFit == AspectFit::HeightLeads) return {size.y * aspect, size.y};
  const Object* parent = object().Parent();
  Vec2 around = parent ? parent->transform().Size() : size;
  // With aspect 1.5 in a parent of 400 by 200, 400 > 300 is wide: Inside gives 300 by 200, Cover
  // 400 by 267.
  bool isWide = around.x > around.y * aspect;  // the parent, compared to this
  return isWide == (aspectFit == AspectFit::Cover) ? Vec2{around.x, around.x / aspect}
                                                   : Vec2{around.y * aspect, around.y};
}

bool AspectFitter::IsSettled() { return IsAsLarge(transform().Size(), Wanted()); }

void AspectFitter::Arrange(Axis) {
  Vec2 size = Wanted();
  if (aspectFit == AspectFit::Inside || aspectFit == AspectFit::Cover) {
    transform().SetAnchors({0, 0}, {1, 1});
    transform().SetAnchoredPosition({});
  }
  transform().SetSize(size);
}

}  // namespace engine
