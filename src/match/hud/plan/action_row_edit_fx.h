#pragma once
// Marks the row that the selected pawn's actions go to: a light sweeps over it, and sparks run round its edge.
// Its times are real seconds.

#include "engine/graphics/graphic.h"
#include "match/common.h"

namespace match {

// Clockwise from the left end of the upper edge; any distance, also one below 0.
Vec2 PointOnRoundedRect(const base::Rect& rect, float radius, float distance);

class ActionRowEditFx : public Component {
 public:
  struct RowFx {
    Ref<Object> row, root;
    Ref<engine::Graphic> sweep;
    Ref<Object> edge;
    Ref<engine::Graphic> sparkTemplate;
    FIELDS(RowFx, row, root, sweep, edge, sparkTemplate)
    std::vector<Ref<engine::Graphic>> sparks;  // the head last; made when first needed
  };
  std::vector<RowFx> rows;
  bool sweepEnabled = true;
  float sweepPeriod = 1.8f;
  float sweepTravel = 0.7f;  // the share of the period in which it moves
  float sweepAngle = -24, sweepAlpha = 0.55f;
  bool edgeEnabled = true;
  float edgeLapSeconds = 1.8f, edgeInset = 1, edgeCornerRadius = 11;
  std::int32_t edgeTrail = 22;  // sparks
  float edgeTrailLength = 70, edgeHeadSize = 9, edgeTailSize = 3;
  Color edgeColor;
  FIELDS(ActionRowEditFx, rows, sweepEnabled, sweepPeriod, sweepTravel, sweepAngle, sweepAlpha, edgeEnabled,
         edgeLapSeconds, edgeInset, edgeCornerRadius, edgeTrail, edgeTrailLength, edgeHeadSize, edgeTailSize, edgeColor)

  void SetActiveRow(int index);  // -1: none

  void Created() override { ShowOnlyActiveRow(); }
  void Late() override;

 private:
  void ShowOnlyActiveRow();
  void MoveSweep(RowFx& fx, float time) const;
  void MoveSparks(RowFx& fx, float time) const;

  int _active = -1;
  double _t0 = 0;
};

}  // namespace match
