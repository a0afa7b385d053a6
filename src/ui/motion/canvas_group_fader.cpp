/*
 * Sets and fades the opacity of groups together with their input.
 */
#include "ui/motion/canvas_group_fader.h"

#include "base/maths.h"

namespace ui {

using engine::Group, engine::Ref;

void SetOpacity(engine::Part part, float alpha) {
  if (part) engine::GroupOf(*part.Get()).alpha = base::Clamp01(alpha);
}

void SetInput(Ref<Group> group, bool takesInput) {
  if (group) group->isInteractable = group->blocksPointer = takesInput;
}

void SetShown(Ref<Group> group, bool isShown) {
  SetAlpha(group, isShown ? 1 : 0);
  SetInput(group, isShown);
}

engine::Sequence CanvasGroupFader::Fade(Ref<Group> group, float from, float to, float duration) {
  if (!group) co_return;
  SetAlpha(group, from);
  // What appears takes input from the start of the fade. What vanishes keeps it until the end, and
  // loses it only if it ends fully clear.
  if (from < to) {
    SetActive(group, true);
    SetInput(group, true);
  }
  co_await RealTween(duration, [=](float t) { SetAlpha(group, base::Lerp(from, to, t)); });
  if (to <= 0) SetInput(group, false);
}

}  // namespace ui
