#pragma once
// Rich tooltips as the collection shows them: laid into a column, or floating under a chip.

#include "engine/ui/layout.h"
#include "features/common.h"
#include "ui/tooltip/rich_tooltip_view.h"
#include "ui/tooltip/tooltip_trigger.h"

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

struct CollectionStatHover : ui::TooltipTrigger {
  std::function<std::optional<ui::RichTooltipContent>()> Content;
  std::function<Ref<ui::RichTooltipView>()> Popup;

 protected:
  bool Show(ui::TooltipManager& tooltips) override;
};

}  // namespace features
