#pragma once
// Small things that the parts of the end screen and of the report share.

#include "engine/skeleton/skeleton_graphic.h"
#include "engine/text/text.h"
#include "engine/ui/picture.h"
#include "match/common.h"
#include "ui/motion/canvas_group_fader.h"

namespace match {

using ui::RealTween, ui::SetOpacity;

std::string Signed(int value);  // "+0", "+16", "-12"

// Both are hidden where there is nothing to show.
void ShowLine(Ref<engine::Text> label, std::string_view text);
void ShowSprite(Ref<engine::Picture> picture, Ref<engine::Sprite> sprite);

void SetBar(Ref<engine::Graphic> fill, float amount);  // it stretches over so much of its parent
Object* ShownCopy(engine::Part original, engine::Part parent, std::string_view name = {});
Vec2 PositionOf(engine::Part part);

// Plays "NAME start" once and "NAME idle" after it, as far as the crest has them. Whether it has any.
bool PlayCrest(Ref<engine::SkeletonGraphic> crest, const std::string& name, bool loopsIdle = true);

float Back(float k);  // from 0 past 1 and back to it

}  // namespace match
