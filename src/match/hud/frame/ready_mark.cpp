/*
 * Shows a shield by fading it in over 0.3 seconds while its first animation leads into a loop.
 */
#include "match/hud/frame/ready_mark.h"

#include "engine/skeleton/skeleton_graphic.h"

namespace match {

void ReadyMark::Show() {
  engine::SetAlpha(group, 0);
  object().SetActive(true);
  // If the object is still inactive here, no fade starts and alpha stays 0.
  if (object().IsActive()) _fading.Restart(*this, FadeIn());
}

void ReadyMark::Hide() {
  engine::SetAlpha(group, 0);
  object().SetActive(false);
}

Sequence ReadyMark::FadeIn() {
  constexpr float seconds = 0.3f;
  Ref<engine::SkeletonGraphic> skeleton = object().InChildren<engine::SkeletonGraphic>();
  engine::Play(skeleton, firstAnimation, false);
  engine::Queue(skeleton, loopAnimation, true);
  co_await engine::Tween(seconds, [group = group](float t) { engine::SetAlpha(group, t); });
}

}  // namespace match
