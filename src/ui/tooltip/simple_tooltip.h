#pragma once
// A panel with a title above a text, a grid of icons, or a list of status effects.

#include <span>
#include <vector>

#include "engine/text/text.h"
#include "engine/ui/picture.h"

namespace ui {

struct OverflowEffectInfo {
  engine::Ref<engine::Sprite> Icon;
  base::Color TintColor;
  std::string Name, Description;
};

struct SimpleTooltip : engine::Component {
  engine::Ref<engine::Text> tooltipTitle, tooltipDescription;
  engine::Ref<engine::Object> tooltipIconsParent;  // the icons or the list
  engine::Ref<engine::Object> tooltipIconPrefab;   // a cell of the grid, with a picture
  FIELDS(SimpleTooltip, tooltipTitle, tooltipDescription, tooltipIconsParent, tooltipIconPrefab)

  void Fill(std::string_view title, std::string_view description);
  void Fill(std::string_view title, std::span<const engine::Ref<engine::Sprite>> icons);
  void Fill(std::string_view title, std::span<const OverflowEffectInfo> effects);
  void BringToFront();  // and show
  void Hide();

 private:
  void FillTitle(std::string_view title, bool hasIcons);
  void UseGrid();
  void UseList();
  void AddEffect(const OverflowEffectInfo& effect);
  void FitHeight(engine::Part content);
};

}  // namespace ui
