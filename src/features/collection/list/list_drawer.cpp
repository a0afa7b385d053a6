#include "features/collection/list/list_drawer.h"

#include "features/collection/places.h"
#include "features/parts.h"
#include "ui/motion/canvas_group_fader.h"

namespace features {

void CollectionDrawer::SetOpen(bool open, bool instant) {
  _isOpen = open;
  _slide.Stop();
  if (instant || !object().IsActive()) return Apply(open);
  _slide = Start(ui::RealTween(listToggleDuration, [this, from = _openness](float t) {
    Apply(base::Lerp<float>(from, _isOpen, base::Smoothstep(t)));
  }));
}

// A phone that is turned has its notch on the other side.
void CollectionDrawer::Frame() { Apply(_openness); }

// The tab of the closed drawer grows by the notch, so that a finger still reaches it.
void CollectionDrawer::Apply(float openness) {
  _openness = openness;
  float inset = UnsafeRim(object()).left;
  SetPosition(object(), {base::Lerp(listClosedX, listOpenX + inset, openness), PositionOf(object()).y});
  SetStretch(listToggleArrow, {1 - 2 * openness, 1});
  if (listToggleButton)
    SetSize(listToggleButton, {listToggleWidth + inset * (1 - openness), listToggleButton->transform().Size().y});
}

}  // namespace features
