/*
 * Keeps a text's layout and measures in step with fields that may be written at any moment, by
 * comparing instead of being told. The measures of its own letters first go through TakeSetting,
 * which drops what was worked out when text, format, scale, fonts or styling differ from those
 * last taken. LayOut then builds at most once per setting and box.
 */
#include "engine/text/text.h"

#include "engine/objects/world.h"

namespace engine {

// In the world a size of 1 is a tenth of a unit.
float Text::Scale() const {
  if (_treeVersion != world().TreeVersion()) {
    _treeVersion = world().TreeVersion();
    _isInWorld = IsInWorld();
  }
  return _isInWorld ? 0.1f : 1;
}

TextFormat Text::Scaled() const {
  TextFormat format = *this;
  float scale = Scale();
  format.size *= scale;
  format.minSize *= scale;
  format.maxSize *= scale;
  // Without a rectangle LayOut passes an empty box, in which wrapping, fitting or cutting would
  // squeeze the text to nothing.
  if (!transform().IsRectangle()) format.wrap = format.autoSize = format.ellipsis = false;
  return format;
}

void Text::SetStylist(Ref<TextStylist> stylist) {
  _stylist = stylist;
  // Scale never returns 0, so the emptied setting matches nothing and the next query lays out
  // afresh, even for the same stylist.
  _set = {};
  if (stylist && outlineWidth >= 0) own = {};  // the style has an outline of its own
}

void Text::TakeSetting() {
  float scale = Scale();
  bool isStyled = static_cast<bool>(_stylist);
  if (text == _set.text && static_cast<TextFormat&>(*this) == _set.format && scale == _set.scale &&
      Font::Removed() == _set.fontsRemoved && isStyled == _set.isStyled)
    return;
  _set = {text, *this, scale, Font::Removed(), isStyled};
  _measured = {};
  _isLaidOut = false;
}

bool Text::LayOut() {
  TakeSetting();
  Rect box = transform().IsRectangle() ? transform().Rect() : Rect{};
  if (_isLaidOut && box == _box) return false;
  _box = box;
  _isLaidOut = true;
  if (_stylist) _stylist->LayOut(_layout, text, Scaled(), box);
  else _layout.Build(text, Scaled(), box);
  return true;
}

const TextLayout& Text::Layout() {
  // LayOut reports a change once, so HasChanged would no longer see one that was used up here.
  if (LayOut()) MarkMesh();
  return _layout;
}

Vec2 Text::PreferredSize(float width) {
  TakeSetting();
  // Slot 0 is the width last asked for: 1e9 and 200 in turn both stay, and a third width replaces
  // the older.
  if (_measured[0].width != width) std::swap(_measured[0], _measured[1]);
  if (_measured[0].width != width) _measured[0] = {width, PreferredSize(text, width)};
  return _measured[0].size;
}

Vec2 Text::PreferredSize(std::string_view other, float width) const {
  TextFormat format = Scaled();
  if (format.autoSize) format.size = format.maxSize;
  format.autoSize = false;
  return _stylist ? _stylist->Measure(other, format, width) : MeasureText(other, format, width);
}

float Text::SizeInUse() { return Layout().Size() / Scale(); }

std::string_view Text::LinkAt(Vec2 worldPoint) { return Layout().LinkAt(transform().FromWorld(worldPoint).Flat()); }

// Measured again only when a value of the material changed.
float Text::Reach() {
  Ref<Material> used = material;
  if (Ref<Font> usedFont = font ? font : Font::Default(); !used && usedFont) used = &usedFont->OwnMaterial();
  if (!used) return 0;
  unsigned changes = used->Changes() + own.Changes();
  if (_reach.reach < 0 || _reach.material != used || _reach.changes != changes)
    _reach = {used, changes, ReachOf(*used, &own)};
  return _reach.reach;
}

bool Text::HasChanged() {
  bool isSet = LayOut();
  if (outlineWidth >= 0 && !_stylist) {  // the letters keep their shape: the line lies around them
    own.Set("_OutlineWidth", outlineWidth);
    own.Set("_FaceDilate", outlineWidth);
    own.Set("_OutlineColor", outlineColor);
  }
  Looks looks{color.WithAlpha(1), outlineColor, outlineWidth, Reach(), firstOnTop};
  // The exchange stands first so that the new looks are kept even when `isSet` already decides the
  // answer. The colour goes in without its alpha, which Tint carries, so fading alone changes
  // nothing here.
  return std::exchange(_looks, looks) != looks || isSet;
}

void Text::Fill(Mesh& mesh) {
  if (_stylist) return _stylist->Fill(_layout, mesh);
  _layout.Fill(mesh, {.color = color.WithAlpha(1), .material = material, .own = &own, .firstOnTop = firstOnTop});
}

void SetText(Ref<Text> label, std::string_view text) {
  if (label) label->text = text;
}

}  // namespace engine
