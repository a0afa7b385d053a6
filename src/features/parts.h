#pragma once
// Small things that all features do with the parts of their screens.

#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"
#include "features/common.h"

namespace features {

// A copy of a hidden pattern, shown at the end of a list; none where one of them is missing.
template <class T>
T* ShowCopy(Ref<T> pattern, Part list, std::string_view name = {}) {
  Object* copy = pattern && list ? Clone(pattern, list, name) : nullptr;
  SetActive(copy, true);
  if constexpr (std::is_same_v<T, Object>) return copy;
  else return copy ? copy->Get<T>() : nullptr;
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

inline void Write(Ref<Text> label, std::string_view text, Color color) {
  SetText(label, text);
  SetColor(label, color);
}

// Hidden while there is nothing to say.
inline void SetOrHide(Ref<Text> label, std::string_view text) {
  SetText(label, text);
  SetActive(label, !text.empty());
}

inline void SetBorder(Ref<engine::Panel> panel, Color color) {
  if (panel) panel->borderColor = color;
}

// Its rows may have been made just now.
inline void ScrollToTop(Ref<engine::ScrollView> scroll) {
  if (!scroll) return;
  engine::RebuildLayout(scroll->content);
  scroll->SetPosition({0, 1});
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
