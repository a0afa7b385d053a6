/*
 * Makes the text child that carries a pawn's name and controls when and where it is seen. Attach
 * leaves it hidden at its base height; a hover target bound to it then shows it while the pointer
 * is over its own object.
 */
#include "match/board/parts/pawn_name_label.h"

#include "base/text.h"
#include "ui/loc/keep_translated.h"

namespace match {

PawnNameLabel* PawnNameLabel::Attach(engine::Part parent, const std::function<std::string()>& name,
                                     const Style& style) {
  // A name of nothing but blanks counts as empty, and no child is added then.
  if (!parent || base::Trim(name()).empty()) return nullptr;
  Object& object = parent->AddChild("NameLabel");
  engine::Text& label = object.Add<engine::Text>();
  label.font = style.font;
  label.size = style.fontSize;
  label.color = style.color;
  label.align = engine::Align::Center;
  label.wrap = false;
  label.outlineWidth = 0.22f;
  label.isVisible = false;
  PawnNameLabel& made = object.Add<PawnNameLabel>();
  made._text = label;
  made._baseY = style.baseY;
  made._raisedY = style.raisedY;
  made.SetRaised(false);
  // The function is kept rather than its result, so the name can be asked for anew when the
  // language changes.
  ui::KeepTranslated(made, [&label, name] { engine::SetText(label, name()); });
  return &made;
}

void PawnNameLabel::SetRaised(bool raised) { transform().SetLocalPosition({0, raised ? _raisedY : _baseY}); }
// The order is also remembered, since Late sets it again.
void PawnNameLabel::SetSortingOrder(int order) { engine::SetOrder(_text, _order = order); }

// Whoever sorts all of a pawn's parts at once moves the label, too.
void PawnNameLabel::Late() {
  if (IsVisible()) engine::SetOrder(_text, _order);
}

void PawnNameLabel::SetVisible(bool visible) {
  if (_text) _text->isVisible = visible;
}

void PawnNameHoverTarget::Bind(Ref<PawnNameLabel> label) {
  _label = label;
  Show(false);
}

void PawnNameHoverTarget::Show(bool visible) {
  if (_label) _label->SetVisible(visible);
}

}  // namespace match
