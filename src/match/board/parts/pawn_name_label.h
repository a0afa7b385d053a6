#pragma once
// A pawn's name above its head. Hidden until somebody wants to read it.

#include <functional>

#include "engine/text/text.h"
#include "engine/ui/pointer_event.h"
#include "match/common.h"

namespace match {

class PawnNameLabel : public Component {
 public:
  struct Style {
    float baseY = 0, raisedY = 0;  // raised: above the pawn's badges
    float fontSize = 36;
    Color color;
    Ref<engine::Font> font;
  };
  // None for a blank name. It is asked for again in another language.
  static PawnNameLabel* Attach(engine::Part parent, const std::function<std::string()>& name, const Style& style);

  void SetRaised(bool raised);
  void SetVisible(bool visible);
  bool IsVisible() const { return _text && _text->isVisible; }
  void SetSortingOrder(int order);
  engine::Text* Renderer() const { return _text.Get(); }
  void Late() override;

 private:
  Ref<engine::Text> _text;
  float _baseY = 0, _raisedY = 0;
  int _order = 0;
};

// Shows a label while the pointer is over its object.
class PawnNameHoverTarget : public Component, public engine::HoverHandler {
 public:
  void Bind(Ref<PawnNameLabel> label);
  void PointerEnter(engine::PointerEvent&) override { Show(true); }
  void PointerExit(engine::PointerEvent&) override { Show(false); }

 private:
  void Show(bool visible);
  Ref<PawnNameLabel> _label;
};

}  // namespace match
