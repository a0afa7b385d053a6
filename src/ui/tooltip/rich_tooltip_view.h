#pragma once
// Draws a rich tooltip. Its template decides sizes and places; what a content lacks is hidden.

#include <optional>
#include <string>
#include <vector>

#include "engine/graphics/sprite.h"
#include "engine/text/text.h"
#include "engine/ui/picture.h"

namespace ui {

// What a rich tooltip says, from top to bottom.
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

class RichTooltipView : public engine::Component {
 public:
  template <class T>
  using Ref = engine::Ref<T>;

  Ref<engine::Object> header;  // screens that show the rest alone hide it
  Ref<engine::Object> iconFrame;
  Ref<engine::Picture> icon;
  Ref<engine::Text> title, titleNeon, subtitle, subtitleNeon, bigValue;
  Ref<engine::Object> chipsRow;
  Ref<engine::Text> description;
  Ref<engine::Object> linesBlock, linesParent, rowsBlock, rowsParent, noteBlock;
  Ref<engine::Text> note, footer;
  Ref<engine::Object> pointer;
  Ref<engine::Object> chipTemplate, lineTemplate,
      rowTemplate;  // a line has an "Icon", a "Dot" and a text, the others two texts
  float neonFaceTint = 0.35f;  // how far glowing letters take the colour of their glow
  FIELDS(RichTooltipView, header, iconFrame, icon, title, titleNeon, subtitle, subtitleNeon, bigValue, chipsRow,
         description, linesBlock, linesParent, rowsBlock, rowsParent, noteBlock, note, footer, pointer, chipTemplate,
         lineTemplate, rowTemplate, neonFaceTint)
  static constexpr std::string_view lookedUpNames[] = {"Icon", "Dot"};
  static constexpr std::span<const std::string_view> lookedUp = lookedUpNames;

  void Fill(const RichTooltipContent& content);
  // Towards what it explains: 1 when the tooltip lies above it, -1 below, 0 beside, where there is none.
  // Where the screen's edge has pushed the tooltip aside, the pointer still leads to the place, which is in pixels.
  void SetPointer(int side, base::Vec2 explained);

 private:
  void FillHeader(const RichTooltipContent& content);
  void FillHeading(Ref<engine::Text> plain, Ref<engine::Text> neon, std::string_view text,
                   const std::optional<base::Color>& glow);
  void Neon(Ref<engine::Text> label, base::Color glow) const;
  void FillLine(const engine::Object& line, const RichTooltipContent::Line& content);
  engine::Object* Spawn(Ref<engine::Object> source, Ref<engine::Object> parent);

  std::vector<Ref<engine::Object>> _spawned;
};

}  // namespace ui
