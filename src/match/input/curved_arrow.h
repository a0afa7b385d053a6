#pragma once
// Arrows that leap over the board, thinner towards their tips.

#include "match/common.h"

namespace match {

struct ArrowLook {
  float arrowWidth = 0.55f, arrowTaper = 0.15f;  // the taper is a part of the width
  float arrowHeadLength = 0.35f, arrowHeadWidth = 0.5f;
  float startYOffset = 0.5f, moveEndYOffset = 0, spellEndYOffset = 0;
  float curveHeightPerUnit = 0.35f, curveHeightMin = 0.4f;
  std::int32_t segments = 24;
  Color moveColor{0.2f, 0.5f, 1, 0.6f}, spellColor{1, 0.4f, 0.2f, 0.6f};
};

struct ArrowPath {
  Vec2 start, control, end;

  // It rises with the distance.
  static ArrowPath Over(Vec2 from, Vec2 to, float endOffset, const ArrowLook& look);
  Vec2 BezierPoint(float t) const;
  Vec2 BezierTangent(float t) const;  // of length 1; none where the path stands still
  std::vector<Vec2> Line(const ArrowLook& look) const;  // ends where the head begins
};

// A line and its head, below the parent.
void DrawCurvedArrow(Object& parent, const ArrowPath& path, const ArrowLook& look, Color color,
                     std::vector<Ref<Object>>& drawn);

}  // namespace match
