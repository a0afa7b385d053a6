#pragma once
// The game's name: its entrance, and its place over the pages.

#include "engine/objects/object.h"
#include "engine/skeleton/skeleton_graphic.h"

namespace menu {

// The title stands big over the welcome, and makes room for all other pages.
class TitleTween : public engine::Component {
 public:
  void FindTitle(float smallScale, float smallRise);  // as it stands now it is big
  void TweenTitle(bool big);

 private:
  struct Pose {
    base::Vec3 position, scale;
  };
  Pose Now() const;

  engine::Ref<engine::Object> _title;
  Pose _big, _small;
  engine::SequenceHandle _tween;
};

// The game's name makes its entrance. It hides the title's object, so it stands on another.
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
