#pragma once
// Moors a boat in the lower left corner of the view in which a match begins, whatever the shape of the screen.

#include "match/common.h"

namespace match {

class CameraController;

class CornerMooring : public Component {
 public:
  Ref<Object> anchor;  // below this object, where the map has put it
  Vec2 fromCorner;
  FIELDS(CornerMooring, anchor, fromCorner)

  void Created() override;
  void Frame() override;

 private:
  Ref<CameraController> _camera;
  float _usualSize = 0;  // of the view for which it was done
};

}  // namespace match
