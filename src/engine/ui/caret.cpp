/*
 * Draws a thin caret, or the quads of a selection, on a child object that covers a text label. On
 * finds or creates that child; whoever uses it sets from and to. HasChanged compares them, the
 * text and the rectangle with what was last shown, and Fill builds the quads from the label's
 * layout.
 */
#include "engine/ui/caret.h"

#include "engine/objects/object.h"

namespace engine {

CaretGraphic& CaretGraphic::On(Text& label) {
  constexpr std::string_view name = "Caret";
  Object* found = label.object().Find(name);
  Object& object = found ? *found : label.object().AddChild(name);
  // Full anchors, no offsets and the label's pivot give the child the label's own rectangle and
  // origin, so positions from the layout can be used unchanged.
  object.transform().SetAnchors({0, 0}, {1, 1});
  object.transform().SetPivot(label.transform().Pivot());
  object.transform().SetOffsets({}, {});
  CaretGraphic& caret = object.GetOrAdd<CaretGraphic>();
  caret.isPointerTarget = false;
  return caret;
}

Text& CaretGraphic::Label() const { return *object().Parent()->Get<Text>(); }

Vec2 CaretGraphic::Place() { return Label().Layout().CaretAt(to); }

bool CaretGraphic::HasChanged() {
  const Text& label = Label();
  if (_shown.from == from && _shown.to == to && _shown.text == label.text && _shown.rect == transform().Rect())
    return false;
  _shown = {from, to, label.text, transform().Rect()};
  return true;
}

void CaretGraphic::Fill(Mesh& mesh) {
  const TextLayout& layout = Label().Layout();
  constexpr float thickness = 2;
  mesh.Use(nullptr, material);
  for (const TextLine& line : layout.Lines()) {
    bool isLast = &line == &layout.Lines().back();
    float low = line.baseline + line.descent, height = line.ascent - line.descent;
    if (from == to) {
      if (to < line.first || (to >= line.end && !isLast)) continue;
      mesh.AddQuad({layout.CaretAt(to).x - thickness / 2, low, thickness, height}, {0, 0, 1, 1}, {});
      return;
    }
    // A selection from 3 to 7 over those lines gives 3 to 5 and 5 to 7. It needs from below to;
    // reversed ends draw nothing.
    std::size_t first = std::max(from, line.first), end = std::min(to, line.end);
    if (first >= end) continue;
    float left = layout.Glyphs()[first].origin, right = layout.Glyphs()[end - 1].advanceEnd;
    mesh.AddQuad({left, low, right - left, height}, {0, 0, 1, 1}, {});
  }
}

}  // namespace engine
