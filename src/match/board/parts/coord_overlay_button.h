#pragma once

#include "match/common.h"

namespace match {

class BoardRenderer;

// Beside a button: names the tiles of the board, or stops doing so.
struct CoordOverlayButton : Component {
  Ref<BoardRenderer> boardRenderer;  // none: the first in the world
  Ref<Object> iconShow, iconHide;    // what a click will do
  FIELDS(CoordOverlayButton, (boardRenderer, engine::MayMiss), iconShow, iconHide)

  void Started() override;

 private:
  void ShowIcon();
};

}  // namespace match
