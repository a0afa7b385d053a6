#pragma once
// The caret of an input field, or what is selected in it. Lies over the text's label.

#include "engine/text/text.h"

namespace engine {

class CaretGraphic : public Graphic {
 public:
  static constexpr bool needsRectangle = true;
  static CaretGraphic& On(Text& label);

  std::size_t from = 0, to = 0;  // letters
  Vec2 Place();                  // of the caret on the baseline, in the label's space

 protected:
  bool HasChanged() override;
  void Fill(Mesh& mesh) override;

 private:
  struct Shown {
    std::size_t from = 0, to = 0;
    std::string text;
    Rect rect;
    bool operator==(const Shown&) const = default;
  };
  Text& Label() const;
  Shown _shown;
};

}  // namespace engine
