/*
 * Stretches its rectangle over the parent and scales it, then corrects the size by the inverse of
 * the scale, so that the content changes in size but the space it covers does not.
 */
#include "ui/widgets/ui_scaled_content.h"

#include "base/maths.h"
#include "engine/objects/object.h"

namespace ui {

void UiScaledContent::Apply(bool force) {
  const engine::Object* parent = object().Parent();
  if (!parent || !parent->transform().IsRectangle()) return;
  base::Vec2 room = parent->transform().Size();
  float wanted = designWidth > 0 ? base::Clamp(room.x / designWidth, minScale, maxScale) : scale;
  if (wanted <= 0 || (!force && room == _lastParent && wanted == _lastScale)) return;
  _lastParent = room;
  _lastScale = wanted;
  transform().SetAnchors({0, 0}, {1, 1});
  transform().SetPivot({0, 1});
  transform().SetLocalScale({wanted, wanted, 1});
  transform().SetAnchoredPosition({});
  // At a scale of 1.25 in a parent 1000 wide this is -200: the rectangle is 800 wide and drawn as
  // 1000.
  transform().SetSizeDelta(room * (1 / wanted - 1));
}

}  // namespace ui
