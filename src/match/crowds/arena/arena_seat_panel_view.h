#pragma once
// Asks a spectator to choose a seat, until he has one.

#include "engine/text/text.h"
#include "match/common.h"

namespace match {

struct ArenaSeatPanelView : Component {
  Ref<Object> panelRoot, seatedRoot;
  Ref<engine::Text> titleText, hintText;
  Vec2 casterOffset;  // of the panel, over a caster's tools
  FIELDS(ArenaSeatPanelView, panelRoot, titleText, hintText, casterOffset, (seatedRoot, engine::MayMiss))

  void Show(bool isSeated, bool pointsAtSeat);
};

}  // namespace match
