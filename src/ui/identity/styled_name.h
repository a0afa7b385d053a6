#pragma once
// Draws a label in a player's name style. The screen goes on writing plain names, sizes and colours into the label; of
// the colour only the alpha shows. A name that is wider than a label without wrapping shrinks.
//
//   <player-name id="rival" size="30"/>          StyledName::Apply(rival, nameStyleId, true);

#include <memory>

#include "engine/text/text.h"

namespace ui {

class NamePainter;

class StyledName : public engine::TextStylist {
 public:
  std::string styleId;
  bool animated = true;  // not in long lists
  FIELDS(StyledName, styleId, animated)

  static engine::Ref<StyledName> Apply(engine::Ref<engine::Text> label, std::string_view nameStyleId, bool animated);
  static void Clear(engine::Ref<engine::Text> label);

  StyledName();
  ~StyledName() override;
  void SetStyle(std::string_view id, bool isAnimated);
  const NamePainter* Painter() const { return _painter.get(); }  // none while the label is plain

  void Created() override { SetStyle(styleId, animated); }
  void Late() override;
  base::Vec2 Measure(std::string_view text, const engine::TextFormat& format, float width) override;
  void LayOut(engine::TextLayout& layout, std::string_view text, const engine::TextFormat& format,
              const base::Rect& box) override;
  void Fill(engine::TextLayout& layout, engine::Mesh& mesh) override;

 private:
  engine::Ref<engine::Text> _label;
  std::unique_ptr<NamePainter> _painter;
};

}  // namespace ui
