#include "match/hud/phone/side_card.h"

#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "match/board/ground/camera_controller.h"
#include "match/hud/frame/turn_info_bar.h"

namespace match {

void SideCard::Late() {
  constexpr float gap = 0.01f;
  float way = TurnInfoBar::Lowered() - std::exchange(_lowered, TurnInfoBar::Lowered());
  SetPosition(object(), transform().AnchoredPosition() - Vec2{0, way});
  if (!IsActive(_last)) _last = this;  // the one that came later is gone again
  if (!_view) _view = world().Find<CameraController>();
  if (_view && _last == this) _view->StandBeside(transform().Corners()[2].x / engine::CurrentScreen().size.x + gap);
}

void SideCard::Disabled() {
  if (_view && _last == this) _view->StandBeside(0);
}

}  // namespace match
