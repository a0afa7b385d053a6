#pragma once
// What a rich tooltip says, from top to bottom.

#include <optional>
#include <string>
#include <vector>

#include "engine/graphics/sprite.h"

namespace ui {

struct RichTooltipContent {
  struct Chip {
    std::string Label, Value;
  };
  struct Line {
    engine::Ref<engine::Sprite> Icon;  // none: a dot
    base::Color IconTint;
    std::string Text;                  // with tags
  };
  struct Row {
    std::string Label, Value;
    base::Color ValueColor;
  };

  engine::Ref<engine::Sprite> Icon;
  base::Color IconTint;
  float IconSize = 42;
  std::string Title;
  std::optional<base::Color> TitleGlow;
  float TitleSize = 18;
  std::string Subtitle;
  std::optional<base::Color> SubtitleGlow;
  std::string BigValue;
  base::Color BigValueColor;
  std::vector<Chip> Chips;
  std::string Description;
  std::vector<Line> Lines;
  std::vector<Row> Rows;
  std::string Note;
  std::vector<std::string> Footer;

  std::string PlainDescription() const;  // for a tooltip that shows only text
};

}  // namespace ui
