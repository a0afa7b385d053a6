#pragma once
// The game's name makes its entrance. It hides the title's object, so it stands on another.

#include "engine/skeleton/skeleton_graphic.h"

namespace menu {

struct TitleAnimController : engine::Component {
  engine::Ref<engine::SkeletonGraphic> titleSkeleton;
  float hideDelay = 1;  // seconds of game time
  FIELDS(TitleAnimController, titleSkeleton, hideDelay)

  void Started() override {
    if (titleSkeleton) Start(Enter());
  }

 private:
  engine::Sequence Enter() {
    SetActive(titleSkeleton, false);
    co_await engine::Seconds(hideDelay);
    SetActive(titleSkeleton, true);
    Play(titleSkeleton, "Up_title", false);
    Queue(titleSkeleton, "Idle_title", true);
  }
};

}  // namespace menu
