#pragma once
// Small things that all features do with the parts of their screens.

#include "features/common.h"

namespace features {

// A copy of a hidden pattern, shown at the end of a list; none where one of them is missing.
template <class T>
T* ShowCopy(Ref<T> pattern, Part list, std::string_view name = {}) {
  Object* copy = pattern && list ? Clone(pattern, list, name) : nullptr;
  SetActive(copy, true);
  if constexpr (std::is_same_v<T, Object>)
    return copy;
  else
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

inline Vec2 PositionOf(Part part) {
  return part ? part->transform().AnchoredPosition() : Vec2{};
}

}  // namespace features
