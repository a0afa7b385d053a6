/*
 * Ties a button to the board's coordinate overlay. The overlay itself knows whether it is visible;
 * the icons are set from it at the start and after each click, so they don't follow changes made
 * elsewhere until then.
 */
#include "match/board/parts/coord_overlay_button.h"

#include "engine/objects/world.h"
#include "engine/ui/button.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/coordinate_overlay.h"

namespace match {

void CoordOverlayButton::Started() {
  if (!boardRenderer) boardRenderer = world().Find<BoardRenderer>();
  engine::WhenClicked(object().Get<engine::Button>(), *this, [this] {
    if (boardRenderer) boardRenderer->coordinates().ToggleCoordinateOverlay();
    ShowIcon();
  });
  ShowIcon();
}

void CoordOverlayButton::ShowIcon() {
  bool isShown = boardRenderer && boardRenderer->coordinates().CoordOverlayVisible();
  engine::SetActive(iconShow, !isShown);
  engine::SetActive(iconHide, isShown);
}

}  // namespace match
