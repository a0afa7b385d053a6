#pragma once

#include "engine/objects/object.h"
#include "engine/text/text.h"

namespace ui {

// The text beside it says what another one says: for shadows.
struct TmpShadowCopy : engine::Component {
  engine::Ref<engine::Text> source;
  FIELDS(TmpShadowCopy, source)

  void Late() override {
    auto* own = object().Get<engine::Text>();
    if (own && source && own->text != source->text) own->text = source->text;
  }
};

}  // namespace ui
