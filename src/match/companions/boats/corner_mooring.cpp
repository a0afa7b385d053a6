/*
 * Puts this object where its anchor ends up at a fixed offset from the view's lower left corner,
 * again whenever the screen or the default view's size changes.
 */
#include "match/companions/boats/corner_mooring.h"

#include "base/maths.h"
#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "match/board/ground/camera_controller.h"

namespace match {

void CornerMooring::Created() {
  WhileAlive(engine::ScreenChanged(), [this] { _usualSize = 0; });
}

void CornerMooring::Frame() {
  if (!_camera) _camera = world().Find<CameraController>();
  if (!_camera || !anchor || base::Approximately(_usualSize, _camera->DefaultView().size)) return;
  _usualSize = _camera->DefaultView().size;
  CameraView view = _camera->RestingView();
  // On 1600 by 900 with size 5, the corner is about 8.9 left and 5 down.
  Vec2 screen = engine::CurrentScreen().size, corner = view.center - Vec2{screen.x / screen.y, 1} * view.size;
  transform().SetLocalPosition(corner + fromCorner - anchor->transform().LocalPosition().Flat());
}

}  // namespace match
