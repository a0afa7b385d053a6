#pragma once
// Small widgets of the profile's templates.

#include "engine/ui/layout_group.h"
#include "engine/ui/pointer_event.h"
#include "features/common.h"

namespace features {

// Shows something while the mouse is over its object. A finger switches it.
struct HoverReveal : Component, engine::HoverHandler, engine::ClickHandler {
  Ref<Object> target, hideWhileShown;
  bool revealEnabled = true;
  FIELDS(HoverReveal, target, (hideWhileShown, MayMiss), revealEnabled)

  void Show(bool isShown);

  void Enabled() override { Show(false); }
  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent& event) override;
  void PointerClick(engine::PointerEvent& event) override;
};

// The latest results as crowns, the newest at the right.
struct ProfileFormStrip : Component {
  static constexpr std::size_t MostResults = 20;
  Ref<Picture> formCellTemplate;
  Ref<Object> cells;
  FIELDS(ProfileFormStrip, formCellTemplate, cells)

  void Show(std::span<const std::string> form, float cellHeight = 0);  // 0: as authored
};

}  // namespace features
