/*
 * Ties a text field to a TextEditor, which holds letters, caret and selection, while text is the
 * copy that code may write. TakeText carries outside writes into the editor, Change carries edits
 * back out, and _taken remembers the text they last agreed on. While the field is focused, Frame
 * turns the frame's events into edits, and Late shows the caret and shifts the label to keep it in
 * view. Leaving is delayed by a flag that Submit or Escape sets and the next Frame acts on.
 */
#include "engine/ui/input_field.h"

#include <cmath>

#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/caret.h"
#include "engine/ui/devices.h"
#include "engine/ui/scroll_view.h"

namespace engine {
namespace {

constexpr std::string_view dot = "•";
constexpr double blink = 0.55;  // seconds

}  // namespace

// --- for code ---

void InputField::Set(std::string_view wanted) {
  if (text == wanted) return;
  text = wanted;
  TakeText();
  Tell();
}

void InputField::Tell() {
  Ref<InputField> self = *this;
  change.Call(object());
  // Handlers of change may destroy the field or write text again; changed then stays silent or
  // passes the newer text.
  if (self) changed.Raise(text);
}

void SetText(Ref<InputField> field, std::string_view text) {
  if (field) field->text = text;
}

void InputField::SetMasked(bool isMasked) {
  isPassword = isMasked;
  TakeText();
  // TakeText returns early when the text is the same, so the switch between dots and letters has
  // to be shown here.
  ShowText();
}

void InputField::Focus() {
  // Comes before the early return, so that a submit handler calling Focus on the still focused
  // field cancels its leaving.
  _isLeaving = false;
  if (IsFocused()) return;
  Select(*this);
  Change([&] { _editor.MoveTo(_editor.Letters().size(), false); });
}

void InputField::TakeText() {
  _editor.limit = static_cast<std::size_t>(std::max(limit, 0));
  _editor.isMultiline = isMultiline;
  // The settings above go over on each call, but the text only when code wrote a different one;
  // otherwise the editor would be reloaded on each call.
  if (_taken == text) return;
  _taken = text;
  _editor.SetText(text);
  ShowText();
}

const TextEditor& InputField::Editor() {
  TakeText();
  return _editor;
}

template <class Edit>
void InputField::Change(Edit edit) {
  // Edits and caret moves both run through here. Taking the text first keeps a fresh write by code
  // from being overwritten with the editor's older letters.
  TakeText();
  edit();
  _lastMove = Time().realTime;
  std::string now = _editor.Text();
  // A mere caret move ends here: it restarts the blinking, but nobody is told.
  if (now == text) return;
  // Both are set together, or the next TakeText would take the player's edit for a write by code
  // and load it again.
  text = _taken = now;
  ShowText();
  Tell();
}

void InputField::SelectRange(std::size_t anchor, std::size_t caret) {
  Change([&] {
    _editor.MoveTo(anchor, false);
    _editor.MoveTo(caret, true);
  });
}
void InputField::SelectAll() {
  Change([&] { _editor.SelectAll(); });
}
void InputField::Copy() {
  if (!isPassword && Editor().HasSelection()) SetClipboard(_editor.Selected());
}
void InputField::Cut() {
  if (isPassword || isReadOnly) return;
  Copy();
  // Copy has already synchronised the editor through Editor(), so it can be asked directly.
  // Without a selection nothing is written.
  if (_editor.HasSelection()) Write("");
}
void InputField::Paste() { Write(Clipboard()); }
void InputField::Write(std::string_view written) {
  if (!isReadOnly) Change([&] { _editor.Write(written); });
}

// --- what is seen ---

void InputField::Enabled() {
  Selectable::Enabled();
  // Scrolling is counted from this place, and losing the focus puts the label back here.
  if (label) _home = label->transform().AnchoredPosition();
  TakeText();
  ShowText();
}

void InputField::ShowText() {
  std::string shown = text;
  if (isPassword) {
    shown.clear();
    // One dot for each letter, not each byte, so that caret places, counted in letters, fit the
    // dots as well.
    for (std::size_t i = 0; i < _editor.Letters().size(); ++i) shown += dot;
  }
  SetText(label, shown);
  SetActive(placeholder, text.empty());
}

void InputField::Late() {
  Selectable::Late();
  TakeText();
  if (!label) return;
  label->rich = false;
  label->wrap = isMultiline;
  if (!IsFocused()) return;
  if (!_caret) _caret = CaretGraphic::On(*label);
  _caret->from = _editor.From();
  _caret->to = _editor.HasSelection() ? _editor.To() : _editor.Caret();
  _caret->color = _editor.HasSelection() ? selectionColor : caretColor;
  // Visible for the first half of each 1.1 seconds since the last move: at 0.3 it shows, at 0.8 it
  // is hidden, at 1.2 it shows again. A selection doesn't blink.
  _caret->isVisible = _editor.HasSelection() || std::fmod(Time().realTime - _lastMove, 2 * blink) < blink;
  KeepCaretInView();
}

void InputField::KeepCaretInView() {
  const Object* around = label->object().Parent();
  if (!around) return;
  Transform& place = label->transform();
  const TextLayout& layout = label->Layout();
  constexpr float margin = 2;
  Rect seen = around->transform().Rect();
  // Caret and visible rectangle are compared in the parent's coordinates; the label's position
  // already contains the shift so far, so only what is missing gets added.
  Vec2 caret = layout.CaretAt(_editor.Caret()) + place.LocalPosition().Flat();
  Vec2 shift = place.AnchoredPosition() - _home, extent = layout.Extent();
  // Text that fits goes back home. Otherwise, with the right edge at 100 and the caret at 130, the
  // shift falls by 32 and the caret lands at 98, inside the margin.
  if (extent.x <= seen.width) shift.x = 0;
  else if (caret.x > seen.Right() - margin) shift.x -= caret.x - seen.Right() + margin;
  else if (caret.x < seen.x + margin) shift.x += seen.x + margin - caret.x;
  // The line's height is estimated around the baseline: at size 20, from 6 below to 20 above.
  float low = caret.y - label->size * 0.3f, high = caret.y + label->size;
  if (extent.y <= seen.height) shift.y = 0;
  else if (low < seen.y) shift.y += seen.y - low;
  else if (high > seen.Top()) shift.y -= high - seen.Top();
  place.SetAnchoredPosition(_home + shift);
}

// --- focus ---

void InputField::OnSelect() {
  // A flag left from an earlier focus would end this one in its first Frame.
  _isLeaving = false;
  _lastMove = Time().realTime;
  if (!isReadOnly) SetTyping(true);
  focused.Raise();
}

void InputField::OnDeselect() {
  if (!isReadOnly) SetTyping(false);
  if (_caret) _caret->isVisible = false;
  if (label) label->transform().SetAnchoredPosition(_home);
  left.Raise();
}

void InputField::Submit() {
  // Set before the handlers run; set after them, it would undo their call to Focus.
  _isLeaving = true;
  Ref<InputField> self = *this;
  submit.Call(object());
  if (self) submitted.Raise(text);
}

// --- keys ---

// Escape and Enter end the writing one frame later: until then whoever else listens to these keys sees a focused field.
void InputField::Frame() {
  if (!IsFocused()) return;
  if (std::exchange(_isLeaving, false)) return Deselect(world());
  for (const DeviceEvent& event : Input().Events()) {
    if (event.kind == DeviceEvent::KeyDown) Press(event.key);
    if (event.kind == DeviceEvent::Typed) Write(event.text);
    // An edit or a submit can make a handler move the focus; the remaining events are then no
    // longer for this field.
    if (!IsFocused()) return;
  }
}

void InputField::Press(Key key) {
  bool selects = Input().HasShift(), byWord = Input().HasControl();
  // Control tries the shortcuts first; with other keys it makes moves and erasing go by words.
  if (byWord && Shortcut(key)) return;
  auto move = [&](int way) { Change([&] { byWord ? _editor.MoveWord(way, selects) : _editor.Move(way, selects); }); };
  auto erase = [&](int way) {
    if (!isReadOnly) Change([&] { byWord ? _editor.EraseWord(way) : _editor.Erase(way); });
  };
  switch (key) {
    case Key::Left: return move(-1);
    case Key::Right: return move(1);
    case Key::Up: return MoveLine(-1, selects);
    case Key::Down: return MoveLine(1, selects);
    case Key::Home: return MoveToLineEnd(-1, selects);
    case Key::End: return MoveToLineEnd(1, selects);
    case Key::Backspace: return erase(-1);
    case Key::Delete: return erase(1);
    case Key::Escape: _isLeaving = true; return;
    case Key::Enter:
    case Key::KeypadEnter: return isMultiline ? Write("\n") : Submit();
    default: return;
  }
}

// By the letter that the player's keyboard has there.
bool InputField::Shortcut(Key key) {
  std::string letter = NameOnKeyboard(key);
  if (letter == "A") SelectAll();
  else if (letter == "C") Copy();
  else if (letter == "X") Cut();
  else if (letter == "V") Paste();
  else return false;
  return true;
}

void InputField::MoveLine(int lines, bool selects) {
  if (!label) return;
  const TextLayout& layout = label->Layout();
  Vec2 caret = layout.CaretAt(_editor.Caret());
  auto all = layout.Lines();
  auto line = std::ranges::find(all, caret.y, &TextLine::baseline);
  auto wanted = line - all.begin() + lines;
  std::size_t place = wanted < 0 ? 0 : _editor.Letters().size();
  if (wanted >= 0 && wanted < static_cast<std::ptrdiff_t>(all.size()))
    place = layout.CharacterAt({caret.x, all[static_cast<std::size_t>(wanted)].baseline});
  Change([&] { _editor.MoveTo(place, selects); });
}

void InputField::MoveToLineEnd(int way, bool selects) {
  if (!label) return;
  const TextLayout& layout = label->Layout();
  constexpr float far = 1e6f;
  // A point far out on the caret's own baseline makes the hit test answer with the first or last
  // place of that line.
  std::size_t place = layout.CharacterAt({far * static_cast<float>(way), layout.CaretAt(_editor.Caret()).y});
  Change([&] { _editor.MoveTo(place, selects); });
}

// --- pointers ---

std::size_t InputField::LetterAt(Vec2 pixel) const {
  auto point = label ? ScreenToLocal(label, pixel) : std::nullopt;
  return point ? label->Layout().CharacterAt(*point) : 0;
}

void InputField::PointerDown(PointerEvent& event) {
  // Read before the base class handles the press, which may bring the focus. That first press only
  // places the caret; Shift, double and triple clicks count in a field that was focused already.
  bool wasFocused = IsFocused();
  Selectable::PointerDown(event);
  if (!IsFocused()) return;
  if (wasFocused && event.clicks == 3) return SelectAll();
  std::size_t place = LetterAt(event.position);
  bool selects = wasFocused && Input().HasShift();
  Change([&] { wasFocused&& event.clicks == 2 ? _editor.SelectWord(place) : _editor.MoveTo(place, selects); });
}

// A finger scrolls the list that the field stands in, a mouse selects.
ScrollView* InputField::ScrollViewAbove() const { return object().InParents<ScrollView>(); }

void InputField::BeginDrag(PointerEvent& event) {
  if (ScrollView* view = event.IsTouch() ? ScrollViewAbove() : nullptr) view->BeginDrag(event);
}

void InputField::Drag(PointerEvent& event) {
  if (ScrollView* view = event.IsTouch() ? ScrollViewAbove() : nullptr) return view->Drag(event);
  // A touch with no scroll view above it gets here too and selects like a mouse.
  if (IsFocused()) Change([&] { _editor.MoveTo(LetterAt(event.position), true); });
}

void InputField::EndDrag(PointerEvent& event) {
  if (ScrollView* view = event.IsTouch() ? ScrollViewAbove() : nullptr) view->EndDrag(event);
}

}  // namespace engine
