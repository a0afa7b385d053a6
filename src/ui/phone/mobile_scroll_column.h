#pragma once
// Makes a column scroll where a phone has too little height for it.

#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"

namespace ui {

struct MobileScrollColumn {
  static constexpr std::string_view Suffix = "Scroll";
  static engine::ScrollView* Wrap(engine::Part column);  // none without a rectangle around the column
};

// In a layout the scroll view is as wide as its column, and as high as there is room.
struct ScrollColumnLayout : engine::Component, engine::LayoutSource {
  engine::Ref<engine::Object> content;
  FIELDS(ScrollColumnLayout, (content, engine::MayMiss))

  engine::Room Wants(engine::Axis axis) override;
  int LayoutPriority() const override { return 1; }
};

}  // namespace ui
