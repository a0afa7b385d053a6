#pragma once
// A text, on a canvas or in the world. Fields may be written at any time; its measures are right at once.

#include "engine/graphics/graphic.h"
#include "engine/text/text_layout.h"

namespace engine {

// Sets and fills a text in its place, in a look of its own. The text's fields stay as its screen wrote them.
struct TextStylist : Component {
  virtual Vec2 Measure(std::string_view text, const TextFormat& format, float width) = 0;
  virtual void LayOut(TextLayout& layout, std::string_view text, const TextFormat& format, const Rect& box) = 0;
  virtual void Fill(TextLayout& layout, Mesh& mesh) = 0;
};

// Letters can be moved and coloured by a `MeshModifier` beside the text: `Layout` tells it where each one is.
struct Text : Graphic, TextFormat {
  std::string text;
  float outlineWidth = -1;   // around the letters, in the unit of "_OutlineWidth"; below 0 the material decides
  Color outlineColor{0, 0, 0, 1};
  bool firstOnTop = false;   // each letter covers the next one
  FIELDS_AFTER(Graphic, Text, text, font, size, autoSize, minSize, maxSize, bold, italic, underline, strike, upper,
               lower, smallCaps, align, margins, wrap, ellipsis, characterSpacing, lineSpacing, rich, outlineWidth,
               outlineColor, firstOnTop)

  const TextLayout& Layout();               // as the text stands now, in its rectangle; else around its place
  Vec2 PreferredSize(float width = 1e9f);   // the room it wants, margins included
  Vec2 PreferredSize(std::string_view other, float width = 1e9f) const;
  float SizeInUse();                        // what auto size chose
  std::string_view LinkAt(Vec2 worldPoint); // empty where there is none

  void SetStylist(Ref<TextStylist> stylist);  // none: plain again; also when the same one has another style

  Color Tint() const override { return Color{}.WithAlpha(color.a); }  // tags have colours of their own

 protected:
  bool HasChanged() override;
  void Fill(Mesh& mesh) override;

 private:
  struct Setting {
    std::string text;
    TextFormat format;
    float scale = 0;
    unsigned fontsRemoved = 0;
    bool isStyled = false;
  };
  struct Measured {
    float width = -1;
    Vec2 size;
  };
  struct Looks {
    Color color, outlineColor;
    float outlineWidth = 0, reach = 0;
    bool firstOnTop = false;
    bool operator==(const Looks&) const = default;
  };
  void TakeSetting();
  bool LayOut();  // whether anything was to do
  float Scale() const;
  TextFormat Scaled() const;
  float Reach();

  TextLayout _layout;
  Ref<TextStylist> _stylist;
  Setting _set;
  Looks _looks;
  struct {
    Ref<Material> material;
    unsigned changes = 0;
    float reach = -1;
  } _reach;
  Rect _box;
  bool _isLaidOut = false;
  std::array<Measured, 2> _measured;  // layouts ask for the free width and for the one they gave
  mutable std::uint32_t _treeVersion = 0;
  mutable bool _isInWorld = false;
};

void SetText(Ref<Text> label, std::string_view text);

}  // namespace engine
