/*
 * Shows a bar above the keyboard for the field that has the focus, and edits that field from it.
 * Each frame looks up the field, attaches to it if it is another one, puts the bar on the
 * keyboard's top edge, lays the catcher over it and renews the preview. A tap reaches the catcher,
 * which passes its position on; the button at that place is found and its operation called. Where
 * the tap costs the field its focus, _pendingRefocus holds field and selection until they are
 * restored.
 */
#include "ui/phone/mobile_input_bar.h"

#include <algorithm>

#include "base/text.h"
#include "content/device/device_platform.h"
#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "engine/text/rich_text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/clip.h"
#include "engine/ui/picture.h"
#include "ui/loc/loc.h"
#include "ui/phone/screen_edges.h"

namespace ui {

using base::Vec2, engine::InputField, engine::Object;

// --- what is seen ---

void MobileInputBarView::FitToScreen() {
  if (!bar || !toolbar || !preview || !counter) return;
  // A screen 1600 pixels high gives a bar of 184, with letters of 27.6 and a row of about 81. The
  // bounds take over below about 957 and above about 2261 pixels.
  float height = std::clamp(0.115f * ScreenSize().y, 110.0f, 260.0f);
  float fontSize = std::clamp(0.15f * height, 16.0f, 34.0f), row = 0.44f * height;
  bar->transform().SetSizeDelta({0, height});
  toolbar->transform().SetSizeDelta({-16, row});
  preview->transform().SetOffsets({18, row}, {-140, -10});
  preview->size = 1.05f * fontSize;
  counter->transform().SetSizeDelta({130, row});
  counter->size = 0.85f * fontSize;
  for (const auto& button : buttons)
    if (button->label) button->label->size = fontSize;
}

void MobileInputBarView::RefreshButtonStates(bool isPassword) {
  // This only dims the label. Copy refuses a password by itself.
  for (const auto& button : buttons) SetAlpha(button->label, isPassword && button->readsText ? 0.3f : 1);
}

void MobileInputBarView::RefreshPreview(InputField& field) {
  const engine::TextEditor& editor = field.Editor();
  // Spares building the text anew each frame. After ForgetPreview the start is npos, which no
  // editor position equals, so even an empty field is drawn once.
  if (_shown.letters == editor.Letters() && _shown.start == editor.From() && _shown.end == editor.To()) return;
  _shown = {editor.Letters(), editor.From(), editor.To()};

  std::size_t length = _shown.letters.size();
  // One dot for each character, so that the positions of caret and selection still fit.
  std::u32string letters = field.isPassword ? std::u32string(length, U'•') : _shown.letters;
  auto part = [&](std::size_t from, std::size_t to) {
    // Each part is escaped by itself: what players write can't act as a tag, while the bar's own
    // tags between the parts still do.
    return engine::EscapeRich(base::FromCharacters(letters.substr(from, to - from)));
  };
  // With "hello" selected from 1 to 3 this is "el", marked, between "h" and "lo". Without a
  // selection start and end are equal, and the caret stands between the two parts.
  std::string middle = editor.HasSelection() ? "<mark=#4da3ff55>" + part(_shown.start, _shown.end) + "</mark>"
                                             : "<color=#4da3ff>|</color>";
  SetText(preview, length == 0 ? "<alpha=#66>" + Loc::TOr("mobileinput.empty", "(vide)")
                               : part(0, _shown.start) + middle + part(_shown.end, length));
  SetText(counter, std::to_string(length) + (field.limit > 0 ? "/" + std::to_string(field.limit) : ""));
}

// --- following the focus ---

void MobileInputBar::Bootstrap() {
  if (ForceEnabled) Instance();
}

void MobileInputBar::Created() {
  _view = engine::Spawn<MobileInputBarView>("UI/MobileInputBar", object());
  // Frame uses the view without asking for it, so without one the component must stay off.
  if (_view) BuildCatcher();
  else SetEnabled(false);
}

void MobileInputBar::BuildCatcher() {
  Object& touch = _view->object().AddChild("Bar Touch");
  touch.Add<engine::Picture>().color = {0, 0, 0, 0};
  _catcher = touch.Add<MobileInputBarCatcher>();
  _catcher->Owner = this;
  // Leaves no field attached, so Frame then attaches the current one again, now with the new
  // catcher.
  Attach(nullptr);
}

void MobileInputBar::Frame() {
  // Nothing else may run meanwhile: the field has lost the focus, and Attach would let go of it.
  if (_pendingRefocus) return GiveFocusBack();
  if (!_catcher) BuildCatcher();  // it went with its field
  if (_catcher->isPressed && _field) return;  // the press may have taken the focus, and the tap is still to come
  if (InputField* current = CurrentField(); _field != current) Attach(current);
  float keyboardTop = _field ? KeyboardTop() : 0;
  SetVisible(keyboardTop > 0);
  // Beyond this there is a field, since without one the top is 0.
  if (keyboardTop <= 0) return;
  _view->FitToScreen();
  SetPosition(_view->bar, {0, keyboardTop});
  // Comes after the bar has its size and position, because it copies the bar's corners.
  PlaceCatcher();
  _view->RefreshPreview(*_field);
}

void MobileInputBar::GiveFocusBack() {
  // With frames at 1 the first call only counts down, and the second gives the focus back.
  if (_pendingRefocus->frames-- > 0) return;
  // Emptied before the field is checked, so that Frame goes on as usual even if the field is gone.
  Refocus refocus = *std::exchange(_pendingRefocus, std::nullopt);
  if (!IsActive(refocus.field)) return;
  refocus.field->Focus();
  // Set after the focus, so that this selection is the one that stays.
  refocus.field->SelectRange(refocus.anchor, refocus.caret);
}

InputField* MobileInputBar::CurrentField() const {
  auto* field = engine::As<InputField>(engine::Selected(world()));
  return field && field->IsOn() && !field->isReadOnly ? field : nullptr;
}

void MobileInputBar::Attach(InputField* field) {
  _field = field;
  _view->ForgetPreview();
  _view->RefreshButtonStates(field && field->isPassword);
  _catcherStealsFocus = field && field->object().InParents<engine::Clip>();  // which would cut the catcher off
  if (!field) SetVisible(false);
  if (!_catcher) return;
  _catcher->object().SetParent(field && !_catcherStealsFocus ? &field->object() : &_view->object());
  engine::Transform& place = _catcher->transform();
  // With anchors and pivot at 0, PlaceCatcher can count from the parent's lower left corner,
  // whichever parent it is.
  place.SetAnchors({}, {});
  place.SetPivot({});
  place.SetLocalScale(1);
  place.SetLocalAngle(0);
}

void MobileInputBar::SetVisible(bool isVisible) {
  SetActive(_view->bar, isVisible);
  SetActive(_catcher, isVisible);
}

float MobileInputBar::KeyboardTop() {
  if (content::DevicePlatform::IsMobile()) return _keyboard.Top();
  return ForceEnabled ? OnScreenKeyboard::usualShare * ScreenSize().y : 0;
}

void MobileInputBar::PlaceCatcher() {
  if (!_view->bar) return;
  Object* parent = _catcher->object().Parent();
  auto corners = _view->bar->transform().Corners();
  auto from = engine::ScreenToLocal(parent, corners[0]), to = engine::ScreenToLocal(parent, corners[2]);
  if (!from || !to) return;
  // Local points count from the parent's pivot, anchored ones from its corner. In a parent 200
  // wide with its pivot in the middle, Min().x is -100, so a local -30 becomes 70.
  _catcher->transform().SetAnchoredPosition(*from - parent->transform().Rect().Min());
  _catcher->transform().SetSizeDelta({std::abs(to->x - from->x), std::abs(to->y - from->y)});
}

// --- taps ---

void MobileInputBarCatcher::PointerClick(engine::PointerEvent& event) {
  if (Owner) Owner->OnCatcherClicked(event.position);
}

void MobileInputBar::OnCatcherClicked(Vec2 screenPosition) {
  if (!_field) return;
  // The catcher covers the buttons and takes their taps, so the button is looked up by its pixels.
  auto tapped = std::ranges::find_if(_view->buttons,
                                     [&](const auto& button) { return engine::ContainsPixel(button, screenPosition); });
  if (tapped != _view->buttons.end()) engine::Action{.operation = (*tapped)->operation}.Call(*tapped);
  // Read after the operation, so that what SelectAll or Paste did to the selection is kept. Done
  // has let go of the field by then, so the focus isn't given back.
  if (_catcherStealsFocus && IsActive(_field) && !_pendingRefocus)
    _pendingRefocus = {_field, _field->Editor().Anchor(), _field->Editor().Caret()};
}

void MobileInputBar::SelectAll() {
  if (_field) _field->SelectAll();
}

void MobileInputBar::Copy() {
  // An empty field leaves the clipboard as it was.
  if (!_field || _field->isPassword || _field->text.empty()) return;
  engine::SetClipboard(_field->Editor().HasSelection() ? _field->Editor().Selected() : _field->text);
}

void MobileInputBar::Cut() {
  Copy();
  if (_field) _field->Cut();
}

void MobileInputBar::Paste() {
  std::string text = engine::Clipboard();
  if (!_field || text.empty()) return;
  // Each character is replaced by itself, so a "\r\n" becomes two spaces.
  if (!_field->isMultiline)
    std::ranges::replace_if(
        text, [](char c) { return c == '\r' || c == '\n'; }, ' ');
  _field->Write(text);
}

void MobileInputBar::Clear() {
  if (_field) _field->Set("");
}

void MobileInputBar::Done() {
  if (!_field) return;
  // All three steps are needed: a refocus still waiting would select the field again, and while it
  // stays selected the next Frame would attach it again.
  Attach(nullptr);
  _pendingRefocus.reset();
  engine::Deselect(world());
}

}  // namespace ui
