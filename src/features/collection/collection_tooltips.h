#pragma once
// Rich tooltips as the collection shows them: laid into a column, or floating under a chip.

#include "engine/ui/layout.h"
#include "features/common.h"
#include "ui/tooltip/rich_tooltip_view.h"

namespace features {

struct CollectionTooltips {
  using View = ui::RichTooltipView;

  static float Scale();
  static View* CreateInline(Part host, std::string_view name);  // all of these do without a configuration
  static View* CreatePopup(Part root, std::string_view name);
  static void ShowBelow(Ref<View> view, Part anchor, const ui::RichTooltipContent& content);
};

// Holds a tooltip that is as wide as itself, and asks its column for that one's height.
class InlineTooltip : public Component, public engine::LayoutSource {
 public:
  static constexpr bool needsRectangle = true;

  float zoom = 1;
  float maxHeight = 1000;  // a wordy one is shown smaller
  bool hasHeader = true;
  FIELDS(InlineTooltip, zoom, maxHeight, hasHeader)

  void Show(const ui::RichTooltipContent& content);

  engine::Room Wants(engine::Axis axis) override;
  void Resized() override;

 private:
  Ref<ui::RichTooltipView> _view;
};

// On phones it stays until the next press, which may be one on its neighbour: so it closes before that one opens.
struct CollectionStatHover : Component, engine::HoverHandler {
  std::function<std::optional<ui::RichTooltipContent>()> Content;
  std::function<Ref<ui::RichTooltipView>()> Popup;

  void PointerEnter(engine::PointerEvent&) override { _isDue = true; }
  void PointerExit(engine::PointerEvent&) override;
  void Frame() override;
  void Late() override;
  void Disabled() override;

 private:
  void Hide() { SetActive(std::exchange(_shown, nullptr), false); }

  Ref<ui::RichTooltipView> _shown;
  bool _isDue = false;
};

}  // namespace features
