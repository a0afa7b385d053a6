#pragma once
// Small things that the windows of the shop and of rewards do with their parts.

#include "features/common.h"

namespace features {

// A shown copy of a hidden part; none where that is missing.
template <class T>
T* ShowCopy(Ref<T> hidden, Part parent, std::string_view name = {}) {
  Object* copy = hidden && parent ? Clone(hidden, parent, name) : nullptr;
  SetActive(copy, true);
  return copy ? copy->Get<T>() : nullptr;
}

template <class T>
void DestroyAll(std::vector<Ref<T>>& parts) {
  for (Ref<T> part : std::exchange(parts, {})) Destroy(part);
}

// Draws nothing without a sprite, where a picture by itself would be a plain rectangle.
inline void ShowSprite(Ref<Picture> picture, Ref<Sprite> sprite) {
  SetSprite(picture, sprite);
  if (picture) picture->isVisible = static_cast<bool>(sprite);
}

inline void SetStretch(Part part, Vec2 scale) {
  if (part) part->transform().SetLocalScale({scale, 1});
}

// A fast start and a soft landing.
inline float OutSquare(float k) {
  float left = 1 - base::Clamp01(k);
  return 1 - left * left;
}

inline Vec2 PositionOf(Part part) { return part ? part->transform().AnchoredPosition() : Vec2{}; }

}  // namespace features
