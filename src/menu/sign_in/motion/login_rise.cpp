#include "menu/sign_in/motion/login_rise.h"

#include "engine/ui/group.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/motion/ease.h"

namespace menu {

void LoginRise::Enabled() {
  if (!_base) _base = transform().AnchoredPosition();
  Place(0);
  _rise.Restart(*this, ui::RealTween(duration, [this](float k) { Place(ui::Ease::OutCubic(k)); }, delay));
}

void LoginRise::Disabled() {
  _rise.Stop();
  Place(1);
}

void LoginRise::Place(float risen) {
  SetAlpha(engine::Ref(object().Get<engine::Group>()), risen);
  transform().SetAnchoredPosition(*_base - base::Vec2{0, (1 - risen) * distance});
}

}  // namespace menu
