#include "match/companions/boats/corner_mooring.h"

#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "match/board/ground/camera_controller.h"

namespace match {

void CornerMooring::Frame() {
  if (!_camera) _camera = world().Find<CameraController>();
  CameraView view = _camera ? _camera->RestingView() : CameraView();
  if (!anchor || view.size <= 0) return;
  Vec2 screen = engine::CurrentScreen().size, corner = view.center - Vec2{screen.x / screen.y, 1} * view.size;
  transform().SetLocalPosition(corner + fromCorner - anchor->transform().LocalPosition().Flat());
}

}  // namespace match
