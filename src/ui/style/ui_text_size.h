#pragma once

#include "engine/text/text.h"

namespace ui {

struct UiTextSize {
  // The size of a text, or the largest one of a text that sizes itself.
  static void Set(engine::Ref<engine::Text> label, float size) {
    if (!label) return;
    if (!label->autoSize) {
      label->size = size;
      return;
    }
    label->maxSize = size;
    label->minSize = std::min(label->minSize, size);
  }
};

}  // namespace ui
