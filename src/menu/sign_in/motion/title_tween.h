#pragma once
// The title stands big over the welcome, and makes room for all other pages.

#include "engine/objects/object.h"

namespace menu {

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

}  // namespace menu
