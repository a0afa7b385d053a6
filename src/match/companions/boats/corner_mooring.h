#pragma once
// Moors a boat in the lower left corner of the board as it is usually seen, whatever the shape of the screen.

#include "match/common.h"

namespace match {

class CameraController;

class CornerMooring : public Component {
 public:
  Ref<Object> anchor;  // below this object, where the map has put it
  Vec2 fromCorner;
  FIELDS(CornerMooring, anchor, fromCorner)

  void Frame() override;

 private:
  Ref<CameraController> _camera;
};

}  // namespace match
