/*
 * Puts a name style on a label by becoming its stylist. SetStyle looks the style up and builds a
 * painter for it; the label then has its text measured, laid out and filled through that painter,
 * and Late asks for a new mesh while the style moves.
 */
#include "ui/identity/styled_name.h"

#include "ui/identity/name/name_painter.h"
#include "ui/identity/name/name_style_assets.h"

namespace ui {

using namespace engine;

// Both are defined here because the header only declares NamePainter, and unique_ptr needs the
// whole type to delete it.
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
  const content::NameStyleDef* style = content::NameStyleData::ForId(styleId);
  // Nothing to do if the painter already has this style and animation, or if there is neither
  // painter nor style. A style that got no painter before is tried again.
  if (_painter ? style == &_painter->style && animated == _painter->animated : !style) return;
  _label = object().Get<Text>();
  _painter = style && _label ? std::make_unique<NamePainter>(*style, animated) : nullptr;
  if (_painter && !_painter->IsUsable()) _painter.reset();
  // Without a usable painter the label loses its stylist. Measure, LayOut and Fill rely on that
  // and use _painter unchecked.
  if (_label) _label->SetStylist(_painter ? this : nullptr);
}

// A name that is scrolled out of sight rests.
void StyledName::Late() {
  if (!_painter || !_painter->animated || !_label) return;
  NameStyleAssets::Tick(Time().realTime);
  if (_label->IsSeen() && _painter->MovesVertices()) _label->MarkMesh();
}

Vec2 StyledName::Measure(std::string_view text, const TextFormat& format, float width) {
  // Set here as well as in LayOut, so that both work with the same value whichever comes first.
  _painter->isDecorated = !_label->IsInWorld();
  return _painter->Measure(text, format, width);
}

void StyledName::LayOut(TextLayout& layout, std::string_view text, const TextFormat& format, const Rect& box) {
  _painter->isDecorated = !_label->IsInWorld();
  _painter->LayOut(layout, text, format, box);
}

void StyledName::Fill(TextLayout& layout, Mesh& mesh) { _painter->Fill(layout, mesh, Time().realTime); }

}  // namespace ui
