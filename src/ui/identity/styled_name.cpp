#include "ui/identity/styled_name.h"

namespace ui {

using namespace engine;

class NamePainter {};

StyledName::StyledName() = default;
StyledName::~StyledName() = default;

Ref<StyledName> StyledName::Apply(Ref<Text> label, std::string_view nameStyleId, bool animated) {
  if (!label) return nullptr;
  auto& styled = label->object().GetOrAdd<StyledName>();
  styled.SetStyle(nameStyleId, animated);
  return &styled;
}

void StyledName::Clear(Ref<Text> label) {
  if (label) Remove(label->object().Get<StyledName>());
}

void StyledName::SetStyle(std::string_view id, bool isAnimated) {
  styleId = id;
  animated = isAnimated;
}

void StyledName::Late() {}
Vec2 StyledName::Measure(std::string_view text, const TextFormat& format, float width) { return MeasureText(text, format, width); }
void StyledName::LayOut(TextLayout& layout, std::string_view text, const TextFormat& format, const Rect& box) { layout.Build(text, format, box); }
void StyledName::Fill(TextLayout& layout, Mesh& mesh) { layout.Fill(mesh, {}); }

}  // namespace ui
