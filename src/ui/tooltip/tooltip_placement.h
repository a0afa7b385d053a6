#pragma once
// Where a tooltip goes: beside, above or below what it explains, towards the middle of the screen.

#include "engine/objects/object.h"

namespace ui {

enum class TooltipSide { Below = -1, Beside = 0, Above = 1 };

// The anchor is a point of the screen, in pixels, as is the margin between the two.
TooltipSide PlaceTooltip(engine::Object& tooltip, base::Vec3 anchor, float margin, bool forceAbove);
void KeepOnScreen(engine::Object& tooltip);

}  // namespace ui
